/*
 * Fades a balloon in with its text, and out when the text is empty. SetMessage switches the
 * blocking of taps at once, without waiting for the fade, and stops a fade still running before it
 * starts the next, so that quick changes don't work against each other.
 */
#include "cards/MyPagePartnerMessageControl.h"

#include "engine/scene/Description.h"
#include "foundations/ShortMessage.h"

namespace rosarium {

REGISTER_COMPONENT(MyPagePartnerMessageControl);

void MyPagePartnerMessageControl::Describe(Description& d) {
    d.Field("shortens", &MyPagePartnerMessageControl::_shortens)
        .Has(MEMBERS(MyPagePartnerMessageControl, _messageText, _voiceIcon));
}

void MyPagePartnerMessageControl::SetMessage(const std::string& msg, bool isPlayVoice) {
    bool isShown = !msg.empty();
    Get<Group>()->SetBlocksTaps(isShown);
    _fade.Stop();
    _fade = Tween(GetNode()).Fade(isShown, FADE_SEC).With().Scale(isShown ? 1 : 0.95f, FADE_SEC).Play();
    if (!isShown) return;  // it keeps its words, and so its size, while it fades

    _messageText->SetText(_shortens ? Utilities::CreateShortMessage(msg, MAX_LENGTH) : msg);
    _voiceIcon->SetActive(isPlayVoice);
}

}  // namespace rosarium
