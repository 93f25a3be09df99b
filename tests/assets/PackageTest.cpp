/*
 * Checks how packages made of zip archives are downloaded, cached, opened and read, above all when
 * line, disk or process fail. Most tests offer archives on the local server, load a set of
 * packages and read files back, then compare the texts with the number of requests and of failure
 * events. The manager keeps its manifest between loads, so a test that offers something new, or
 * wants the files on disk opened again, calls ClearManifestData first. The last test runs the
 * client in child processes that share one device folder.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>

#include "assets/packages/CachedFile.h"
#include "core/store/CustomPrefs.h"
#include "harness/Headless.h"
#include "tests/assets/PackageFixture.h"

using namespace rosarium;
using localgame::Trouble;
using testing::Each;

namespace {

using PackageTest = PackageFixture;

// The server counts and disturbs requests by these paths: package code, part number, file.
const std::string firstPart = "offered/PackageTextureCard/1/part.zip";
const std::string secondPart = "offered/PackageTextureCard/2/part.zip";

// Always the same bytes, since the state starts at 1 and wraps at 32 bits, so a test can call it
// again for the expected text. The first state is 1015568748, whose top byte is 60, the character
// '<'. Such content hardly compresses and shows any byte that is out of place.
std::string Noise(size_t size) {
    std::string noise(size, 0);
    uint32_t state = 1;
    for (char& c : noise) c = char((state = state * 1664525 + 1013904223) >> 24);
    return noise;
}

TEST_F(PackageTest, ReadsWhatTheServersOffer) {
    Offer(PackageTextureCard, {{"names/1.txt", "old"}, {"names/2.txt", "two"}, {"empty", ""}});
    // The later part wins: names/1.txt reads "one" and not "old", while names/2.txt still comes
    // from part 1.
    Offer(PackageTextureCard, {{"names/1.txt", "one"}}, 2);
    Offer(PackageTextureChara, {{"secret", "secret"}});
    ASSERT_TRUE(Load({PackageTextureCard, PackageTextureChara, PackageTextureItem}));
    // Leading, doubled and "./" slashes are evened out. A missing file, an empty name and a path
    // that climbs into another package all read as empty.
    std::map<std::string, std::string> files{{"/names/1.txt", "one"},
                                             {"names//./2.txt", "two"},
                                             {"names/3.txt", ""},
                                             {"empty", ""},
                                             {"", ""},
                                             {"../PackageTextureChara/secret", ""}};
    for (auto& [path, text] : files) EXPECT_EQ(Read(PackageTextureCard, path), text) << path;
    EXPECT_EQ(Read(PackageTextureItem, "names/1.txt"), "") << "has no parts";
    EXPECT_EQ(Read(PackageTextureGacha, "names/1.txt"), "") << "was not loaded";
    // One unknown package makes the whole load fail, but it does not keep the others from being
    // opened.
    EXPECT_FALSE(Load({Package("nowhere"), PackageTextureGacha}));
    EXPECT_TRUE(manager.GetBinderCache(PackageTextureGacha)) << "the others are there";
}

TEST_F(PackageTest, KnowsWhatHasExpired) {
    server.SetTime(1000);
    struct Case {
        int64_t expiredAt;
        bool isThere;
    };
    // The server's clock stands at 1000. Zero and less mean no expiry, 1000 is still there, and
    // 999 is gone. An expired package loads without failure and reads as empty.
    for (auto [expiredAt, isThere] : {Case{0, true}, Case{-5, true}, Case{1000, true}, Case{999, false}}) {
        server.Offer(
            {.package = "PackageTextureCard", .content = Pack({{"a", "here"}}), .expiredAt = expiredAt});
        manager.ClearManifestData();
        EXPECT_TRUE(Load({PackageTextureCard}));
        EXPECT_EQ(Read(PackageTextureCard, "a"), isThere ? "here" : "") << expiredAt;
    }
    const Package& singleFiles = NotPackageTextureDownload;
    server.Offer({.package = singleFiles.Code(), .content = folder.Path(), .expiredAt = 999});
    manager.ClearManifestData();
    EXPECT_TRUE(Load({singleFiles})) << "is there, with nothing in it";
}

TEST_F(PackageTest, FetchesEachVersionOnce) {
    // Returns the downloads of this one load, because the server's counts are cleared first.
    auto load = [&](int version) {
        server.ForgetRequests();
        Offer(PackageTextureCard, {{"a", fmt::format("version {}", version)}}, 1, version);
        manager.ClearManifestData();
        EXPECT_TRUE(Load({PackageTextureCard}));
        EXPECT_EQ(Read(PackageTextureCard, "a"), fmt::format("version {}", version));
        return server.Count(firstPart);
    };
    EXPECT_EQ(load(1), 1);
    EXPECT_EQ(load(1), 0);
    EXPECT_EQ(load(2), 1);
    // The cache holds one version of a part, so going back to an older one costs a download too.
    EXPECT_EQ(load(1), 1) << "what lies there is version 2";

    RoutineHandle deleting = manager.DeleteAllResource();
    journey.Until([&] { return !deleting.IsRunning(); });
    // The version is the one loaded last, so only the deletion can be the reason for this request.
    EXPECT_EQ(load(1), 1);
}

// Beside the test; counts those that succeed.
RoutineHandle StartLoad(Game& game, int& succeeded) {
    // Captures nothing, because the routine may outlive this lambda. The counter is held by
    // reference and must live until the routine has ended.
    auto load = [](int& succeeded) -> Routine<> {
        succeeded += co_await PackageSet{PackageTextureCard, PackageTextureItem}.Load();
    };
    return game.AllRoutines().Start(game.LastingRoot(), load(succeeded));
}

TEST_F(PackageTest, SeveralLoadsShareADownload) {
    Offer(PackageTextureCard, {{"a", "here"}});
    std::vector<RoutineHandle> running;
    int succeeded = 0;
    for (int i = 0; i < 3; ++i) running.push_back(StartLoad(journey.game, succeeded));
    journey.Until([&] { return std::ranges::none_of(running, &RoutineHandle::IsRunning); });
    EXPECT_EQ(succeeded, 3);
    EXPECT_EQ(server.Count(firstPart), 1);
}

TEST_F(PackageTest, WhatChangesOnItsWayIsFetchedAnew) {
    Offer(PackageTextureCard, {{"a", "old"}});
    // Holds the old archive back for a second, which leaves time to replace the offer while the
    // request is under way.
    server.Disturb(firstPart, {.delay = std::chrono::seconds(1), .times = 1});
    int succeeded = 0;
    RoutineHandle old = StartLoad(journey.game, succeeded);
    // The request travels in real time, so each round also sleeps. It ends once the server has
    // seen the request, or after 20,000 rounds of at least a millisecond.
    for (int ms = 0; ms < 20'000 && server.Count(firstPart) == 0; ++ms) {
        journey.game.Frame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    Offer(PackageTextureCard, {{"a", "new"}}, 1, 2);
    manager.ClearManifestData();
    EXPECT_TRUE(Load({PackageTextureCard}));
    EXPECT_EQ(Read(PackageTextureCard, "a"), "new");
    EXPECT_FALSE(old.IsRunning());
    // The overtaken load ends without success, but it is no network failure either, so the player
    // gets no notice.
    EXPECT_EQ(succeeded + networkErrors, 0);
}

// The key of each file ends with numbers, and so do some codes.
TEST_F(PackageTest, PackagesWithLikeNamesAreToldApart) {
    // Part 2 of "Effect" and the package "Effect_2" look alike when keys are compared by their
    // beginning. Forgetting the first must leave the second's version in place.
    CachedFile file = CachedFile::Archive({.Code = "Effect_2", .Number = 1, .Version = "7"});
    file.Save();
    CachedFile::Archive({.Code = "Effect", .Number = 2}).Forget();
    journey.Frame();
    EXPECT_EQ(CustomPrefs::Instance().GetString(file.CacheKey), "7");
}

TEST_F(PackageTest, TellsProgressUpToAHundred) {
    auto offer = [&](int number, int64_t announced) {
        server.Offer({.package = "PackageTextureCard",
                      .content = Pack({{"a", Noise(3'000'000)}}),
                      .number = number,
                      .size = announced});
    };
    // Both archives hold about 3,000,000 bytes, so one is announced far too small and the other
    // far too large. Progress must still rise steadily and end at 100.
    offer(1, 1'000'000);
    offer(2, 9'000'000);
    ASSERT_TRUE(Result(manager.UpdateManifestData()));
    // The announced sizes are added up, 1,000,000 and 9,000,000, and the unknown package adds
    // nothing.
    EXPECT_EQ(manager.DownloadPackageSize({PackageTextureCard, Package("unknown")}), 10'000'000);
    std::vector<float> told;
    EXPECT_TRUE(Result(PackageSet{PackageTextureCard}.Load([&](float percent) { told.push_back(percent); })));
    EXPECT_LT(told.front(), 100);  // a quick line has brought something by then
    EXPECT_EQ(told.back(), 100);
    EXPECT_TRUE(std::ranges::is_sorted(told));
    EXPECT_EQ(manager.DownloadPackageSize({PackageTextureCard}), 0);
}

// --- whatever happens to line, disk or process ---

TEST_F(PackageTest, NothingBrokenIsEverOpened) {
    Offer(PackageTextureCard, {{"a", Noise(500'000)}, {"b", "small"}});
    Offer(PackageTextureCard, {{"c", "second part"}}, 2);
    const std::pair<const char*, Trouble> troubles[] = {{"cut", {.cutAfter = 300'000}},
                                                        {"refused", {.httpStatus = 404}},
                                                        {"half", {.httpStatus = 206}},
                                                        {"no archive", {.damaged = true}}};
    for (auto& [name, trouble] : troubles) {
        networkErrors = 0;
        server.Disturb(firstPart, trouble);
        // Damage to a large archive can leave its directory readable, as
        // AFileThatIsNotWhatWasPackedIsNeverRead shows. This small one fails to open at all.
        if (trouble.damaged) Offer(PackageTextureCard, {{"a", "tiny"}}, 1, 2);
        EXPECT_FALSE(Load({PackageTextureCard})) << name;
        EXPECT_EQ(networkErrors, 1) << name;
        // Part 2 is in order, but a package is opened with all of its parts or not at all.
        EXPECT_EQ(Read(PackageTextureCard, "b") + Read(PackageTextureCard, "c"), "") << name;
        EXPECT_EQ(journey.TakeErrors().size(), 1) << name;
    }
}

TEST_F(PackageTest, AFailureIsToldWhileTheOthersStillHang) {
    Offer(PackageTextureCard, {{"a", "first part"}});
    Offer(PackageTextureCard, {{"b", "second part"}}, 2);
    // Done over the real line, since the scripted one below has no manifest to give.
    ASSERT_TRUE(Result(manager.UpdateManifestData()));
    auto line = std::make_shared<ScriptedHttp>();
    line->answer = [](const HttpRequest& request) {
        // Status 0 without an error leaves a request hanging, so only the first part fails for
        // now.
        return HttpReply{.status = request.url.find(firstPart) == std::string::npos ? 0 : 404};
    };
    Platform& platform = journey.game.Keep<Platform>();
    platform.http = line;
    // Only the workers count as busy, so game time goes on while requests hang.
    journey.isBusy = [&] { return platform.workers->IsBusy(); };
    int succeeded = 0;
    RoutineHandle loading = StartLoad(journey.game, succeeded);
    journey.Wait(1);
    EXPECT_TRUE(loading.IsRunning());
    EXPECT_EQ(networkErrors, 1);
    line->answer = [](auto&) { return HttpReply{.error = "timed out"}; };
    journey.Wait(1);
    EXPECT_FALSE(loading.IsRunning());
    EXPECT_EQ(networkErrors, 1) << "one notice is enough";
    EXPECT_EQ(succeeded, 0);
    journey.TakeErrors();
}

TEST_F(PackageTest, AFileThatIsNotWhatWasPackedIsNeverRead) {
    Offer(PackageTextureCard, {{"1", Noise(500'000)}, {"2", Noise(500'000)}, {"3", "last"}});
    server.Disturb(firstPart, {.damaged = true, .times = 1});
    ASSERT_TRUE(Load({PackageTextureCard})) << "its directory is in order";
    EXPECT_EQ(Read(PackageTextureCard, "3"), "last");
    EXPECT_EQ(Read(PackageTextureCard, "1"), "");
    // The event is told in a later frame, not inside the read that found the damage.
    journey.Frame();
    EXPECT_EQ(unreadable, 1);
    EXPECT_EQ(Read(PackageTextureCard, "3"), "") << "the package is closed";
    journey.TakeErrors();

    // The manifest was not cleared: finding the damage is enough to have the archive fetched
    // again, which makes two requests.
    ASSERT_TRUE(Load({PackageTextureCard}));
    EXPECT_EQ(Read(PackageTextureCard, "1"), Noise(500'000));
    EXPECT_EQ(server.Count(firstPart), 2);
}

TEST_F(PackageTest, WhatBreaksOnTheDeviceIsFetchedAgain) {
    Offer(PackageTextureCard, {{"a", Noise(100'000)}});
    ASSERT_TRUE(Load({PackageTextureCard}));
    // Makes the next Load open the files on disk again instead of using what is already open.
    manager.ClearManifestData();
    for (auto& file : std::filesystem::recursive_directory_iterator(CachedFile::InstallDir())) {
        if (file.is_regular_file()) std::filesystem::resize_file(file, 50'000);
    }
    // The cut archive fails this load and is dropped, so the next one downloads it.
    EXPECT_FALSE(Load({PackageTextureCard}));
    EXPECT_EQ(unreadable, 1);
    EXPECT_TRUE(Load({PackageTextureCard}));
    EXPECT_EQ(Read(PackageTextureCard, "a"), Noise(100'000));
}

TEST_F(PackageTest, AFolderInTheWayOfAPackageIsClearedAway) {
    Offer(PackageTextureCard, {{"a", "here"}});
    ASSERT_TRUE(Load({PackageTextureCard}));
    manager.ClearManifestData();
    // The paths are collected first, because changing a folder while iterating over it gives no
    // reliable result.
    std::vector<std::filesystem::path> files;
    for (auto& file : std::filesystem::recursive_directory_iterator(CachedFile::InstallDir()))
        if (file.is_regular_file()) files.push_back(file);
    for (auto& file : files) {
        std::filesystem::remove(file);
        // A folder with something in it can't be replaced by a file or removed by a plain remove.
        std::filesystem::create_directories(file / "inside");
    }
    EXPECT_TRUE(Load({PackageTextureCard}));
    EXPECT_EQ(Read(PackageTextureCard, "a"), "here");
}

TEST_F(PackageTest, AFullDiskEndsTheLoad) {
    Offer(PackageTextureCard, {{"a", Noise(1'000'000)}});
    Offer(PackageTextureItem, {{"a", "small"}});
    // By default this signal ends a process that writes beyond its file size limit. Ignored, it
    // lets the write fail with an error as on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // Holds for each file of this process, so both archives were packed before. Keeping the hard
    // limit allows the usual one to be restored.
    rlimit full{500'000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_FALSE(Load({PackageTextureCard, PackageTextureItem}));
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_EQ(networkErrors, 1);
    EXPECT_EQ(Read(PackageTextureItem, "a"), "small");
    EXPECT_EQ(journey.TakeErrors().size(), 1);

    EXPECT_TRUE(Load({PackageTextureCard, PackageTextureItem}));
    EXPECT_EQ(Read(PackageTextureCard, "a"), Noise(1'000'000));
    // The small package was kept from the failed load, so only the large one is fetched again.
    EXPECT_EQ(server.Count("offered/PackageTextureItem/1/part.zip"), 1);
}

// Another run of the client on one device: loads a package and reads a file of it.
pid_t StartClientBeside(const std::filesystem::path& device, const localgame::Server& server,
                        const std::string& text) {
    pid_t process = fork();
    if (process != 0) return process;
    alarm(60);  // never outlives the test for long
    Headless client(device, server.Url());
    bool isRight = client.Result(PackageSet{PackageTextureCard}.Load()) &&
                   client.Result(PackageTextureCard.LoadString("b")) == text;
    // Leaves without destructors or exit handlers, as the child holds a copy of the fixture and
    // must not go on with the tests.
    _exit(isRight ? 0 : 1);
}

TEST_F(PackageTest, AKilledClientLeavesNothingBrokenAndLoadsNothingTwice) {
    const std::string big = Noise(40'000'000);
    Offer(PackageTextureCard, {{"a", "first part"}});
    Offer(PackageTextureCard, {{"b", big}}, 2);
    const std::filesystem::path device = folder.Path() / "device";
    std::filesystem::create_directories(device);
    auto isHalfThere = [&] {
        std::filesystem::recursive_directory_iterator files(device);
        return std::ranges::any_of(files, [](auto& file) {
            std::error_code gone;
            // The file may vanish between listing and asking. file_size then returns the largest
            // number there is, which would pass the comparison, so the error is checked as well.
            return file.path().extension() == ".part" && file.file_size(gone) > 1'000'000 && !gone;
        });
    };
    // The second part comes when the first one is complete.
    server.Disturb(secondPart, {.delay = std::chrono::milliseconds(500), .times = 1});
    pid_t client = StartClientBeside(device, server, big);
    for (int ms = 0; ms < 30'000 && !isHalfThere(); ++ms)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Gives the client no chance to tidy up. Waiting for its end keeps the two runs from
    // overlapping on the device.
    kill(client, SIGKILL);
    waitpid(client, nullptr, 0);

    int status = -1;
    waitpid(StartClientBeside(device, server, big), &status, 0);
    // Zero only if the child ended by itself with code 0; a signal such as that of alarm gives
    // another status.
    EXPECT_EQ(status, 0);
    EXPECT_EQ(server.Count(firstPart), 1);
    // Once for the killed client and once for the next, which took the first part from disk.
    EXPECT_EQ(server.Count(secondPart), 2);
}

}  // namespace
