/*
 * Measures how far resident memory rises while every page of the card collection is leafed
 * through. OfferCards gives the server an archive of pictures and a matching card master, which
 * must be there before the client starts asking. PeakWhileLeafing then opens the scene, turns each
 * page and samples memory until all pictures on it have a sprite. RunUntil drives the frames for
 * both waits.
 */
#include <fmt/format.h>
#include <malloc.h>
#include <zip.h>

#include "benches/Bench.h"
#include "benches/Megabytes.h"
#include "core/AppSceneManager.h"
#include "engine/base/Files.h"
#include "harness/Headless.h"
#include "records/PictureOf.h"
#include "ui/OpenScene.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::benches {
namespace {

// Each card has a file of its own, so that no cache can take one for another.
void OfferCards(localgame::Server& server, const std::filesystem::path& archive, int count) {
    const std::string thumbnail =
        engine::ReadFile("build/content/packages/card/thumbnail/sorei_1.png").value();
    zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    std::string master;
    // libzip does not copy the buffer and reads it only in zip_close, so the thumbnail has to
    // outlive the whole loop. All entries share it.
    for (int i = 0; i < count; ++i) {
        auto place = zip_file_add(zip, fmt::format("thumbnail/card_{}.png", i).c_str(),
                                  zip_source_buffer(zip, thumbnail.data(), thumbnail.size(), 0), 0);
        zip_set_file_compression(zip, zip_uint64_t(place), ZIP_CM_STORE, 0);
        // A comma goes before each row but the first, so the joined text is a valid array without
        // its brackets.
        master += fmt::format(R"({}{{"card_cd": "card_{}", "chara_cd": "1", "rarity": 3}})", i ? "," : "", i);
    }
    if (zip_close(zip) != 0) throw std::runtime_error("the archive could not be written");
    server.Offer({.package = "PackageTextureCard", .content = archive});
    server.SetData(localgame::Endpoint::Master, "card/mst", "[" + master + "]");
}

void RunUntil(Headless& client, const std::function<bool()>& isDone) {
    for (int frames = 0; !isDone(); ++frames) {
        // With 2 ms of sleep a frame, this gives up after 20 seconds at the earliest.
        if (frames > 10'000) throw std::runtime_error("the cards do not appear");
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        client.game.Frame(1.0 / 60);
    }
}

// The most that the process holds on any page, above what it held before the collection was opened.
double PeakWhileLeafing(int count) {
    TemporaryFolder device, packed;
    localgame::Server server({.player = "regular"});
    OfferCards(server, packed.Path() / "cards.zip", count);
    Headless client(device.Path(), server.Url());
    // Hands free heap pages back first; otherwise growth could hide in memory already counted as
    // resident.
    malloc_trim(0);
    const double before = ResidentMegabytes();

    OpenScene("CollectionCardScene");
    PagedCollection* pages = nullptr;
    RunUntil(client, [&] {
        pages = client.game.SceneRoot().GetBelow<PagedCollection>();
        return pages && pages->Shown().Count() == count && client.game.Keep<Input>().IsOn();
    });
    double most = before;
    for (int page = 0; page < pages->PageCount(); ++page) {
        pages->SetCurrentIndex(page);
        client.game.Frame(1.0 / 60);
        // The sample is taken at each check, so memory held while pictures are still loading
        // counts as well.
        RunUntil(client, [&] {
            most = std::max(most, ResidentMegabytes());
            return std::ranges::all_of(pages->GetNode().GetAllBelow<Picture>(),
                                       [](Picture* picture) { return picture->GetSprite() != nullptr; });
        });
    }
    return most - before;
}

BENCH("collection: memory while leafing through 1,000 cards, against 100 cards and 32 MB", 1.0) {
    // The 32 MB are an allowance: if 100 cards take 50 MB, 1,000 cards may take 82.
    bench.Figure("MB", [] { return PeakWhileLeafing(1000); }, [] { return PeakWhileLeafing(100) + 32; });
}

}  // namespace
}  // namespace rosarium::benches
