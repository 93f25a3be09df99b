/*
 * Checks the encrypted text store, the typed settings and the identity kept in the app
 * preferences. The store tests open one folder several times, so that a fresh object can know only
 * what an earlier one has flushed. The settings tests do the same with a whole game: they set
 * values, call Restart and read them back through the new one. Where stored data cannot be read, a
 * usable fresh start is expected, with the old bytes kept under another name.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "core/store/StoreKeys.h"
#include "core/store/UserConfig.h"
#include "core/store/UserIdentifier.h"
#include "engine/base/Files.h"
#include "platform/ScriptedPlatform.h"

namespace rosarium {
namespace {

class CustomPrefsTest : public testing::Test {
  protected:
    CustomPrefs Open(std::string key = "12345678") { return CustomPrefs(_folder.Path(), key); }

    // Stands before the paths below, which are built from it: members are initialised in the order
    // of their declaration.
    TemporaryFolder _folder;
    std::filesystem::path _file = _folder.Path() / "AdvancedPrefs.txt", _plain = _folder.Path() / "Prefs.txt";
};

TEST_F(CustomPrefsTest, KeepsEveryTextAsItWas) {
    // Keys and values hold the separators of the plain format themselves, and also outer spaces,
    // an empty value and a line break.
    std::pair<const char*, const char*> texts[] = {{"a:b", " ; \\"}, {"a", " : "},   {" c ", "\\;\\"},
                                                   {"empty", ""},    {"月", "夜\n"}, {"last", "x "}};
    CustomPrefs prefs = Open();
    for (auto [key, text] : texts) prefs.SetString(key, text);
    EXPECT_TRUE(prefs.Flush());
    CustomPrefs again = Open();
    for (auto [key, text] : texts) EXPECT_EQ(again.GetString(key), text) << key;
}

TEST_F(CustomPrefsTest, WritesOnlyChanges) {
    CustomPrefs prefs = Open();
    prefs.SetString("a", "x");
    prefs.Flush();
    // With the file gone, its return shows whether a flush has written: the same value again is no
    // change, deleting a missing key is one.
    std::filesystem::remove(_file);
    prefs.SetString("a", "x");
    prefs.Flush();
    EXPECT_FALSE(std::filesystem::exists(_file));
    prefs.DeleteKey("not there");
    prefs.Flush();
    EXPECT_TRUE(std::filesystem::exists(_file));
}

TEST_F(CustomPrefsTest, TakesOverThePlainFileOnce) {
    // In a value \; stands for a semicolon, and a fourth part is dropped. An entry without a type
    // or with System.Void gives nothing, nor does the zaction_cache one, and of the two entries
    // for a the first wins.
    std::string plain =
        "a : x\\;y : System.String ; n : 12 : System.Int32 ; short : x ; long : 1 : System.String : more ; "
        "odd : 1 : System.Void ; zaction_cache_20170612 : old : System.String ; a : second : "
        "System.String\r\n";
    std::ofstream(_plain) << plain;
    {
        CustomPrefs prefs = Open();
        std::pair<const char*, const char*> texts[] = {{"a", "x;y"},  {"n", "12"},
                                                       {"short", ""}, {"long", "1"},
                                                       {"odd", ""},   {"zaction_cache_20170612", ""}};
        for (auto [key, text] : texts) EXPECT_EQ(prefs.GetString(key), text) << key;
        prefs.SetString("b", "new");
        prefs.Flush();
    }
    EXPECT_EQ(ReadFile(_plain), plain);
    std::ofstream(_plain) << "a : changed : System.String";
    // The encrypted file exists by now, so the changed plain one is not taken over.
    EXPECT_EQ(Open().GetString("a"), "x;y");

    // Even without a byte the encrypted file counts as present: neither the plain file nor the old
    // x;y comes back.
    std::ofstream(_file, std::ios::trunc).close();
    EXPECT_EQ(Open().GetString("a"), "") << "an empty encrypted file is an empty store";
}

TEST_F(CustomPrefsTest, StartsEmptyAndKeepsAFileThatItCannotRead) {
    CustomPrefs prefs = Open();
    prefs.SetString("a", "x");
    prefs.Flush();
    std::string written = *ReadFile(_file);
    EXPECT_EQ(Open("another!").GetString("a"), "");
    EXPECT_EQ(ReadFile(_file.string() + ".damaged"), written);
    WriteFileSafely(_file, "damaged again");
    EXPECT_EQ(Open().GetString("a"), "");
    // The second damage must not overwrite the first copy, which still holds what the right key
    // wrote.
    EXPECT_EQ(ReadFile(_file.string() + ".damaged"), written);

    std::filesystem::create_directories(_file);
    EXPECT_THROW(Open(), std::runtime_error) << "a file that cannot be read is not damaged";
}

class UserConfigTest : public testing::Test {
  protected:
    // What was the process before goes.
    void Restart() {
        // The old game and preferences go before new ones open the same file, so what the new game
        // knows has come through the disk.
        _game.reset();
        _platform->preferences.reset();
        _game = std::make_unique<Game>();
        _platform->preferences = std::make_shared<Preferences>(_folder.Path() / "preferences");
        _game->Keep(_platform);
    }
    UserConfigTest() { Restart(); }

    TemporaryFolder _folder;
    std::shared_ptr<Platform> _platform = Platform::Scripted();
    std::unique_ptr<Game> _game;
};

TEST_F(UserConfigTest, TheStoreWritesManyChangesTogetherAndTheLastOneToo) {
    CustomPrefs& prefs = CustomPrefs::Instance();
    for (const char* text : {"1", "2", "3"}) {
        prefs.SetString("a", text);
        prefs.FlushBeside();
    }
    // Delivers finished work once, then reads the file through a second store. That store needs
    // the same key, which is customPrefs followed by the first four characters of the device
    // identifier.
    auto kept = [&] {
        _platform->workers->Deliver();
        std::string device = _platform->device->Info().identifier.substr(0, 4);
        CustomPrefs later(_platform->folders.persistent, _game->Keep<StoreKeys>().customPrefs + device);
        return later.GetString("a");
    };
    // The first write carries 1. The changes made meanwhile share the next one, which carries the
    // last value, 3.
    EXPECT_EQ(kept(), "1");
    EXPECT_EQ(kept(), "3");
}

TEST_F(UserConfigTest, ReadsDefaultsUntilSomethingIsSet) {
    EXPECT_EQ(UserConfig::StoryTextSpeed.Get(), 3);
    EXPECT_EQ(UserConfig::LastFriendmessage.Get(), -1);
    EXPECT_TRUE(UserConfig::StaminaPushNotificationFlg.Get());
    EXPECT_EQ(UserConfig::PlayerName.Get("誰か"), "誰か");

    UserConfig::StoryTextSpeed.Set(5);
    // Does not fit into 32 bits, so a narrower type on the way would lose it.
    UserConfig::LastFriendmessage.Set(5'000'000'000);
    UserConfig::StaminaPushNotificationFlg.Set(false);
    UserConfig::FriendSearchCode.Set("ABC");
    Restart();
    EXPECT_EQ(UserConfig::StoryTextSpeed.Get(), 5);
    EXPECT_EQ(UserConfig::LastFriendmessage.Get(), 5'000'000'000);
    EXPECT_FALSE(UserConfig::StaminaPushNotificationFlg.Get());
    EXPECT_EQ(UserConfig::FriendSearchCode.Get(), "ABC");
}

TEST_F(UserConfigTest, ANewUserFindsNothingOfTheLastOne) {
    UserConfig::PlayerName.Set("月");
    UserConfig::FriendSearchCode.Set("ABC");
    UserConfig::Friendlist.Set("{\"a\":1}");
    UserConfig::LastMypageCardIndex.Set(4);
    UserConfig::LastStoryTicketCode.Set("t1");
    UserConfig::MyPageFrameCode.Set("f1");
    UserConfig::AgreeTeamOfService.Set("v2");
    UserConfig::ClearByInitUser();
    // Cleared to a stored empty text, not removed: otherwise the default 誰か would come back.
    EXPECT_EQ(UserConfig::PlayerName.Get("誰か"), "");
    EXPECT_EQ(UserConfig::FriendSearchCode.Get(), "");
    EXPECT_EQ(UserConfig::Friendlist.Get(), "{}");
    EXPECT_EQ(UserConfig::LastMypageCardIndex.Get(), 1);
    EXPECT_EQ(UserConfig::LastStoryTicketCode.Get(), "");
    EXPECT_EQ(UserConfig::MyPageFrameCode.Get(), "f1");
    EXPECT_EQ(UserConfig::AgreeTeamOfService.Get(), "v2");
}

TEST_F(UserConfigTest, GivesACompletedTicketOnlyForItsKey) {
    UserConfig::SetCompleteTicketResult("c1_2", "{}");
    EXPECT_EQ(UserConfig::GetCompleteTicketResult("c1_2"), "{}");
    EXPECT_EQ(UserConfig::GetCompleteTicketResult("c1_3"), "");
}

TEST_F(UserConfigTest, TheIdentityStaysTheSame) {
    std::string uuid = UserIdentifier::GetUUID();
    EXPECT_THAT(uuid, testing::MatchesRegex("[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}"));
    Restart();
    EXPECT_EQ(UserIdentifier::GetUUID(), uuid);
    EXPECT_EQ(ReadFile(_folder.Path() / "preferences")->find(uuid), std::string::npos)
        << "never in the clear";
}

TEST_F(UserConfigTest, AnIdentityThatCannotBeReadIsKept) {
    std::string uuid = UserIdentifier::GetUUID();
    StoreKeys keys;
    std::string hidden = AppPreferences().GetString(keys.uuidEntry);
    Restart();
    // Set after Restart, because it has to reach the new game before that game first reads the
    // identity.
    _game->Keep<StoreKeys>().uuidKey = "another key here";
    std::string second = UserIdentifier::GetUUID();
    EXPECT_NE(second, uuid);
    EXPECT_EQ(UserIdentifier::GetUUID(), second);
    EXPECT_EQ(AppPreferences().GetString(keys.uuidEntry + ".unreadable"), hidden);
}

TEST_F(UserConfigTest, AnIdentityWithOneDamagedCharacterIsKeptAndNotUsed) {
    UserIdentifier::GetUUID();
    StoreKeys keys;
    std::string damaged = AppPreferences().GetString(keys.uuidEntry);
    // Picks a letter that is sure to differ: A becomes B, and anything else becomes A.
    damaged[5] = damaged[5] == 'A' ? 'B' : 'A';
    AppPreferences().SetString(keys.uuidEntry, damaged);
    EXPECT_THAT(UserIdentifier::GetUUID(), testing::MatchesRegex("[0-9A-F-]{36}"));
    EXPECT_EQ(AppPreferences().GetString(keys.uuidEntry + ".unreadable"), damaged);
}

}  // namespace
}  // namespace rosarium
