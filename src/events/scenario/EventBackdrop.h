#pragma once

#include <string_view>
#include <vector>

#include "assets/packages/Picture.h"
#include "events/shell/EventScreen.h"
#include "events/shell/RouteCharaView.h"

namespace rosarium {

// The event's place and logo behind a screen, and its standing partners where its style asks for them.
//
//     EventBackdrop { id: _backdrop }
//     _backdrop->Show(*this);
class EventBackdrop : public Component {
  public:
    using LogoPlace = EventStyle::Logo::Trans EventStyle::Logo::*;
    using Partners = std::vector<ScenarioEventRouteCharaView::RouteChara>;

    static void Describe(Description& d);

    // An event without a logo of its own has it drawn into one picture a screen: `wholePicture`.
    void Show(const EventScreen& screen, LogoPlace place = &EventStyle::Logo::normal,
              std::string_view wholePicture = "scenes/mypage/bg.png");

    // Otherwise the screen shows a picture of them.
    bool HasStandingPartners() const { return _chara.use_chara; }
    // In place of those who stand there, unless they are the same.
    Routine<> ShowPartners(Partners partners);
    // With the pages of a carousel.
    void MovePartners(float way) { _routeCharaView->SetOffsetX(-way); }

  private:
    EventStyle::Chara _chara;
    Ref<Picture> _pattern, _background, _logo;
    Ref<ScenarioEventRouteCharaView> _routeCharaView;
};

}  // namespace rosarium
