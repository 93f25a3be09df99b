#pragma once

#include <string>

#include "tests/journeys/Journey.h"

// A player who knows nothing of the screen before her, and wants to get away from it.
namespace wayon {

// Until she may tap: a notice is up, or the curtain is open and nothing is under way. False when that does
// not come, even after a request's time-out.
bool ComesToRest(Journey& journey);

// Taps notices, ways back, the footer and whatever else there is, until she stands in a newly opened scene
// that takes taps. Empty when she does; else where she is stuck, and what she has tried.
std::string WhereSheIsStuck(Journey& journey);

}  // namespace wayon
