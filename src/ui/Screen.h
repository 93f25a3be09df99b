#pragma once

#include <optional>
#include <string>

#include "assets/packages/PackageSet.h"
#include "core/net/Call.h"
#include "engine/scene/Component.h"

namespace rosarium {

// Where the header's back button leads.
struct Back {
    static Back None() { return {false, {}}; }
    static Back Through() { return {true, {}}; }  // the way the player came
    static Back To(std::string scene) { return {true, std::move(scene)}; }

    bool shown = true;
    std::string scene;
};

// What a screen needs before it can be seen:
//
//     return ScreenPlan()
//         .Packages(PackageTextureItem, PackageTextureCard)
//         .Master("item/mst")
//         .User("present/list")
//         .Header("TITLE_PRESENT", Back::None())
//         .Footer();
//
// Without Header or Footer the screen has none.
class ScreenPlan {
  public:
    template <class... Package>
    ScreenPlan& Packages(const Package&... packages) {
        (_packages.Add(packages), ...);
        return *this;
    }
    ScreenPlan& User(std::string action, JsonValue::Object parameters = {});
    ScreenPlan& Master(std::string action, JsonValue::Object parameters = {});
    // For refusals that the screen answers itself.
    ScreenPlan& OnStatus(std::string status, std::function<void(const WWWRecoverbleError&)> handler);
    // The title is a key or a text.
    ScreenPlan& Header(std::string title, Back back = Back::Through(), bool menu = true);
    ScreenPlan& Footer();
    // For screens that are opened from the title too: a footer stays if there is one.
    ScreenPlan& FooterAsItWas();

  private:
    friend class Screen;
    enum class Bar { None, Shown, AsItWas };

    PackageSet _packages;
    rosarium::User _user;
    rosarium::Master _master;
    StatusHandlers _handlers;
    std::optional<std::string> _title;
    Back _back;
    bool _menu = true;
    Bar _footer = Bar::None;
};

// A scene that starts by its plan. Packages, replies, header and footer come side by side; then the subclass
// builds, and when its pictures are there the curtain opens. It opens too when the screen answers a refusal
// itself, so that nobody stays behind it. Where a notice has taken over, that leads on.
class Screen : public Component {
  protected:
    virtual ScreenPlan Plan() = 0;
    virtual void Build(const Replies& replies) {}  // behind the curtain
    virtual void Opened() {}                       // the player sees the screen, and taps work

    void Start() override { (void)StartRoutine(StartUp(Plan())); }

  private:
    Routine<> StartUp(ScreenPlan plan);
    Routine<> PlaceBars(ScreenPlan plan);
    bool TryToBuild(const Replies& replies);
    Routine<> WaitForPictures();
};

}  // namespace rosarium
