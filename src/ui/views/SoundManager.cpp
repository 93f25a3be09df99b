#include "ui/views/SoundManager.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"

namespace rosarium {

void SoundManager::PlayButtonSE(bool isPositive) {
    CoreManager::Instance().Sound().Play(SoundChannelKind::Se,
                                         isPositive ? "BUILDIN_SE/2001" : "BUILDIN_SE/2002", false);
}

}  // namespace rosarium
