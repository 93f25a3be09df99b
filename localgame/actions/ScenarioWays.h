#pragma once

#include <map>
#include <set>
#include <string>

#include "localgame/Player.h"

namespace localgame {

// How far she has come in the stories of a scenario event.
struct ScenarioWay {
    int64_t chapter = 1, ticket = 1;  // what she reads next
    std::string ending;               // once she has chosen one
    bool is_ended = false;
    std::set<std::string> missions;  // cleared on this way
    std::set<std::string> ends;      // of all her ways: "route/ending"

    void List(FieldList& fields) { fields(NAMED(chapter, ticket, ending, is_ended, missions, ends)); }
};

struct ScenarioWays {
    static constexpr auto key = "scenario_ways";
    std::map<std::string, ScenarioWay> ways;  // by event_cd

    void List(FieldList& fields) { fields(NAMED(ways)); }
};

}  // namespace localgame
