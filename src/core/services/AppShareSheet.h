#pragma once

#include <filesystem>
#include <string>

#include "foundations/Using.h"

namespace rosarium::AppShareSheet {

// The phone's share sheet with a text, a picture and a link, which is the game's own unless given.
void ShareImage(const std::string& text, const std::filesystem::path& image);
void ShareImage(const std::string& text, const std::string& url, const std::filesystem::path& image);

}  // namespace rosarium::AppShareSheet
