/*
 * Gathers the mission context from the server, and merges a mission's outcome into the completion
 * of the ticket before it. Request checks after each step whether the parts it needs have arrived,
 * and gives up with an empty result rather than a context half filled.
 */
#include "missions/story/MissionSceneContext.h"

#include <algorithm>

#include "assets/sound/HardCodedVoices.h"
#include "story/catalogue/chapters/StoryList.h"

namespace rosarium::missions {
namespace {

std::string VoiceCharaOf(const std::vector<StoryChapter>& chapters, const std::string& chapterCode) {
    // A chapter that is not in the list gives an empty code, which Request takes as a reason to
    // return nothing.
    auto chapter = std::ranges::find(chapters, chapterCode, &StoryChapter::main_chapter_cd);
    return chapter == chapters.end() ? "" : chapter->voice.chara_cd;
}

}  // namespace

Routine<Option<MissionSceneContext>> CurrentMission::Request() {
    // The chapters are asked for by their partner, whom only the first reply names.
    Replies user = co_await Masters::LoadBeside(
        MasterSet::Of<Mission>(), User(StoryListAction).And("user/statusmin").And("user/eventstatus"),
        HardCodedVoices::Masters());
    if (user.HasNotice()) co_await EndRoutine();
    // A reply without this section becomes an empty context, which the next check turns away by
    // its empty codes.
    auto context = user[StoryListAction].As<MissionSceneContext>().GetOrElse(MissionSceneContext());
    if (!user || context.CharaCode.empty() || context.MissionCode.empty()) co_return std::nullopt;

    auto chapters = co_await StoryList::RequestChapters(context.CharaCode);
    if (chapters) context.ChapterVoiceCharaCode = VoiceCharaOf(*chapters, context.ChapterCode);
    auto mission = Mission::Find(context.MissionCode);
    if (!mission || context.ChapterVoiceCharaCode.empty()) co_return std::nullopt;

    context.Mission = *mission;
    context.Status = UserStatus(user);
    // The whole reply is kept, since the voice masters were loaded together with it.
    context.Voices = user;
    co_return context;
}

void UpdateCompleteTicketResultService::Update(CompleteTicketResult& ticket,
                                               const CompleteMissionResult& mission) {
    ticket.RemoveMission(mission.MissionCode);
    ticket.MissionCompleteMessage = mission.CompleteMessage;
    // From here on the ticket points to where the mission leads, no longer to what followed when
    // the reading ended.
    ticket.NextChapterCode = mission.ChapterCode;
    ticket.NextTicketCode = mission.TicketCode;
    ticket.TicketOrderNo = mission.TicketOrderNo;
    ticket.LastTicketOrderNo = mission.LastTicketOrderNo;
    ticket.CompletedMissionType = mission.Type;
    ticket.MissionCompleteRewards = mission.Presents;
}

}  // namespace rosarium::missions
