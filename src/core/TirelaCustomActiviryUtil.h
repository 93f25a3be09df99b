#pragma once

#include <string>

#include "foundations/Using.h"

// What the game asks of the phone's own activity. Answers come back as messages by name.
namespace rosarium::TirelaCustomActiviryUtil {

void InitializeBvRound();
void BeforeAppFinishDialog(const std::string& title, const std::string& message, const std::string& positive,
                           const std::string& negative);
void FinishApplication();

}  // namespace rosarium::TirelaCustomActiviryUtil
