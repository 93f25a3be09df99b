/*
 * Runs a dialog from its appearance to its end. Start connects the listed buttons to OnClick and
 * finds the close button by its drawing. Show and Close fade the node, and its active state is
 * what IsShowing reports, so a dialog still counts as showing until the fade out is over. In
 * between, _closing marks it as on its way out, which keeps late taps and a second Close from
 * having an effect.
 */
#include "ui/Modal.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(Modal);
REGISTER_COMPONENT(AppModal);

void Modal::Describe(Description& d) {
    d.Field("buttons", &Modal::Buttons)
        .Field("panel", &Modal::BaseObject)
        .Field("title", &Modal::Title)
        .Field("content", &Modal::Content)
        .Event("click", &Modal::OnClick)
        .Event("dismiss", &Modal::OnDismiss)
        .OptionalPart("panel", &Modal::BaseObject)
        .OptionalPart("title", &Modal::Title)
        .OptionalPart("content", &Modal::Content);
}

void Modal::Start() {
    for (size_t i = 0; i < Buttons.size(); ++i) {
        // Places in the list may be empty. The index still counts them, so the answers of the
        // other buttons do not shift.
        if (Buttons[i]) Buttons[i]->onClick.Subscribe(*this, [this, i] { OnClickButton(int(i)); });
    }
    Button* close = ModalUtil::GetCloseButton(GetNode());
    if (!close) return;
    // One that is not in the list gives no answer.
    if (std::ranges::find(Buttons, close) == Buttons.end())
        close->onClick.Subscribe(*this, [this] { Close(); });
    PlaceBackgroundButton(*close);
}

void Modal::Show() {
    // A dialog that is just closing may be shown again. Its fade must then be stopped, or the call
    // at its end would hide the node once more.
    if (IsShowing() && !_closing) return;
    _closing = false;
    LOG_INFO("{}", GetGame().Keep<Layouts>().WhereIs(Layout.empty() ? Type().name : Layout));
    GetGame().Keep<engine::Input>().Opens(GetNode(), OpensByItself());
    _fade.Stop();
    GetNode().GetOrAdd<Group>().SetAlpha(0);
    GetNode().SetActive(true);
    _fade = Tween(GetNode()).Fade(1, FadeSeconds()).Play();
    // The panel comes a little nearer while it appears.
    if (!BaseObject) return;
    BaseObject->SetScale(0.94f);
    Tween(*BaseObject).Scale(1, 0.22f, Ease::OutCubic).Play();
}

bool Modal::Asks() const {
    auto isShown = [](const Ref<Button>& button) { return button && button->GetNode().IsActiveInTree(); };
    return std::ranges::count_if(Buttons, isShown) > 1;
}

void Modal::Close() {
    // Setting the flag in the same step lets OnDismiss fire once per showing, even when a
    // subscriber calls Close again.
    if (!IsShowing() || std::exchange(_closing, true)) return;
    OnDismiss();
    _fade.Stop();
    _fade = Tween(GetNode())
                .Fade(0, FadeSeconds())
                .Call([node = Ref<Node>(GetNode())] { node->SetActive(false); })
                .Play();
}

void Modal::Destory() { GetNode().Destroy(); }

void AppModal::Destory() {
    // With nothing on screen there is nothing to fade, so it goes at once.
    if (!IsShowing()) return Modal::Destory();
    Tween(GetNode()).Fade(0, FadeSeconds()).Call([this] { Modal::Destory(); }).Play();
}

// What is tapped while the dialog goes comes too late.
void Modal::OnClickButton(int buttonIndex) {
    if (!_closing) OnClick(this, buttonIndex);
}

void Modal::CloseDestroy() {
    // This may be called from OnDismiss, as AskedModal does: the flag is already set, so Close
    // returns and only the wait for the fade is added. A dialog that is not showing is destroyed
    // without a fade.
    Close();
    (void)GetGame().AllRoutines().Start(GetNode(), DestroySoon());
}

Routine<> Modal::DestroySoon() {
    co_await Until([this] { return !IsShowing(); });
    GetNode().Destroy();
}

void Modal::SetTitle(const std::string& title) {
    if (!Title) return;
    Title->SetText(title);
    Title->GetNode().Parent()->SetActive(!title.empty());  // no ribbon without words
}

void Modal::PlaceBackgroundButton(Button& close) {
    Node* panel = ModalUtil::GetBaseObject(close.GetNode());
    // When the dialog's own node is the panel, the button would land outside the dialog, so none
    // is made. One that the layout already has is kept.
    if (!panel || panel == &GetNode() || ModalUtil::GetBGButton(GetNode())) return;
    Node& background = panel->Parent()->AddChild(ModalUtil::BACK_GROUND_BUTTON);
    // It takes the panel's place among its siblings, so that the panel comes after it and lies on
    // top.
    background.SetSiblingIndex(panel->SiblingIndex());
    background.Stretch(-750, -1400, -750, -1400);
    background.Add<TapArea>();
    Button& button = background.Add<Button>();
    button.SetSound(Button::Sound::None);
    button.onClick.Subscribe(*this, [close = Ref<Button>(close)] {
        // Going through the close button gives a tap beside the panel the same result, including
        // an answer if that button is in the list.
        if (close) close->Click();
    });
}

// --- how a dialog's pieces are found ---

Button* ModalUtil::GetCloseButton(Node& parent) {
    for (auto& child : parent.Children()) {
        if (child->Get<Modal>()) continue;  // a dialog in a dialog has its own
        for (Image* image : child->GetAllBelow<Image>(true)) {
            if (image->GetSprite() && image->GetSprite()->name == CLOSE_BUTTON_IMAGE)
                return image->Get<Button>();
        }
    }
    return nullptr;
}

Node* ModalUtil::GetBaseObject(Node& closeButton) {
    // Climbs from the close button, itself included, to the nearest node with the panel's drawing;
    // null if there is none.
    for (Node* node = &closeButton; node; node = node->Parent()) {
        Image* image = node->Get<Image>();
        if (image && image->GetSprite() && image->GetSprite()->name == BASE_OBJECT_IMAGE) return node;
    }
    return nullptr;
}

Button* ModalUtil::GetBGButton(Node& parent) {
    Node* found = parent.Find(BACK_GROUND_BUTTON);
    return found ? found->Get<Button>() : nullptr;
}

void ModalUtil::SetBGButtonActive(Node& parent, bool active) {
    if (Button* button = GetBGButton(parent)) button->GetNode().SetActive(active);
}

}  // namespace rosarium
