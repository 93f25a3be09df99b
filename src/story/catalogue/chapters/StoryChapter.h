#pragma once

#include <string>
#include <string_view>

#include "foundations/Record.h"

namespace rosarium {

// A story has a common route, which everybody reads, and then two branches.
namespace RouteType {

inline constexpr const char *A = "a", *B = "b";

inline bool IsCommon(std::string_view route) { return route.empty(); }
inline bool IsRouteA(std::string_view route) { return route == A; }
inline bool IsRouteB(std::string_view route) { return route == B; }

}  // namespace RouteType

namespace Chapters {

// Whose face the chapter shows, and what he says to it.
struct Voice {
    std::string sheet, voice_cd, chara_cd;

    void Read(Fields& fields) { fields.Required(NAMED(sheet, voice_cd, chara_cd)); }
};

struct Mission {
    bool IsVisible = false;
    std::string type, mission_cd;

    void Read(Fields& fields) { fields.Required("visible, type, mission_cd", IsVisible, type, mission_cd); }
    bool EqualsTo(std::string_view missionCode) const { return IsVisible && mission_cd == missionCode; }
};

struct Letter {
    bool IsVisible = false;
    int need_param = 0;  // love points of both routes together
    std::string letter_cd;

    void Read(Fields& fields) {
        fields.Required("visible, need_param", IsVisible, need_param);
        fields.Optional(NAMED(letter_cd));
    }
};

// The secret story.
struct SpecialStory {
    bool IsVisible = false;
    int need_param = 0;
    std::string special_story_cd;

    void Read(Fields& fields) {
        fields.Required("visible, need_param", IsVisible, need_param);
        fields.Optional(NAMED(special_story_cd));
    }
};

struct PointOfView {
    bool IsVisible = false;
    int need_count = 0;       // how often the story has to be cleared
    int open_ticket_num = 0;  // behind which ticket of its chapter it is offered

    void Read(Fields& fields) {
        fields.Required("visible, need_count, open_ticket_num", IsVisible, need_count, open_ticket_num);
    }
    bool IsLocked(int64_t clearCount) const { return clearCount < need_count; }
};

// His point of view or, where the chapter has none, the premium story.
struct OtherStory {
    std::string chapter_cd, ticket_cd;

    void Read(Fields& fields) { fields.Required(NAMED(chapter_cd, ticket_cd)); }
    bool IsVisible() const { return !chapter_cd.empty(); }
};

}  // namespace Chapters

// What a chapter's tickets cost, and what its point of view. Gems are called points here.
struct Cost {
    struct Qt {
        int count = 0;
        int point = 0;

        void Read(Fields& fields) { fields.Required(NAMED(count, point)); }
        int64_t RequiredPoint() const { return int64_t{count} * point; }
    };
    Qt ticket;  // `point` pays for all of `count` …
    Qt key;     // … and here for each one

    void Read(Fields& fields) { fields.Required(NAMED(ticket, key)); }
};

// A row of the master "story/list".
struct StoryChapter {
    static constexpr int UsualTicketCount = 5;

    int story_num = 0;
    std::string main_chapter_cd, chara_cd, title, preview, route_type;
    Chapters::Voice voice;
    Chapters::Mission mission;
    Chapters::Letter letter;
    Chapters::SpecialStory special_story;
    Chapters::PointOfView pov;
    Cost need;
    Chapters::OtherStory sub;
    int ticket_count = UsualTicketCount;  // only a shorter chapter says it

    void Read(Fields& fields) {
        fields.Required(NAMED(story_num, main_chapter_cd, chara_cd, title, preview, route_type));
        fields.Required(NAMED(voice, mission, letter, special_story, pov, need, sub));
        fields.Optional(NAMED(ticket_count));
    }
    bool HasPremiumStory() const { return !pov.IsVisible && sub.IsVisible(); }
};

}  // namespace rosarium
