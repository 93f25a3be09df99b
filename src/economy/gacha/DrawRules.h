#pragma once

#include <string>

#include "economy/gacha/GachaUserStatus.h"

// Whether a draw can be paid, and what the server is told. What it then takes is the server's decision.
namespace rosarium::gacha {

inline int HitsOf(PlayCount type) { return type == PlayCount::Ten ? 10 : 1; }

int64_t GemPriceOf(const Gacha& gacha, PlayCount type);
// Free gems and medals don't count then.
bool TakesOnlyPurchasedGems(const Gacha& gacha, PlayCount type);
// Whether she has enough medals of that kind, and this draw takes them.
bool MedalsPay(const Gacha& gacha, const UserStatus& status, PlayCount type, MedalKind kind);

bool CanPlayGacha(const Gacha& gacha, const UserStatus& status, PlayCount type);
// The gems that she lacks.
int64_t ShortPlayGemCount(const Gacha& gacha, const UserStatus& status, PlayCount type);
// Medals that promise a rarity are never spent unasked.
bool IsOpenSelectOver4Modal(const Gacha& gacha, const UserStatus& status, PlayCount type);

// "gacha_play_type". The normal kind stands for gems too.
std::string PlayCountFormat(const Gacha& gacha, PlayCount type, MedalKind kind = MedalKind::Normal);

}  // namespace rosarium::gacha
