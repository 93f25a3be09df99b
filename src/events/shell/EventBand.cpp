/*
 * Fills the strip with an event's period or with other words, and colours it as far as a style is
 * given.
 */
#include "events/shell/EventBand.h"

#include "events/state/Formatter.h"

namespace rosarium {

REGISTER_COMPONENT(EventBand);

void EventBand::Describe(Description& d) {
    d.Has(MEMBERS(EventBand, _ground, _caption, _period, _revivalMark));
}

void EventBand::Show(const EventRecord& event, const Option<EventStyle>& style) {
    ShowWords(Formatter::FormatBasicEventPeriod(event), style);
    // ShowWords has just hidden the caption, so this must follow it.
    _caption->GetNode().SetActive(true);
    _revivalMark->SetActive(event.revival_flg);
}

void EventBand::ShowWords(const std::string& words, const Option<EventStyle>& style) {
    _caption->GetNode().SetActive(false);
    _period->SetText(words);
    if (style) SetColors(style->band_base.background_color, style->band_base.font_color);
}

// Either colour may be missing on its own, and what it would paint then stays as it is.
void EventBand::SetColors(const Option<Color>& ground, const Option<Color>& words) {
    if (ground) _ground->SetColor(*ground);
    if (!words) return;
    _caption->SetColor(*words);
    _period->SetColor(*words);
}

}  // namespace rosarium
