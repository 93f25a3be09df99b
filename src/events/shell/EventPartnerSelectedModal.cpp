/*
 * Shows the chosen partner's answer and speaks it at once. Fill stores the voice before it calls
 * PlayVoice, and the same method can repeat it later from the stored value.
 */
#include "events/shell/EventPartnerSelectedModal.h"

#include "assets/sound/Speak.h"

namespace rosarium {

REGISTER_COMPONENT(EventPartnerSelectedModal);

void EventPartnerSelectedModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(EventPartnerSelectedModal, _speaker, _plate, _tail, _charaImage, _voiceText, _messageText,
                  _attentionText, PlayVoice));
}

void EventPartnerSelectedModal::Fill(const Content& content) {
    // A text without a face still shows the speaker, but then the plate and tail are hidden.
    _speaker->SetActive(content.face || !content.answer.message_text.empty());
    for (auto& node : {_plate, _tail}) node->SetActive(content.face.NonEmpty());
    if (content.face) _charaImage->Show(*content.face);
    _voiceText->SetText(content.answer.message_text);
    _messageText->SetText(content.message);
    _attentionText->SetText(content.attention);

    // Without a voice code _voice stays as it was, which is empty on a first Fill.
    if (!content.answer.voice_cd.empty())
        _voice = Voice{.Code = content.answer.voice_cd, .Sheet = content.answer.sheet};
    PlayVoice();
}

void EventPartnerSelectedModal::PlayVoice() { StartRoutine(Speak(_voice)); }

}  // namespace rosarium
