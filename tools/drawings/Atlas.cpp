#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/graphics/SkylinePacker.h"
#include "tools/drawings/Commands.h"
#include "tools/drawings/Drawing.h"

namespace drawings {
namespace {

// The screen is 750 units wide; this stays sharp up to a screen of 1,125 pixels.
constexpr double PixelsPerUnit = 1.5;
constexpr int PageSide = 2048;
// Drawing reads half a pixel beyond a sprite's edge: there the edge goes on.
constexpr int Rim = 1;
// So much may a colour be off after the middle of a nine-patch was kept small. Nobody sees it.
constexpr int Tolerance = 6;

constexpr const char* Head =
    R"(# The pictures of the interface, many on one page. Written by the build: change the drawings instead.
# scale   pixels per unit (a screen is 750 units wide)
# page    file, counted from 0
# sprite  name page  x y width height  wide high  left top right bottom
#   x y width height       where it lies on the page, in pixels from the upper left corner
#   wide high              its size on the screen, in units
#   left top right bottom  margins that don't stretch, in pixels; all 0: it is scaled as a whole
# The middle of a nine-patch may lie on the page smaller than it is: always draw these in nine parts.
)";

struct Margins {
    double left = 0, top = 0, right = 0, bottom = 0;
};

struct Sprite {
    bool single = false;  // seldom seen: has a page to itself, which need not stay in memory
    std::string name;
    Size size;
    Margins margins;  // in pixels
    Picture picture;
    int page = 0;
    Box place = {};
};

// The table that comes with drawings some of which stretch: file, size, four margins or "-", and notes.
std::map<std::string, Margins> ReadMargins(const std::filesystem::path& table) {
    std::map<std::string, Margins> pieces;
    std::ifstream file(table);
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string name, size;
        words >> name >> size;
        if (!name.ends_with(".svg")) continue;
        Margins margins;
        if (!(words >> margins.left >> margins.top >> margins.right >> margins.bottom)) margins = {};
        pieces[name] = margins;
    }
    return pieces;
}

bool LookAlike(const Picture& a, const Picture& b) {
    for (int y = 0; y < a.Height(); ++y) {
        const uint8_t *left = a.At(0, y), *right = b.At(0, y);
        for (int i = 0; i < a.Width() * 4; ++i)
            if (std::abs(left[i] - right[i]) > Tolerance) return false;
    }
    return true;
}

// What a picture of this width looks like when everything between the margins is brought to another width.
Picture WithMiddle(const Picture& picture, int left, int right, int middle) {
    int height = picture.Height(), old = picture.Width() - left - right;
    Picture result(left + middle + right, height);
    result.Paste(picture, {left, 0, old, height}, {left, 0, middle, height});
    if (left) result.Paste(picture, {0, 0, left, height}, {0, 0, left, height});
    if (right) result.Paste(picture, {left + old, 0, right, height}, {left + middle, 0, right, height});
    return result;
}

Picture Turned(const Picture& picture) {
    Picture result(picture.Height(), picture.Width());
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) std::copy_n(picture.At(x, y), 4, result.At(y, x));
    result.Changed();
    return result;
}

// Keeps the part that gets stretched anyway as small as it can be without looking different.
Picture Squeezed(const Picture& picture, int left, int right) {
    int middle = picture.Width() - left - right;
    if (left + right == 0) return picture;
    for (int part : {16, 8, 4, 2}) {
        if (middle < part * 2) continue;
        Picture small = WithMiddle(picture, left, right, middle / part);
        if (LookAlike(picture, WithMiddle(small, left, right, middle))) return small;
    }
    return picture;
}

// A piece can show other drawings, such as a character: it names them as seen from the folder that holds all.
Drawing OpenPiece(const std::filesystem::path& file, const std::filesystem::path& all) {
    std::ifstream text(file);
    return Drawing::FromText({std::istreambuf_iterator<char>(text), {}}, all / file.filename());
}

