#include "events/shell/EventBand.h"

#include "events/state/Formatter.h"

namespace rosarium {

REGISTER_COMPONENT(EventBand);

void EventBand::Describe(Description& d) {
    d.Has(MEMBERS(EventBand, _ground, _caption, _period, _revivalMark));
}

void EventBand::Show(const EventRecord& event, const Option<EventStyle>& style) {
    _period->SetText(Formatter::FormatBasicEventPeriod(event));
    _revivalMark->SetActive(event.revival_flg);
    if (!style) return;
    _ground->SetColor(style->band_base.background_color);
    _caption->SetColor(style->band_base.font_color);
    _period->SetColor(style->band_base.font_color);
}

}  // namespace rosarium
