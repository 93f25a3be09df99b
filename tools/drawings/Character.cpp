/*
 * Turns one drawing and a table of expressions into a body picture, a page of faces, a bust and a
 * text that tells where they lie. MakeCharacter draws the first expression as the body, then each
 * expression twice over the head, with its own eyes and with closed ones. CoverPixel reduces these
 * to what differs from the body, and the union of what remains gives all faces one cell size. The
 * order in which faces are collected fixes their cells on the page and in the text.
 */
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "tools/drawings/Commands.h"
#include "tools/drawings/Drawing.h"

namespace drawings {
namespace {

constexpr int Columns = 4;
// Head and shoulders, as lists show them.
constexpr int BustOnCanvas = 560;
constexpr int BustInPixels = 320;

constexpr const char* Head =
    R"(# A character in layers. Written by the build: change the drawing instead. All in pixels, from the upper left corner.
# canvas      width height    of the whole drawing
# body        x y width height       where body.png lies on the canvas; it wears the first expression
# face        x y width height       where a face from faces.png lies on the canvas, over the body
# expression  name  x y  x y         where its faces begin on faces.png: eyes open, eyes closed
)";

using Groups = std::vector<std::string>;

struct Expression {
    std::string name;
    Groups groups;
};

// A line reads like `calm: eyes-open mouth-flat`, split at the first colon and then at white
// space. A file that cannot be opened yields no lines and ends in the same error as an empty one.
// MakeCharacter relies on at least one entry.
std::vector<Expression> ReadExpressions(const std::filesystem::path& table) {
    std::vector<Expression> expressions;
    std::ifstream file(table);
    for (std::string line; std::getline(file, line);) {
        size_t colon = line.find(':');
        if (line.starts_with('#') || colon == std::string::npos) continue;
        std::istringstream words(line.substr(colon + 1));
        expressions.push_back({line.substr(0, colon), Groups(std::istream_iterator<std::string>(words), {})});
    }
    if (expressions.empty()) throw std::runtime_error(table.string() + " names no expression");
    return expressions;
}

// Smiling eyes are closed already.
Groups WithClosedEyes(Groups groups) {
    for (std::string& group : groups)
        if (group.starts_with("eyes-") && group != "eyes-smile") group = "eyes-closed";
    return groups;
}

Drawing Wearing(const std::filesystem::path& drawing, const Groups& groups) {
    // An id selector outranks an attribute selector in CSS, so the groups named below show
    // although this rule hides their kind.
    std::string style = "[id^=brows-], [id^=eyes-], [id^=mouth-], [id=blush] { display: none }\n";
    for (const std::string& group : groups) style += "#" + group + " { display: inline }\n";
    return Drawing(drawing, style);
}

Box Union(Box a, Box b) {
    // Width 0 stands for nothing; without this an empty box at 0, 0 would stretch the result to
    // the corner.
    if (a.width == 0) return b;
    if (b.width == 0) return a;
    int x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

// What holds any colour, with a pixel of air around it.
Box Filled(const Picture& picture) {
    int left = picture.Width(), right = -1, top = picture.Height(), bottom = -1;
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            if (picture.At(x, y)[3] == 0) continue;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = std::max(bottom, y);
        }
    // No pixel had any alpha. Union ignores the empty box.
    if (right < 0) return {};
    // The margin stops at the edges. Right and bottom are inclusive: colour in columns 5 to 9
    // gives left 4, right 10 and width 7.
    left = std::max(left - 1, 0), top = std::max(top - 1, 0);
    right = std::min(right + 1, picture.Width() - 1), bottom = std::min(bottom + 1, picture.Height() - 1);
    return {left, top, right - left + 1, bottom - top + 1};
}

// The most transparent pixel that turns `below` into `wanted` when it is laid over it. So a face holds its
// features only, and no square shows while the character fades.
void CoverPixel(const uint8_t* below, const uint8_t* wanted, uint8_t* cover) {
    // Each channel needs a least alpha, and the largest wins: from 200 down to 100 takes 100 / 200
    // = 0.5, from 55 up to 155 takes 100 / (255 - 55) = 0.5.
    double alpha = 0;
    for (int i = 0; i < 3; ++i) {
        double from = below[i], to = wanted[i];
        if (std::abs(to - from) <= 1) continue;
        alpha = std::max(alpha, to > from ? (to - from) / (255 - from) : (from - to) / from);
    }
    // Rounded up, so no channel falls short: 0.5 becomes 128. The channel from 200 to 100 then
    // gets 100 - 200 * 127 / 255, which rounds to 0. Colours are multiplied with alpha, so none
    // may exceed it.
    cover[3] = std::ceil(alpha * 255);
    for (int i = 0; i < 3; ++i)
        cover[i] =
            std::clamp(std::lround(wanted[i] - below[i] * (255 - cover[3]) / 255.0), 0l, long(cover[3]));
}

Picture Cover(const Picture& below, const Picture& wanted) {
    Picture cover(below.Width(), below.Height());
    for (int y = 0; y < below.Height(); ++y)
        for (int x = 0; x < below.Width(); ++x) CoverPixel(below.At(x, y), wanted.At(x, y), cover.At(x, y));
    cover.Changed();
    return cover;
}

std::ostream& operator<<(std::ostream& out, Box box) {
    return out << box.x << " " << box.y << " " << box.width << " " << box.height;
}

}  // namespace

