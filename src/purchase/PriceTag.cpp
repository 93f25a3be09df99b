/*
 * Shows a text with one of two icon nodes: gold for Currency::Gold, gem for both kinds of gems.
 */
#include "purchase/PriceTag.h"

namespace rosarium {

REGISTER_COMPONENT(PriceTag);

void PriceTag::Describe(Description& d) {
    d.Has(MEMBERS(PriceTag, _gem, _gold)).Part("label", &PriceTag::_label);
}

void PriceTag::Show(Currency currency, const std::string& text) {
    _gem->SetActive(currency != Currency::Gold);
    _gold->SetActive(currency == Currency::Gold);
    _label->SetText(text);
}

}  // namespace rosarium
