/*
 * Builds missions from the master's JSON and translates between its words and the enums. One table
 * ties a kind's word to its type and to the function that reads its conditions, so Create takes
 * both from the same row. A new kind needs a row there and its condition type in the
 * IMissionCondition variant.
 */
#include "records/Mission.h"

#include <algorithm>

namespace rosarium {
namespace {

// Conditions that can't be read give a default Condition, so the variant still holds the
// alternative that belongs to the mission's type.
template <class Condition>
IMissionCondition CreateCondition(const Json& conditions) {
    return conditions.As<Condition>().GetOrElse(Condition());
}

struct MissionKind {
    std::string_view word;
    MissionType type;
    IMissionCondition (*createCondition)(const Json& conditions);
};

// Avatar must stay first, because MissionKindOf falls back on index 0; a word such as "other" thus
// gets an AvatarCondition too.
constexpr MissionKind missionKinds[] = {
    {"avatar", MissionType::Avatar, CreateCondition<AvatarCondition>},  // also for unknown words
    {"route", MissionType::RouteSelect, CreateCondition<RouteSelectCondition>},
    {"parameter", MissionType::Parameter, CreateCondition<ParameterCondition>},
    {"letterannouncement", MissionType::LetterAnnouncement, CreateCondition<LetterCondition>},
    {"special_story_announcement", MissionType::SpecialStoryAnnouncement,
     CreateCondition<SpecialStoryCondition>},
};

const MissionKind& MissionKindOf(std::string_view word) {
    auto found = std::ranges::find(missionKinds, word, &MissionKind::word);
    return found == std::end(missionKinds) ? missionKinds[0] : *found;
}

}  // namespace

MissionType Mission::TypeFromString(std::string_view kind) { return MissionKindOf(kind).type; }

std::string Mission::StringFromType(MissionType type) {
    auto found = std::ranges::find(missionKinds, type, &MissionKind::type);
    return found == std::end(missionKinds) ? "" : std::string(found->word);
}

MissionClearType Mission::ClearTypeFromString(std::string_view clearType) {
    if (clearType == "p") return MissionClearType::Premium;
    return clearType == "n" ? MissionClearType::Normal : MissionClearType::None;
}

Mission Mission::Create(std::string_view kind, const Json& record) {
    return {.Type = TypeFromString(kind),
            .Code = record.GetAsString("mission_cd"),
            .StartAt = record.GetAsLong("start", 0),
            .EndAt = record.GetAsLong("end", 0),
            .Condition = MissionKindOf(kind).createCondition(record["conditions"])};
}

std::vector<Mission> Mission::CreateList(const Json& master) {
    std::vector<Mission> missions;
    for (const auto& [kind, records] : master.Members()) {
        for (const Json& record : records.Elements()) {
            // Entries that are not objects are skipped, rather than becoming missions without a
            // code.
            if (record.IsObject()) missions.push_back(Create(kind, record));
        }
    }
    return missions;
}

}  // namespace rosarium
