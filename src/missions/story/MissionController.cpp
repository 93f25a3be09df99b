/*
 * Holds what the screens of the different missions share: the partner's opening line, the
 * completion of the ticket before the mission, and the clear screen. All of it reads the context,
 * so SetContext has to come before any other call.
 */
#include "missions/story/MissionController.h"

#include "events/state/CollectEventModelessLauncher.h"
#include "story/catalogue/Routes.h"
#include "story/catalogue/StoryVoices.h"

namespace rosarium::missions {

void MissionController::Describe(Description& d) {
    d.Has(MEMBERS(MissionController, _voiceBalloonView, _appeal, _clearScreen));
}

void MissionController::ShowWords(const std::string& voiceSection,
                                  CollectEventCollectItemAppielPopup::MessageType appeal) {
    StoryVoices voices(_context.Voices);
    _voiceBalloonView->SetVoice(
        voices.Find(voiceSection, _context.ChapterVoiceCharaCode, _context.CharaCode));
    _appeal->Show(appeal, _context.Status);
}

// ShowWords has only set the line; it is played from here. The routine runs on the balloon and is
// not awaited, so the caller goes on at once.
void MissionController::OnBecomeVisible() {
    _voiceBalloonView->StartRoutine(_voiceBalloonView->PlayVoiceFirst());
}

Routine<Option<CompleteTicketResult>> MissionController::GetCompleteTicketResult(
    CompleteMissionResult outcome) {
    // Has to be read before the removal that follows. When the device has none, the server is
    // asked for it.
    auto result = CompleteTicketResult::Restore(_context.ChapterCode, _context.TicketNo);
    // One that stayed behind would be taken for that of the ticket's next reading.
    CompleteTicketResult::Remove(_context.ChapterCode, _context.TicketNo);
    if (!result) {
        constexpr auto action = "story/completetickethistory";
        Replies replies = co_await Send(
            User(action, {{"chapter_cd", _context.ChapterCode}, {"ticket_no", _context.TicketNo}}));
        // Any reply that is not an object leaves the result empty. It is then returned without the
        // mission's outcome, and the caller has to do without a completion.
        if (replies[action].IsObject()) result = CompleteTicketResult::Create(replies[action]);
    }
    if (result) UpdateCompleteTicketResultService::Update(*result, outcome);
    co_return result;
}

Routine<> MissionController::ShowClearScreen() {
    co_await _clearScreen->Show(_context.Mission.Type);
    Replies gains = co_await Call(User("collect/item/info"));
    // A notice ends the waiting routine here, so the caller gets no further and opens no next
    // scene. ChallengeMission has saved its reading by then.
    if (gains.HasNotice()) co_await EndRoutine();
    co_await CollectEventModelessLauncher::Launch(gains);
    co_await _clearScreen->Completion();
}

void ChangeToTicketCompleteScene(const MissionSceneContext& context, CompleteTicketResult result) {
    OpenScene(TicketCompleteRoute, {.CharaCode = context.CharaCode,
                                    .ChapterVoiceCharaCode = context.ChapterVoiceCharaCode,
                                    .TicketCode = context.TicketCode,
                                    .Route = context.Route,
                                    .Result = std::move(result)});
}

}  // namespace rosarium::missions
