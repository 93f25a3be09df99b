/*
 * Turns the server's present and reward lists into rows for the box and its history, and writes
 * the texts of those rows. Rewards name an item directly and land among the items; presents are
 * looked up in the masters and sorted into tabs by kind. WaitingRows and HistoryRows then put the
 * rows in the order shown, so callers need not sort again. The masters of PresentRowsPlan must be
 * loaded before that.
 */
#include "economy/items/presentbox/PresentBoxListCellData.h"

#include <algorithm>
#include <unordered_map>

#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "records/ItemMst.h"
#include "records/PresentMst.h"
#include "rewards/RewardLine.h"

namespace rosarium::presents {
namespace {

// Indexed by ItemType and searched by kind, so its order must stay that of the enum.
constexpr struct ItemTypeRow {
    const char *name, *text;
    RewardKind kind;
} itemTypes[] = {{"item", "ITEM", RewardKind::Item},
                 {"card", "CARD", RewardKind::Card},
                 {"avatar", "AVATAR", RewardKind::Avatar}};

using PresentContents = PresentBoxListCellData::Contents;

struct RewardEntry {
    int64_t user_reward_id = 0;
    std::string item_cd;
    int64_t item_count = 0;
    std::string description;
    int64_t granted_at = 0;
    int64_t received_at = 0;

