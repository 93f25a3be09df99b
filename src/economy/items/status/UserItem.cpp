/*
 * Turns what the player owns into the entries of the item box. ListOf joins each holding with its
 * master, and the constructor works out at once whether the item can be used and which attentions
 * it shows. Hindrance asks the item's effect, the story state and, for fever items,
 * FeverHindrance. All of this reflects the status handed in, so entries have to be made anew when
 * it changes.
 */
#include "economy/items/status/UserItem.h"

#include <algorithm>
#include <map>

#include "economy/items/status/ItemFevers.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"

namespace rosarium::items {
namespace {

constexpr std::string_view IgnoreCategoryCd = "cex_001";

struct ItemCategory {
    ItemFilter filter = ItemFilter::other;
    ItemTransitionScene scene = ItemTransitionScene::None;
};

ItemCategory CategoryOf(std::string_view categoryCd) {
    using enum ItemFilter;
    using enum ItemTransitionScene;
    static const std::map<std::string_view, ItemCategory> categories{
        {"nml_001", {story, StoryList}},       // story tickets
        {"nml_002", {minigame}},               // stamina
        {"nml_003", {minigame}},               // lesson points
        {"nml_005", {story}},                  // love A
        {"nml_006", {story}},                  // love B
        {"nml_007", {story}},                  // both
        {"nml_009", {gacha, Barterstamp}},     // stamps
        {"nml_010", {gacha, GachaTop}},        // medals
        {"nml_011", {other, GachaTop}},        // for four stars
        {"nml_012", {other, GachaTop}},        // for five
        {"nml_013", {story, StoryList}},       // story tickets that run out
        {"nml_014", {other, TicketExchange}},  // exchange tickets
        {"nml_016", {other, CollectEvent}}};   // what an event collects
    // A category that is not listed falls under `other` and leads nowhere, as do the scenes left
    // out above.
    return GetOption(categories, categoryCd).GetOrElse(ItemCategory());
}

}  // namespace

UserItem::UserItem(const ItemMst& master, int64_t count, const UserStatus& status)
    : ItemMst(master), ItemCount(count) {
    bool isInTime = InPeriod(status.Timestamp, use_start, use_end, PeriodEnd::OutsideOrNone);
    // An open-ended item has no date to tell. The date comes before any hindrance, so an item can
    // carry two attentions.
    if (isInTime && use_end > 0)
        Attentions.push_back(UnixTime::LocalizeDate("ATTENTION_USAGE_DURATION", use_end));
    // Outside its time the item is disabled for that reason, and the others are not looked at.
    const char* hindrance = isInTime ? Hindrance(status) : "ATTENTION_USAGE_START_DATE";
    IsDisabled = hindrance != nullptr;
    if (hindrance) Attentions.push_back(Localize(hindrance));
}

std::vector<UserItem> UserItem::ListOf(const std::vector<OwnedItem>& owned, const UserStatus& status) {
    std::vector<UserItem> items;
    for (const OwnedItem& held : owned) {
        auto master = Masters::Find<ItemMst>(held.item_cd);
        // The master is tested first, as the code may be unknown. Items of the ignored category
        // and those not usable now are left out.
        if (master && master->category_cd != IgnoreCategoryCd && master->IsUsableAt(status.Timestamp))
            items.emplace_back(*master, held.item_count, status);
    }
    // Shows the holdings in the opposite order: a, b, c becomes c, b, a.
    std::ranges::reverse(items);
    return items;
}

ItemFilter UserItem::Filter() const { return CategoryOf(category_cd).filter; }
ItemTransitionScene UserItem::TransitionScene() const { return CategoryOf(category_cd).scene; }

ItemFever UserItem::Fever() const {
    using namespace ItemBoxConfig;
    if (parent_category_cd == ParentCategoryCdScenarioFeverItem) return ItemFever::Scenario;
    if (parent_category_cd == ParentCategoryCdCollectMinigameFeverItem) return ItemFever::CollectMinigame;
    if (parent_category_cd == ParentCategoryCdCollectStoryFeverItem) return ItemFever::CollectStory;
    return ItemFever::None;
}

// The smallest bound wins: 12 held with a limit of 10 gives 10, and 4 if love has room for no
// more. The last step raises a bound of 0 to 1, so the result is never below 1.
int64_t UserItem::MostAtOnce(const UserStatus& status) const {
    int64_t most = std::min(ItemCount, use_limit);
    if (item_effect != 0) most = std::min(most, Effect().MostForLove(status));
    return std::max<int64_t>(most, 1);
}

// Gives the key of the first reason that applies, or null. The order decides which one she reads
// when several hold: a closed event comes before full stamina, and the fever rules come last.
const char* UserItem::Hindrance(const UserStatus& status) const {
    using namespace ItemBoxConfig;
    ItemEffect effect = Effect();
    bool isForScenario = category_cd == CategoryCdScenarioEventParameterItem;
    if (isForScenario && !status.IsEntryScenarioEvent()) return "ATTENTION_EVENT_CLOSED";
    if (effect.MeetsFullStamina(status)) return "ATTENTION_STAMINA_POINT_MAX";
    // Goes by the filter, so it covers the story tickets as well as the love items.
    if (Filter() == ItemFilter::story && !status.IsStoryInProgress())
        return "ATTENTION_STORY_NOT_IN_PROGRESS";
    if (effect.MeetsFullLove(status)) return "ATTENTION_MAX_LOVE_RATING";
    return Fever() == ItemFever::None ? nullptr : FeverHindrance(Fever(), status);
}

}  // namespace rosarium::items
