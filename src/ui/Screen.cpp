#include "ui/Screen.h"

#include <algorithm>

#include "assets/packages/Picture.h"
#include "core/IUIManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "ui/Curtain.h"
#include "ui/OpenScene.h"
#include "ui/shell/HeaderController.h"

namespace rosarium {

ScreenPlan& ScreenPlan::User(std::string action, JsonValue::Object parameters) {
    _user.And(std::move(action), std::move(parameters));
    return *this;
}

ScreenPlan& ScreenPlan::Master(std::string action, JsonValue::Object parameters) {
    _master.And(std::move(action), std::move(parameters));
    return *this;
}

ScreenPlan& ScreenPlan::OnStatus(std::string status, std::function<void(const WWWRecoverbleError&)> handler) {
    _handlers[std::move(status)] = std::move(handler);
    return *this;
}

ScreenPlan& ScreenPlan::Header(std::string title, Back back, bool menu) {
    _title = std::move(title);
    _back = std::move(back);
    _menu = menu;
    return *this;
}

ScreenPlan& ScreenPlan::Footer() {
    _footer = Bar::Shown;
    return *this;
}

ScreenPlan& ScreenPlan::FooterAsItWas() {
    _footer = Bar::AsItWas;
    return *this;
}

Routine<> Screen::StartUp(ScreenPlan plan) {
    auto load = [](PackageSet packages) -> Routine<> { co_await packages.Load(); };
    RoutineHandle packages = StartRoutine(load(plan._packages)), bars = StartRoutine(PlaceBars(plan));
    Replies replies = co_await Call(plan._user, plan._master, OnStatus(plan._handlers));
    if (!replies && !plan._handlers.contains(replies.Refusal().Status())) co_return;
    co_await packages;
    co_await bars;
    // Whoever answered the refusal may have opened another scene, which comes with the next frame.
    if (!replies) co_await NextFrame();
    bool isBuilt = replies && TryToBuild(replies);
    co_await WaitForPictures();
    co_await OpenCurtain();
    UIManager::Instance().InputOK();
    if (isBuilt) Opened();
}

Routine<> Screen::PlaceBars(ScreenPlan plan) {
    IUIManager& ui = UIManager::Instance();
    if (plan._title) {
        co_await ui.CreateHeader();
        HeaderController& header = *ui.Header();
        header.SetUpHeaderUIImmidiate(plan._back.shown, plan._menu,
                                      LanguageManager::Instance().LocalizeLayout(*plan._title));
        // What the screen before wanted of its buttons ends with it.
        header.onClickMenu = nullptr;
        header.onClickBack = nullptr;
        if (!plan._back.scene.empty()) header.onClickBack = [scene = plan._back.scene] { OpenScene(scene); };
    } else {
        co_await ui.DeleteHeader();
    }
    if (plan._footer == ScreenPlan::Bar::Shown) co_await ui.CreateFooter();
    if (plan._footer == ScreenPlan::Bar::None) co_await ui.DeleteFooter();
}

// Masters that make no sense leave a screen with less on it, but with a way back.
bool Screen::TryToBuild(const Replies& replies) {
    try {
        Build(replies);
        return true;
    } catch (const std::exception& error) {
        LOG_ERROR("{} could not be built: {}", Type().name, error.what());
        return false;
    }
}

// So that nothing pops up after the curtain has opened; what takes too long does.
Routine<> Screen::WaitForPictures() {
    constexpr double patience = 3;
    const Clock& clock = GetGame().Time();
    double end = clock.Now() + patience;
    co_await EndOfFrame();  // lists have made their rows
    co_await Until([&] {
        auto isLoading = [](const Picture* picture) { return picture->Loading().IsRunning(); };
        return clock.Now() >= end || std::ranges::none_of(GetNode().GetAllBelow<Picture>(), isLoading);
    });
}

}  // namespace rosarium
