#pragma once

#include <string>
#include <vector>

#include "story/catalogue/chapters/StoryChapter.h"

namespace rosarium {

struct ClearChara {
    std::string chara_cd, route;

    void Read(Fields& fields) { fields.Optional(NAMED(chara_cd, route)); }
};

struct ClearMission {
    static constexpr auto ClearTypePremium = "p";

    std::string mission_cd, type, clear_type;

    void Read(Fields& fields) {
        fields.Required(NAMED(mission_cd, type));
        fields.Optional(NAMED(clear_type));
    }
    bool IsClearPremium() const { return clear_type == ClearTypePremium; }
    bool IsClearSecret() const { return type == "special_story_announcement"; }
};

// Where the player stands in a partner's story, and what she could pay with: the user reply "story/list".
struct UserStoryList {
    std::string chara_cd, chapter_cd, ticket_cd;
    int ticket_no = 0;       // in its chapter, from 1
    std::string route;       // empty before the story has branched
    std::string mission_cd;  // what is pending; may be empty
    int selection_id = -1;   // the answer that she has given in this ticket
    int love_p1 = 0, need_love_p1 = 0, love_p2 = 0, need_love_p2 = 0, love_p_max = 0;
    int clear_count = 0;
    int64_t ticket_free = 0, ticket_limited = 0, ticket = 0, point = 0, key = 0;
    std::string ticket_limited_item_cd;
    std::vector<ClearChara> clear_chara_list;
    std::vector<std::string> buy_chapter_cd_list;
    std::vector<ClearMission> clear_mission_list;

    // None when something is missing, be it in one cleared mission.
    static Option<UserStoryList> Create(const Json& data);
    void Read(Fields& fields);

    int64_t AnyTicketCount() const { return ticket + ticket_free + ticket_limited; }
    bool ExistsMission() const { return !mission_cd.empty(); }
    Option<int> SelectionId() const { return selection_id < 0 ? Option<int>() : selection_id; }
    bool IsCurrentChapter(const StoryChapter& chapter) const { return chapter.main_chapter_cd == chapter_cd; }
    Option<ClearMission> FindClearMission(const Chapters::Mission& mission) const;
    bool IsClearedRoute(std::string_view routeType) const;
    bool IsPurchased(const Chapters::OtherStory& story) const;
};

}  // namespace rosarium
