/*
 * Fills drawings with the values from list lines and renders them to picture files, in two stages.
 * First the lines of all lists are read and become jobs, each knowing the earlier pictures it
 * shows; then the jobs run, and each compares a fingerprint with the one recorded last time before
 * it draws. The record is written anew once the jobs have run. An error in a line or its drawing
 * is reported with the list and line number.
 */
#include <fmt/format.h>
#include <fontconfig/fontconfig.h>

#include <deque>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <regex>
#include <sstream>

#include "localgame/StoryWords.h"
#include "localgame/tools/Fill.h"
#include "localgame/tools/InParallel.h"
#include "localgame/tools/Lists.h"
#include "tools/drawings/Drawing.h"

// Draws the pictures of the lists in localgame/pictures/: many of them are one drawing with other names and
// people. What has not changed since the last time is left alone. Filters see nothing beyond a drawing's edge:
// one that needs to has a margin, and a `frame` round what is kept.
namespace fs = std::filesystem;

namespace {

std::string ReadWhole(const fs::path& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file.string() + " cannot be read");
    return {std::istreambuf_iterator<char>(in), {}};
}

std::map<std::string, std::string> ReadValues(const std::vector<std::string>& words) {
    std::map<std::string, std::string> values;
    for (const std::string& word : words) {
        // Only the first equals sign divides: "a=b=c" gives a the value "b=c". If a name comes
        // twice, the last value stays.
        size_t equals = word.find('=');
        if (equals == word.npos) throw std::runtime_error(fmt::format("'{}' should be NAME=VALUE", word));
        values[word.substr(0, equals)] = word.substr(equals + 1);
    }
    return values;
}

// The files that stand in the drawing.
std::vector<fs::path> PartsOf(const std::string& drawing, const fs::path& root) {
    // A reference with a # in it, such as one to an element of the same drawing, does not match
    // and so is not taken for a file.
    static const std::regex reference("xlink:href=\"([^#\"]+)\"");
    std::vector<fs::path> parts;
    for (std::sregex_iterator found(drawing.begin(), drawing.end(), reference), end; found != end; ++found)
        parts.push_back(root / (*found)[1].str());
    return parts;
}

// The parts count by their time of change, not their content, so touching one is enough to have
// the drawing made again. Each must exist by now, or last_write_time throws.
size_t Fingerprint(std::string drawing, const std::vector<fs::path>& parts) {
    for (const fs::path& part : parts)
        drawing += std::to_string(fs::last_write_time(part).time_since_epoch().count());
    return std::hash<std::string>()(drawing);
}

// So that an error tells its line.
void AtLine(const std::string& place, const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", place, error.what()));
    }
}

class Studio {
  public:
    // Without a record from last time the map stays empty, and every picture is drawn.
    Studio(fs::path root, fs::path out) : _root(std::move(root)), _out(std::move(out)) {
        std::ifstream in(_out / "drawn.txt");
        for (std::string name; in >> name;) in >> _before[name];
    }

    void Order(const fs::path& list) {
        std::istringstream lines(ReadWhole(list));
        int number = 0;
        for (std::string line; std::getline(lines, line);) {
            std::string place = fmt::format("{}:{}", list.string(), ++number);
            if (!line.empty() && line[0] != '#')
                AtLine(place, [&] { Order(line, list.parent_path(), place); });
        }
    }

    // The record is opened only after Run returns, so an exception from it leaves the old one in
    // place. Pictures no longer in a list drop out of it.
    void DrawAll() {
        _jobs.Run();
        std::ofstream record(_out / "drawn.txt");
        for (const Picture& picture : _pictures) record << picture.name << " " << picture.fingerprint << "\n";
    }

  private:
    struct Picture {
        std::string name;
        std::string drawing;
        std::vector<fs::path> parts;
        size_t fingerprint = 0;
    };

    void Order(const std::string& line, const fs::path& folder, const std::string& place) {
        localgame::Words words(line);
        Picture& picture = _pictures.emplace_back(words.TakeFirst("the picture"));
        std::string drawing = ReadWhole(folder / words.TakeFirst("the drawing"));
        picture.drawing = localgame::Fill(drawing, ReadValues(words.Left()));
        picture.parts = PartsOf(picture.drawing, _root);

        // It may show pictures of earlier lines.
        std::vector<localgame::InParallel::Done> earlier;
        // Paths are compared as they are written: with root "p" and out "p/out", the reference
        // "out/a.png" finds the picture "a.png". Only earlier lines are in the map yet, so no two
        // pictures can wait for each other.
        for (const fs::path& part : picture.parts)
            if (auto found = _ordered.find(part); found != _ordered.end()) earlier.push_back(found->second);
        // The picture is held by reference until the job runs, while the waiting list and the
        // place are copied, as they end with this call. Waiting happens outside AtLine, so an
        // error that comes out of get() is not given this line's number.
        auto done = _jobs.Add([this, &picture, earlier, place] {
            for (auto& other : earlier) other.get();
            AtLine(place, [&] { Draw(picture); });
        });
        if (!_ordered.emplace(_out / picture.name, done).second)
            throw std::runtime_error(picture.name + " is drawn by an earlier line");
    }

    void Draw(Picture& picture) const {
        fs::path file = _out / picture.name;
        // Taken only after the earlier pictures are done, so a part that was just redrawn has its
        // new time and this picture follows. It is stored even when nothing is drawn, since the
        // record needs it.
        picture.fingerprint = Fingerprint(picture.drawing, picture.parts);
        auto before = _before.find(picture.name);
        if (before != _before.end() && before->second == picture.fingerprint && fs::exists(file)) return;
        fs::create_directories(file.parent_path());
        // Seen from the project's root, so that a drawing can hold others.
        auto drawing = drawings::Drawing::FromText(picture.drawing, _root / "drawing.svg");
        (drawing.Has("frame") ? drawing.Draw(drawing.PlaceOf("frame")) : drawing.Draw(1)).Save(file);
    }

    fs::path _root;
    fs::path _out;
    std::map<std::string, size_t> _before;  // the fingerprints of the last time
    // A deque, because its elements stay where they are when more are added, and the jobs refer to
    // them.
    std::deque<Picture> _pictures;
    std::map<fs::path, localgame::InParallel::Done> _ordered;
    // Declared last and so destroyed first, while the pictures its jobs refer to still exist.
    localgame::InParallel _jobs;
};

}  // namespace

int main(int argc, char** argv) {
    if (argc != 4) {
        std::cerr << "usage: pictures ROOT FOLDER OUT\n";
        return 1;
    }
    try {
        fs::path root = argv[1];
        FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>((root / "content/fonts").c_str()));
        Studio studio(root, argv[3]);
        // All lists are ordered before anything is drawn, so a picture may also show one from an
        // earlier list.
        for (const fs::path& list : localgame::ListsIn(argv[2])) studio.Order(list);
        studio.DrawAll();
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
