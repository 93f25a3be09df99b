#pragma once

#include <string>
#include <vector>

#include "purchase/ItemEffects.h"
#include "records/ItemMst.h"
#include "records/UserStatus.h"

namespace rosarium::items {

namespace ItemBoxConfig {
constexpr std::string_view CategoryCdScenarioEventParameterItem = "nml_008";
constexpr std::string_view ParentCategoryCdScenarioFeverItem = "sefv_000";
constexpr std::string_view ParentCategoryCdCollectMinigameFeverItem = "cfvm_000";
constexpr std::string_view ParentCategoryCdCollectStoryFeverItem = "cfvs_000";
}  // namespace ItemBoxConfig

enum class ItemFilter { story, minigame, gacha, other };
// Where an item is spent that the item box cannot use.
enum class ItemTransitionScene { None, StoryList, GachaTop, Barterstamp, TicketExchange, CollectEvent };
// The private fever that an item begins.
enum class ItemFever { None, Scenario, CollectMinigame, CollectStory };

// Something in the item box, and what keeps the player from using it now. The masters of the events have to
// be loaded.
struct UserItem : ItemMst {
    UserItem(const ItemMst& master, int64_t count, const UserStatus& status);

    // As they are shown, the last of "item/list" first; without those whose time has not come or is over.
    static std::vector<UserItem> ListOf(const std::vector<OwnedItem>& owned, const UserStatus& status);

    int64_t ItemCount = 0;
    std::vector<std::string> Attentions;  // until when it lasts, and why it is disabled
    bool IsDisabled = false;

    ItemFilter Filter() const;
    ItemTransitionScene TransitionScene() const;
    ItemFever Fever() const;
    ItemEffect Effect() const { return ItemEffect::InItemBox(category_cd, item_effect); }
    bool IsTransition() const { return !Effect().RaisesAny() && Fever() == ItemFever::None; }
    // How many can be used at a time; 1 at least.
    int64_t MostAtOnce(const UserStatus& status) const;

  private:
    // The key of a text; null when nothing is in the way.
    const char* Hindrance(const UserStatus& status) const;
};

}  // namespace rosarium::items
