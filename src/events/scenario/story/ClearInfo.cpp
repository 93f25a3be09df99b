/*
 * Turns the result of a ticket into the pages of news that follow it. The bonus codes are looked
 * up in the event and sorted, the secret end and the epilogue are tested against her status, and
 * the pages are then added in a fixed order. A last step shortens the list when there is only one
 * subject to tell.
 */
#include "events/scenario/story/ClearInfo.h"

#include <algorithm>

#include "events/state/Lookup.h"
#include "events/state/ScenarioRules.h"
#include "foundations/ReplaceAll.h"

namespace rosarium::scenario {
namespace {

ptrdiff_t GetDisplayOrder(const ScenarioEvent::Bonus& bonus) {
    const auto& order = StoryConfig::ClearBonusDisplayPriority;
    // The place in the priority list is the sorting key. A type that is not listed gets the length
    // of the list, so it comes after those that are.
    return std::ranges::find(order, bonus.bonus_type) - std::begin(order);
}

std::vector<ScenarioEvent::Bonus> ClearBonusesOf(const ScenarioEvent& event,
                                                 const StoryCompleteticket& result) {
    std::vector<ScenarioEvent::Bonus> bonuses;
    // A code for which the event has no bonus is left out.
    for (const std::string& code : result.route_clear_bonus)
        if (auto bonus = BonusFinder::FindByBonusCode(event, code)) bonuses.push_back(*bonus);
    // The sort is stable, so bonuses of the same type keep the order in which the result names
    // them.
    std::ranges::stable_sort(bonuses, {}, GetDisplayOrder);
    return bonuses;
}

}  // namespace

bool IsEpilogueUnlocked(const ScenarioEvent& event, const UserStatus& status,
                        const StoryCompleteticket& result) {
    return event.epilog_flg && result.first_chara_clear_flg &&
           FirstWith(event.event_epilog.epilog_list, &ScenarioEvent::Epilog::event_chara_cd,
                     status.event_chara_cd);
}

std::vector<ClearInfo> CreateInformations(const ScenarioEvent& event, const Standing& standing,
                                          const StorySceneParam& read, bool isSecretEndAnnounced) {
    using enum ClearInfo::InfoKind;
    const UserStatus& status = standing.eventStatus;
    const StoryCompleteticket& result = read.CompleteTicket;
    const std::vector<ScenarioEvent::Bonus> bonuses = ClearBonusesOf(event, result);
    // Asked only when this ticket ended a route, so an open secret end is not news after an
    // ordinary ticket.
    const bool showsSecretEnd =
        result.route_end && !isSecretEndAnnounced && IsOpenRouteEndC(event, status, standing.storyList);
    const bool showsEpilogue = IsEpilogueUnlocked(event, status, result);

    std::vector<ClearInfo> infos;
    if (read.IsClearMission) infos.push_back({Mission});
    for (const ScenarioEvent::Bonus& bonus : bonuses) {
        for (const Reward& reward : bonus.rewards.All()) infos.push_back({Bonus, bonus.bonus_name, reward});
    }
    if (showsSecretEnd)
        infos.push_back({SecretEnd, GetRouteEndName(event, standing.Route(), UserStatus::RouteTypeC)});
    auto epilog =
        FirstWith(event.event_epilog.epilog_list, &ScenarioEvent::Epilog::chara_cd, status.chara_cd);
    if (showsEpilogue && epilog) infos.push_back({Epilogue, ReplaceAll(epilog->preview, "<br />", "\n")});

    // A bonus that comes alone shows only the first of its rewards.
    const size_t subjects = bonuses.size() + read.IsClearMission + showsSecretEnd + showsEpilogue;
    // One bonus with three rewards and nothing else makes 1 subject and 3 pages, of which the last
    // two go. With a cleared mission as well there are 2 subjects, and all 4 pages stay.
    if (subjects == 1 && infos.size() > 1) infos.erase(infos.begin() + 1, infos.end());
    return infos;
}

}  // namespace rosarium::scenario
