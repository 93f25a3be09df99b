#pragma once

#include "engine/scene/Game.h"

// Gives the client a "BlankScene" for tests and benches: it opens the curtain, and nothing more happens.
void AddBlankScene(engine::Game& game);
