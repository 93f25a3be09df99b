#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Option.h"

// The dialogs in which the player changes her profile. Each ends with what the server has saved, once she has
// closed its report, or with none when she has given up.
namespace rosarium::entry {

Routine<Option<std::string>> EditNickname(std::string nickname);
Routine<Option<std::string>> EditSelfIntroduction(std::string introduction);
// As "MMDD".
Routine<Option<std::string>> EditBirthday();

// 04月15日 for "0415".
std::string ToBirthdayLocale(const std::string& birthday);

}  // namespace rosarium::entry
