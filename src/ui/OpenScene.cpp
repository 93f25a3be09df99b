#include "ui/OpenScene.h"

#include <algorithm>
#include <span>

#include "core/IUIManager.h"
#include "engine/scene/Game.h"
#include "platform/Folders.h"

namespace rosarium {
namespace {

// clang-format off
// The way back leads to every scene but these.
constexpr std::string_view passing[] = {
    "TitleScene", "NameEntryScene", "StoryScene", "PrologueStoryScene", "SimpleStoryPlayerScene",
    "MinigameEffectScene", "MinigameResultScene", "BonusMinigameEffectScene", "BonusMinigameResultScene",
    "EventScenarioEventMinigameEffectScene", "EventScenarioEventMinigameResultScene",
    "EventScenarioEventBonusMinigameEffectScene", "EventScenarioEventBonusMinigameResultScene",
    "FriendProfileScene", "EventScenarioEventFriendProfileScene", "EventCollectEventTouchGameScene",
    "EventCollectEventScratchGameScene", "MissionScene"
};
// clang-format on

// These are there before anybody could read a hint.
constexpr std::string_view quick[] = {"EventTopScene", "ShopScene", "CollectionScene", "GachaScene"};

bool IsIn(std::span<const std::string_view> scenes, const std::string& name) {
    return std::ranges::find(scenes, name) != scenes.end();
}

}  // namespace

bool IsSceneIn(const std::filesystem::path& layouts, const std::string& name) {
    if (!name.ends_with("Scene") && name != "movie") return false;
    // What a page asks for must not lead out of the folder.
    std::error_code missing;
    return name.find('/') == name.npos && exists(layouts / (name + ".ui"), missing);
}

bool IsKnownScene(const std::string& name) {
    return IsSceneIn(Game::Current().Keep<Folders>().content / "layouts", name);
}

void OpenScene(const std::string& name, SceneArgument argument) {
    auto load = [=, isAddScene = IsKnownScene(name) && !IsIn(passing, name)] {
        AppSceneManager::Instance().LoadScene(name, isAddScene, argument);
    };
    UIManager::Instance().FadeOut(load,
                                  IsIn(quick, name) ? SandTimerOption::Disable : SandTimerOption::Default);
}

}  // namespace rosarium
