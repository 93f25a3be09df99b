#pragma once

#include <optional>
#include <string>

#include "core/net/Call.h"
#include "engine/scene/Component.h"

namespace rosarium {

// Where the header's back button leads.
struct Back {
    static Back None() { return {false, {}}; }
    static Back Through() { return {true, {}}; }                  // the way the player came
    static Back To(std::string scene) { return {true, std::move(scene)}; }

    bool shown = true;
    std::string scene;
};

// What a screen needs before it can be seen:
//
//     return ScreenPlan().Master("item/mst").User("present/list").Header("PRESENT_BOX_TITLE").Footer();
//
// Without Header or Footer the screen has none.
class ScreenPlan {
  public:
    ScreenPlan& User(std::string action, JsonValue::Object parameters = {});
    ScreenPlan& Master(std::string action, JsonValue::Object parameters = {});
    // For refusals that the screen answers itself.
    ScreenPlan& OnStatus(std::string status, std::function<void(const WWWRecoverbleError&)> handler);
    ScreenPlan& Header(std::string titleKey, Back back = Back::Through(), bool menu = true);
    ScreenPlan& Footer();

  private:
    friend class Screen;

    rosarium::User _user;
    rosarium::Master _master;
    StatusHandlers _handlers;
    std::optional<std::string> _title;
    Back _back;
    bool _menu = true;
    bool _footer = false;
};

// A scene that starts by its plan: asks the server, brings header and footer, lets the subclass build, and opens the
// curtain. A start that is refused opens it too, so that nobody stays behind it; where a notice took over, that leads on.
class Screen : public Component {
  protected:
    virtual ScreenPlan Plan() = 0;
    virtual void Build(const Replies& replies) {}  // behind the curtain
    virtual void Opened() {}                       // the player sees the screen, and taps work

    void Start() override { (void)StartRoutine(StartUp()); }

  private:
    Routine<> StartUp();
    Routine<> PlaceBars(const ScreenPlan& plan);
};

}  // namespace rosarium
