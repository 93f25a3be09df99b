#include "ui/Screen.h"

#include "core/IUIManager.h"
#include "foundations/LanguageManager.h"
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

ScreenPlan& ScreenPlan::Header(std::string titleKey, Back back, bool menu) {
    _title = std::move(titleKey);
    _back = std::move(back);
    _menu = menu;
    return *this;
}

ScreenPlan& ScreenPlan::Footer() {
    _footer = true;
    return *this;
}

Routine<> Screen::StartUp() {
    ScreenPlan plan = Plan();
    Replies replies = co_await Call(std::move(plan._user), std::move(plan._master), OnStatus(std::move(plan._handlers)));
    co_await PlaceBars(plan);
    if (replies) Build(replies);
    UIManager::Instance().FadeIn([self = Ref<Screen>(this), isBuilt = bool(replies)] {
        UIManager::Instance().InputOK();
        if (self && isBuilt) self->Opened();
    });
}

Routine<> Screen::PlaceBars(const ScreenPlan& plan) {
    IUIManager& ui = UIManager::Instance();
    if (plan._title) {
        co_await ui.CreateHeader();
        HeaderController& header = *ui.Header();
        header.SetUpHeaderUIImmidiate(plan._back.shown, plan._menu, Localize(*plan._title));
        if (!plan._back.scene.empty()) header.onClickBack = [scene = plan._back.scene] { OpenScene(scene); };
    } else {
        co_await ui.DeleteHeader();
    }
    co_await (plan._footer ? ui.CreateFooter() : ui.DeleteFooter());
}

}  // namespace rosarium
