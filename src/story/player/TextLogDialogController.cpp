/*
 * Shows the log of a story as a list of messages with names and voices. SetTextLogRows works on a
 * copy of the rows, so the log in the context keeps its raw text. Each cell is measured by
 * WantedHeight and filled by UpdateContent, and both count on HeightAround: change one and the
 * message no longer fits its row.
 */
#include "story/player/TextLogDialogController.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/scene/Description.h"

namespace rosarium {
namespace {

constexpr float NameHeight = 60;
constexpr float NoNameMessageHeight = 30;
constexpr float TopBottomMargine = 12;

// All of a row but its message.
float HeightAround(const TextLogRow& row) {
    // 72 with a speaker, 42 without.
    return (row.SpeakerName ? NameHeight : NoNameMessageHeight) + TopBottomMargine;
}

}  // namespace

REGISTER_COMPONENT(TextLogDialogController);
REGISTER_COMPONENT(TextLogCell);

void TextLogDialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(TextLogDialogController, _list));
}

void TextLogDialogController::SetTextLogRows(const NovelContext& context) {
    auto plain = [&](const std::string& text) { return NovelString(text, context.BlackBoard); };
    std::vector<TextLogRow> rows = context.TextLog.Rows();
    for (TextLogRow& row : rows) {
        row.Text = plain(row.Text);
        row.SpeakerName = row.SpeakerName.Map(plain);
    }
    _list->Show(std::move(rows));
    _list->CachedScrollView().SetNormalisedPosition({0, 0});
}

void TextLogCell::Describe(Description& d) {
    d.Has(MEMBERS(TextLogCell, _bar, _name, _message, _voice, PlayVoice));
}

void TextLogCell::UpdateContent(const TextLogRow& row) {
    _bar->SetActive(row.Index > 1);
    _name->SetText(row.SpeakerName.GetOrElse(""));
    _message->SetText(row.Text);
    constexpr float below = 21;
    // The two margins add up to HeightAround, 51 and 21 with a speaker, so the message gets just
    // the height that WantedHeight measured.
    _message->GetNode().Stretch(0, HeightAround(row) - below, 0, below);
    _voice->SetActive(row.VoiceName.NonEmpty());
    float right = GetNode().Size().x - _voice->Size().x;
    // Right after the name, but never past the edge: with right at 550, a name 200 wide gives 200,
    // one of 580 gives 550.
    _voice->SetAnchoredPosition({row.SpeakerName ? std::min(right, _name->WantedWidth()) : right, 0});
}

float TextLogCell::WantedHeight(const TextLogRow& row) {
    _message->SetText(row.Text);
    return HeightAround(row) + _message->WantedHeight(_message->GetNode().Size().x);
}

void TextLogCell::PlayVoice() {
    // Needs a row with a voice; UpdateContent hides the button on others.
    ISoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Voice);
    sound.Play(SoundChannelKind::Voice, *Item().VoiceName, false);
}

}  // namespace rosarium
