/*
 * Renders the SVG sources into a tree of pictures: materials, atlases, thumbnails, moving packs,
 * partners' faces, samples and snapshots. Workshop does this in two parallel batches, since the
 * second copies room materials and lays dolls over the grounds that the first has gathered in
 * _grounds. A failed job does not stop the others of its batch, but its exception then ends the
 * run, and main prints it and returns 1.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <iostream>
#include <mutex>

#include "localgame/Looks.h"
#include "localgame/tools/InParallel.h"
#include "localgame/tools/avatars/Dolls.h"

// Makes of localgame/avatars what the packages and the site of the players' pictures hold.
namespace fs = std::filesystem;
using drawings::Box;
using drawings::Drawing;
using drawings::Picture;

namespace {

constexpr int thumbnailSide = 200;
constexpr int nearFace = 240;   // a doll's thumbnail of no more than this shows nothing but a face
constexpr int thingSide = 176;  // of a room's thing on its thumbnail
constexpr Box backgroundSquare{0, 170, 750, 750};
constexpr Box wholeDoll{0, 0, 600, 800};
constexpr Box partnerFace{130, 20, 340, 340};
// What a snapshot shows of the doll and of her room: as the client's ThumbnailCapture.ui does.
constexpr Box snapshotOfDoll{120, 40, 360, 360};
// The same size as the doll's part, so the two can be laid over each other pixel by pixel.
constexpr Box snapshotOfRoom{195, 300, 360, 360};

// The part is stretched to the given size; keeping its proportions is up to the caller.
Picture Scaled(const Picture& picture, Box part, int width, int height) {
    Picture scaled(width, height);
    scaled.Paste(picture, part, scaled.Whole());
    return scaled;
}

// Both have the same size.
Picture Over(const Picture& ground, const Picture& top) {
    Picture result = ground.Cut(ground.Whole());
    for (int y = 0; y < result.Height(); ++y) {
        uint8_t* below = result.At(0, y);
        const uint8_t* above = top.At(0, y);
        // i | 3 is the alpha byte of the pixel that byte i belongs to: 4 to 7 all give 7. Colours
        // are taken as already multiplied by alpha, which keeps the sum within 255. With 100 above
        // at alpha 128 and 200 below, the result is 100 + 200 * 127 / 255 = 199.
        for (int i = 0; i < 4 * result.Width(); ++i)
            below[i] = above[i] + below[i] * (255 - above[i | 3]) / 255;
    }
    // The bytes were written directly through At, so the picture has to be told.
    result.Changed();
    return result;
}

class Workshop {
  public:
    // The looks and the dolls read from the member _in, as the parameter has been moved from by
    // then. _in must therefore stay declared before them.
    Workshop(fs::path in, fs::path out)
        : _in(std::move(in)), _out(std::move(out)), _looks(_in), _dolls(_in) {}

    void MakeAll() {
        // Whatever the output folder held is lost. The copies in MakeMoving rely on this, because
        // copy_file throws when its target exists.
        fs::remove_all(_out);
        localgame::InParallel items;
        // The jobs start only in Run, after these loops are over, so each takes its own copy of
        // file or words.
        for (auto& file : fs::directory_iterator(_in / "rooms"))
            items.Add([this, file] { MakeRoomItem(file); });
        for (auto& words : localgame::ReadWordLines(_in / "thumbnails.txt"))
            items.Add([this, words] { MakeClothes(words); });
        // Must end before the second batch is started: that one reads _grounds without a lock and
        // copies finished materials.
        items.Run();

        // These show the rooms' pictures.
        localgame::InParallel rest;
        for (auto& folder : fs::directory_iterator(_in / "moving"))
            rest.Add([this, folder] { MakeMoving(folder); });
        // A reference is enough here, as the outfits belong to _looks and outlive the jobs.
        for (auto& outfit : _looks.outfits) rest.Add([this, &outfit] { MakePicturesOf(outfit); });
        rest.Run();
    }

  private:
    fs::path Out(const std::string& name) const {
        // Makes the parent folder on each call, so callers can save at once to a folder that does
        // not exist yet.
        fs::create_directories((_out / name).parent_path());
        return _out / name;
    }
    fs::path Material(const std::string& code) const { return Out("items/material/" + code + ".png"); }
    fs::path Thumbnail(const std::string& code) const { return Out("items/thumbnail/" + code + ".png"); }

    // The words of a line are the code, then x, y and side of the square to show, and optionally
    // an outfit to wear with the item.
    void MakeClothes(const std::vector<std::string>& line) {
        const std::string& code = line[0];
        _dolls.SaveAtlas(code, Material(code), Out("items/json/" + code + ".json"));
        std::vector<std::string> worn;
        if (line.size() > 4) worn = _looks.OutfitNamed(line[4]).items;
        // Taken out and put back at the end, so that the item wins each slot it shares with the
        // rest of the outfit.
        std::erase(worn, code);
        worn.push_back(code);
        // at() throws on a line of fewer than four words, before the unchecked indices below are
        // used.
        int side = std::stoi(line.at(3));
        // With an outfit, a side of 240 still becomes a medallion and 241 stays square. Without
        // one the item is drawn alone and stays square too.
        Picture picture =
            _dolls.Draw(worn, {std::stoi(line[1]), std::stoi(line[2]), side, side}, thumbnailSide);
        (line.size() > 4 && side <= nearFace ? Medallion(picture) : picture).Save(Thumbnail(code));
    }

    // Round, with a gold rim: a face that fills its square would end in hard edges.
    static Picture Medallion(const Picture& face) {
        constexpr double middle = thumbnailSide / 2.0, radius = middle - 5;
        Picture round = face.Cut(face.Whole());
        for (int y = 0; y < thumbnailSide; ++y) {
            for (int x = 0; x < thumbnailSide; ++x) {
                // How far the pixel's centre lies inside the circle of radius 95; negative outside
                // it.
                double inside = radius - std::hypot(x + 0.5 - middle, y + 0.5 - middle);
                uint8_t* pixel = round.At(x, y);
                // Fades the edge over one pixel: at a distance of 94.5 the factor is 0.5 and 255
                // becomes 127. All four bytes shrink together, because the colours are multiplied
                // by alpha.
                for (int i = 0; i < 4; ++i) pixel[i] = uint8_t(pixel[i] * std::clamp(inside, 0.0, 1.0));
            }
        }
        round.Changed();
        auto circle = [&](const char* look) {
            return Drawing::FromText(
                       fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{0}">)"
                                   R"(<circle cx="{1}" cy="{1}" r="{2}" {3}/></svg>)",
                                   thumbnailSide, middle, radius, look),
                       "circle.svg")
                .Draw(1);
        };
        // From back to front: a filled disc, the face, the rim. The rim is 4 wide around radius
        // 95, so it covers 93 to 97 and with it the faded edge.
        return Over(Over(circle(R"(fill="#EBDDF2")"), round),
                    circle(R"(fill="none" stroke="#C9A35C" stroke-width="4")"));
    }

    void MakeRoomItem(const fs::path& file) {
        std::string code = file.stem();
        Picture picture = Drawing(file).Draw(1);
        picture.Save(Material(code));
        // The beginning of the code decides the kind of thumbnail; only backgrounds also leave a
        // ground for the snapshots.
        if (code.starts_with("r_bg_")) {
            Scaled(picture, backgroundSquare, thumbnailSide, thumbnailSide).Save(Thumbnail(code));
            // Several room jobs append at once. The order of the grounds depends on which job gets
            // here first, so nothing may rely on it.
            std::lock_guard guard(_groundsLock);
            _grounds.emplace_back(code, picture.Cut(snapshotOfRoom));
        } else if (code.starts_with("r_effect_")) {
            EffectThumbnail(picture).Save(Thumbnail(code));
        } else {
            ThingThumbnail(picture).Save(Thumbnail(code));
        }
    }

    static Picture ThingThumbnail(const Picture& thing) {
        int longer = std::max(thing.Width(), thing.Height());
        // The longer side becomes 176 and small things are enlarged too. One of 400 by 100 becomes
        // 176 by 44 and is pasted at (12, 78), in the middle of the square.
        int width = thing.Width() * thingSide / longer, height = thing.Height() * thingSide / longer;
        Picture thumbnail(thumbnailSide, thumbnailSide);
        thumbnail.Paste(thing, thing.Whole(),
                        {(thumbnailSide - width) / 2, (thumbnailSide - height) / 2, width, height});
        return thumbnail;
    }

    // Effects are pale and thinly spread: a corner of one, on violet.
    static Picture EffectThumbnail(const Picture& effect) {
        auto ground = Drawing::FromText(
            fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{0}">)"
                        R"(<rect width="{0}" height="{0}" rx="16" fill="#5F4E91"/></svg>)",
                        thumbnailSide),
            "ground.svg");
        // The corner is a square from the upper left, half as wide as the effect.
        int side = effect.Width() / 2;
        return Over(ground.Draw(1), Scaled(effect, {0, 0, side, side}, thumbnailSide, thumbnailSide));
    }

    void MakeMoving(const fs::path& folder) {
        std::string code = folder.filename(), pack = "moving/" + code + "/";
        fs::copy_file(folder / (code + ".ui"), Out(pack + code + ".ui"));
        // Taken from the first batch's output, so a folder whose code begins with r_ needs a room
        // item of the same code; otherwise the copy throws.
        if (code.starts_with("r_")) fs::copy_file(Material(code), Out(pack + code + ".png"));
        for (auto& file : fs::directory_iterator(folder)) {
            if (file.path().extension() != ".svg") continue;
            Drawing(file.path()).Draw(1).Save(Out(pack + file.path().stem().string() + ".png"));
        }
    }

    // A picture is not to be read by two threads at once.
    Picture CopyOf(const Picture& ground) {
        // Held for the copying alone, so that blending and saving can run side by side.
        std::lock_guard guard(_groundsLock);
        return ground.Cut(ground.Whole());
    }

    // The tests do not exclude each other: one of her outfits gets snapshots and a sample.
    void MakePicturesOf(const localgame::Looks::Outfit& outfit) {
        if (outfit.IsHers()) MakeSnapshots(outfit);
        if (outfit.name.ends_with("_plain")) MakePartnerFace(outfit);
        if (outfit.IsHers() || outfit.name.ends_with("_ball")) MakeSample(outfit);
    }

    void MakeSnapshots(const localgame::Looks::Outfit& outfit) {
        // Drawn once and used for all the backgrounds.
        Picture doll = _dolls.Draw(outfit.items, snapshotOfDoll, snapshotOfDoll.width);
        for (auto& [background, ground] : _grounds) {
            std::string name = fmt::format("snapshots/{}-{}", outfit.name, background);
            Picture snapshot = Over(CopyOf(ground), doll);
            snapshot.Save(Out(name + ".png"));
            // The small version has half the width and height, 180 by 180.
            Scaled(snapshot, snapshot.Whole(), snapshot.Width() / 2, snapshot.Height() / 2)
                .Save(Out(name + "_s.png"));
        }
    }

    // The whole doll, for the bonus lists of events.
    void MakeSample(const localgame::Looks::Outfit& outfit) {
        _dolls.Draw(outfit.items, wholeDoll, wholeDoll.width).Save(Out("samples/" + outfit.name + ".png"));
    }

    // A partner's body bears his number: p_body_0002 is character 2.
    void MakePartnerFace(const localgame::Looks::Outfit& outfit) {
        // The body has to be the first item of the outfit. Turning its ending into a number drops
        // the leading zeros, so 0002 is saved as partners/2.png.
        const std::string& body = outfit.items.front();
        int character = std::stoi(body.substr(body.rfind('_') + 1));
        _dolls.Draw(outfit.items, partnerFace, thumbnailSide)
            .Save(Out(fmt::format("partners/{}.png", character)));
    }

    fs::path _in;
    fs::path _out;
    localgame::Looks _looks;
    localgame::Dolls _dolls;
    std::mutex _groundsLock;
    std::vector<std::pair<std::string, Picture>> _grounds;  // of the snapshots, by background
};

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: avatars FOLDER OUT\n";
        return 1;
    }
    try {
        // Errors from reading the folder in the constructor are caught here as well as those of
        // the jobs.
        Workshop(argv[1], argv[2]).MakeAll();
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
