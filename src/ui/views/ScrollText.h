#pragma once

#include "engine/scene/Arranger.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// As high as its text, and no higher than `most`: then the text scrolls. A few lines stand in the middle,
// more fill its width.
class ScrollText : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    void SetText(const std::string& text) { _text->SetText(text); }

    void Arrange() override;
    float WantedWidth() override { return _text->WantedWidth() - Margins(); }
    float WantedHeight(float width) override {
        return std::min(_most, _text->WantedHeight(width + Margins()));
    }

  private:
    float Margins() const { return _text->GetNode().SizeDelta().x; }

    float _most = 560;
    Ref<Label> _text;
};

}  // namespace rosarium
