#pragma once

#include "tests/Play.h"

// The game's own layouts, drawings and texts, without a server: for dialogs, lists and other pieces of
// screens.
class Furnished : public Play {
  public:
    explicit Furnished(engine::Vector2 screen = phone);
};
