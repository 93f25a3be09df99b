/*
 * Fills a label with a localized text about a fever, with the key chosen by whether it is the
 * user's own.
 */
#include "ui/views/FeverRemainingTimeView.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(FeverRemainingTimeView);

void FeverRemainingTimeView::Describe(Description& d) { d.Part("label", &FeverRemainingTimeView::_text); }

void FeverRemainingTimeView::SetText(bool isUserFever, float effect, int64_t hour, int64_t minute) {
    const char* key = isUserFever ? "PRIVATE_FEVER_REMAINING_TIME" : "FEVER_REMAINING_TIME";
    // So 2.5 becomes 2, and 3.5 becomes 4.
    _text->SetText(Localize(key, std::llrint(effect), hour, minute));  // a half goes to the even number
}

}  // namespace rosarium
