#pragma once

#include <string>
#include <vector>

#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// A dialog. Its layout names its buttons in their order (`buttons: no yes`) and may bind what they do
// (`on.click: OnClickButton`); a tap beside the panel acts like the close button.
class Modal : public Component, public engine::Asking {
  public:
    static constexpr float FadeTime = 0.12f;

    static void Describe(Description& d);

    Ref<Node> BaseObject;  // the panel
    Ref<Label> Title;
    Ref<Node> Content;
    std::vector<Ref<Button>> Buttons;
    std::string Layout;           // where it isn't named as the class
    Signal<Modal*, int> OnClick;  // with the place of the button in the list
    Signal<> OnDismiss;           // it begins to close

    bool IsShowing() const { return GetNode().IsActive(); }
    virtual void Show();
    virtual void Close();
    virtual void Destory();
    void CloseDestroy();
    void SetTitle(const std::string& title);
    void OnClickButton(int buttonIndex);
    // What whoever asked is told when that button ended the dialog.
    virtual int AnswerOf(int button) const { return button; }
    // A message has one button, a question more.
    bool Asks() const override;

  protected:
    void Start() override;
    virtual float FadeSeconds() const { return FadeTime; }
    virtual bool OpensByItself() const { return false; }  // in the midst of whatever she is doing

  private:
    void PlaceBackgroundButton(Button& close);
    Routine<> DestroySoon();

    Tween::Handle _fade;
    bool _closing = false;
};

// Goes only when it has faded out, and takes a little longer for that.
class AppModal : public Modal {
  public:
    void Destory() override;

  protected:
    float FadeSeconds() const override { return 0.2f; }
};
using WindowBaseClass = AppModal;

namespace ModalUtil {
// Dialogs tell by these drawings which is their close button, and which their panel.
inline constexpr const char* CLOSE_BUTTON_IMAGE = "ZOR_common_btn_close";
inline constexpr const char* BASE_OBJECT_IMAGE = "ZOR_common_popup_bg";
inline constexpr const char* BACK_GROUND_BUTTON = "BGButton";

Button* GetCloseButton(Node& parent);
Node* GetBaseObject(Node& closeButton);
Button* GetBGButton(Node& parent);
void SetBGButtonActive(Node& parent, bool active);
}  // namespace ModalUtil

}  // namespace rosarium
