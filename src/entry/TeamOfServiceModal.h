#pragma once

#include <functional>
#include <string>

#include "ui/Modal.h"
#include "ui/services/QVWebViewObject.h"

namespace rosarium {

// The terms of service, as a page of the game's site. Agreeing works once the page is there.
class TeamOfServiceModal : public Modal {
  public:
    // Names the present terms: a new one asks every player again.
    static constexpr const char* keyword = "2026-12";

    static void Describe(Description& d);

    // Asks whoever has not accepted these terms yet; true when they are accepted.
    static Routine<bool> CheckService();

    void Agree() { Answer(true); }
    void Cancel() { Answer(false); }
    void Retry();

  protected:
    void Start() override;

  private:
    void Answer(bool agreed);
    void ShowError(bool error);
    Routine<> GiveUp();

    bool _answered = false;
    bool _agreed = false;
    RoutineHandle _patience;
    Ref<QVWebViewObject> _page;
    Ref<Button> _agreeButton;
    Ref<Node> _errorTextAndButton;
};

}  // namespace rosarium
