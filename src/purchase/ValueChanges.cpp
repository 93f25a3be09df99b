/*
 * Builds a row from a template for each changed value, with the old number and a text for the new
 * one.
 */
#include "purchase/ValueChanges.h"

#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "purchase/Price.h"
#include "ui/dialogs/ValueChangeViewerManager.h"

namespace rosarium {
namespace {

std::string AfterText(const ValueChange& change) {
    if (!change.tellsGain) return WithCommas(change.after);
    // The gain is after minus before, written as a clamped sum with the negated value: 3 to 103
    // gives "103(+100)".
    return Format("{0:#,0}(+{1:#,0})", change.after, SafeSum(change.after, SafeProduct(change.before, -1)));
}

}  // namespace

REGISTER_COMPONENT(ValueChanges);

void ValueChanges::Show(const std::vector<ValueChange>& changes) {
    // Rows of an earlier call go first, so that Show replaces them.
    GetNode().DestroyChildren();
    GetNode().SetActive(!changes.empty());
    for (const ValueChange& change : changes) {
        auto& row = _row->Make<ValueChangeViewerManager>(GetNode());
        row.SetTitle(LanguageManager::Instance().LocalizeLayout(change.title));
        row.SetBeforeValueIntC(change.before);
        row.SetAfterValueString(AfterText(change));
    }
}

}  // namespace rosarium
