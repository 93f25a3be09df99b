/*
 * Supplies the name of a title voice drawn at random, and two strings for other code.
 */
#include "core/Const.h"

#include <fmt/format.h>

#include "foundations/Crypt.h"
#include "foundations/Random.h"

namespace rosarium {

std::string BuildinVoiceSheet::TitleCallVoice() {
    // Both ends can be drawn: 7 gives "7001" and 15 gives "15001".
    int character = std::uniform_int_distribution(1, 15)(Random());
    return fmt::format("{}001", character);
}

std::string Const::GetK() { return Game::Current().Keep<Services>().IdentifierKey; }
std::string Const::GetBvIv() { return StringUtils::GeneratePassword(16); }

}  // namespace rosarium
