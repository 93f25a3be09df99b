/*
 * Checks the story data on disk without a running server: the names used in scenes must lead to
 * pictures, sounds, effects and drawings, and each figure must have a layout that reads without
 * problems. FilesOf lists what the zip packages contain, while loose files are looked up in their
 * folders. The master tables give the effects, stills and route tickets with which the scenes are
 * compared.
 */
#include <gtest/gtest.h>
#include <zip.h>

#include <filesystem>
#include <set>

#include "engine/base/Files.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "localgame/Data.h"
#include "localgame/Files.h"

namespace localgame {
namespace {

namespace fs = std::filesystem;
using rosarium::Json;

const fs::path served = BesideTheProgram();
// Built from served, so it has to stay below it: constants of one file are initialised in the
// order in which they stand.
const fs::path sounds = served.parent_path() / "content/sound";

// Joins the names from all parts of a package, since it does not matter in which part a picture
// lies.
std::set<std::string> FilesOf(const std::string& package) {
    std::set<std::string> files;
    for (auto& part : fs::directory_iterator(served / "packages" / package)) {
        // A part that cannot be opened gives null and adds no names, so its files are reported as
        // missing by the test that looks for them.
        zip_t* zip = zip_open(part.path().c_str(), ZIP_RDONLY, nullptr);
        for (zip_int64_t i = 0; zip && i < zip_get_num_entries(zip, 0); ++i)
            files.insert(zip_get_name(zip, static_cast<zip_uint64_t>(i), 0));
        // Closes the archive without writing anything back.
        zip_discard(zip);
    }
    return files;
}

// A name that nothing answers to would only show as an empty place when somebody reads that far.
TEST(Stories, FindTheirPicturesAndVoices) {
    auto cutins = FilesOf("PackageTextureStoryCutin"), voices = FilesOf("PackageVoiceStory");
    auto figures = FilesOf("PackageTemplateStoryChara");
    // The empty text is in the set from the start, so that a scene without an effect passes the
    // same check as one with an effect.
    std::set<std::string> effects{""};
    for (const Json& effect : Data(served / "masters").Find("story/effect").Elements())
        effects.insert(effect.GetAsString("flip_cd"));
    for (auto& file : fs::directory_iterator(served / "stories")) {
        if (file.path().extension() != ".json") continue;
        for (const Json& scene : ReadJson(file)["scenes"].Elements()) {
            SCOPED_TRACE(scene.GetAsString("scene_cd"));
            auto background = scene["background"].GetAsString("img_hash");
            EXPECT_TRUE(fs::exists(served / "not_packages/NotPackageTextureStoryBg/1" / background))
                << background;
            if (auto cutin = scene.GetAsString("cut_in_file"); !cutin.empty())
                EXPECT_TRUE(cutins.contains("cutin/" + cutin)) << cutin;
            if (auto music = scene.GetAsString("bgm_cd"); !music.empty())
                EXPECT_TRUE(fs::exists(sounds / "BUILDIN_BGM" / (music + ".ogg"))) << music;
            if (auto sound = scene.GetAsString("se_sound_cd"); !sound.empty())
                EXPECT_TRUE(fs::exists(sounds / "BUILDIN_SE" / (sound + ".ogg"))) << sound;
            if (auto voice = scene.GetAsString("voice_cd"); !voice.empty())
                EXPECT_TRUE(voices.contains(scene.GetAsString("voice_sheet") + "/" + voice + ".ogg"))
                    << voice;
            for (const Json& character : scene["characters"].Elements()) {
                std::string drawing = character.GetAsString("main_chara_img");
                // The face is named after its drawing with one separating character between: for a
                // drawing "x", an image "x_smile.png" leaves "smile.png". A name shorter than its
                // drawing makes substr throw, which gtest reports as a failure.
                std::string face = character.GetAsString("changed_face_img").substr(drawing.size() + 1);
                // A missing list reads as empty text, so the face is reported as not found and the
                // test goes on.
                std::string sprites =
                    engine::ReadFile(served / "figures" / drawing / "sprites.txt").value_or("");
                EXPECT_TRUE(figures.contains(drawing)) << drawing;
                // Cuts the extension and looks for the name with a space behind it, so that
                // "smile" is not found in a line for "smile2".
                EXPECT_NE(sprites.find("sprite " + face.substr(0, face.find('.')) + " "), sprites.npos)
                    << face;
            }
            // The word "stop" stands in the place of an effect but is none, so it is not looked
            // up.
            for (auto slot : {"flip_1_effect_cd", "flip_2_effect_cd", "popup_1_effect_cd"})
                if (auto effect = scene.GetAsString(slot); effect != "stop")
                    EXPECT_TRUE(effects.contains(effect)) << effect;
        }
    }
}

// A result page hands out what she has just seen, and every still of the album is seen somewhere.
TEST(Stories, HandOutThePicturesThatTheyHaveShown) {
    Data masters(served / "masters");
    // The empty text stands for a ticket without a still. Such tickets put it into handedOut as
    // well, and without it here the two sets could not be equal at the end.
    std::set<std::string> handedOut, stills{""};
    for (const Json& still : masters.Find("still/mst").Elements())
        stills.insert(still.GetAsString("still_cd"));
    for (const Json& ticket : masters.Find("route_tickets").Elements()) {
        std::string code = ticket.GetAsString("ticket_cd"), still = ticket.GetAsString("still_cd");
        // Collects the stills that appear as a background in the scenes of this ticket. A still
        // shown in several scenes counts once.
        std::set<std::string> shown;
        for (const Json& scene : ReadJson(served / "stories" / (code + ".json"))["scenes"].Elements()) {
            std::string picture = scene["background"].GetAsString("img_hash");
            for (const std::string& known : stills)
                if (picture == "picture_" + known + ".jpg") shown.insert(known);
        }
        // Stays empty for a ticket without a still, which means that its scenes must not show one
        // either. Otherwise they must show this still and no other.
        std::set<std::string> promised;
        if (!still.empty()) promised = {still};
        EXPECT_EQ(shown, promised) << code;
        handedOut.insert(still);
    }
    // Equal sets mean both that no ticket hands out an unknown still and that no still of the
    // master is left out.
    EXPECT_EQ(handedOut, stills);
}

TEST(Stories, HaveCharactersWithALayoutWithoutFaults) {
    engine::Game game;
    for (auto& figure : fs::directory_iterator(served / "figures")) {
        if (!figure.is_directory()) continue;
        std::string name = figure.path().filename();
        // New for each figure, so that the problems listed belong to this one alone.
        engine::Layouts layouts;
        // Answers every name with an empty sprite, so no pictures are needed and a missing one
        // does not count as a fault of the layout.
        auto anySprite = [](std::string_view) { return std::make_shared<engine::Sprite>(); };
        auto made =
            layouts.Read(engine::ReadFile(figure.path() / (name + ".ui")).value_or(""), name, anySprite);
        EXPECT_TRUE(made && layouts.Problems().empty()) << name;
    }
}

}  // namespace
}  // namespace localgame
