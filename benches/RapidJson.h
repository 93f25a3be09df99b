#pragma once

#include <string>

namespace rosarium::benches {

// How many elements the array in the text has; in a file of its own, as the library's header needs another
// compiler mode.
size_t RapidJsonParse(const std::string& text);

}  // namespace rosarium::benches
