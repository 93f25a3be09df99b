#include "ui/Screen.h"

#include <algorithm>

#include "assets/packages/Picture.h"
#include "core/IUIManager.h"
#include "engine/base/Log.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "ui/Curtain.h"
#include "ui/Modes.h"
#include "ui/shell/FooterController.h"

namespace rosarium {

// --- starting ---

Routine<> Screen::StartUp() {
    UIManager::Instance().InputNG();
    GivenAny();                       // before anybody opens the next scene
    _plan = ScreenPlan().Header("");  // a way back, should there be no other plan
    bool isPlanned = co_await Attempt(MakePlan());
    if (_plan._tutorial) _plan.Also([type = *_plan._tutorial] { return PrepareFirstUse(type); });
    RoutineHandle bars = StartRoutine(PlaceBars());
    Replies replies = co_await Gather();
    co_await bars;
    bool isBuilt = isPlanned && replies && co_await Attempt(BuildRoutine(replies));
    co_await WaitForPictures();
    co_await EndIfLeaving();
    if (isBuilt) Opening();
    co_await OpenCurtain();
    UIManager::Instance().InputOK();
    if (!isBuilt) co_return;
    if (_plan._tutorial) co_await ShowFirstUse(*_plan._tutorial);
    co_await OpenedRoutine();
}

Routine<> Screen::MakePlan() {
    co_await Prepare();
    co_await EndIfLeaving();
    _plan = Plan();
}

// The waiting routine ends here when a notice has taken over from any of them.
Routine<Replies> Screen::Gather() {
    auto need = [](PackageSet packages) -> Routine<> { co_await packages.Need(); };
    auto run = [](std::function<Routine<>()> load) -> Routine<> { co_await load(); };
    auto count = [](Routine<bool> load, std::shared_ptr<size_t> returned) -> Routine<> {
        co_await std::move(load);
        ++*returned;
    };
    const ScreenPlan plan = _plan;
    auto returned = std::make_shared<size_t>(0);
    std::vector loads{StartRoutine(count(Attempt(need(plan._packages)), returned))};
    for (auto& load : plan._loads) loads.push_back(StartRoutine(count(Attempt(run(load)), returned)));

    Replies replies = co_await Masters::LoadBeside(plan._masters, plan._user, plan._master, plan._handlers);
    for (const RoutineHandle& load : loads) co_await load;
    if (replies.HasNotice() || *returned < loads.size()) co_await EndRoutine();
    co_return replies;
}

// Masters that make no sense leave a screen with less on it, but with a way back.
Routine<bool> Screen::Attempt(Routine<> step) {
    try {
        co_await std::move(step);
        co_return true;
    } catch (const std::exception& error) {
        LOG_ERROR("{} could not be built: {}", Type().name, error.what());
        co_return false;
    }
}

// Behind the closed curtain the next scene is there with the next frame: half a screen is never seen.
Routine<> Screen::EndIfLeaving() {
    if (GetGame().Keep<Scenes>().IsChanging()) co_await EndRoutine();
}

// So that nothing pops up after the curtain has opened; what takes too long does.
Routine<> Screen::WaitForPictures() {
    constexpr double patience = 3;
    co_await EndOfFrame();  // lists have made their rows
    auto isLoading = [](const Picture* picture) { return picture->Loading().IsRunning(); };
    co_await Until([&] { return std::ranges::none_of(GetNode().GetAllBelow<Picture>(), isLoading); },
                   patience);
}

// --- going on ---

RoutineHandle Screen::Reload() {
    _reloading.Stop();
    return _reloading = StartRoutine(Rebuild());
}

void Screen::RunAlone(Routine<> routine) {
    if (!_runningAlone.IsRunning()) _runningAlone = StartRoutine(std::move(routine));
}

Routine<> Screen::Rebuild() {
    InputPause pause;
    _plan = Plan();
    Replies replies = co_await Gather();
    if (replies) co_await Attempt(BuildRoutine(replies));
}

Routine<> Screen::ComeBack() {
    co_await PlaceBars();
    co_await OpenCurtain();
    UIManager::Instance().InputOK();
}

// --- header and footer ---

Routine<> Screen::PlaceBars() {
    using Bar = ScreenPlan::Bar;
    IUIManager& ui = UIManager::Instance();
    if (_plan._ownHeader || _plan._header == Bar::None) {
        co_await ui.DeleteHeader();
    } else if (_plan._header == Bar::Shown) {
        co_await ui.CreateHeader();
    }
    SetUpHeader();
    if (_plan._footer == Bar::Shown) co_await ui.CreateFooter();
    if (_plan._footer == Bar::None) co_await ui.DeleteFooter();
    if (FooterController* footer = ui.Footer()) {  // the last screen may have hidden or locked it
        footer->SetActive(true);
        footer->SetInteractable(true);
    }
}

HeaderController* Screen::Header() const {
    return _plan._ownHeader ? _plan._ownHeader.Get() : UIManager::Instance().Header();
}

void Screen::SetTitle(std::string title) {
    _plan._title = std::move(title);
    SetUpHeader();
}

void Screen::SetUpHeader() {
    HeaderController* header = Header();
    if (!header) return;
    if (_plan._header == ScreenPlan::Bar::Shown) {
        header->SetUpHeaderUIImmidiate(_plan._back.shown, _plan._menu,
                                       LanguageManager::Instance().LocalizeLayout(_plan._title));
        // An event's titles hold names that the server gives. The common header would stay wide for the next.
        if (_plan._ownHeader) header->AdjustTitleWidth();
    }
    // The common header outlives its screens: what one of them wanted of its buttons ends with it.
    if (!_plan._ownHeader) header->onClickMenu = nullptr;
    if (_plan._openMenu) {
        header->onClickMenu = [self = Ref<Screen>(*this), open = _plan._openMenu] {
            if (self) open();
        };
    }
    ArmBack();
}

// The header forgets it with each tap, but the screen may stay: after a question, for one.
void Screen::ArmBack() {
    HeaderController& header = *Header();
    header.onClickBack = nullptr;
    if (!_plan._back.action) return;
    header.onClickBack = [&header, self = Ref<Screen>(*this), action = _plan._back.action] {
        if (!self) return header.OnClickBackButton();
        self->ArmBack();
        action();
    };
}

// --- the argument ---

const SceneArgument& Screen::GivenAny() {
    if (!_given) {
        Modes* modes = GetNode().GetAbove<Modes>();
        _given = modes ? modes->ModeArgument() : AppSceneManager::GetArgument();
    }
    return *_given;
}

void Screen::Assume(SceneArgument argument) {
    if (!GetNode().GetAbove<Modes>()) AppSceneManager::Instance().SupplyArgument(argument);
    _given = std::move(argument);
}

}  // namespace rosarium
