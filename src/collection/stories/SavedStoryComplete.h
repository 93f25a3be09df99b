#pragma once

#include "collection/stories/SavedStory.h"
#include "story/catalogue/complete/CompleteScreen.h"

namespace rosarium::collection {

// How the reading of a saved story is closed.
struct SavedStoryEnding {
    const char* name;   // for the log
    const char* title;  // keys; the common route has no title
    const char* lead;
    bool speaks = false;
};
SavedStoryEnding EndingOf(const SavedStory& story);

// Closes a saved story with one page. Whoever has made it waits until it is left.
class SavedStoryCompleteController : public CompleteScreen {
  public:
    std::string TicketCode;
    bool IsLeft() const { return _isLeft; }

  private:
    ScreenPlan Plan() override;
    void Build(const Replies& replies) override;
    void Opened() override;
    void OnClickNext() override { _isLeft = true; }

    bool _isLeft = false;
};

}  // namespace rosarium::collection
