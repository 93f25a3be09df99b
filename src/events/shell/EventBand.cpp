#include "events/shell/EventBand.h"

#include "events/state/Formatter.h"

namespace rosarium {

REGISTER_COMPONENT(EventBand);

void EventBand::Describe(Description& d) {
    d.Has(MEMBERS(EventBand, _ground, _caption, _period, _revivalMark));
}

void EventBand::Show(const EventRecord& event, const Option<EventStyle>& style) {
    ShowWords(Formatter::FormatBasicEventPeriod(event), style);
    _caption->GetNode().SetActive(true);
    _revivalMark->SetActive(event.revival_flg);
}

void EventBand::ShowWords(const std::string& words, const Option<EventStyle>& style) {
    _caption->GetNode().SetActive(false);
    _period->SetText(words);
    if (!style) return;
    _ground->SetColor(style->band_base.background_color);
    _caption->SetColor(style->band_base.font_color);
    _period->SetColor(style->band_base.font_color);
}

}  // namespace rosarium
