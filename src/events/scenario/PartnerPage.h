#pragma once

#include "assets/packages/Picture.h"
#include "events/shell/EventScreen.h"

namespace rosarium::scenario {

// A page of the carousels of routes and of epilogues. It has no picture where the partners stand in the
// backdrop.
struct PartnerPage {
    Option<PictureFile> picture;

    static PartnerPage Of(const EventScreen& screen, const std::string& path);
};

}  // namespace rosarium::scenario
