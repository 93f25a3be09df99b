#include "ui/views/ScrollText.h"

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(ScrollText);

void ScrollText::Describe(Description& d) { d.Field("most", &ScrollText::_most).Part("text", &ScrollText::_text); }

void ScrollText::Arrange() {
    Node& text = _text->GetNode();
    text.SetSizeDelta({text.SizeDelta().x, _text->WantedHeight(GetNode().Size().x)});
}

}  // namespace rosarium
