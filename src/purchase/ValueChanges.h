#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/layout/Template.h"
#include "engine/scene/Description.h"
#include "foundations/Using.h"

namespace rosarium {

struct ValueChange {
    std::string title;  // a key or a text
    int64_t before = 0;
    int64_t after = 0;
    bool tellsGain = false;  // "103(+100)"

    bool operator==(const ValueChange&) const = default;
};

// A well for each value that changes, one below the other. Without any it takes no room.
class ValueChanges : public Component {
  public:
    static void Describe(Description& d) { d.Field("row", &ValueChanges::_row); }

    void Show(const std::vector<ValueChange>& changes);

  private:
    TemplateRef _row;
};

}  // namespace rosarium
