/*
 * Settles how rewards are listed, ordered, described and drawn for a family of events. The family
 * chooses the list style and whether unknown presents keep a place, while the kind of a reward
 * chooses its rank and its sentence. Only the thumbnail depends on both.
 */
#include "events/state/EventRewards.h"

#include <algorithm>

#include "events/state/EventFiles.h"
#include "foundations/LanguageManager.h"
#include "records/StorySpecial.h"

namespace rosarium::EventRewards {

const RewardStyle& StyleOf(EventFamily family) {
    if (family == EventFamily::Scenario) return ScenarioEventRewards;
    return family == EventFamily::Collect ? CollectEventRewards : ElectEventRewards;
}

std::vector<RewardLists::Entry> All(EventFamily family, const RewardLists& rewards) {
    auto all = rewards.All(StyleOf(family).countOfUnknownPresent);
    // Only the scenario event keeps a place for a present of a type that it does not know.
    if (family != EventFamily::Scenario) std::erase_if(all, [](const Reward& reward) { return !reward; });
    return all;
}

int GetPriority(const Reward& reward) {
    using enum RewardKind;
    constexpr RewardKind order[] = {Item, Card, Avatar, Letter, SpecialStory, SpecialVoice};
    // The rank is the place in the array, counted from 1: Item gives 1 and SpecialVoice 6. For a
    // kind that is not listed, such as Still or Unknown, find returns the end and the rank is 7,
    // so it sorts last.
    return 1 + int(std::ranges::find(order, reward.kind) - std::begin(order));
}

std::string WhereaboutsOf(const Reward& reward) {
    switch (reward.kind) {
        case RewardKind::Letter: return Localize("LETTER_SAVED");
        case RewardKind::SpecialStory: return Localize("SCENARIO_EVENT_STORY_COMPLETE_GOT_STORY");
        case RewardKind::SpecialVoice: return Localize("SCENARIO_EVENT_STORY_COMPLETE_GOT_VOICE");
        case RewardKind::Still: return Localize("STILL_SAVED");
        case RewardKind::Unknown: return "";
        // Items, cards and avatars end up here, and so does any kind that is added without a case
        // of its own.
        default: return Localize("RECEIVABLE_FROM_PBOX");
    }
}

void ShowThumbnail(Thumbnail& thumbnail, const EventRecord& event, const Reward& reward) {
    bool hasOwnPicture = event.family == EventFamily::Collect && reward.kind == RewardKind::SpecialStory;
    auto story = Masters::Find<StorySpecial>(reward.code);
    // The picture's file name needs the chara_cd of the story's master. Without that row, or for
    // another family or kind, the usual thumbnail is shown.
    if (!hasOwnPicture || !story) return thumbnail.Show(reward);
    thumbnail.Show(reward,
                   EventFiles(event).File("common/bonus_thumbnail_story/" + story->chara_cd + ".png"));
}

}  // namespace rosarium::EventRewards
