/*
 * Stores a test's picture and compares it with the one stored before, to report visible changes
 * and keep the former one beside it.
 */
#include "tests/KeepPicture.h"

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "engine/base/Files.h"
#include "engine/graphics/Pixels.h"

using namespace engine;

namespace {

bool LooksDifferent(std::string_view former, std::string_view png) {
    // Equal bytes mean equal pictures, which spares decoding both.
    if (former == png) return false;
    Pixels before = DecodePicture(former).pixels, now = DecodePicture(png).pixels;
    if (before.width != now.width || before.height != now.height) return true;
    size_t pixels = size_t(now.width) * now.height, changed = 0;
    for (size_t i = 0; i < pixels; ++i)
        changed += !std::equal(&now.bytes[i * 4], &now.bytes[i * 4] + 4, &before.bytes[i * 4]);
    // Whole-number division: of 1050 pixels, 10 may differ and the 11th counts as a change. One
    // differing channel is enough for a pixel.
    return changed > pixels / 100;
}

}  // namespace

void KeepPicture(const std::string& name, std::string_view png) {
    const std::filesystem::path folder = "build/pictures", file = folder / (name + ".png"),
                                former = folder / "former" / (name + ".png");
    auto before = ReadFile(file);
    if (before && LooksDifferent(*before, png)) {
        WriteFileSafely(former, *before);
        std::cout << "[ CHANGED  ] " << name << std::endl;
    } else {
        // Otherwise a former picture from an earlier run would look like a change of this one.
        std::filesystem::remove(former);
    }
    WriteFileSafely(file, png);
}
