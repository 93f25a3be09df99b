#include "core/Const.h"

#include "engine/scene/Game.h"
#include "foundations/Crypt.h"

namespace rosarium {

std::string Const::GetK() { return Game::Current().Keep<Services>().IdentifierKey; }
std::string Const::GetBvIv() { return StringUtils::GeneratePassword(16); }

}  // namespace rosarium
