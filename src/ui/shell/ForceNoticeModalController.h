#pragma once

#include "ui/Modal.h"
#include "ui/views/ScrollText.h"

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
    // The player has not answered yet.
    bool IsUp() const { return _isUp; }

    void OnClickButton() { Answer(true); }
    void OnClickButtonIn2Button(bool isRight) { Answer(isRight); }

  private:
    void Fill(const std::string& title, const std::string& message, bool pair,
              std::function<void(bool)> callback);
    void Answer(bool isRight);

    std::function<void(bool)> _callback;
    bool _isUp = false;
    Ref<ScrollText> _message;
    Ref<Node> _btn;
    Ref<Node> _btnIn2Button;
    Ref<Node> _btnLeft;
    Ref<Node> _btnRight;
};

}  // namespace rosarium
