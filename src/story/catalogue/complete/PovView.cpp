/*
 * Shows the guide first and plays the page's voice after it.
 */
#include "story/catalogue/complete/PovView.h"

#include "engine/scene/Description.h"
#include "ui/FirstUse.h"

namespace rosarium {

REGISTER_COMPONENT(PovView);

void PovView::Describe(Description& d) {
    InformationView::Describe(d);
    d.Has(MEMBERS(PovView, OnClickPurchase));
}

Routine<> PovView::Introduce() {
    // Waiting here keeps the voice from starting during the guide.
    co_await ShowFirstUse(FirstUse::StoryListHisStory);
    PlayVoice();
}

}  // namespace rosarium
