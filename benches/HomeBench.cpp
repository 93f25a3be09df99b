#include <chrono>
#include <stdexcept>
#include <thread>

#include "assets/packages/Packages.h"
#include "benches/Bench.h"
#include "cards/CardView.h"
#include "core/IUIManager.h"
#include "engine/base/Files.h"
#include "engine/graphics/Pixels.h"
#include "entry/DirectStart.h"
#include "harness/Headless.h"
#include "localgame/Player.h"
#include "records/PictureOf.h"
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
        RunUntil(
            [&] { return AppSceneManager::Instance().ActiveScene() == _start.scene && Curtain().IsOpen(); },
            Headless::frame);
        ReadPictures();
    }

    // From the closed curtain until it begins to open, with so long a pause between two frames.
    double ComeHome(std::chrono::microseconds pause) {
        UIManager::Instance().ShowLoadingDisplay();
        AppSceneManager::Instance().LoadScene("BlankScene", false);
        RunUntil(
            [&] { return AppSceneManager::Instance().ActiveScene() == "BlankScene" && Curtain().IsOpen(); });
        UIManager::Instance().ShowLoadingDisplay();
        RunUntil([&] { return !Curtain().IsShowing() && !_client.platform->IsBusy(); });

        auto begin = Stopwatch::now();
        AppSceneManager::Instance().LoadScene("MyPageScene", true);
        RunUntil([&] { return Curtain().IsShowing(); }, pause);
        double seconds = SecondsSince(begin);
        if (!_client.game.SceneRoot().GetBelow<CardView>()->GetNode().GetBelow<Picture>()->GetSprite())
            throw std::runtime_error("the curtain opens before the card is there");
        RunUntil([&] { return Curtain().IsOpen(); });
        return seconds;
    }

    double DecodePictures() const {
        auto begin = Stopwatch::now();
        for (const std::string& file : _pictures) Keep(engine::DecodePicture(file));
        return SecondsSince(begin);
    }

    static constexpr std::chrono::microseconds hardlyAPause{100};

  private:
    LoadingDisplayControl& Curtain() { return *_client.game.LastingRoot().GetBelow<LoadingDisplayControl>(); }

    void RunUntil(const std::function<bool()>& isDone, std::chrono::microseconds pause = hardlyAPause) {
        while (true) {
            auto next = Stopwatch::now() + pause;
            _client.game.Frame(0.004);
            if (isDone()) return;
            std::this_thread::sleep_until(next);
        }
    }

    // Her card, and the banners in and beside the row.
    void ReadPictures() {
        std::vector<PictureFile> files{PictureOf::FullSizeCard(_server.GetPlayer().card_list.center)};
        for (MyPageBanner* banner : _client.game.SceneRoot().GetAllBelow<MyPageBanner>())
            files.push_back({PackageTextureBanner, "banner/" + banner->Item().code + "_0.png"});
        for (const PictureFile& file : files)
            _pictures.push_back(_client.Result(file.package.LoadString(file.path)));
    }

    engine::TemporaryFolder _device;
    localgame::Server _server{{.player = "regular"}};
    Headless _client{_device.Path(), _server.Url()};
    DirectStart _start{.scene = "MyPageScene"};
    std::vector<std::string> _pictures;
};

BENCH("coming home, frame after frame, against decoding its pictures", 1.5) {
    Homecomer she;
    bench.Figure(
        "s", [&] { return she.ComeHome(Homecomer::hardlyAPause); }, [&] { return she.DecodePictures(); });
}

BENCH("coming home at thirty frames a second, against the same") {
    Homecomer she;
    bench.Figure(
        "s", [&] { return she.ComeHome(std::chrono::microseconds(33333)); },
        [&] { return she.DecodePictures(); });
}

}  // namespace
}  // namespace rosarium::benches
