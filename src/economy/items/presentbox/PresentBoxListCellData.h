#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/net/Call.h"
#include "rewards/Reward.h"
#include "ui/ScreenPlan.h"

namespace rosarium::presents {

// The tabs of the present box, in their order.
enum class ItemType { item, card, avatar };

// A number that is no tab gives the first.
ItemType ItemTypeOfTab(int64_t tab);
// As the server calls it, and as the player does.
const char* NameOf(ItemType type);
std::string GetItemTypeJpString(ItemType type);

// The masters and pictures that rows need.
ScreenPlan PresentRowsPlan();

// Of "present/list" or "present/history".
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

// What waits in the box, or has left it: a present, which names a row of the master, or a reward, which names
// an item itself.
struct PresentBoxListCellData {
    struct Contents {
        Reward thing;
        std::string Description;
    };

    std::shared_ptr<const Contents> contents;  // a box may hold thousands of one present
    bool IsReward = false;
    int64_t Id = 0;  // "user_present_id" or "user_reward_id"
    int64_t AddPresentTime = 0;
    int64_t AcceptLimit = 0;  // 0: none

    bool IsHistoryMode = false;
    int64_t ReceivedTime = 0;
    bool IsDeleted = false;  // only clothes can be

    const Reward& Thing() const { return contents->thing; }
    std::string ItemName() const;
    // The name with the count or the stars.
    std::string Title() const;
    // What its row says below the title, and what the question before receiving it does.
    std::string Details() const;
    std::string Particulars() const;
};
using PresentRows = std::vector<PresentBoxListCellData>;
using RowsOfTabs = std::array<PresentRows, 3>;

// The rows in the order in which they are shown. What the masters do not know is left out.
RowsOfTabs WaitingRows(const Replies& replies);
PresentRows HistoryRows(const Replies& replies, ItemType type);

// 11月15日 07:13
std::string ToDateTimePattern(int64_t time);

}  // namespace rosarium::presents
