#include "missions/story/MissionSceneContext.h"

#include "assets/sound/HardCodedVoices.h"
#include "story/catalogue/chapters/StoryChapter.h"

namespace rosarium::missions {
namespace {

constexpr const char* StoryListAction = "story/list";  // of both endpoints

std::string VoiceCharaOf(const Json& chapters, const std::string& chapterCode) {
    for (const Json& row : chapters.Elements()) {
        auto chapter = row.As<StoryChapter>();
        if (chapter && chapter->main_chapter_cd == chapterCode) return chapter->voice.chara_cd;
    }
    return {};
}

}  // namespace

Routine<Option<MissionSceneContext>> CurrentMission::Request() {
    // The chapters are asked for by their partner, whom only the first reply names.
    Replies user = co_await Masters::LoadBeside(
        MasterSet::Of<Mission>(), User(StoryListAction).And("user/statusmin").And("user/eventstatus"),
        HardCodedVoices::Masters());
    if (user.HasNotice()) co_await EndRoutine();
    auto context = user[StoryListAction].As<MissionSceneContext>().GetOrElse(MissionSceneContext());
    if (!user || context.CharaCode.empty() || context.MissionCode.empty()) co_return std::nullopt;

    Replies master = co_await Call(Master(StoryListAction, {{"chara_cd", context.CharaCode}}));
    if (master.HasNotice()) co_await EndRoutine();
    context.ChapterVoiceCharaCode = VoiceCharaOf(master[StoryListAction], context.ChapterCode);
    auto mission = Mission::Find(context.MissionCode);
    if (!mission || context.ChapterVoiceCharaCode.empty()) co_return std::nullopt;

    context.Mission = *mission;
    context.Status = UserStatus(user);
    context.Voices = user;
    co_return context;
}

void UpdateCompleteTicketResultService::Update(CompleteTicketResult& ticket,
                                               const CompleteMissionResult& mission) {
    ticket.RemoveMission(mission.MissionCode);
    ticket.MissionCompleteMessage = mission.CompleteMessage;
    ticket.NextChapterCode = mission.ChapterCode;
    ticket.NextTicketCode = mission.TicketCode;
    ticket.TicketOrderNo = mission.TicketOrderNo;
    ticket.LastTicketOrderNo = mission.LastTicketOrderNo;
    ticket.CompletedMissionType = mission.Type;
    ticket.MissionCompleteRewards = mission.Presents;
}

}  // namespace rosarium::missions
