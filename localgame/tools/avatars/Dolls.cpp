/*
 * Splits the SVG drawing of each item into layers by slot and puts them together again in two
 * ways. Draw stacks the layers of several items into one picture, following the slot order of
 * layers.txt. SaveAtlas draws the layers of a single item one by one, trims each to its ink, packs
 * them into one picture and writes a JSON list of frames. Both wrap the stored SVG text in a new
 * root element and render that.
 */
#include "localgame/tools/avatars/Dolls.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "engine/graphics/SkylinePacker.h"
#include "localgame/Looks.h"

namespace localgame {

using drawings::Box;
using drawings::Picture;

namespace {

constexpr Box canvas{0, 0, 600, 800};
constexpr int gap = 2;  // around each layer, so that its edge is blended with nothing

struct Layer {
    std::string slot;
    Picture picture;
    Box onCanvas;
    Box inAtlas;
};

// The viewBox picks the part and the width sets the scale; the height follows in whole pixels. A
// part of 600 by 800 drawn 200 wide becomes 266 high.
Picture DrawGroups(const std::string& groups, Box part, int width) {
    std::string text =
        fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}" viewBox="{} {} {} {}" )"
                    R"(stroke-linejoin="round" stroke-linecap="round">{}</svg>)",
                    width, width * part.height / part.width, part.x, part.y, part.width, part.height, groups);
    return drawings::Drawing::FromText(text, "doll.svg").Draw(1);
}

// All that is not transparent, with a clear pixel around it.
Box InkOf(const Picture& picture) {
    // Starts inside out, so that the first inked pixel sets all four edges.
    int left = picture.Width(), top = picture.Height(), right = 0, bottom = 0;
    for (int y = 0; y < picture.Height(); ++y) {
        const uint8_t* row = picture.At(0, y);
        for (int x = 0; x < picture.Width(); ++x) {
            if (!row[4 * x + 3]) continue;
            // Right and bottom are exclusive, hence x + 2 against x - 1. A single pixel at (10,
            // 20) gives the box {9, 19, 3, 3}. The limits keep the margin inside the picture.
            left = std::min(left, std::max(x - 1, 0));
            top = std::min(top, std::max(y - 1, 0));
            right = std::max(right, std::min(x + 2, picture.Width()));
            // Rows come from top to bottom, so the last inked one simply wins.
            bottom = std::min(y + 2, picture.Height());
        }
    }
    // Any ink makes right at least 1, so 0 means an empty picture. It gets one pixel, as its edges
    // would otherwise give a negative size.
    return right ? Box{left, top, right - left, bottom - top} : Box{0, 0, 1, 1};
}

// Gives each layer its place, and tells the size of the atlas.
Box Arrange(std::vector<Layer>& layers) {
    Box atlas;
    // Wide enough for a layer that fills the canvas, with its gap on both sides.
    engine::SkylinePacker packer(canvas.width + 2 * gap, 8 * canvas.height);
    for (Layer& layer : layers) {
        auto [x, y, width, height] = layer.onCanvas;
        auto place = packer.Add(width + 2 * gap, height + 2 * gap).value();
        // The packer's place includes the gap; the layer itself begins inside it.
        layer.inAtlas = {place.x + gap, place.y + gap, width, height};
        atlas.width = std::max(atlas.width, place.x + width + 2 * gap);
        atlas.height = std::max(atlas.height, place.y + height + 2 * gap);
    }
    return atlas;
}

// A frame is measured from the atlas's lower left corner, and its "y" and "h" are written negative.
std::string FrameOf(const Layer& layer, int atlasHeight) {
    const Box& frame = layer.inAtlas;
    const Box& source = layer.onCanvas;
    // In an atlas 100 high, a layer at y 2 with height 30 gets y = 2 + 30 - 100 = -68 and h = -30.
    // The source box keeps plain canvas coordinates.
    return fmt::format(R"("{}.png":{{"frame":{{"x":{},"y":{},"w":{},"h":{}}},)"
                       R"("spriteSourceSize":{{"x":{},"y":{},"w":{},"h":{}}}}})",
                       layer.slot, frame.x, frame.y + frame.height - atlasHeight, frame.width, -frame.height,
                       source.x, source.y, source.width, source.height);
}

}  // namespace

Dolls::Dolls(const std::filesystem::path& folder) {
    // Read before the dolls, because each layer found below is checked against these slots.
    for (auto& words : ReadWordLines(folder / "layers.txt")) _slots.push_back(words[0]);
    constexpr std::string_view group = "<g id=\"";
    for (auto& file : std::filesystem::directory_iterator(folder / "dolls")) {
        // The file name without its extension is the item's code.
        Item& item = _items[file.path().stem()];
        std::ifstream in(file.path());
        // The files are read by line, not parsed as XML: definitions and each layer must stand on
        // one line and begin in its first column. Other lines are ignored.
        for (std::string line; std::getline(in, line);) {
            if (line.starts_with("<defs")) item.definitions += line;
            if (!line.starts_with(group)) continue;
            std::string slot = line.substr(group.size(), line.find('"', group.size()) - group.size());
            if (std::ranges::find(_slots, slot) == _slots.end())
                throw std::runtime_error(fmt::format("{}: there is no slot {}", file.path().string(), slot));
            // A second group for the same slot in one file replaces the first.
            item.layers[slot] = line;
        }
    }
}

Picture Dolls::Draw(const std::vector<std::string>& items, Box part, int width) const {
    std::string groups;
    std::map<std::string, std::string> seen;
    for (const std::string& code : items) {
        // Definitions of all the items are kept, even of one whose layers are all covered by later
        // items. An unknown code throws.
        groups += _items.at(code).definitions;
        for (auto& [slot, layer] : _items.at(code).layers) seen[slot] = layer;
    }
    // A slot nobody fills adds an empty string.
    for (const std::string& slot : _slots) groups += seen[slot];
    return DrawGroups(groups, part, width);
}

void Dolls::SaveAtlas(const std::string& code, const std::filesystem::path& picture,
                      const std::filesystem::path& frames) const {
    constexpr std::string_view hidden = R"(display="none")";  // closed eyes
    const Item& item = _items.at(code);
    std::vector<Layer> layers;
    for (auto [slot, group] : item.layers) {
        // The layer is a copy, so the stored one stays hidden for Draw. If it stayed hidden here
        // too, its picture would have no ink.
        if (size_t at = group.find(hidden); at != group.npos) group.erase(at, hidden.size());
        // Drawn at the canvas's own size, so that the ink's box is also its place on the canvas.
        Picture drawn = DrawGroups(item.definitions + group, canvas, canvas.width);
        layers.push_back({slot, drawn, InkOf(drawn), {}});
    }
    Box size = Arrange(layers);
    Picture atlas(size.width, size.height);
    std::vector<std::string> list;
    for (Layer& layer : layers) {
        atlas.Paste(layer.picture, layer.onCanvas, layer.inAtlas);
        // Frames are measured from the bottom, so they can be written only once Arrange has
        // settled the full height.
        list.push_back(FrameOf(layer, size.height));
    }
    atlas.Save(picture);
    std::ofstream(frames) << fmt::format("{{\"frames\":{{\n{}\n}}}}\n", fmt::join(list, ",\n"));
}

}  // namespace localgame
