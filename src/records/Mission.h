#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/net/Masters.h"

namespace rosarium {

enum class MissionType : int32_t {
    RouteSelect = 17,
    Avatar = 18,
    Parameter = 19,
    LetterAnnouncement = 20,
    SpecialStoryAnnouncement = 21,
    RouteSelectInScenarioEvent = 117,
    AvatarInScenarioEvent = 118,
    ParameterInScenarioEvent = 119,
};

// With which of its two dresses an avatar mission was cleared.
enum class MissionClearType : int32_t { None, Premium, Normal };

// The love that each of the two ways asks for.
struct RouteSelectCondition {
    int64_t RequiredAParameter = 0;
    int64_t RequiredBParameter = 0;
    void Read(Fields& fields) {
        fields.Optional("a_parameter", RequiredAParameter);
        fields.Optional("b_parameter", RequiredBParameter);
    }
};

struct AvatarCondition {
    std::string NormalItemCode;
    std::string PremiumItemCode;
    void Read(Fields& fields) {
        fields.Optional("normal_item_cd", NormalItemCode);
        fields.Optional("premiere_item_cd", PremiumItemCode);
    }
};

struct ParameterCondition {
    int32_t RequiredParameter = 0;  // minigame points on top of those that the player came with
    std::string PresentItemCode;
    void Read(Fields& fields) {
        fields.Optional("parameter", RequiredParameter);
        fields.Optional("present_item_cd", PresentItemCode);
    }
};

struct LetterCondition {
    std::string LetterCode;
    int64_t RequiredTotalParameter = 0;
    void Read(Fields& fields) {
        fields.Optional("letter_cd", LetterCode);
        fields.Optional("parameter", RequiredTotalParameter);
    }
};

struct SpecialStoryCondition {
    std::string SpecialStoryCode;
    int64_t RequiredTotalParameter = 0;
    void Read(Fields& fields) {
        fields.Optional("special_story_cd", SpecialStoryCode);
        fields.Optional("parameter", RequiredTotalParameter);
    }
};

using IMissionCondition = std::variant<std::monostate, RouteSelectCondition, AvatarCondition,
                                       ParameterCondition, LetterCondition, SpecialStoryCondition>;

// What has to be done at some point of a route before its story goes on.
//
//     if (auto mission = Mission::Find(code)) Show(mission->ConditionAs<AvatarCondition>().NormalItemCode);
struct Mission {
    static constexpr auto action = "mission/mst";

    MissionType Type = MissionType::Avatar;
    std::string Code;
    int64_t StartAt = 0;
    int64_t EndAt = 0;  // 0: open-ended
    IMissionCondition Condition;

    // Neither the first second counts nor the last.
    bool IsAvailable(int64_t now) const { return StartAt < now && (EndAt == 0 || now < EndAt); }
    // All defaults when the mission is of another type.
    template <class Kind>
    Kind ConditionAs() const {
        const Kind* condition = std::get_if<Kind>(&Condition);
        return condition ? *condition : Kind();
    }

    // In the loaded master.
    static Option<const Mission&> Find(std::string_view code) {
        return Masters::FindBy<&Mission::Code>(code);
    }

    // A word that is none of the master's stands for Avatar.
    static MissionType TypeFromString(std::string_view kind);
    // Empty for the missions of events.
    static std::string StringFromType(MissionType type);
    static MissionClearType ClearTypeFromString(std::string_view clearType);

    static Mission Create(std::string_view kind, const Json& record);
    // The master holds a list under each kind's word.
    static std::vector<Mission> CreateList(const Json& master);
};

}  // namespace rosarium
