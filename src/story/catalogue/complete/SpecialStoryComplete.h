#pragma once

#include "records/StorySpecial.h"
#include "story/catalogue/Routes.h"
#include "story/catalogue/complete/CompleteScreen.h"

namespace rosarium {

// Closes a story beside the route with one page, and leads back to the chapters.
class SpecialStoryComplete : public CompleteScreen {
  protected:
    ScreenPlan Plan() override { return CompleteScreen::Plan().Masters<StorySpecial>(); }
    virtual void Tell(const StorySpecial& story) = 0;
    // Whose title picture and lines it has.
    virtual std::string CharaCodeOf(const StorySpecial& story) { return story.chara_cd; }

    const TicketCompleteParam& Read() { return Given<TicketCompleteParam>(); }

  private:
    void Build(const Replies& replies) override;
    void Opened() override { _dialog->Present(); }
    void OnClickNext() override;
};

}  // namespace rosarium
