#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/scene/Component.h"
#include "foundations/Using.h"

namespace rosarium {

// What one scene hands to the next: a record of the next scene's own type. The history keeps the same object,
// so a screen finds again what it stored in there.
class SceneArgument {
  public:
    SceneArgument() = default;
    template <class T>
        requires(!std::is_same_v<std::decay_t<T>, SceneArgument>)
    SceneArgument(T value) : _value(std::make_shared<T>(std::move(value))), _type(typeid(T)) {}

    // None when the scene was opened with something else.
    template <class T>
    std::shared_ptr<T> As() const {
        return _type == typeid(T) ? std::static_pointer_cast<T>(_value) : nullptr;
    }
    bool IsNone() const { return !_value; }

  private:
    std::shared_ptr<void> _value;
    std::type_index _type = typeid(void);
};

// Changes scenes, and keeps the way back. No other code loads scenes.
class AppSceneManager {
  public:
    static constexpr int DefaultSceneFrameRate = 30;
    static constexpr int DefaultSceneVSync = 0;
    static constexpr int DefaultSleepTimeout = 40;

    struct Argument {
        std::string sceneName;
        SceneArgument param;
    };

    static AppSceneManager& Instance();
    static void Initialize() { Instance(); }

    AppSceneManager();

    // Turns taps off until the new scene turns them on; it takes the place of the present one in the next
    // frame.
    void LoadScene(const std::string& sceneName, bool isAddScene, SceneArgument param = {});
    static const SceneArgument& GetArgument() { return Instance()._sceneArgument; }
    // For a scene that was opened without one: the way back to it then has that too.
    void SupplyArgument(const SceneArgument& param);
    // Back to the scene recorded before the present one, with the argument that it had; else to that one.
    void LoadPreviousScene(const std::string& withoutHistory = "TitleScene");

    void SetParam(const std::string& sceneName, SceneArgument param);
    // A way back to a scene that did not record itself.
    void SetSceneHistory(const std::string& sceneName) { _arguments.push_back({sceneName, {}}); }
    const Argument* GetLastSceneHistory() const { return _arguments.empty() ? nullptr : &_arguments.back(); }
    void DeleteLastSceneHistory();
    const Argument* GetSceneHistory(const std::string& sceneName) const;
    void DeleteSceneHistory(const std::string& sceneName);
    void ClearSceneHistory() { _arguments.clear(); }

    const std::string& ActiveScene() const;
    // The header takes back its own idea of where "back" leads.
    Signal<> onRecorded;

  private:
    void KeepPace();
    void RecoverFromUnknownScene();

    SceneArgument _sceneArgument;
    std::vector<Argument> _arguments;
    Ref<Object> _owner;
};

}  // namespace rosarium