void MakeCharacter(const std::filesystem::path& drawing, const std::filesystem::path& expressions,
                   const std::filesystem::path& folder) {
    auto all = ReadExpressions(expressions);
    Drawing first = Wearing(drawing, all[0].groups);
    Picture body = first.Draw(1);
    Box head = first.PlaceOf("head");
    Picture plain = first.Draw(head);
    std::vector<Picture> faces;
    Box face;
    for (const Expression& expression : all)
        for (const Groups& groups : {expression.groups, WithClosedEyes(expression.groups)}) {
            faces.push_back(Cover(plain, Wearing(drawing, groups).Draw(head)));
            face = Union(face, Filled(faces.back()));
        }

    int rows = (faces.size() + Columns - 1) / Columns;
    Picture page(Columns * face.width, rows * face.height);
    auto placeOf = [&](size_t i) {
        return Box{int(i % Columns) * face.width, int(i / Columns) * face.height, face.width, face.height};
    };
    // Here `face` still counts from the corner of the head, as the faces do; only afterwards is it
    // moved onto the canvas. Taking the same region from each keeps them aligned.
    for (size_t i = 0; i < faces.size(); ++i) page.Paste(faces[i], face, placeOf(i));
    face.x += head.x, face.y += head.y;

    std::filesystem::create_directories(folder);
    Box figure = Filled(body);
    body.Cut(figure).Save(folder / "body.png");
    page.Save(folder / "faces.png");
    Picture bust(BustInPixels, BustInPixels);
    // Centred on the face: x 300 and width 200 make the square start at 400 - 280 = 120.
    bust.Paste(body, {face.x + face.width / 2 - BustOnCanvas / 2, figure.y, BustOnCanvas, BustOnCanvas},
               bust.Whole());
    bust.Save(folder / "bust.png");

    std::ofstream text(folder / "character.txt");
    text << Head << "canvas " << body.Width() << " " << body.Height() << "\nbody " << figure << "\nface "
         << face << "\n";
    for (size_t i = 0; i < all.size(); ++i) {
        // Two faces were collected for each expression, open eyes first, so the one at index 3 has
        // cells 6 and 7.
        Box open = placeOf(2 * i), closed = placeOf(2 * i + 1);
        text << "expression " << all[i].name << "  " << open.x << " " << open.y << "  " << closed.x << " "
             << closed.y << "\n";
    }
    // A failed opening or earlier write leaves the stream failed, so this one check covers them
    // all.
    if (!text.flush()) throw std::runtime_error(folder.string() + "/character.txt cannot be written");
}

}  // namespace drawings
