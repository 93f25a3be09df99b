#pragma once

#include <string_view>

#include "core/Const.h"
#include "engine/base/Geometry.h"
#include "foundations/Using.h"

// What all avatar screens agree on.
namespace rosarium::AvatarConfig {

// An item's "avatar_type": hers, his, the room's.
constexpr std::string_view MyAvatarType = "mav";
constexpr std::string_view PartnerAvatarType = "pav";
constexpr std::string_view RoomAvatarType = "rav";

// The categories that are more than a heading. A body's place is that of its doll.
constexpr std::string_view MyBodyCategory = "mav_01";
constexpr std::string_view PartnerBodyCategory = "pav_01";
constexpr std::string_view BgCategory = "rav_01";
constexpr std::string_view PrivateCategory = "pav_09";  // each of these fits one character only

// No partner's doll has been chosen.
constexpr std::string_view defaultCharaCd = Const::StrNoSelectCharaCode1;
// Whose dolls can be dressed.
constexpr std::string_view SelectableCharaList[] = {"1", "2",  "3",  "4",  "5",  "6",  "7", "8",
                                                    "9", "10", "11", "12", "13", "14", "15"};

// In the room x counts from its middle and y from its lower edge; the smaller z is nearer.
constexpr float DrawPanelWidth = 750;
constexpr float DrawPanelHeight = 1334;
constexpr Vector2 defaultPartnerPos{-175, 600};
constexpr Vector2 removePartnerPos{10000, 10000};  // he has left the room, and stays dressed
constexpr float IntervalZ = 50;
constexpr float TempZ = -50;  // of what is being moved
constexpr float MinZ = 30;
constexpr float MaxZ = 10000;
constexpr float RotateAngleOnce = 15;
constexpr float RotateAngleMax = 360;
constexpr int PlacementNumMax = 50;

constexpr float VoiceInterval = 13;  // seconds of silence

constexpr std::string_view ClosetItemCd = "cex_001_001";
constexpr std::string_view CoordinateItemCd = "cex_002_001";

constexpr std::string_view MEyesOpen = "m_eyes_open";
constexpr std::string_view MEyesClose = "m_eyes_close";

constexpr bool IsPartnerAvatarRemovePosition(Vector2 place) {
    Vector2 way = place - removePartnerPos;
    return way.x * way.x + way.y * way.y < 0.001f;
}

}  // namespace rosarium::AvatarConfig
