#pragma once

#include <string>
#include <vector>

#include "purchase/ValueChanges.h"
#include "ui/Ask.h"
#include "ui/views/ScrollText.h"

namespace rosarium {

// Says that something was bought or used, and what that has changed.
//
//     int answer = co_await Ask<FinishDialog>({.changes = changes, .goOn = "GO_TO_PRESENT_BOX"});
class FinishDialog : public Modal {
  public:
    static void Describe(Description& d);

    enum Answer { Stay, GoOn };
    // Keys or texts.
    struct Content {
        std::string title = "PURCHASE_FINISH_TITLE";
        std::string message = "MESSAGE_FINISH_PURCHASE_ITEM";
        std::vector<ValueChange> changes;
        std::string note;
        std::string goOn;  // a second button, which leads somewhere
    };
    void Fill(const Content& content);

  private:
    Ref<Label> _message;
    Ref<ValueChanges> _changes;
    Ref<ScrollText> _note;
    Ref<Node> _last;
    Ref<Label> _lastText;
};

}  // namespace rosarium
