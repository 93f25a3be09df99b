#pragma once

#include "engine/scene/Arranger.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// As high as its text, and no higher than `most`: then the text scrolls.
class ScrollText : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    void SetText(const std::string& text) { _text->SetText(text); }

    void Arrange() override;
    float WantedWidth() override { return _text->WantedWidth(); }
    float WantedHeight(float width) override { return std::min(_most, _text->WantedHeight(width)); }

  private:
    float _most = 560;
    Ref<Label> _text;
};

}  // namespace rosarium
