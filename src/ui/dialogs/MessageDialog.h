#pragma once

#include "ui/Ask.h"
#include "ui/views/ScrollText.h"

namespace rosarium {

// Tells something, with one button.
//
//     co_await Ask<MessageDialog>({.title = "PRESENT_TITLE", .message = "PRESENT_TAKEN"});
class MessageDialog : public Modal {
  public:
    static void Describe(Description& d);

    // Keys or texts.
    struct Content {
        std::string title;
        std::string message;
        std::string yes;  // what the buttons say. A message without it leads nowhere and is only closed
        std::string no;
        bool isClosable = false;  // by the round button, and by a tap beside it
        Option<TextAlign> align;  // of the message; else its length decides
    };
    void Fill(const Content& content);

  private:
    Ref<ScrollText> _message;
};

// Asks whether to do something.
class ConfirmDialog : public MessageDialog {
  public:
    enum Answer { No, Yes };
};

}  // namespace rosarium
