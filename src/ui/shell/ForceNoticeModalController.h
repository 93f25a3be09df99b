#pragma once

#include "ui/Modal.h"

namespace rosarium {

// The one dialog for everything that keeps the game from going on. While it is up, it alone gets taps.
class ForceNoticeModalController : public Modal {
  public:
    static void Describe(Description& d);

    // What the button does; the pair's gets true from the right one.
    void SetData(const std::string& title, const std::string& message, const std::string& button,
                 std::function<void()> callback);
    void SetData(const std::string& title, const std::string& message, const std::string& left,
                 const std::string& right, std::function<void(bool)> callback);

    void Show() override;
    void Close() override;

    void OnClickButton() { Answer(true); }
    void OnClickButtonIn2Button(bool isRight) { Answer(isRight); }

  private:
    void Fill(const std::string& title, const std::string& message, bool pair, std::function<void(bool)> callback);
    void Answer(bool isRight);

    std::function<void(bool)> _callback;
    bool _closing = false;
    Ref<Label> _message;
    Ref<Node> _btn;
    Ref<Node> _btnIn2Button;
    Ref<Label> _btnText;
    Ref<Label> _btnText01In2Button;
    Ref<Label> _btnText02In2Button;
};

}  // namespace rosarium
