#pragma once

namespace engine {

// The keys that do something in a text field; letters come as text.
enum class Key { Enter, Backspace, Delete, Left, Right, Up, Down, Home, End, Escape };

}  // namespace engine
