/*
 * Fills a dialog with a card's summary and with those of its messages whose situation is "normal",
 * one row for each. The filtered list is kept in `_lines` and also handed to the list view, so the
 * index that PlayVoice gets has to count the filtered rows, not the card's own messages.
 */
#include "cards/CardDetailController.h"

#include "assets/sound/Speak.h"
#include "cards/MyPagePartnerMessageControl.h"
#include "engine/layout/Arrangers.h"

namespace rosarium {
namespace {

class CardDetailLine : public ListViewCell<CardMst::Message> {
  public:
    void UpdateContent(const CardMst::Message& line) override {
        Get<MyPagePartnerMessageControl>()->SetMessage(line.message_text, !line.voice_cd.empty());
    }

    float WantedHeight(const CardMst::Message& line) override {
        // The height depends on the words, so the row is filled before its column is measured.
        UpdateContent(line);
        return Get<Column>()->WantedHeight(GetNode().Size().x);
    }
};
REGISTER_COMPONENT(CardDetailLine);

}  // namespace

REGISTER_COMPONENT(CardDetailController);

void CardDetailController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(CardDetailController, _summary, _voiceList, PlayVoice));
}

void CardDetailController::Fill(const CardMst& card) {
    _summary->Show(card);
    _lines = card.messages;
    std::erase_if(_lines, [](const CardMst::Message& line) { return line.situation_type != "normal"; });
    _voiceList->Show(_lines);
}

void CardDetailController::PlayVoice(int index) {
    const CardMst::Message& line = _lines[index];
    // A line that lacks its sheet or its code stays silent.
    if (!line.voice_sheet.empty() && !line.voice_cd.empty()) (void)StartRoutine(Speak(line.Line()));
}

}  // namespace rosarium
