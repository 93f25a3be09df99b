/*
 * Asks the server where the player stands with a partner, then for that partner's chapters, and
 * joins both with her letters and the voices into one list. Request takes the partner's code from
 * the progress reply and hands it to RequestChapters. The finished list answers from its own
 * fields: Statuses combines chapters, progress and letter codes, while UpdateUserStoryList
 * replaces the progress alone and leaves chapters and letters as Request found them.
 */
#include "story/catalogue/chapters/StoryList.h"

#include "records/StorySpecial.h"
#include "ui/Send.h"

namespace rosarium {

Routine<Option<std::vector<StoryChapter>>> StoryList::RequestChapters(std::string charaCode) {
    Replies master = co_await Call(Master(StoryListAction, {{"chara_cd", charaCode}}));
    if (master.HasNotice()) co_await EndRoutine();
    const Json rows = master[StoryListAction];
    if (!rows.IsArray()) co_return std::nullopt;
    // One row that is no chapter does not take the others with it.
    co_return SelectSome(rows.Elements(), [](const Json& row) { return row.As<StoryChapter>(); });
}

Routine<Option<StoryList>> StoryList::Request(JsonValue::Object parameters) {
    // The chapters are asked for by their partner, whom only the first reply names.
    Replies user = co_await Masters::LoadBeside(
        MasterSet::Of<StorySpecial, CharaMst, LetterMst, Mission>(),
        User(StoryListAction, parameters).And("letter/list", {{"letter_type", 0}}), StoryVoices::Masters());
    if (user.HasNotice()) co_await EndRoutine();
    auto progress = UserStoryList::Create(user.OfUser()[StoryListAction]);
    // Progress without a partner's code counts as unreadable too, because the chapter request has
    // nothing else to go by.
    if (!user || !progress || progress->chara_cd.empty()) co_return std::nullopt;

    auto chapters = co_await RequestChapters(progress->chara_cd);
    if (!chapters) co_return std::nullopt;

    StoryList list{.Parameters = std::move(parameters),
                   .Progress = *progress,
                   .StoryChapters = std::move(*chapters),
                   .Voices = StoryVoices(user)};
    // If two owned letters share a code, the first in the reply is kept.
    for (const OwnedLetter& owned : user.List<OwnedLetter>("letter/list", "letter_list"))
        list.Letters.try_emplace(owned.letter_cd, owned);
    co_return list;
}

Routine<bool> StoryList::UpdateUserStoryList() {
    // Repeats the parameters of the first request, which Request stored in the list.
    Replies replies = co_await Send(User(StoryListAction, Parameters));
    auto progress = UserStoryList::Create(replies[StoryListAction]);
    if (progress) Progress = *progress;
    co_return progress.NonEmpty();
}

std::vector<UserChapterStatus> StoryList::Statuses(bool isCollectionMode) const {
    LetterCollection letters;
    for (const auto& [code, letter] : Letters) letters.insert(code);
    return CreateUserChapterStatusListService::CreateList(
        StoryChapters, Progress, letters,
        {.IsSelectingRoute = IsPending(MissionType::RouteSelect), .IsCollectionMode = isCollectionMode});
}

Option<const Mission&> StoryList::PendingMission() const {
    // With an empty mission code nothing is looked up, and IsPending is then false whatever the
    // type.
    if (!Progress.ExistsMission()) return {};
    return Mission::Find(Progress.mission_cd);
}

bool StoryList::IsPending(MissionType type) const {
    return PendingMission().Exists([type](const Mission& mission) { return mission.Type == type; });
}

}  // namespace rosarium
