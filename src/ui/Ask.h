#pragma once

#include <functional>

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/scene/Routine.h"
#include "ui/ForemostCanvasController.h"
#include "ui/InputPause.h"

namespace rosarium {

// Shows a dialog and waits for the player's answer:
//
//     int answer = co_await Ask<ConfirmDialog>({.title = "SHOP_BUY", .message = Localize("PRICE", price)});
//     if (answer != ConfirmDialog::Yes) co_return;
//
//     co_await Ask<PresentDialog>([&](PresentDialog& dialog) { dialog.Show(present); });
//
// The answer is the place of the button in the dialog's list, or `dismissed` when it went without one. The
// layout has the name of the class.
constexpr int dismissed = -1;

class AskedModal : public Wait {
  public:
    using Fill = std::function<void(Modal&)>;

    AskedModal(std::string layout, Fill fill) : _layout(std::move(layout)), _fill(std::move(fill)) {}
    void Begin(RunningRoutine&) override;
    bool IsDue() override;
    int Result() const { return *_answer; }

  private:
    std::string _layout;
    Fill _fill;
    Ref<Modal> _modal;
    InputPause::SetAside _pause;
    std::shared_ptr<int> _answer = std::make_shared<int>(dismissed);
};

template <class Dialog>
AskedModal Ask(std::function<void(Dialog&)> fill = {}) {
    return {std::string(ComponentTypes::Of(typeid(Dialog)).name), [fill = std::move(fill)](Modal& modal) {
                if (fill) fill(static_cast<Dialog&>(modal));
            }};
}

// For dialogs that say what they want to know.
template <class Dialog>
AskedModal Ask(typename Dialog::Content content) {
    return Ask<Dialog>([content = std::move(content)](Dialog& dialog) { dialog.Fill(content); });
}

}  // namespace rosarium
