#include "ui/Modal.h"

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
        .Event("dismiss", &Modal::OnDismiss);
}

void Modal::Start() {
    for (size_t i = 0; i < Buttons.size(); ++i) {
        if (Buttons[i]) Buttons[i]->onClick.Subscribe(*this, [this, i] { OnClickButton(int(i)); });
    }
    PlaceBackgroundButton();
}

void Modal::Show() {
    if (IsShowing()) return;
    _fade.Stop();
    GetNode().SetActive(true);
    GetNode().GetOrAdd<Group>().SetAlpha(0);
    _fade = Tween(GetNode()).Fade(1, FadeSeconds()).Play();
    // The panel comes a little nearer while it appears.
    if (!BaseObject) return;
    BaseObject->SetScale(0.94f);
    Tween(*BaseObject).Scale(1, 0.22f, Ease::OutCubic).Play();
}

void Modal::Close() {
    if (!IsShowing()) return;
    OnDismiss();
    _fade.Stop();
    _fade = Tween(GetNode()).Fade(0, FadeSeconds()).Call([node = Ref<Node>(GetNode())] { node->SetActive(false); }).Play();
}

void Modal::Destory() { GetNode().Destroy(); }

void AppModal::Destory() {
    if (!IsShowing()) return Modal::Destory();
    Tween(GetNode()).Fade(0, FadeSeconds()).Call([this] { Modal::Destory(); }).Play();
}

void Modal::CloseDestroy() {
    Close();
    (void)GetGame().AllRoutines().Start(GetNode(), DestroySoon());
}

Routine<> Modal::DestroySoon() {
    co_await Until([this] { return !IsShowing(); });
    GetNode().Destroy();
}

void Modal::SetTitle(const std::string& title) {
    if (Title) Title->SetText(title);
}

void Modal::PlaceBackgroundButton() {
    Button* close = ModalUtil::GetCloseButton(GetNode());
    Node* panel = close ? ModalUtil::GetBaseObject(close->GetNode()) : nullptr;
    if (!panel || panel == &GetNode() || ModalUtil::GetBGButton(GetNode())) return;
    Node& background = panel->Parent()->AddChild(ModalUtil::BACK_GROUND_BUTTON);
    background.SetSiblingIndex(panel->SiblingIndex());
    background.Stretch(-750, -1400, -750, -1400);
    background.Add<TapArea>();
    Button& button = background.Add<Button>();
    button.SetSound(close->GetSound());
    button.onClick.Subscribe(*this, [close = Ref<Button>(close)] {
        if (close) close->onClick();
    });
}

// --- how a dialog's pieces are found ---

Button* ModalUtil::GetCloseButton(Node& parent) {
    for (auto& child : parent.Children()) {
        if (child->Get<Modal>()) continue;  // a dialog in a dialog has its own
        for (Image* image : child->GetAllBelow<Image>(true)) {
            if (image->GetSprite() && image->GetSprite()->name == CLOSE_BUTTON_IMAGE) return image->Get<Button>();
        }
    }
    return nullptr;
}

Node* ModalUtil::GetBaseObject(Node& closeButton) {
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
