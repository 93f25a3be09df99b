#pragma once

#include "engine/scene/Arranger.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// As high as its text, within `least` and `most`: a longer one scrolls. A few lines stand in the middle,
// more fill its width.
class ScrollText : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    void SetText(const std::string& text) { _text->SetText(text); }

    void Arrange() override;
    float WantedWidth() override { return _text->WantedWidth() - Margins(); }
    float WantedHeight(float width) override {
        return std::clamp(_text->WantedHeight(width + Margins()), _least, _most);
    }

  private:
    float Margins() const { return _text->GetNode().SizeDelta().x; }

    float _least = 140;  // so that a short one has room around it
    float _most = 560;
    Ref<Label> _text;
};

}  // namespace rosarium
