#include "ui/Ask.h"

#include "engine/base/Log.h"

namespace rosarium {

void AskedModal::Begin(RunningRoutine&) {
    TemplateRef layout = Game::Current().Keep<Layouts>().Find(_layout);
    if (!layout || !layout->Root().Get<Modal>()) return LOG_ERROR("there is no dialog {}", _layout);
    std::unique_ptr<Node> node = layout->Root().MakeCopy();
    node->SetActive(false);
    Modal& modal = *ForemostCanvasController::Instance().AddChild(std::move(node)).Get<Modal>();
    _modal = modal;
    modal.Layout = _layout;
    _pause.Begin();
    _fill(modal);
    // The answer outlives the waiting routine, which may end while the dialog is still open.
    modal.OnClick.Subscribe(modal, [answer = _answer](Modal* asked, int button) {
        *answer = asked->AnswerOf(button);
        asked->Close();
    });
    modal.OnDismiss.Subscribe(modal, [&modal] { modal.CloseDestroy(); });
    modal.Show();
}

// The player sees it go before anything else happens.
bool AskedModal::IsDue() {
    if (_modal && _modal->IsShowing()) return false;
    _pause.End();
    return true;
}

}  // namespace rosarium
