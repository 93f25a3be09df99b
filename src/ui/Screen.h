#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Description.h"
#include "ui/InputPause.h"
#include "ui/ScreenPlan.h"
#include "ui/Send.h"

namespace rosarium {

// A scene, or a mode of one, that starts by its plan:
//
//     Prepare → Plan → all that the plan names, side by side → Build → the curtain opens → tutorial → Opened
//
// Nobody stays behind the curtain: it opens too when the screen answers a refusal itself or a step throws. It
// stays closed only where a notice has taken over, or a step has opened another scene.
class Screen : public Component {
  public:
    // Asks anew what the plan names and builds again, in the player's sight and with input off. It belongs to
    // the screen, so a row that it replaces may start it; wait for it or not.
    RoutineHandle Reload();
    // For what a row begins, which may go meanwhile. While one of these runs, the others do nothing.
    void RunAlone(Routine<> routine);
    // After something has stood in its place behind the curtain: its bars, curtain open, input on.
    Routine<> ComeBack();
    // For a title that follows from a reply: a key or a text.
    void SetTitle(std::string title);
    // Its own or the common one; none when it has no header.
    HeaderController* Header() const;

  protected:
    virtual Routine<> Prepare() { co_return; }  // what the plan depends on
    virtual ScreenPlan Plan() = 0;
    virtual void Build(const Replies& replies) {}  // behind the curtain, and at each Reload
    virtual void Opening() {}                      // the curtain begins to open
    virtual void Opened() {}                       // the player sees the screen, and taps work
    // In place of Build and Opened, where there is something to wait for: a second call, packages, pop-ups.
    virtual Routine<> BuildRoutine(const Replies& replies) { co_return Build(replies); }
    virtual Routine<> OpenedRoutine() { co_return Opened(); }

    // What the screen was opened with, or that type's default. The history shares it, so what the screen
    // writes into it is there again when the player comes back.
    template <class Argument>
    Argument& Given(SceneRoute<Argument> = {}) {
        if (!GivenAny().As<Argument>()) Assume(Argument{});
        return *GivenAny().As<Argument>();
    }
    // For a screen that is opened with arguments of several types.
    const SceneArgument& GivenAny();

    void Start() override { StartRoutine(StartUp()); }

  private:
    Routine<> StartUp();
    Routine<> MakePlan();
    Routine<Replies> Gather();
    Routine<> Rebuild();
    Routine<bool> Attempt(Routine<> step);
    Routine<> EndIfLeaving();
    Routine<> WaitForPictures();
    Routine<> PlaceBars();
    void SetUpHeader();
    void ArmBack();
    void Assume(SceneArgument argument);

    ScreenPlan _plan;
    Option<SceneArgument> _given;
    RoutineHandle _reloading;
    RoutineHandle _runningAlone;
};

}  // namespace rosarium
