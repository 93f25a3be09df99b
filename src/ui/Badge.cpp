#include "ui/Badge.h"

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(Badge);

void Badge::Describe(Description& d) { d.Has(MEMBERS(Badge, _text)); }

void Badge::SetText(const std::string& text) {
    _text->SetText(text);
    // As wide as the text asks, round for a single digit.
    float height = GetNode().Size().y;
    GetNode().SetSize({std::max(height, _text->WantedWidth() + height / 2), height});
}

}  // namespace rosarium