Sprite DrawSprite(const std::filesystem::path& file, const std::filesystem::path& all, Margins units,
                  bool single) {
    Drawing drawing = OpenPiece(file, all);
    auto pixels = [](double margin) { return std::ceil(margin * PixelsPerUnit); };
    Margins margins{pixels(units.left), pixels(units.top), pixels(units.right), pixels(units.bottom)};
    Picture picture = Squeezed(drawing.Draw(PixelsPerUnit), margins.left, margins.right);
    if (margins.top + margins.bottom > 0)
        picture = Turned(Squeezed(Turned(picture), margins.top, margins.bottom));
    return {single, file.stem(), drawing.Extent(), margins, picture};
}

// The highest first: they waste least that way. Gives the number of pages.
int Pack(std::vector<Sprite>& sprites) {
    std::sort(sprites.begin(), sprites.end(), [](auto& a, auto& b) {
        return std::pair(-a.picture.Height(), a.name) < std::pair(-b.picture.Height(), b.name);
    });
    std::vector<engine::SkylinePacker> pages;
    for (Sprite& sprite : sprites) {
        int width = sprite.picture.Width(), height = sprite.picture.Height();
        std::optional<engine::PackedPlace> place;
        for (size_t page = 0; page < pages.size() && !place && !sprite.single; ++page) {
            place = pages[page].Add(width + 2 * Rim, height + 2 * Rim);
            sprite.page = page;
        }
        if (!place) {
            sprite.page = pages.size();
            engine::SkylinePacker page = sprite.single
                                             ? engine::SkylinePacker(width + 2 * Rim, height + 2 * Rim)
                                             : engine::SkylinePacker(PageSide, PageSide);
            place = pages.emplace_back(page).Add(width + 2 * Rim, height + 2 * Rim);
        }
        if (!place) throw std::runtime_error(sprite.name + " is larger than a page");
        sprite.place = {place->x + Rim, place->y + Rim, width, height};
    }
    return pages.size();
}

Picture DrawPage(const std::vector<Sprite>& sprites, int page) {
    int right = 0, bottom = 0;
    for (const Sprite& sprite : sprites) {
        if (sprite.page != page) continue;
        right = std::max(right, sprite.place.x + sprite.place.width + Rim);
        bottom = std::max(bottom, sprite.place.y + sprite.place.height + Rim);
    }
    Picture picture(right, bottom);
    for (const Sprite& sprite : sprites)
        if (sprite.page == page) picture.Paste(sprite.picture, sprite.picture.Whole(), sprite.place, Rim);
    return picture;
}

}  // namespace

void MakeAtlas(const std::filesystem::path& folder, const std::filesystem::path& index) {
    auto margins = ReadMargins(folder / "pieces.txt");
    std::vector<Sprite> sprites;
    std::error_code missing;
    for (bool single : {false, true})
        for (const auto& file :
             std::filesystem::directory_iterator(single ? folder / "single" : folder, missing))
            if (file.path().extension() == ".svg")
                sprites.push_back(
                    DrawSprite(file, folder.parent_path(), margins[file.path().filename()], single));
    int pages = Pack(sprites);

    std::ofstream text(index);
    text << Head << "scale " << PixelsPerUnit << "\n";
    for (int page = 0; page < pages; ++page) {
        auto name = index.stem().string() + "-" + std::to_string(page) + ".png";
        DrawPage(sprites, page).Save(index.parent_path() / name);
        text << "page " << name << "\n";
    }
    std::sort(sprites.begin(), sprites.end(), [](auto& a, auto& b) { return a.name < b.name; });
    for (const auto& [single, name, size, border, picture, page, place] : sprites)
        text << "sprite " << name << " " << page << "  " << place.x << " " << place.y << " " << place.width
             << " " << place.height << "  " << size.width << " " << size.height << "  " << border.left << " "
             << border.top << " " << border.right << " " << border.bottom << "\n";
    if (!text.flush()) throw std::runtime_error(index.string() + " cannot be written");
}

}  // namespace drawings
