#pragma once

#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"

namespace engine {

// Follows the tags of a text. A tag that is not known, or not whole, is plain text; one that closes nothing
// is dropped.
class TextMarkup {
  public:
    explicit TextMarkup(const TextLook& base) : _base(base), _look(base) {}

    // The length of the tag that this text begins with, 0 for none. Changes the look.
    size_t Take(std::string_view text);
    const TextLook& Look() const { return _look; }

  private:
    struct Tag {
        std::string_view name;
        std::string_view value;
    };
    void Apply(const Tag& tag);

    TextLook _base;
    TextLook _look;
    std::vector<Tag> _open;
};

}  // namespace engine
