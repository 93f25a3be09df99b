/*
 * Asks the player for one answer and passes it on once. Both forms of SetData fill the same dialog
 * through Fill, with one button or a pair, and Show then puts it up and claims the input. A click
 * ends in Answer, which closes the dialog, frees the input and runs the callback.
 */
#include "ui/shell/ForceNoticeModalController.h"

#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(ForceNoticeModalController);

void ForceNoticeModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ForceNoticeModalController, _message, _btn, _btnIn2Button, _btnLeft, _btnRight,
                  OnClickButton, OnClickButtonIn2Button));
}

void ForceNoticeModalController::SetData(const std::string& title, const std::string& message,
                                         const std::string& button, std::function<void()> callback) {
    // The wrapper itself is not empty, so an empty callback must be caught inside it, and Answer's
    // own test would not do.
    Fill(title, message, false, [callback = std::move(callback)](bool) {
        if (callback) callback();
    });
    _btn->GetBelow<Label>()->SetText(button);
}

void ForceNoticeModalController::SetData(const std::string& title, const std::string& message,
                                         const std::string& left, const std::string& right,
                                         std::function<void(bool)> callback) {
    Fill(title, message, true, std::move(callback));
    _btnLeft->GetBelow<Label>()->SetText(left);
    _btnRight->GetBelow<Label>()->SetText(right);
}

void ForceNoticeModalController::Fill(const std::string& title, const std::string& message, bool pair,
                                      std::function<void(bool)> callback) {
    SetTitle(title);
    _message->SetText(message);
    _btn->SetActive(!pair);
    _btnIn2Button->SetActive(pair);
    _callback = std::move(callback);
}

void ForceNoticeModalController::Show() {
    _isUp = true;
    Modal::Show();
    // Close has to lift this again, or nothing else gets taps.
    GetGame().Keep<Input>().SetOnly(&GetNode());
}

void ForceNoticeModalController::Close() {
    _isUp = false;
    GetGame().Keep<Input>().SetOnly(nullptr);
    Modal::Close();
}

void ForceNoticeModalController::Answer(bool isRight) {
    // First it goes: the callback may bring the next notice.
    Close();
    // Moved out before it runs: if it calls SetData for the next notice, Fill assigns _callback,
    // and would otherwise replace the function still running.
    if (auto callback = std::exchange(_callback, nullptr)) callback(isRight);
}

}  // namespace rosarium
