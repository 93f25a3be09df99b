/*
 * Reads the ready-made outfits and rooms from two word lists when a Looks is made, and finds
 * outfits by name afterwards. A file that cannot be opened ends the construction with an
 * exception.
 */
#include "localgame/Looks.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <sstream>
#include <stdexcept>

namespace localgame {

std::vector<std::vector<std::string>> ReadWordLines(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file.string() + " cannot be read");
    std::vector<std::vector<std::string>> lines;
    for (std::string line; std::getline(in, line);) {
        // Without a '#' the find gives npos, and substr keeps the whole line. Blank and comment
        // lines yield no words and are left out, so words[0] exists for every line returned.
        std::istringstream text(line.substr(0, line.find('#')));
        std::vector<std::string> words{std::istream_iterator<std::string>(text), {}};
        if (!words.empty()) lines.push_back(std::move(words));
    }
    return lines;
}

Looks::Looks(const std::filesystem::path& folder) {
    for (auto& words : ReadWordLines(folder / "outfits.txt"))
        outfits.push_back({words[0], {words.begin() + 1, words.end()}});
    for (auto& words : ReadWordLines(folder / "layouts.txt")) {
        // Neighbouring lines with the same background form one room; if it comes back after
        // another, a new room begins. A line needs background, thing, x and y, or at() throws.
        if (rooms.empty() || rooms.back().background != words[0]) rooms.push_back({words[0], {}});
        rooms.back().things.push_back({words.at(1), std::stoi(words.at(2)), std::stoi(words.at(3))});
    }
}

const Looks::Outfit& Looks::OutfitNamed(std::string_view name) const {
    auto found = std::ranges::find(outfits, name, &Outfit::name);
    if (found == outfits.end()) throw std::runtime_error("there is no outfit " + std::string(name));
    return *found;
}

}  // namespace localgame
