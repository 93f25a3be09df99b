#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "foundations/Record.h"
#include "platform/Http.h"

namespace rosarium {

// What the start-up asks of higher floors. `main` fills it; a step without an action is only logged.
struct AppStart {
    std::function<void()> splash;
    std::function<void()> coreManager;
    std::function<void()> tapEffects;
    std::function<void()> events;
    std::function<void()> rewardedVideos = [] {};  // at every visit of the title
    std::function<void()> stopVoices = [] {};
    std::function<void()> freeMemory = [] {};  // gives back what can be loaded again
};

// The one component that is there before any scene. It brings up the other managers and hands over to the
// first scene; after that it hears whatever the platform and the server say to the app as a whole.
class TirelaAppManager : public Component {
  public:
    static constexpr int GC_WAIT_FLAME = 15;

    struct LoginPromotionParam {
        int orderNo = 0;
        std::string message;
        int noticeTime = 0;

        void Read(Fields& fields);
    };

    static void Describe(Description& d);

    // Makes it, and with it begins the game.
    static void LoadAppManager();
    static TirelaAppManager& Instance();
    static bool Isinitialized();

    // Every reply of the server: maintenance, and whether the store has a newer version.
    void OnHttpHeaderRecieve(const HttpHeaders& headers);
    void OnResourceHashDataRecieve(const std::string& hash);

    // From the platform.
    void ApplicationReceiveMemoryWarning();
    void onBackKeyDown();
    void permissionRequestResultsCallBack(std::string result);
    void SetFocus(bool focused);

    // Asks whether to leave the game.
    static void ShowFinishDialog();
    static void SetLoginPromotionParam(const Json& list);

  protected:
    void Enabled() override;
    void Disabled() override { _errorLog.reset(); }
    void Start() override;
    void Update() override;

  private:
    Routine<> StartUp();
    Routine<> Finish();
    Routine<> ThrottleBackKey();

    Fresh<std::unique_ptr<LogListener>> _errorLog;
    bool _isInitialized = false;
    std::string _runTimePermissionState;
    std::vector<LoginPromotionParam> _loginPromotionParamList;
    bool _focusState = true;
    int _gcReloadTime = 0;
    bool _isOnBackButtonClick = false;
};

// Whether the store has a newer version than the app. What has fewer than three parts is none.
bool CheckLatestVersion(std::string_view appVersion, std::string_view storeVersion);

}  // namespace rosarium
