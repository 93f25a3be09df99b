#pragma once

#include <string>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// A small number on the corner of something. It is hidden until it is made visible.
//
//     Badge { id: _friendBadge  anchor: top-right }
class Badge : public Component {
  public:
    static void Describe(Description& d);

    void SetText(const std::string& text);
    void SetText(int value) { SetText(std::to_string(value)); }
    const std::string& GetText() const { return _text->Text(); }
    bool Visibility() const { return GetNode().IsActive(); }
    void SetVisibility(bool visible) { GetNode().SetActive(visible); }

  private:
    Ref<Label> _text;
};

}  // namespace rosarium
