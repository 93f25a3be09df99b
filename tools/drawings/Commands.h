#pragma once

#include <filesystem>

namespace drawings {

// Packs all drawings of a folder on few pages beside `index`, the text that tells where each one lies. Those
// in its folder single/ get a page each.
void MakeAtlas(const std::filesystem::path& folder, const std::filesystem::path& index);

// Draws a character in layers: the body, and on one picture the faces that are laid on it.
void MakeCharacter(const std::filesystem::path& drawing, const std::filesystem::path& expressions,
                   const std::filesystem::path& folder);

}  // namespace drawings
