/*
 * Exercises packages whose content is fetched file by file, the pictures that show such content,
 * and asset packs with layouts inside. A test puts content on the local server, loads the package,
 * reads through the client and compares results, request counts and logged errors. What was
 * fetched under one version is expected to stay cached, so new content needs a higher version or
 * an emptied install folder. Expected failures are taken from the log with TakeErrors, since those
 * left over fail the test.
 */
#include <fstream>

#include "assets/packages/AssetPack.h"
#include "assets/packages/CachedFile.h"
#include "assets/packages/Picture.h"
#include "engine/view/Graphic.h"
#include "tests/assets/PackageFixture.h"

using namespace rosarium;

namespace {

// Pictures here differ in width, so a sprite's rect.width tells which file it came from.
std::string Png(int width, int height = 1) {
    auto file = EncodePng(Pixels(width, height));
    return {file.begin(), file.end()};
}

// A package whose files are fetched one by one.
struct SingleFilesTest : PackageFixture {
    const Package& package = NotPackageTextureDownload;
    std::filesystem::path site = folder.Path() / "site";

    void Put(const std::string& path, const std::string& bytes) {
        std::filesystem::create_directories((site / path).parent_path());
        std::ofstream(site / path, std::ios::binary) << bytes;
    }
    // The site folder itself is the offer, so a later Put changes what the server sends without
    // another Open. Clearing the manifest lets Load learn the version given here.
    void Open(int version = 1) {
        server.Offer({.package = package.Code(), .content = site, .version = version});
        manager.ClearManifestData();
        EXPECT_TRUE(Load({package}));
    }
    int Requests(const std::string& path) { return server.Count("offered/" + package.Code() + "/1/" + path); }
};

TEST_F(SingleFilesTest, AreFetchedOnceAVersion) {
    // This name needs escaping in a URL, and up to its space it equals its neighbour deep/1, which
    // holds other text.
    Put("deep/1 & あ.txt", "first");
    Put("deep/1", "another");
    Open();
    EXPECT_EQ(Read(package, "/deep/1 & あ.txt"), "first");
    EXPECT_EQ(Read(package, "deep/1"), "another");
    EXPECT_EQ(Read(package, "deep/1 & あ.txt"), "first");
    EXPECT_EQ(Requests("deep/1 & あ.txt"), 1);
    // The content changes but the version does not, so the cached copy still answers.
    Put("deep/1 & あ.txt", "second");
    Open(1);
    EXPECT_EQ(Read(package, "/deep/1 & あ.txt"), "first");
    Open(2);
    server.Disturb("offered/", {.httpStatus = 503, .times = 1});
    EXPECT_EQ(Read(package, "/deep/1 & あ.txt"), "") << "never an older one";
    EXPECT_EQ(journey.TakeErrors().size(), 1);
    EXPECT_EQ(Read(package, "/deep/1 & あ.txt"), "second");
    // One request for version 1, one answered with 503, and the repeat that brought version 2.
    EXPECT_EQ(Requests("deep/1 & あ.txt"), 3);
}

TEST_F(SingleFilesTest, AreWholeOrNotThere) {
    Put("text", "text");
    Put("bg.png", Png(3));
    Open();
    server.Disturb("offered/", {.cutAfter = 20, .times = 1});
    EXPECT_EQ(Read(package, "text"), "");
    EXPECT_EQ(Read(package, "missing"), "");
    // Decoded, the dots would lead out of folder 1 and back into it, and the answer would be
    // "text".
    EXPECT_EQ(Read(package, "%2e%2e/1/text"), "");
    EXPECT_EQ(Read(package, "text"), "text");
    server.Disturb("offered/", {.damaged = true, .times = 1});
    EXPECT_EQ(Result(package.LoadSprite("bg.png")), nullptr);
    EXPECT_EQ(journey.TakeErrors().size(), 4);
    EXPECT_EQ(Result(package.LoadSprite("bg.png"))->rect.width, 3) << "fetched again";
    // Single files that fail are logged, but neither of the manager's two events is raised.
    EXPECT_EQ(networkErrors + unreadable, 0);
}

TEST_F(SingleFilesTest, WhatIsNoWholeAssetPackIsFetchedAgain) {
    const std::string whole = *ReadFile(Pack({{"figure.ui", "Node { }"}}));
    std::string damaged = whole;
    // Pack stores files uncompressed, so the word can be found in the archive. Node becomes Mode:
    // sizes and directory still fit, the checksum does not.
    damaged[whole.find("Node")] = 'M';
    // A hotel's network answers everything with its own page.
    for (const std::string& wrong : {std::string("<html>Welcome</html>"), damaged}) {
        Put("pack", wrong);
        Open();
        EXPECT_FALSE(Result(package.LoadAssetPack("pack")));
        EXPECT_FALSE(journey.TakeErrors().empty());
        // The version stays the same and nothing is opened anew, so the good pack arrives only if
        // the bad one was not kept.
        Put("pack", whole);
        auto pack = Result(package.LoadAssetPack("pack"));
        ASSERT_TRUE(pack);
        EXPECT_TRUE(pack->FindTemplate("figure"));
        // Otherwise the good copy would serve the next round, and the damaged one would not be
        // fetched.
        std::filesystem::remove_all(CachedFile::InstallDir());
    }
}

TEST_F(PackageFixture, SomePackagesHaveABlockBeforeEachFile) {
    std::string block(30, 'x');
    MediBinder binder(Package::DecryptTypes::OnLoadDecript);
    // After a block of 30 characters, a file of 34 leaves "text", one of exactly 30 is valid and
    // empty, and one of 1 is too short and counts as damaged.
    binder.Bind(1, Pack({{"text", block + "text"}, {"nothing", block}, {"short", "x"}}));
    EXPECT_EQ(binder.LoadByte("text").Text(), "text");
    EXPECT_EQ(binder.LoadByte("nothing").Text(), "");
    EXPECT_TRUE(binder.TakeDamaged().empty());
    EXPECT_EQ(binder.LoadByte("short").Text(), "");
    EXPECT_FALSE(binder.TakeDamaged().empty());
}

struct PictureTest : PackageFixture {
    PictureTest() {
        Offer(PackageTextureItem, {{"1.png", Png(1)}, {"2.png", Png(2)}, {"3.png", "no picture"}});
        Load({PackageTextureItem});
    }
    void Wait() {
        journey.Until([&] { return !picture.Loading().IsRunning(); });
    }
    // 0 for an empty place.
    float Shown(const Picture& picture) { return picture.GetSprite() ? picture.GetSprite()->rect.width : 0; }

