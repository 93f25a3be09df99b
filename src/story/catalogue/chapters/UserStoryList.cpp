/*
 * Reads the player's progress from the reply and answers questions about what she has cleared and
 * bought. Create rejects a partly read mission list, and the lookups then search the lists that
 * Read has filled.
 */
#include "story/catalogue/chapters/UserStoryList.h"

#include <algorithm>

namespace rosarium {

Option<UserStoryList> UserStoryList::Create(const Json& data) {
    return data.As<UserStoryList>().Filter([&](const UserStoryList& list) {
        // Three missions sent but two read gives None, so a shortened list is not mistaken for the
        // whole.
        return list.clear_mission_list.size() == data["clear_mission_list"].Size();
    });
}

void UserStoryList::Read(Fields& fields) {
    fields.Required(NAMED(chara_cd, chapter_cd, ticket_cd, ticket_no, route, mission_cd, selection_id));
    fields.Required(NAMED(love_p1, need_love_p1, love_p2, need_love_p2, love_p_max, clear_count));
    fields.Required(NAMED(ticket_free, ticket_limited, ticket_limited_item_cd, ticket, point, key));
    fields.Required(NAMED(buy_chapter_cd_list, clear_mission_list));
    // When this list is missing, IsClearedRoute finds no route cleared.
    fields.Optional(NAMED(clear_chara_list));
}

Option<ClearMission> UserStoryList::FindClearMission(const Chapters::Mission& mission) const {
    for (const ClearMission& cleared : clear_mission_list)
        if (mission.EqualsTo(cleared.mission_cd)) return cleared;
    return {};
}

bool UserStoryList::IsClearedRoute(std::string_view routeType) const {
    return std::ranges::any_of(clear_chara_list, [&](const ClearChara& cleared) {
        // The partner is compared as well, since an entry carries its own partner's code.
        return cleared.chara_cd == chara_cd && cleared.route == routeType;
    });
}

bool UserStoryList::IsPurchased(const Chapters::OtherStory& story) const {
    return story.IsVisible() && std::ranges::count(buy_chapter_cd_list, story.chapter_cd) > 0;
}

}  // namespace rosarium
