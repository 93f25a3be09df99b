/*
 * Measures the time from a closed curtain to its opening on the home scene, against merely
 * decoding the pictures shown there. Homecomer goes home once in its constructor and notes the
 * picture files while the scene is open. ComeHome then leaves for a blank scene and returns, with
 * frames paced by Pacer. DecodePictures works on the bytes kept from that first visit.
 */
#include <chrono>
#include <stdexcept>

#include "assets/packages/Packages.h"
#include "benches/Bench.h"
#include "cards/CardView.h"
#include "core/IUIManager.h"
#include "engine/base/Files.h"
#include "engine/graphics/Pixels.h"
#include "engine/layout/Scenes.h"
#include "engine/loop/Loop.h"
#include "entry/DirectStart.h"
#include "harness/Headless.h"
#include "localgame/Player.h"
#include "records/PictureOf.h"
#include "ui/OpenScene.h"
#include "ui/shell/LoadingDisplayControl.h"
#include "ui/views/MyPageBanner.h"

namespace rosarium::benches {
namespace {

using Stopwatch = std::chrono::steady_clock;

double SecondsSince(Stopwatch::time_point begin) {
    return std::chrono::duration<double>(Stopwatch::now() - begin).count();
}

// The player `regular`, who has been at home before.
class Homecomer {
  public:
    Homecomer() {
        Game& game = _client.game;
        (void)game.AllRoutines().Start(game.LastingRoot(), _start.Run());
        RunUntil([&] { return IsOpen(_start.scene); });
        ReadPictures();
    }

    // From the moment the curtain has closed until it begins to open, at the pace of the real loop.
    double ComeHome() {
        OpenScene("BlankScene");
        // Waiting until the platform is idle keeps work left over from the last visit out of the
        // measured time.
        RunUntil([&] { return IsOpen("BlankScene") && !_client.platform->IsBusy(); });
        OpenScene("MyPageScene");
        RunUntil([&] { return _client.game.Keep<Scenes>().IsChanging(); });

        auto begin = Stopwatch::now();
        RunUntil([&] { return Curtain().IsShowing(); });
        double seconds = SecondsSince(begin);
        // Without this check, a curtain that opened too early would pass for a fast return.
        if (!_client.game.SceneRoot().GetBelow<CardView>()->GetNode().GetBelow<Picture>()->GetSprite())
            throw std::runtime_error("the curtain opens before the card is there");
        // Lets the curtain open fully, so that the next call begins from a scene at rest.
        RunUntil([&] { return Curtain().IsOpen(); });
        return seconds;
    }

    double DecodePictures() const {
        auto begin = Stopwatch::now();
        // The files are already in memory, so only decoding is timed and no reading.
        for (const std::string& file : _pictures) Keep(engine::DecodePicture(file));
        return SecondsSince(begin);
    }

  private:
    LoadingDisplayControl& Curtain() { return *_client.game.LastingRoot().GetBelow<LoadingDisplayControl>(); }

    bool IsOpen(const std::string& scene) {
        return AppSceneManager::Instance().ActiveScene() == scene && Curtain().IsOpen();
    }

    void RunUntil(const std::function<bool()>& isDone) {
        // At least one frame runs before the first question. A condition asked straight after
        // OpenScene would otherwise be answered from the old state.
        do {
            _pacer.WaitForFrame();
            _pacer.Frame();
        } while (!isDone());
    }

    // Her card, and the banners in and beside the row.
    void ReadPictures() {
        std::vector<PictureFile> files{PictureOf::FullSizeCard(_server.GetPlayer().card_list.center)};
        // Banners are taken from the open scene, so this works only once home is there. A banner
        // with the code "x" gives "banner/x_0.png".
        for (MyPageBanner* banner : _client.game.SceneRoot().GetAllBelow<MyPageBanner>())
            files.push_back({PackageTextureBanner, "banner/" + banner->Item().code + "_0.png"});
        for (const PictureFile& file : files)
            _pictures.push_back(_client.Result(file.package.LoadString(file.path)));
    }

    // Built in this order and destroyed in reverse: the client needs the folder and the server,
    // and the pacer needs the client's game.
    engine::TemporaryFolder _device;
    localgame::Server _server{{.player = "regular"}};
    Headless _client{_device.Path(), _server.Url()};
    Pacer _pacer{_client.game};
    DirectStart _start{.scene = "MyPageScene"};
    std::vector<std::string> _pictures;
};

BENCH("coming home, against decoding its pictures", 1.5) {
    Homecomer she;
    bench.Figure("s", [&] { return she.ComeHome(); }, [&] { return she.DecodePictures(); });
}

}  // namespace
}  // namespace rosarium::benches
