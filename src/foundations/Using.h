#pragma once

// Everything above the engine sees the engine's names as its own.
namespace engine {}
namespace rosarium {
using namespace engine;
}
