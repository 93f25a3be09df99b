#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/input/Button.h"
#include "engine/layout/Template.h"
#include "engine/scene/Tween.h"
#include "engine/view/Graphic.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"
#include "ui/shell/LoadingDisplayControl.h"

namespace rosarium {

// What a toast says.
struct ModelessParam {
    static constexpr float SHOW_TIME_SEC = 5;

    std::string Title;
    std::string Message;
    SpriteRef Thumbnail;
    std::string ItemCode;  // its time of expiry is shown on the thumbnail
    std::function<void()> OnClick;
    // On its way. One that is tapped or closed early passes over what was still to come, but always ends.
    std::function<void()> OnClickClose = [] {};
    std::function<void()> OnShowStart = [] {};
    std::function<void()> OnShowEnd = [] {};
    std::function<void()> OnHideStart = [] {};
    std::function<void()> OnHideEnd = [] {};
    float ShowTimeSec = SHOW_TIME_SEC;
    // Brings the thumbnail when the toast's turn has come.
    std::function<Routine<SpriteRef>()> LoadThumbnail;
};

// One toast on the screen: comes down, stays, goes up again.
class Modeless : public Component {
  public:
    static void Describe(Description& d);

    // Runs until it has gone again.
    RoutineHandle Show(ModelessParam modelessParam);
    void OnTargetButtonPressed();
    void OnCloseButtonPressed();

  private:
    Routine<> Run();

    ModelessParam _param;
    Tween::Handle _sequence;
    float _moveDistance = 124;
    float _moveDuration = 0.3f;
    Ref<Image> _tumbnailImage;
    Ref<Label> _titleText;
    Ref<Label> _messageText;
};

// Toasts one after the other. It lives with the UI manager, so they survive scene changes.
class ModelessController : public Component {
  public:
    static void Describe(Description& d);

    void AddModelessParam(ModelessParam modelessParam) { _queue.push_back(std::move(modelessParam)); }

  protected:
    void Start() override;
    void Update() override;

  private:
    void KeepOffBalances();

    std::deque<ModelessParam> _queue;
    TemplateRef _toast;
    Ref<LoadingDisplayControl> _curtain;
    Ref<Node> _root;
    Ref<Modeless> _modeless;
    RoutineHandle _showing;
};

}  // namespace rosarium
