#include "economy/items/presentbox/PresentBoxListCellData.h"

#include <algorithm>

#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "records/ItemMst.h"
#include "records/PresentMst.h"
#include "rewards/RewardLine.h"

namespace rosarium::presents {
namespace {

constexpr struct {
    const char *name, *text;
    RewardKind kind;
} itemTypes[] = {{"item", "ITEM", RewardKind::Item},
                 {"card", "CARD", RewardKind::Card},
                 {"avatar", "AVATAR", RewardKind::Avatar}};

struct PresentEntry {
    std::string present_item_cd;
    int64_t user_present_id = 0;
    int64_t add_present_time = 0;
    int64_t accept_limit = 0;
    int64_t get_present_time = 0;  // these two only in the history
    std::string history_type;

    void Read(Fields& fields) {
        fields.Optional(NAMED(user_present_id, present_item_cd, add_present_time, accept_limit));
        fields.Optional(NAMED(get_present_time, history_type));
    }
};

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
        rows.push_back({.thing = {RewardKind::Item, reward.item_cd, reward.item_count},
                        .Description = reward.description,
                        .IsReward = true,
                        .Id = reward.user_reward_id,
                        .AddPresentTime = reward.granted_at,
                        .IsHistoryMode = isHistory,
                        .ReceivedTime = reward.received_at});
    }
}

void AddPresents(PresentRows& rows, const std::vector<PresentEntry>& entries, ItemType type, bool isHistory) {
    for (const PresentEntry& entry : entries) {
        const PresentMst& present = Masters::Row<PresentMst>(entry.present_item_cd);
        if (present.type != NameOf(type)) continue;
        Reward thing = Reward::OfPresent(entry.present_item_cd);
        if (!thing) continue;
        rows.push_back({.thing = std::move(thing),
                        .Description = present.description,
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

ItemType ItemTypeOfTab(int64_t tab) {
    return tab > 0 && tab < std::ssize(itemTypes) ? ItemType(tab) : ItemType::item;
}
const char* NameOf(ItemType type) { return itemTypes[int(type)].name; }
std::string GetItemTypeJpString(ItemType type) { return Localize(itemTypes[int(type)].text); }

ScreenPlan PresentRowsPlan() {
    std::vector<RewardKind> kinds;
    for (const auto& type : itemTypes) kinds.push_back(type.kind);
    return ScreenPlan()
        .Packages(PackageTextureItem, PackageTextureCard, PackageTextureAvatar)
        .Masters<PresentMst>(Reward::Masters(kinds));
}

std::string PresentBoxListCellData::ItemName() const { return RewardLine(thing).name; }

std::string PresentBoxListCellData::Title() const {
    RewardLine line(thing);
    if (thing.kind == RewardKind::Item) return fmt::format("{} ×{}", line.name, thing.count);
    return fmt::format("{} ★{}", line.name, line.rarity);
}

std::string PresentBoxListCellData::Details() const {
    std::string added = ToDateTimePattern(AddPresentTime);
    if (IsHistoryMode) {
        return fmt::format("{}{}\n{}{}\n{}", Localize("PRESENT_HISTORY_02"), added,
                           Localize(IsDeleted ? "PRESENT_HISTORY_05" : "PRESENT_HISTORY_03"),
                           ToDateTimePattern(ReceivedTime), Description);
    }
    if (thing.kind == RewardKind::Item) return fmt::format("{}\n{}", added, Description);
    return fmt::format("{}\n{}\n{}", ParameterText(thing), added, Description);
}

std::string PresentBoxListCellData::Particulars() const {
    if (thing.kind == RewardKind::Item)
        return fmt::format("{}{}\n{}", Localize("NUMBER"), thing.count, Description);
    return fmt::format("{}{}\n{}\n{}", Localize("LABEL_RARITY"), RewardLine(thing).rarity,
                       ParameterText(thing), Description);
}

PresentRows WaitingRows(const Replies& replies, ItemType type) {
    PresentRows rows;
    if (type == ItemType::item)
        AddRewards(rows, replies.List<RewardEntry>("reward/list", "reward_list"), false);
    AddPresents(rows, replies.List<PresentEntry>("present/list", "present_list"), type, false);
    if (type == ItemType::item) std::ranges::stable_sort(rows, {}, &PresentBoxListCellData::AddPresentTime);
    std::ranges::reverse(rows);
    return rows;
}

PresentRows HistoryRows(const Replies& replies, ItemType type) {
    constexpr size_t mostItems = 100;
    PresentRows rows;
    if (type == ItemType::item)
        AddRewards(rows, replies.List<RewardEntry>("reward/history", "reward_history_list"), true);
    AddPresents(rows, replies.List<PresentEntry>("present/history", "present_history_list"), type, true);
    if (type != ItemType::item) return rows;
    std::ranges::stable_sort(rows, std::greater(), &PresentBoxListCellData::ReceivedTime);
    rows.resize(std::min(rows.size(), mostItems));
    return rows;
}

std::string ToDateTimePattern(int64_t time) {
    DateTime local = UnixTime::FromUnixTime(time);
    return Localize("PRESENT_DATE_TIME", local.month, local.day, local.hour, local.minute);
}

}  // namespace rosarium::presents
