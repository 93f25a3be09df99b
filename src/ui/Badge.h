#pragma once

#include <string>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// A small number on the corner of something, gone while there is nothing to count.
//
//     Badge { id: _friendBadge  anchor: top-right }
class Badge : public Component {
  public:
    static void Describe(Description& d);

    void SetText(const std::string& text);
    void SetText(int count) { SetText(count > 0 ? BadgeTextFormat(count) : ""); }

  private:
    static std::string BadgeTextFormat(int count) { return count > 99 ? "99+" : std::to_string(count); }

    Ref<Label> _text;
};

}  // namespace rosarium
