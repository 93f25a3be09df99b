/*
 * Declares the manager that the core reaches through IUIManager for whatever lies above the
 * scenes. It owns no drawing itself, but holds references to the bars, the curtain, the connecting
 * display, the toasts and the one modal for notices. The bars come and go through routines,
 * whereas the other parts are bound by Describe. ScreenManager sorts screens by their shape, and
 * NoticeWays lets the manager hold a download without knowing the screen that runs it.
 */
#pragma once

#include <vector>

#include "core/IUIManager.h"
#include "engine/layout/Template.h"
#include "engine/scene/Component.h"
#include "platform/NativeBridge.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/ForceNoticeModalController.h"
#include "ui/shell/HeaderController.h"
#include "ui/shell/LoadingDisplayControl.h"

namespace rosarium {

class ModelessController;

// Screen shapes, as several screens choose their layout by them.
class ScreenManager {
  public:
    static constexpr float StandardScreenWidth = 750;
    static constexpr float StandardScreenHeight = 1334;
    // 750 / 1334 is about 0.562. Wider screens count as Horizontal, all others as Vertical.
    static constexpr float StandardAcpectRatio = StandardScreenWidth / StandardScreenHeight;
    enum class DeviceWidthType { Horizontal = 1, Vertical = 2 };
    DeviceWidthType CurrentWidthType() const;
};

class TirelaUIManager : public Component, public IUIManager {
  public:
    static void Describe(Description& d);
    // Makes it; it outlives all scenes.
    static IUIManager* Create();

    // Those that make or delete bars are routines: done runs when they have finished, and may be
    // empty.
    Routine<> CreateHeaderFooter(Action done) override;
    Routine<> CreateHeader(Action done) override;
    Routine<> CreateFooter(Action done) override;
    Routine<> DeleteHeaderFooter(Action done) override;
    Routine<> DeleteHeader(Action done) override;
    Routine<> DeleteFooter(Action done) override;
    Routine<> ReloadFrameTexture() override;

    void FadeOut(Action done, SandTimerOption option) override;
    void FadeIn(Action done) override;
    void ShowLoadingDisplay(Action done, SandTimerOption option) override;
    void CloseLoadingDisplay(Action done) override;
    void SetLoadiingDisplayTipsMst(const LoadingTipsMst& tips) override;

    // Null as long as no header has been made; the same holds for the footer.
    HeaderController* Header() override { return _header.Get(); }
    FooterController* Footer() override { return _footer.Get(); }
    // The class needs its namespace here, because inside this class the plain name means the
    // method.
    rosarium::ScreenManager& ScreenManager() override { return _screenManager; }

    void InputNG() override;
    void InputOK() override;
    void OnBackKey() override;
    // Concerns only OnBackKey; taps are governed by InputNG and InputOK.
    void AvailableBackKey() override { _availableBackKey = true; }
    void UnavailableBackKey() override { _availableBackKey = false; }

    void ShowConnectingDisplay(bool displayBackground) override;
    void CloseConnectingDisplay() override;

    void ShowResourceUpdateNotice() override;
    void ShowMaintenanceNotice(const std::string& title, const std::string& message) override;
    void ShowVersionUpdateNotice(const std::string& binaryUrl, const std::string& minimumOsVersion) override;
    void showUncachedNetworkErrorNotice() override;
    void showCollectEventBVIDErrorNotice() override;
    void showCollectEventResetMarathonErrorNotice() override;
    void showCollectEventElectionTicketNumErrorNotice() override;
    void showCollectEventNetworkErrorNotice() override;
    void showNetworkRetryNotice(WWWClient& client) override;
    void showNetworkRetryLimitNotice() override;
    void ShowCanNotReadResourceNotice() override;
    void ShowEventPeriodErrorModal() override;

    void ShowModeless(const ModelessParam& modelessParam) override;

  private:
    struct Notice;
    // Stays lets the player go on where he was, LeadsAway ends at the title, and Question asks
    // whether to leave the app.
    enum class NoticeKind { Stays, LeadsAway, Question };

    // Defined in the source file, so it can be used only there.
    template <class Bar>
    RoutineHandle MakeBar(Ref<Bar>& bar, const char* layout);

    void AskToFinish(const NativeArguments& texts);
    void Show(const Notice& notice);
    void Leave(const Notice& notice);
    void ShowStaying(const std::string& title, const std::string& message, const std::string& button);
    void GoOn();

    Ref<Node> _parentRoot;
    Ref<HeaderController> _header;
    Ref<FooterController> _footer;
    Ref<LoadingDisplayControl> _loadingDisplay;
    Ref<ConnectingDisplayControl> _connectingDisplay;
    Ref<ForceNoticeModalController> _forceNoticeModal;
    Ref<ModelessController> _modelessController;
    // An entry may have become empty by the time the player answers, and GoOn passes over it.
    std::vector<Ref<WWWClient>> _wwwClients;  // wait for the player to try again
    // Says something about the screen only while the modal is up, as it is not reset on closing.
    // It has to be set along with each SetData.
    NoticeKind _notice = NoticeKind::Stays;   // the last one
    bool _availableBackKey = true;
    rosarium::ScreenManager _screenManager;
};

// The download waits until the player has read that there is something new. Its screen fills it.
struct NoticeWays {
    // May be empty. True holds the download, and false lets it go on.
    std::function<void(bool waits)> holdDownloadScene;
};

}  // namespace rosarium
