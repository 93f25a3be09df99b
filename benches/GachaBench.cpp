/*
 * Finds the longest single frame in the animation of ten gacha draws and sets it against half the
 * time of decoding one card picture. Each step runs a game frame and records the stage into a draw
 * list. The animation is first brought to its start without measuring, then every step is timed
 * until the closing announcement shows.
 */
#include <thread>

#include "benches/Bench.h"
#include "benches/OwnSeconds.h"
#include "economy/gacha/Routes.h"
#include "engine/base/Files.h"
#include "engine/graphics/Pixels.h"
#include "engine/input/Input.h"
#include "engine/text/TextPainter.h"
#include "engine/view/Label.h"
#include "engine/view/Stage.h"
#include "harness/Headless.h"

namespace rosarium::benches {
namespace {

gacha::GachaResult TenHits() {
    gacha::GachaResult result;
    for (std::string card : {"eito_1", "sorei_5", "raigo_2", "yorin_4", "eito_3", "raigo_5", "sorei_2",
                             "yorin_1", "eito_4", "yorin_5"})
        result.Presents.push_back({.Rarity = card.back() - '0', .HitPresentCode = "gacha_" + card});
    return result;
}

BENCH("a frame's own work in the animation of ten draws, against half of decoding a card", 1) {
    constexpr double frame = 1 / 60.0;
    engine::TemporaryFolder device;
    localgame::Server server({.player = "regular"});
    Headless client(device.Path(), server.Url());
    Game& game = client.game;
    Stage& stage = game.Keep<Stage>();
    DrawList drawn;
    auto step = [&] {
        game.Frame(frame);
        game.Keep<Texts>().painter.BeginFrame();
        stage.Record(stage.ScreenCamera(), drawn);
    };
    // A node that is missing counts as not shown, so this can be asked before the scene exists.
    auto shows = [&](const char* name) {
        Node* node = game.SceneRoot().Find(name);
        return node && node->IsActiveInTree();
    };
    auto longestFrame = [&] {
        OpenScene(gacha::AnimationRoute, TenHits());
        for (; !shows("_animationController01") || !game.Keep<Input>().IsOn(); step())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // The maximum is kept, not the sum, as one slow frame is what a player would notice.
        double longest = 0;
        while (!shows("_tapAnnounce")) longest = std::max(longest, OwnSecondsOf(step));
        return longest;
    };
    std::string card = engine::ReadFile("build/content/packages/card/sorei_5.jpg").value();
    bench.Figure("s", longestFrame,
                 [&] { return OwnSecondsOf([&] { Keep(engine::DecodePicture(card)); }) / 2; });
}

}  // namespace
}  // namespace rosarium::benches
