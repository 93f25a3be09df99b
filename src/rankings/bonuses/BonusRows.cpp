/*
 * Helpers that the bonus list builders share: one finds a story's ticket code among a row's
 * rewards, the others put together the description of a reward.
 */
#include "rankings/bonuses/BonusRows.h"

#include "core/net/Masters.h"
#include "foundations/LanguageManager.h"
#include "records/StorySpecial.h"

namespace rosarium::rankings {

std::string BonusRow::FindSpecialStoryTicketCode() const {
    for (const BonusLine& line : lines) {
        if (line.reward.kind != RewardKind::SpecialStory) continue;
        // A story the master lacks is passed over, so a later one can still give the code.
        if (auto story = Masters::Find<StorySpecial>(line.reward.code)) return story->ticket_cd;
    }
    return {};
}

std::string ParameterText(const Reward& reward, const RewardLine& line) {
    if (line.name.empty()) return {};
    if (reward.kind == RewardKind::Avatar) return Localize("CHARM_VALUE") + std::to_string(line.parameter);
    if (reward.kind == RewardKind::Card) return Localize("LABEL_PARAMETER") + std::to_string(line.parameter);
    return {};
}

std::string JoinLines(std::initializer_list<std::string> texts) {
    std::string joined;
    for (const std::string& text : texts) {
        // The break precedes every kept text but the first, so "a", "" and "b" give two lines with
        // no blank one between.
        if (!text.empty()) joined += joined.empty() ? text : "\n" + text;
    }
    return joined;
}

}  // namespace rosarium::rankings