    // Made before the constructor body runs, so it exists before the package is loaded.
    Picture& picture = *journey.Show("Picture { size: 100 100 }").Get<Picture>();
};

TEST_F(PictureTest, ShowsOnlyWhatWasAskedForLast) {
    picture.Show(PackageTextureItem, "1.png");
    RoutineHandle first = picture.Loading();
    picture.Show(PackageTextureItem, "2.png");
    EXPECT_FALSE(first.IsRunning()) << "nobody waits for ever";
    Wait();
    EXPECT_EQ(Shown(picture), 2);

    picture.Show(PackageTextureItem, "1.png");
    // The first request for 1.png was dropped by the next Show, so it has to be loaded now, and
    // the old sprite must go meanwhile.
    EXPECT_EQ(Shown(picture), 0) << "never the picture of something else";
    Wait();
    EXPECT_EQ(Shown(picture), 1);
    picture.Show(PackageTextureItem, "2.png");
    EXPECT_EQ(Shown(picture), 2) << "seen lately, so it is there at once";

    for (const char* missing : {"3.png", "4.png", "../1.png"}) {
        picture.Show(PackageTextureItem, missing);
        Wait();
        EXPECT_EQ(Shown(picture), 0) << missing;
    }
    EXPECT_EQ(journey.TakeErrors().size(), 1);
}

TEST_F(PackageFixture, LayoutsOfAPackHoldNothingButPictures) {
    std::string file = *ReadFile(Pack({{"picture.ui", "Node { + Animator { } Image { } }"},
                                       {"scene.ui", "Node { MyPageScene { } }"},
                                       {"page.ui", "Node { + WebView { } }"},
                                       {"button.ui", "Button { }"}}));
    auto pack = AssetPack::Read([&] { return Bytes(file); });
    EXPECT_TRUE(pack->FindTemplate("picture"));
    for (const char* refused : {"scene", "page", "button"})
        EXPECT_FALSE(pack->FindTemplate(refused)) << refused;
    EXPECT_EQ(journey.TakeErrors().size(), 3u);
}

TEST_F(PackageFixture, AnAssetPackThatWouldFillTheMemoryIsRefused) {
    // Eight pictures of 4096 by 4096 make 134,217,728 pixels. Here the pack as a whole is refused,
    // not single entries as with forbidden layouts.
    const std::string large = Png(4096, 4096);
    std::map<std::string, std::string> files{{"figure.ui", "Node { }"}};
    for (char name : std::string_view("abcdefgh")) files[std::string(1, name) + ".png"] = large;
    std::string file = *ReadFile(Pack(files));
    EXPECT_FALSE(AssetPack::Read([&] { return Bytes(file); }));
    EXPECT_EQ(journey.TakeErrors().size(), 1u);
}

TEST_F(PackageFixture, AnAssetPackGivesLayoutsWithTheirPictures) {
    ASSERT_TRUE(Load({PackageTemplateStoryChara}));
    const std::string name = "1_sorei_court_front";
    auto pack = Result(PackageTemplateStoryChara.LoadAssetPack(name));
    ASSERT_TRUE(pack);
    EXPECT_EQ(Result(PackageTemplateStoryChara.LoadAssetPack(name)), pack) << "shared";
    Node& figure = pack->FindTemplate(name)->Make(journey.Canvas());
    EXPECT_EQ(pack->FindTemplate("nobody"), nullptr);
    // Nobody but the caller keeps the pack alive, yet the figure made from it must keep its
    // texture.
    std::weak_ptr<AssetPack> rest = pack;
    pack.reset();
    EXPECT_TRUE(rest.expired());
    journey.Picture("asset-pack");
    EXPECT_TRUE(figure.GetBelow<Image>()->GetSprite()->texture);
    EXPECT_EQ(Result(PackageTemplateStoryChara.LoadAssetPack("nobody")), nullptr);
    EXPECT_EQ(journey.TakeErrors().size(), 2);
}

}  // namespace
