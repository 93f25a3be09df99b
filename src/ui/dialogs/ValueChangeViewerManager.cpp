/*
 * Ties the three labels to their layout and writes the grouped and the blank values.
 */
#include "ui/dialogs/ValueChangeViewerManager.h"

#include "engine/scene/Description.h"
#include "foundations/Format.h"

namespace rosarium {

REGISTER_COMPONENT(ValueChangeViewerManager);

void ValueChangeViewerManager::Describe(Description& d) {
    // All three are optional: Set passes over a label that a layout leaves out.
    d.OptionalPart("title", &ValueChangeViewerManager::_title)
        .OptionalPart("before", &ValueChangeViewerManager::_before)
        .OptionalPart("after", &ValueChangeViewerManager::_after);
}

void ValueChangeViewerManager::SetBeforeValueIntC(int64_t before) { Set(_before, WithCommas(before)); }
void ValueChangeViewerManager::SetAfterValueIntC(int64_t after) { Set(_after, WithCommas(after)); }

void ValueChangeViewerManager::SetAllBlank() {
    // The list holds addresses, so it copies no Ref.
    for (auto* label : {&_title, &_before, &_after}) Set(*label, "");
}

}  // namespace rosarium
