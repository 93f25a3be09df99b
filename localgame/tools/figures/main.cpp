/*
 * Turns measured drawings into sprite indexes and filled layouts. For each person in the JSON, a
 * text file gives the rectangles of body and face and a list of expressions; these are renamed
 * from the JSON before both the index and the layout are written from them. Measures stay in
 * drawing pixels until they are written as text. An evening drawing, where one is named, takes the
 * same path from its own folder.
 */
#include <fmt/format.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/base/Files.h"
#include "foundations/Json.h"
#include "localgame/tools/Fill.h"

// Makes of each drawn character the folder that becomes his asset pack: a layout, and his sprites with their
// index.
namespace fs = std::filesystem;

namespace {

// How large a character stands on a screen that measures 750 by 1334, and how much of his drawing lies below
// it.
constexpr double unitsPerPixel = 0.66;
constexpr double belowTheScreen = 75;

struct Part {
    double x = 0, y = 0, width = 0, height = 0;
    double Middle() const { return x + width / 2; }
    std::string Size() const {
        return fmt::format("{:g} {:g}", width * unitsPerPixel, height * unitsPerPixel);
    }
};

struct Character {
    Part body, face;
    struct Expression {
        std::string name;
        double openX, openY, closedX, closedY;
    };
    std::vector<Expression> expressions;
};

Character ReadCharacter(const fs::path& file) {
    Character character;
    std::istringstream lines(engine::ReadFile(file).value());
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        // Any other kind of line also picks the face here, but nothing is read into it, as the
        // next line asks for the kind again.
        Part& part = kind == "body" ? character.body : character.face;
        if (kind == "body" || kind == "face") words >> part.x >> part.y >> part.width >> part.height;
        if (kind != "expression") continue;
        auto& [name, openX, openY, closedX, closedY] = character.expressions.emplace_back();
        words >> name >> openX >> openY >> closedX >> closedY;
    }
    return character;
}

std::string WriteSprites(const Character& character) {
    // The scale is the inverse of what Size multiplies by: 1 / 0.66 is written as 1.51515. The
    // order of the page lines matches the numbers given to add, 0 for the body and 1 for the
    // faces.
    std::string index = fmt::format("scale {:g}\npage body.png\npage faces.png\n", 1 / unitsPerPixel);
    auto add = [&](const std::string& name, int page, double x, double y, const Part& part) {
        index += fmt::format("sprite {} {}  {:g} {:g} {:g} {:g}  {}  0 0 0 0\n", name, page, x, y, part.width,
                             part.height, part.Size());
    };
    add("body", 0, 0, 0, character.body);
    for (auto& [name, openX, openY, closedX, closedY] : character.expressions) {
        add(name, 1, openX, openY, character.face);
        add(name + "_closed", 1, closedX, closedY, character.face);
    }
    return index;
}

std::string NamesOf(const std::vector<Character::Expression>& expressions) {
    std::string names;
    for (auto& expression : expressions) names += (names.empty() ? "" : " ") + expression.name;
    return names;
}

// From the middle of the body to the middle of the face, y upwards.
std::string PlaceOfFace(const Character& character) {
    // A body at 0 0 of 400 by 1000 and a face at 150 100 of 100 by 100 give y = 0 + 500 - 100 - 50
    // = 350, so "0 231": the face is 231 units above the body's middle.
    auto& [body, face, expressions] = character;
    double y = body.y + body.height / 2 - face.y - face.height / 2;
    return fmt::format("{:g} {:g}", (face.Middle() - body.Middle()) * unitsPerPixel, y * unitsPerPixel);
}

// The room that he takes: his face is in its middle, wherever he holds his arms.
std::string Room(const Character& character) {
    auto& [body, face, expressions] = character;
    // Twice the offset, so that the wider side fits on both: with a body from 0 to 400 and the
    // face's middle at 230, the width is 400 + 2 * 30 = 460, and 0 to 460 has 230 in its middle.
    double width = body.width + 2 * std::abs(face.Middle() - body.Middle());
    return fmt::format("{:g} {:g}", width * unitsPerPixel, body.height * unitsPerPixel - belowTheScreen);
}

void MakeFigure(const fs::path& drawn, const fs::path& out, const std::string& layout,
                const rosarium::Json& names) {
    std::string name = out.filename();
    Character character = ReadCharacter(drawn / "character.txt");
    // Must come before both files are written: the layout's list of expressions and the sprite
    // names in the index have to agree.
    for (auto& expression : character.expressions)
        expression.name = names["expressions"].GetAsString(expression.name, expression.name);
    engine::WriteFileSafely(out / "sprites.txt", WriteSprites(character));
    engine::WriteFileSafely(
        out / (name + ".ui"),
        localgame::Fill(layout,
                        {{"expressions", NamesOf(character.expressions)},
                         {"body", character.body.Size()},
                         {"room", Room(character)},
                         {"aside", fmt::format("{:g}", (character.body.Middle() - character.face.Middle()) *
                                                           unitsPerPixel)},
                         {"face", character.face.Size()},
                         {"place", PlaceOfFace(character)}}));
    // Without overwrite_existing, a second run into the same folder would fail here.
    for (auto picture : {"body.png", "faces.png"})
        fs::copy_file(drawn / picture, out / picture, fs::copy_options::overwrite_existing);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 5) {
        std::cerr << "usage: figures NAMES.json FIGURE.ui CHARACTERS OUT\n";
        return 1;
    }
    auto names = rosarium::Json::Parse(engine::ReadFile(argv[1]).value());
    std::string layout = engine::ReadFile(argv[2]).value();
    for (auto& [who, person] : names["who"].Members()) {
        fs::path drawn = argv[3], out = argv[4];
        MakeFigure(drawn / who, out / person.GetAsString("drawing"), layout, names);
        // The source folder is named after the person, with "_evening" added, but the target after
        // the value in the JSON.
        if (std::string evening = person.GetAsString("evening"); !evening.empty())
            MakeFigure(drawn / (std::string(who) + "_evening"), out / evening, layout, names);
    }
}
