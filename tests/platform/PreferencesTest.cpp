/*
 * Checks that preferences, folder locks and written files hold up through restarts, damage and
 * failed writes. A restart is played by making a second object on the same path, which can know
 * only what the first one wrote. The fixture's file does not exist at first, nor does its parent
 * folder, so the first save has to create both.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "platform/Folders.h"
#include "platform/Preferences.h"

namespace engine {
namespace {

struct PreferencesTest : testing::Test {
    TemporaryFolder folder;
    std::filesystem::path file = folder.Path() / "deeper/preferences";
};

TEST_F(PreferencesTest, ComeBackAsTheyWereWithTheirTypes) {
    // The length is given because a plain literal would end at the inner zero byte. Four
    // characters of 3 bytes and six single bytes make 18; the 19th is the literal's own closing
    // zero, so the value also ends in one.
    const std::string awkward("線\t一\n\\n\\二\0三", 19);
    {
        Preferences preferences(file);
        preferences.SetInt("count", -2147483648);
        preferences.SetFloat("BgmVolume", 0.1f);
        preferences.SetString("a\tkey\n", awkward);
        preferences.SetString("empty", "");
        preferences.SetInt("gone", 1);
        preferences.Delete("gone");
    }
    // Nothing has called Save, so the destructor at the end of the block must have written the
    // file.
    Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("count"), -2147483648);
    EXPECT_EQ(preferences.GetFloat("BgmVolume", 0.5f), 0.1f);
    EXPECT_EQ(preferences.GetString("a\tkey\n"), awkward);
    EXPECT_EQ(preferences.GetString("empty", "fallback"), "");
    EXPECT_FALSE(preferences.Has("gone"));
    EXPECT_EQ(preferences.GetInt("BgmVolume", 7), 7) << "another type gives the fallback";

    preferences.DeleteAll();
    preferences.Save();
    EXPECT_FALSE(Preferences(file).Has("count"));
}

TEST_F(PreferencesTest, OfADamagedFileEveryLineStaysThatReads) {
    {
        Preferences preferences(file);
        preferences.SetString("name", "Rosa");
        preferences.SetString("partner", "Eito");
    }
    // The first line holds no entry, as the case made of it alone shows. The entries follow, name
    // before partner.
    const std::string whole = *ReadFile(file), first = whole.substr(0, whole.find('\n') + 1);
    // Two bytes less leave the last line as an unfinished "Eit", which is dropped and not read as
    // a shorter value. In the last case the name's line gets too many fields, so it is lost while
    // the partner after it stays.
    const struct {
        std::string damage;
        const char *name, *partner;
    } cases[] = {{"", "", ""},
                 {"rubbish", "", ""},
                 {first, "", ""},
                 {whole.substr(0, whole.size() - 2), "Rosa", ""},
                 {whole + "int\tcount\t1x\n", "Rosa", "Eito"},
                 {whole.substr(3), "Rosa", "Eito"},
                 {first + "string\tname\tRo" + whole.substr(first.size()), "", "Eito"}};
    int copies = 0;
    for (auto& [damage, name, partner] : cases) {
        WriteFileSafely(file, damage);
        int lines = 0;
        {
            // The listener is gone before the second load, so the one line comes from the load
            // that met the damage.
            LogListener count([&](auto...) { ++lines; });
            Preferences preferences(file);
        }
        EXPECT_EQ(lines, 1);
        Preferences preferences(file);
        EXPECT_EQ(preferences.GetString("name"), name) << damage;
        EXPECT_EQ(preferences.GetString("partner"), partner) << damage;
        // The first copy has no number, the second ends in -2, the seventh in -7. The second load
        // of a round must find a mended file, as one more copy would shift the numbers.
        std::string number = ++copies == 1 ? "" : "-" + std::to_string(copies);
        EXPECT_EQ(ReadFile(file.string() + ".damaged" + number), damage);
    }
}

TEST_F(PreferencesTest, AFileThatCannotBeReadIsNotTakenForADamagedOne) {
    std::filesystem::create_directories(file);
    EXPECT_THROW(Preferences{file}, std::runtime_error);
    EXPECT_TRUE(is_directory(file));
}

TEST_F(PreferencesTest, AreSavedBesideTheGameAndDoNotPressAFullDisk) {
    int errors = 0;
    LogListener count([&](LogLevel level, auto, auto) { errors += level == LogLevel::Error; });
    Workers workers(0);
    Preferences preferences(file);
    auto playFrames = [&] {
        for (int frame = 0; frame < 5; ++frame) {
            preferences.SaveBeside(workers);
            workers.Deliver();
        }
    };
    std::filesystem::create_directories(file);  // in the way
    preferences.SetInt("a", 1);
    // Five frames ask for a save but one error comes: after a failure nothing is tried again until
    // a value changes.
    playFrames();
    EXPECT_EQ(errors, 1);
    std::filesystem::remove(file);
    preferences.SetInt("b", 2);
    playFrames();
    // The save that "b" sets off must carry "a" as well, whose own save failed.
    EXPECT_EQ(Preferences(file).GetInt("a"), 1);
    EXPECT_EQ(Preferences(file).GetInt("b"), 2);
}

TEST(FolderLockTest, KeepsOthersOutAndEndsWithItsProcessWhateverThatHasStarted) {
    TemporaryFolder home;
    auto data = home.Path() / "share/app";
    auto lock = std::make_unique<FolderLock>(data);
    EXPECT_FALSE(lock->IsTaken());
    std::filesystem::create_directories(data);
    std::filesystem::remove_all(data);  // as for a new player
    // The lock holds although its folder was deleted, so it cannot rest on a file inside it.
    EXPECT_TRUE(FolderLock(data).IsTaken());

    // A child process can inherit open files and keep a lock alive through them. This one still
    // runs when the lock is released, so the check after that would notice.
    FILE* child = popen("cat", "w");  // runs until its input ends
    lock.reset();
    EXPECT_FALSE(FolderLock(data).IsTaken());
    pclose(child);
}

TEST(FilesTest, AFailedWriteLeavesTheOldFileAndNothingBesideIt) {
    TemporaryFolder folder;
    auto taken = folder.Path() / "taken";
    ASSERT_TRUE(WriteFileSafely(taken / "inside", "old"));
    EXPECT_FALSE(WriteFileSafely(taken, "new")) << "a folder is in the way";
    EXPECT_EQ(ReadFile(taken / "inside"), "old");
    // The single entry is the folder in the way; a second would be a leftover of the failed write.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.Path()), {}), 1);
    EXPECT_EQ(ReadFile(taken), std::nullopt);
}

TEST(FilesTest, WhatAKilledRunLeftIsSweptAway) {
    TemporaryFolder folder;
    auto kept = folder.Path() / "deep/player.json",
         left = folder.Path() / "deep/player.json.unfinished-a1B2c3";
    for (const auto& file : {kept, left}) WriteFileSafely(file, "{");
    auto written = std::filesystem::last_write_time(left);
    // The limit is exclusive: a file written at that very moment stays, and goes once the limit is
    // a second later. The other file is no younger and stays because of its name.
    SweepUnfinishedFiles(folder.Path(), written);
    EXPECT_TRUE(exists(left)) << "its writer may be this run";
    SweepUnfinishedFiles(folder.Path(), written + std::chrono::seconds(1));
    EXPECT_FALSE(exists(left));
    EXPECT_TRUE(exists(kept));
}

}  // namespace
}  // namespace engine
