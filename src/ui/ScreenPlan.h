#pragma once

#include <functional>
#include <string>
#include <vector>

#include "assets/packages/PackageSet.h"
#include "core/net/Masters.h"
#include "foundations/Option.h"
#include "ui/FirstUse.h"
#include "ui/OpenScene.h"
#include "ui/shell/HeaderController.h"

namespace rosarium {

// What the header's back button does.
struct Back {
    static Back None() { return {false, {}}; }
    static Back Through() { return {true, {}}; }  // the way the player came
    static Back Do(std::function<void()> action) { return {true, std::move(action)}; }
    static Back To(std::string scene, SceneArgument argument = {}) {
        return Do([=] { OpenScene(scene, argument); });
    }
    template <class Argument>
    static Back To(SceneRoute<Argument> route, std::type_identity_t<Argument> argument = {}) {
        return To(route.name, std::move(argument));
    }

    bool shown = true;
    std::function<void()> action;
};

// What a screen needs before it can be seen:
//
//     return ScreenPlan()
//         .Packages(PackageTextureItem, PackageTextureCard)
//         .Masters<ItemMst, CardMst>()
//         .User("present/list")
//         .Header("TITLE_PRESENT", Back::None())
//         .Footer();
//
// Without Header or Footer the screen has none.
class ScreenPlan {
  public:
    // Packages, or sets of them.
    template <class... Package>
    ScreenPlan& Packages(const Package&... packages) {
        (_packages.Add(packages), ...);
        return *this;
    }
    ScreenPlan& User(std::string action, JsonValue::Object parameters = {});
    // Tables that can be read from Build on: Masters.h.
    template <MasterRow... Rows>
    ScreenPlan& Masters(const MasterSet& others = {}) {
        _masters.Add<Rows...>().Add(others);
        return *this;
    }
    // For a master with parameters; it comes with the replies.
    ScreenPlan& Master(std::string action, JsonValue::Object parameters = {});
    // Whatever else is loaded beside these: `.Also([this] { return LoadStyle(); })`.
    ScreenPlan& Also(std::function<Routine<>()> load);
    // For refusals that the screen answers itself.
    ScreenPlan& OnStatus(std::string status, std::function<void(const WWWRecoverbleError&)> handler);

    // The title is a key or a text.
    ScreenPlan& Header(std::string title, Back back = Back::Through(), bool menu = true);
    // One of the screen's own layout takes the place of the common one, with what Header says.
    ScreenPlan& OwnHeader(Ref<HeaderController> header);
    // In place of the common menu.
    ScreenPlan& Menu(std::function<void()> open);
    ScreenPlan& Footer();
    // For screens that are opened from the title too: a footer stays if there is one.
    ScreenPlan& FooterAsItWas();

    // Shown once the curtain is open, before Opened.
    ScreenPlan& Tutorial(FirstUse type);

  private:
    friend class Screen;
    enum class Bar { None, Shown, AsItWas };

    PackageSet _packages;
    MasterSet _masters;
    rosarium::User _user;
    rosarium::Master _master;
    std::vector<std::function<Routine<>()>> _loads;
    StatusHandlers _handlers;
    Bar _header = Bar::None;
    Ref<HeaderController> _ownHeader;
    std::string _title;
    Back _back;
    bool _menu = true;
    std::function<void()> _openMenu;
    Bar _footer = Bar::None;
    Option<FirstUse> _tutorial;
};

}  // namespace rosarium
