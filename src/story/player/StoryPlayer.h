#pragma once

#include "engine/input/Toggle.h"
#include "story/driver/StoryDriver.h"
#include "story/player/NovelUiController.h"
#include "story/player/PlayStory.h"
#include "story/view/StoryView.h"

namespace rosarium {

// The reading screen: plays one story, and lets the reader steer it.
class StoryPlayer : public Component, public Touched {
  public:
    static void Describe(Description& d);

    // Begins behind the closed curtain, and opens it. The packages of the ticket are open.
    Routine<StoryEnd> Play(std::shared_ptr<StoryTicket> ticket, std::vector<StoryEffect> effects,
                           StoryReading reading);
    StoryDriver& Driver() { return *_driver; }  // while it plays

    void OnPress(const Touch&) override;
    void OnTogglePagingMode(bool isOn);
    void HideUserInterfaces() { _ui->HideUserInterfaces(); }
    void OpenTextLogDialog() { Open(ShowTextLog()); }
    void OpenSettingDialog() { Open(ShowMenu()); }

  protected:
    void Created() override;
    void Update() override;
    void Destroyed() override;

  private:
    void Open(Routine<> dialog);
    Routine<> ShowTextLog();
    Routine<> ShowMenu();
    void KeepAwake(bool isAwake);

    Ref<StoryView> _view;
    Ref<NovelUiController> _ui;
    Ref<Node> _bar;
    Ref<Toggle> _autoModeToggle;
    Ref<Button> _hide;
    StoryReading _reading;
    Fresh<std::unique_ptr<StoryDriver>> _driver;
    RoutineHandle _dialog;  // while it is open, the story waits
    bool _hadVerticalSync = false;
};

}  // namespace rosarium
