#pragma once

#include "engine/scene/Description.h"
#include "engine/view/Graphic.h"
#include "engine/view/Label.h"
#include "events/state/EventRecord.h"
#include "events/state/EventStyle.h"

namespace rosarium {

// The strip along the top of an event's first page that tells how long it runs.
//
//     EventBand { id: _band }
//     _band->Show(Event(), Style());
class EventBand : public Component {
  public:
    static void Describe(Description& d);
    // Without a style it keeps the layout's colours.
    void Show(const EventRecord& event, const Option<EventStyle>& style);
    // The same strip with words in place of the period.
    void ShowWords(const std::string& words, const Option<EventStyle>& style);
    void SetColors(const Option<Color>& ground, const Option<Color>& words);

  private:
    Ref<Graphic> _ground;
    Ref<Label> _caption, _period;
    Ref<Node> _revivalMark;
};

}  // namespace rosarium
