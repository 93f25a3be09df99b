#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "assets/sound/ISoundSubSystem.h"
#include "story/driver/AnimationManager.h"
#include "story/driver/IParticleManager.h"
#include "story/driver/IUiController.h"
#include "story/driver/LayerManager.h"
#include "story/driver/NovelText.h"
#include "story/driver/TextLog.h"
#include "story/driver/TextSpeed.h"

namespace rosarium {

class ICommandProvider;
class INovelCommand;

// What a story plays on. The screen that shows it makes these, and they outlive the driver.
struct StoryStage {
    IUiController& UiController;
    rosarium::LayerManager& LayerManager;
    AbstractImageLoaderFactory& ImageLoaderFactory;  // for the packages "chara", "bg" and "cutin"
    AbstractAnimationLoaderFactory& AnimationLoaderFactory;
    IParticleManager& ParticleManager;
    ISoundSubSystem& SoundSystem;
};

// Everything that a command can touch.
struct NovelContext : StoryStage {
    explicit NovelContext(const StoryStage& stage);
    ~NovelContext();

    void SetTextSpeed(int textSpeedValue) { Speed = ToTextSpeed(textSpeedValue); }  // 1 to 5

    TextSpeed Speed = TextSpeed::Normal;
    bool AutoPagingMode = false;
    bool SkipMode = false;
    bool IsPaused = false;
    float DeltaTime = 0;  // of this frame, in seconds

    std::shared_ptr<ICommandProvider> CommandProvider;
    std::vector<std::unique_ptr<INovelCommand>> AsyncCommands;  // run beside the stream
    std::function<void()> OnSelectionDialogOpen = [] {};

    rosarium::AnimationManager AnimationManager{AnimationLoaderFactory};
    rosarium::TextLog TextLog;
    rosarium::BlackBoard BlackBoard;
};

}  // namespace rosarium
