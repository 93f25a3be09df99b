#pragma once

#include "engine/scene/Arranger.h"
#include "engine/view/Label.h"
#include "foundations/Option.h"

namespace rosarium {

// As high as its text, within `least` and `most`: a longer one scrolls. A few lines stand in the middle,
// more fill its width.
class ScrollText : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    void SetText(const std::string& text, Option<TextAlign> align = {}) {
        _text->SetText(text);
        _align = align;
    }

    void Arrange() override;
    float WantedWidth() override { return _text->WantedWidth() - Margins(); }
    float WantedHeight(float width) override {
        return std::clamp(_text->WantedHeight(width + Margins()), _least, _most);
    }

  private:
    float Margins() const { return _text->GetNode().SizeDelta().x; }

    float _least = 140;  // so that a short one has room around it
    float _most = 560;
    Option<TextAlign> _align;  // none: as suits its length
    Ref<Label> _text;
};

}  // namespace rosarium