    void Read(Fields& fields) {
        fields.Optional(NAMED(user_reward_id, item_cd, item_count, description, granted_at, received_at));
    }
};

void AddRewards(PresentRows& rows, const std::vector<RewardEntry>& rewards, bool isHistory) {
    for (const RewardEntry& reward : rewards) {
        if (!Masters::Find<ItemMst>(reward.item_cd)) continue;
        rows.push_back({.contents = std::make_shared<PresentContents>(
                            Reward{RewardKind::Item, reward.item_cd, reward.item_count}, reward.description),
                        .IsReward = true,
                        .Id = reward.user_reward_id,
                        .AddPresentTime = reward.granted_at,
                        .IsHistoryMode = isHistory,
                        .ReceivedTime = reward.received_at});
    }
}

struct KnownPresent {
    ItemType type = ItemType::item;
    std::shared_ptr<const PresentContents> contents;  // none: the masters lack it
};

// The position of the kind in itemTypes becomes the tab: a card is found at index 1, which is
// ItemType::card. A kind without a tab gives empty contents, and AddPresents drops such entries.
KnownPresent LookUpPresent(std::string_view presentCd) {
    Reward thing = Reward::OfPresent(presentCd);
    thing.expiresAs.clear();  // of cards and clothes the list tells only until when they wait there
    auto type = std::ranges::find(itemTypes, thing.kind, &ItemTypeRow::kind);
    if (type == std::end(itemTypes)) return {};
    return {ItemType(type - itemTypes),
            std::make_shared<PresentContents>(thing, Masters::Row<PresentMst>(presentCd).description)};
}

// Each code is looked up once, even when it is unknown, and its rows share one Contents: a
// thousand entries of one present cost one lookup. The map's keys are views into entries, which
// therefore must not change while it lives.
void AddPresents(RowsOfTabs& tabs, const std::vector<PresentEntry>& entries, bool isHistory) {
    std::unordered_map<std::string_view, KnownPresent> known;
    for (const PresentEntry& entry : entries) {
        auto [place, isNew] = known.try_emplace(entry.present_item_cd);
        if (isNew) place->second = LookUpPresent(entry.present_item_cd);
        const auto& [type, contents] = place->second;
        if (!contents) continue;
        // In the history, clothes whose history_type is anything but "get" count as deleted; items
        // and cards do not get that mark.
        tabs[int(type)].push_back(
            {.contents = contents,
             .Id = entry.user_present_id,
             .AddPresentTime = entry.add_present_time,
             .AcceptLimit = entry.accept_limit,
             .IsHistoryMode = isHistory,
             .ReceivedTime = entry.get_present_time,
             .IsDeleted = isHistory && type == ItemType::avatar && entry.history_type != "get"});
    }
}

std::string ParameterText(const Reward& thing) {
    const char* label = thing.kind == RewardKind::Card ? "LABEL_PARAMETER" : "CHARM_VALUE";
    return Localize(label) + std::to_string(RewardLine(thing).parameter);
}

}  // namespace

// Numbers outside the table fall back to the first tab: -1 and 3 give item, 2 gives avatar.
ItemType ItemTypeOfTab(int64_t tab) {
    return tab > 0 && tab < std::ssize(itemTypes) ? ItemType(tab) : ItemType::item;
}
const char* NameOf(ItemType type) { return itemTypes[int(type)].name; }
std::string GetItemTypeJpString(ItemType type) { return Localize(itemTypes[int(type)].text); }

// The kinds come from itemTypes, so a kind added there also has its masters loaded.
ScreenPlan PresentRowsPlan() {
    std::vector<RewardKind> kinds;
    for (const auto& type : itemTypes) kinds.push_back(type.kind);
    return ScreenPlan()
        .Packages(PackageTextureItem, PackageTextureCard, PackageTextureAvatar)
        .Masters<PresentMst>(Reward::Masters(kinds));
}

std::string PresentBoxListCellData::ItemName() const { return RewardLine(Thing()).name; }

std::string PresentBoxListCellData::Title() const {
    const Reward& thing = Thing();
    RewardLine line(thing);
    if (thing.kind == RewardKind::Item) return fmt::format("{} ×{}", line.name, thing.count);
    return fmt::format("{} ★{}", line.name, line.rarity);
}

// History rows give two times, when the thing was added and when it was received or deleted.
// Waiting cards and clothes start with their parameter, which items go without.
std::string PresentBoxListCellData::Details() const {
    const auto& [thing, description] = *contents;
    std::string added = ToDateTimePattern(AddPresentTime);
    if (IsHistoryMode) {
        return fmt::format("{}{}\n{}{}\n{}", Localize("PRESENT_HISTORY_02"), added,
                           Localize(IsDeleted ? "PRESENT_HISTORY_05" : "PRESENT_HISTORY_03"),
                           ToDateTimePattern(ReceivedTime), description);
    }
    if (thing.kind == RewardKind::Item) return fmt::format("{}\n{}", added, description);
    return fmt::format("{}\n{}\n{}", ParameterText(thing), added, description);
}

std::string PresentBoxListCellData::Particulars() const {
    const auto& [thing, description] = *contents;
    if (thing.kind == RewardKind::Item)
        return fmt::format("{}{}\n{}", Localize("NUMBER"), thing.count, description);
    return fmt::format("{}{}\n{}\n{}", Localize("LABEL_RARITY"), RewardLine(thing).rarity,
                       ParameterText(thing), description);
}

RowsOfTabs WaitingRows(const Replies& replies) {
    RowsOfTabs tabs;
    PresentRows& items = tabs[int(ItemType::item)];
    AddRewards(items, replies.List<RewardEntry>("reward/list", "reward_list"), false);
    AddPresents(tabs, replies.List<PresentEntry>("present/list", "present_list"), false);
    // Rewards and presents arrive as separate lists, so the items are merged by time, oldest
    // first, and turned round below with the other tabs. Rewards at 10 and 30 and presents at 20
    // and 30 end as present 30, reward 30, present 20, reward 10. Cards and clothes are just the
    // server's order reversed.
    std::ranges::stable_sort(items, {}, &PresentBoxListCellData::AddPresentTime);
    for (PresentRows& rows : tabs) std::ranges::reverse(rows);
    return tabs;
}

PresentRows HistoryRows(const Replies& replies, ItemType type) {
    constexpr size_t mostItems = 100;
    RowsOfTabs tabs;
    AddRewards(tabs[int(ItemType::item)], replies.List<RewardEntry>("reward/history", "reward_history_list"),
               true);
    AddPresents(tabs, replies.List<PresentEntry>("present/history", "present_history_list"), true);
    PresentRows rows = std::move(tabs[int(type)]);
    // Cards and clothes keep the server's order and full length. Items are merged from two lists,
    // so they are sorted by receipt, latest first, with rewards ahead of presents on a tie.
    if (type != ItemType::item) return rows;
    std::ranges::stable_sort(rows, std::greater(), &PresentBoxListCellData::ReceivedTime);
    // Cut after sorting, so the latest stay: 250 rows become 100, while 40 remain 40.
    rows.resize(std::min(rows.size(), mostItems));
    return rows;
}

std::string ToDateTimePattern(int64_t time) {
    DateTime local = UnixTime::FromUnixTime(time);
    return Localize("PRESENT_DATE_TIME", local.month, local.day, local.hour, local.minute);
}

}  // namespace rosarium::presents
