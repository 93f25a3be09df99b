#include "ui/dialogs/ValueChangeViewerManager.h"

#include "engine/scene/Description.h"
#include "foundations/Format.h"

namespace rosarium {

REGISTER_COMPONENT(ValueChangeViewerManager);

void ValueChangeViewerManager::Describe(Description& d) {
    d.OptionalPart("title", &ValueChangeViewerManager::_title)
        .OptionalPart("before", &ValueChangeViewerManager::_before)
        .OptionalPart("after", &ValueChangeViewerManager::_after);
}

void ValueChangeViewerManager::SetBeforeValueIntC(int64_t before) { Set(_before, Format("{0:#,0}", before)); }
void ValueChangeViewerManager::SetAfterValueIntC(int64_t after) { Set(_after, Format("{0:#,0}", after)); }

void ValueChangeViewerManager::SetAllBlank() {
    for (auto* label : {&_title, &_before, &_after}) Set(*label, "");
}

}  // namespace rosarium
