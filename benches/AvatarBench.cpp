/*
 * Measures how the cost of opening the avatar editor grows with the wardrobe, and how many
 * pictures are decoded when one item is put on. Dresser runs a local server and a headless client
 * in one process: Own sets the list that the server will answer with, then SecondsToOpen opens the
 * scene and steps frames until it takes input. Own has to come first, since SecondsToOpen parses
 * the stored reply once more.
 */
#include <ctime>
#include <optional>

#include "assets/packages/PackageFiles.h"
#include "avatar/rig/AvatarDataManager.h"
#include "benches/Bench.h"
#include "engine/input/Button.h"
#include "harness/Headless.h"
#include "localgame/Visit.h"
#include "ui/OpenScene.h"

namespace rosarium::benches {
namespace {

// CPU time of the calling thread alone, so neither the sleeps in Frame nor the work of other
// threads count.
double GameThreadSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// A player in her editor, who owns as many items as one likes.
class Dresser {
  public:
    Dresser() { _client.emplace(_device.Path(), _server.Url()); }

    // Her own, and so many more copies of her clothes.
    void Own(size_t count) {
        std::vector<localgame::OwnedAvatar> items = _server.GetPlayer().avatars;
        std::vector<localgame::OwnedAvatar> clothes;
        std::ranges::copy_if(items, std::back_inserter(clothes), [](auto& item) {
            return item.avatar_item_cd.starts_with("m_") && item.created_at > 0;
        });
        // Copies get ids that follow the size: with 40 items the next one is 10040. A count at or
        // below what she owns adds nothing.
        while (items.size() < count) {
            items.push_back({.user_item_id = 10000 + std::ssize(items),
                             .avatar_item_cd = clothes[items.size() % clothes.size()].avatar_item_cd});
        }
        _reply = JsonValue{{"have_avatar_list", localgame::ToJson(items)}}.Text();
        _server.SetData(localgame::Endpoint::User, "avatar/list", _reply);
    }

    // What the game's thread works until the list of all her clothes is seen, but for reading the reply.
    double SecondsToOpen() {
        double begin = GameThreadSeconds();
        // A node put into the old scene as a marker: its Ref turns empty when that scene goes, so
        // the loop cannot mistake the old scene's input for the new one's.
        Ref<Node> before = _client->game.SceneRoot().AddChild();
        OpenScene("MyAvatarClothesScene");
        while (before || !_client->game.Keep<Input>().IsOn()) Frame();
        Tap("mav_00");
        double opening = GameThreadSeconds() - begin;
        return opening - SecondsToRead();
    }

    void Tap(std::string_view name) {
        _client->game.SceneRoot().Find(name)->Get<Button>()->Click();
        for (int i = 0; i < 10; ++i) Frame();
    }

  private:
    // Only the making of the records: a worker parses a large reply.
    double SecondsToRead() const {
        Json items = Json::Parse(_reply)["have_avatar_list"];
        double begin = GameThreadSeconds();
        AvatarDataManager data(items, "1");
        Keep(data);
        return GameThreadSeconds() - begin;
    }

    void Frame() {
        _client->game.Frame(1 / 60.0);
        // Extra frames of zero length let pending work finish without moving the game's clock by
        // more than 1/60 second.
        while (_client->platform->IsBusy()) {
            std::this_thread::sleep_for(Headless::frame);
            _client->game.Frame(0);
        }
    }

    engine::TemporaryFolder _device;
    localgame::Server _server{{.player = "regular"}};
    std::optional<Headless> _client;
    std::string _reply;
};

BENCH("avatar editor opens with 2,000 items, against 100", 1.5) {
    Dresser dresser;
    auto with = [&](size_t count) {
        dresser.Own(count);
        return dresser.SecondsToOpen();
    };
    with(100);  // the packages come
    bench.Figure("s", [&] { return with(2000); }, [&] { return with(100); });
}

BENCH("avatar pictures decoded for putting on one item, against one", 1) {
    Dresser dresser;
    dresser.Own(100);
    auto decoded = [&] {
        PackageFiles& files = PackageFiles::Instance();
        dresser.SecondsToOpen();
        files.FreeMemory();
        // Counted after the opening, so only what the tap decodes is in the difference.
        int before = files.DecodedCount();
        dresser.Tap("m_hair_0002");
        return double(files.DecodedCount() - before);
    };
    bench.Figure("pictures", decoded, [] { return 1.0; });
}

}  // namespace
}  // namespace rosarium::benches
