#pragma once

#include <string>

#include "rewards/Reward.h"

namespace rosarium {

// What a story gives, and the words that come with it.
struct BonusItem : Reward {
    std::string GrantMessage;

    // None for one that names neither an item nor a story. Cards and clothes have an item's code too.
    static Option<BonusItem> Create(const Json& json) {
        if (json.GetAsString("item_cd").empty() && json.GetAsString("special_story_cd").empty()) return {};
        std::string type = json.GetAsString("type");
        RewardKind kind = type.empty() ? RewardKind::SpecialStory : PresentKindOf(type);
        return BonusItem{{kind, json.GetAsString(KeyOfCode(kind)), json.GetAsInt("item_count", 0)},
                         json.GetAsString("grant_message")};
    }

  private:
    static const char* KeyOfCode(RewardKind kind) {
        switch (kind) {
            case RewardKind::Item: return "item_cd";
            case RewardKind::Card: return "card_cd";
            case RewardKind::Avatar: return "avatar_item_cd";
            case RewardKind::SpecialStory: return "special_story_cd";
            default: return "";
        }
    }
};

}  // namespace rosarium
