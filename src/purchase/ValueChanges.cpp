#include "purchase/ValueChanges.h"

#include "foundations/LanguageManager.h"
#include "ui/dialogs/ValueChangeViewerManager.h"

namespace rosarium {

REGISTER_COMPONENT(ValueChanges);

void ValueChanges::Show(const std::vector<ValueChange>& changes) {
    GetNode().DestroyChildren();
    GetNode().SetActive(!changes.empty());
    for (const ValueChange& change : changes) {
        auto& row = _row->Make<ValueChangeViewerManager>(GetNode());
        row.SetTitle(LanguageManager::Instance().LocalizeLayout(change.title));
        row.SetBeforeValueString(Format("{0:#,0}", change.before));
        row.SetAfterValueString(Format("{0:#,0}", change.after));
    }
}

}  // namespace rosarium
