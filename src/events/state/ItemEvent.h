#pragma once

#include <string>

#include "events/state/BonusList.h"
#include "events/state/EventRecord.h"

namespace rosarium {

enum class EventType { None, Touch, Vote, Election };

// An event in which the player gathers an item and spends it: on touches in the collect event, on votes in
// the vote event. One master lists both, and each family reads of a row what it needs: as its
// CollectMst, or its ElectMst.
struct ItemEvent : EventRecord {
    static constexpr auto action = "collect/mst";
    static constexpr auto list = "event_list";

    // How many items each source gives.
    struct GetCollectItemConf {
        int32_t login = 0, story = 0, mission = 0, end = 0, minigame = 0;

        void Read(Fields& fields) { fields.Optional(NAMED(login, story, mission, end, minigame)); }
    };
    struct EventWording {
        std::string ranking_tab_notice, ranking_notice, ranking_notice_last10min, ranking_tab_help;

        std::string GetRankingNotice(int64_t now, int64_t endedAt) const;
    };

    EventType event_type = EventType::None;
    std::string item_cd, collect_item_name;
    std::string unit;                  // the counting word of the item
    std::string use_unit, use_action;  // that of a use, and what a use is called
    int32_t collect_item_coefficient = 0;
    int32_t collect_item_overflow_count = 0;
    int32_t max_use_count = 0;
    int32_t election_flg = 0;  // the votes are cast on a web page
    GetCollectItemConf get_collect_item_conf;
    EventWording event_wording;
    BonusList bonus_list;

    int64_t FirstOverflowCount() const {
        return int64_t{collect_item_overflow_count} + collect_item_coefficient;
    }
    // Whose screens show it, whichever family has read it.
    EventFamily HomeFamily() const {
        return event_type == EventType::Vote ? EventFamily::Elect : EventFamily::Collect;
    }

  protected:
    void Read(Fields& fields, EventFamily of);
};

}  // namespace rosarium
