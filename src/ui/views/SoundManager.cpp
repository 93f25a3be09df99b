/*
 * Plays one of two button sounds on the Se channel, chosen by whether the tap is a positive one.
 */
#include "ui/views/SoundManager.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/Const.h"
#include "core/CoreManager.h"

namespace rosarium {

void SoundManager::PlayButtonSE(bool isPositive) {
    const char* name = isPositive ? Const::ButtonSeResourceNamePositive : Const::ButtonSeResourceNameNegative;
    CoreManager::Instance().Sound().Play(SoundChannelKind::Se, name, false);
}

}  // namespace rosarium
