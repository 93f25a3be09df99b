#pragma once

#include <functional>
#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Using.h"

namespace rosarium {

class FooterController;
class HeaderController;
class ScreenManager;
class WWWClient;
struct LoadingTipsMst;
struct ModelessParam;

// Whether the closed curtain may show its box of tips.
enum class SandTimerOption { Default, Show, Disable };

// Everything on the screen that belongs to no single scene: header and footer, the curtain, the switch for
// taps, forced notices and toasts.
class IUIManager {
  public:
    using Action = std::function<void()>;

    virtual ~IUIManager() = default;

    // Routines that the caller runs; the callback comes when their work is done.
    virtual Routine<> CreateHeaderFooter(Action done = {}) = 0;
    virtual Routine<> CreateHeader(Action done = {}) = 0;
    virtual Routine<> CreateFooter(Action done = {}) = 0;
    virtual Routine<> DeleteHeaderFooter(Action done = {}) = 0;
    virtual Routine<> DeleteHeader(Action done = {}) = 0;
    virtual Routine<> DeleteFooter(Action done = {}) = 0;
    virtual Routine<> ReloadFrameTexture() = 0;

    // The curtain: FadeOut closes it, FadeIn opens it; the other two do so without a fade.
    virtual void FadeOut(Action done = {}, SandTimerOption option = SandTimerOption::Default) = 0;
    virtual void FadeIn(Action done = {}) = 0;
    virtual void ShowLoadingDisplay(Action done = {}, SandTimerOption option = SandTimerOption::Default) = 0;
    virtual void CloseLoadingDisplay(Action done = {}) = 0;
    virtual void SetLoadiingDisplayTipsMst(const LoadingTipsMst& tips) = 0;

    virtual HeaderController* Header() = 0;
    virtual FooterController* Footer() = 0;
    virtual rosarium::ScreenManager& ScreenManager() = 0;

    // A plain switch: the last call wins.
    virtual void InputNG() = 0;
    virtual void InputOK() = 0;

    virtual void OnBackKey() = 0;
    virtual void AvailableBackKey() = 0;
    virtual void UnavailableBackKey() = 0;

    virtual void ShowConnectingDisplay(bool displayBackground) = 0;
    virtual void CloseConnectingDisplay() = 0;

    // Forced notices: the player has to answer them before anything else goes on.
    virtual void ShowResourceUpdateNotice() = 0;
    virtual void ShowMaintenanceNotice(const std::string& title, const std::string& message) = 0;
    virtual void ShowVersionUpdateNotice(const std::string& binaryUrl,
                                         const std::string& minimumOsVersion) = 0;
    virtual void showUncachedNetworkErrorNotice() = 0;
    virtual void showCollectEventBVIDErrorNotice() = 0;
    virtual void showCollectEventResetMarathonErrorNotice() = 0;
    virtual void showCollectEventElectionTicketNumErrorNotice() = 0;
    virtual void showCollectEventNetworkErrorNotice() = 0;
    virtual void showNetworkRetryNotice(WWWClient& client) = 0;
    virtual void showNetworkRetryLimitNotice() = 0;
    virtual void ShowCanNotReadResourceNotice() = 0;
    virtual void ShowEventPeriodErrorModal() = 0;

    virtual void ShowModeless(const ModelessParam& modelessParam) = 0;
};

// The way to the one UI manager. It lives on a higher floor, so whoever starts the game says how it is made.
class UIManager {
  public:
    static IUIManager& Instance();

    std::function<IUIManager*()> create;

  private:
    IUIManager* _instance = nullptr;
};

}  // namespace rosarium
