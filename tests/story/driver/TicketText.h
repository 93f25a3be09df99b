/*
 * Makes story tickets out of short pieces of JSON: one function writes a scene, the other joins
 * scenes into a ticket, parses it and hands it to StoryTicket.
 */
#pragma once

#include <fmt/ranges.h>

#include "story/driver/ticket/StoryTicket.h"

// Tickets as the server sends them, a line a scene.
namespace rosarium {

// Extra members go in more as raw JSON without a leading comma; the comma is added here when more
// isn't empty.
inline std::string SceneText(const std::string& code, const std::string& next, const std::string& more = {}) {
    return fmt::format(
        R"({{"scene_cd": "{}", "next_scene_cd": "{}"{}{}, "background": {{"img_hash": "room"}}}})", code,
        next, more.empty() ? "" : ", ", more);
}

inline std::shared_ptr<StoryTicket> MakeTicket(const std::vector<std::string>& scenes) {
    return StoryTicket::Create(Json::Parse(
        fmt::format(R"({{"ticket_cd": "t", "story_chapter_cd": "c", "next_ticket_cd": "n", "mission_flg": 0,
                         "scenes": [{}]}})",
                    fmt::join(scenes, ", "))));
}

}  // namespace rosarium
