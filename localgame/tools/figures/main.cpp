#include <fmt/format.h>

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

// Of the drawing's pixels; a standing character then fills five sixths of the screen's height.
constexpr double unitsPerPixel = 0.64;

struct Part {
    double x = 0, y = 0, width = 0, height = 0;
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
        Part& part = kind == "body" ? character.body : character.face;
        if (kind == "body" || kind == "face") words >> part.x >> part.y >> part.width >> part.height;
        if (kind != "expression") continue;
        auto& [name, openX, openY, closedX, closedY] = character.expressions.emplace_back();
        words >> name >> openX >> openY >> closedX >> closedY;
    }
    return character;
}

std::string WriteSprites(const Character& character, const rosarium::Json& expressionNames) {
    std::string index = fmt::format("scale {:g}\npage body.png\npage faces.png\n", 1 / unitsPerPixel);
    auto add = [&](const std::string& name, int page, double x, double y, const Part& part) {
        index += fmt::format("sprite {} {}  {:g} {:g} {:g} {:g}  {}  0 0 0 0\n", name, page, x, y, part.width,
                             part.height, part.Size());
    };
    add("body", 0, 0, 0, character.body);
    for (auto& expression : character.expressions) {
        std::string name = expressionNames.GetAsString(expression.name, expression.name);
        add(name, 1, expression.openX, expression.openY, character.face);
        add(name + "_closed", 1, expression.closedX, expression.closedY, character.face);
    }
    return index;
}

// From the middle of the body to the middle of the face, y upwards.
std::string PlaceOfFace(const Character& character) {
    auto& [body, face, expressions] = character;
    double x = face.x + face.width / 2 - body.x - body.width / 2;
    double y = body.y + body.height / 2 - face.y - face.height / 2;
    return fmt::format("{:g} {:g}", x * unitsPerPixel, y * unitsPerPixel);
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
        fs::path drawn = fs::path(argv[3]) / who;
        std::string name = person.GetAsString("drawing");
        fs::path out = fs::path(argv[4]) / name;
        Character character = ReadCharacter(drawn / "character.txt");
        engine::WriteFileSafely(out / "sprites.txt", WriteSprites(character, names["expressions"]));
        engine::WriteFileSafely(out / (name + ".ui"),
                                localgame::Fill(layout, {{"body", character.body.Size()},
                                                         {"face", character.face.Size()},
                                                         {"place", PlaceOfFace(character)}}));
        for (auto picture : {"body.png", "faces.png"})
            fs::copy_file(drawn / picture, out / picture, fs::copy_options::overwrite_existing);
    }
}
