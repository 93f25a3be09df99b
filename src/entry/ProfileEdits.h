#pragma once

#include <optional>
#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Using.h"

// The dialogs in which the player changes her profile. Each ends with what the server has saved, once she has
// closed its report, or with none when she has given up.
namespace rosarium::entry {

Routine<std::optional<std::string>> EditNickname(std::string nickname);
Routine<std::optional<std::string>> EditSelfIntroduction(std::string introduction);
// As "MMDD".
Routine<std::optional<std::string>> EditBirthday();

// 04月15日 for "0415".
std::string ToBirthdayLocale(const std::string& birthday);

}  // namespace rosarium::entry
