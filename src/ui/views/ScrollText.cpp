/*
 * Fits the text's node to its wanted height and picks an alignment from that height unless the
 * caller gave one.
 */
#include "ui/views/ScrollText.h"

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(ScrollText);

namespace {
constexpr float fewLines = 270;
}

void ScrollText::Describe(Description& d) {
    d.Field("least", &ScrollText::_least).Field("most", &ScrollText::_most).Part("text", &ScrollText::_text);
}

void ScrollText::Arrange() {
    Node& node = _text->GetNode();
    float height = _text->WantedHeight(node.Size().x);
    // Never lower than this node itself, so a short text still has the whole height to stand in.
    node.SetSizeDelta({node.SizeDelta().x, std::max(height, GetNode().Size().y)});
    TextStyle style = _text->Style();
    TextAlign align = _align.GetOrElse(height > fewLines ? TextAlign::Justify : TextAlign::Centre);
    if (std::exchange(style.align, align) != align) _text->SetStyle(style);
}

}  // namespace rosarium
