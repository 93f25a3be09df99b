/*
 * Shows rewards as thumbnails in a running game and checks that their pictures arrive and that a
 * reused thumbnail keeps nothing of the reward before. The fixture loads masters and packages
 * first. Add then places a thumbnail, Show gives it a reward, and Shown waits for the picture
 * before it returns the sprite.
 */
#include <gtest/gtest.h>

#include "records/CardMst.h"
#include "records/ItemMst.h"
#include "records/PictureOf.h"
#include "records/PresentMst.h"
#include "records/StillMst.h"
#include "rewards/Thumbnail.h"
#include "tests/journeys/Journey.h"
#include "ui/services/ExpireDateThumbnail.h"

using namespace rosarium;

namespace {

class Thumbnails : public testing::Test {
  protected:
    using enum RewardKind;

    Thumbnails() {
        // The constructor waits for this routine through Finish, so tests can go through the
        // masters at once.
        auto load = []() -> Routine<> {
            co_await Masters::Load(Reward::Masters());
            co_await Reward::Packages().Add(NotPackageTextureCard).Add(NotPackageTextureStill).Need();
        };
        Finish(journey.game.AllRoutines().Start(journey.game.LastingRoot(), load()));
        journey.Show("Fill { stretch: 0  color: blush }");
    }
    void Finish(RoutineHandle routine) {
        journey.Until([&] { return !routine.IsRunning(); });
    }
    Thumbnail& Add() {
        // Seven to a row, 104 apart for a size of 100: the eighth, with _count at 7, is at 12 and
        // -116.
        int x = 12 + _count % 7 * 104, y = -12 - _count / 7 * 104;
        ++_count;
        return *journey.Show(fmt::format("Thumbnail {{ anchor: top-left  at: {} {}  size: 100 100 }}", x, y))
                    .Get<Thumbnail>();
    }
    SpriteRef Shown(Thumbnail& thumbnail) {
        Finish(thumbnail.GetPicture().Loading());
        return thumbnail.GetPicture().GetSprite();
    }

    Journey journey{JourneySetup{}};

  private:
    int _count = 0;
};

TEST_F(Thumbnails, EverythingOfTheLocalGameHasOne) {
    // Letters and voices get a picture whatever their code, so they need no row.
    std::vector<Reward> rewards{{Letter, "any"}, {SpecialVoice, "any"}};
    for (auto& item : Masters::All<ItemMst>()) rewards.push_back({Item, item.item_cd});
    for (auto& card : Masters::All<CardMst>()) rewards.push_back({Card, card.card_cd});
    for (auto& still : Masters::All<StillMst>()) rewards.push_back({Still, still.still_cd});
    for (const Reward& reward : rewards) {
        Thumbnail& thumbnail = Add();
        thumbnail.Show(reward);
        EXPECT_TRUE(Shown(thumbnail)) << reward.code;
    }
    for (const PictureFile& file :
         {PictureOf::LongCard("eito_3"), PictureOf::FullSizeCard("raigo_5"),
          PictureOf::FullSizeStill(Masters::All<StillMst>().at(0).still_image_1), PictureOf::CharaStory("2"),
          PictureOf::Item("mypageframe_default"), PictureOf::Item("mypageframe_moonlight")}) {
        Thumbnail& thumbnail = Add();
        thumbnail.Show({}, file);
        EXPECT_TRUE(Shown(thumbnail)) << file.path;
    }
    journey.Picture("thumbnails");
}

TEST_F(Thumbnails, OneThatIsUsedAgainKeepsNothingOfTheRewardBefore) {
    Thumbnail& thumbnail = Add();
    auto tellsOfAnEnd = [&] { return thumbnail.GetNode().GetBelow<ExpireDateThumbnail>() != nullptr; };
    thumbnail.Show({Letter, "any"});
    SpriteRef letter = Shown(thumbnail);

    thumbnail.Show({Item, "nml_013_001"});
    // The sign of an end is expected at once, without waiting for the picture.
    EXPECT_TRUE(tellsOfAnEnd());
    thumbnail.Show({Letter, "any"});  // while the item's picture is on its way
    // Gives the item's picture time to arrive late; if it then replaced the letter's, the next
    // check would fail.
    journey.Wait(0.5);
    EXPECT_EQ(Shown(thumbnail), letter);
    EXPECT_FALSE(tellsOfAnEnd());

    thumbnail.Show({.kind = Card, .code = "eito_3", .expiresAs = "nml_013_001"});
    EXPECT_TRUE(tellsOfAnEnd());

    thumbnail.Clear();
    // From here the present card leads by nml_013_001 to eito_3, and OfPresent keeps that item
    // code, which is what tells of the end. The card isn't given expiresAs by hand this time.
    Masters::Set<CardMst>(Json::Parse(R"([{"card_cd": "eito_3", "item_cd": "nml_013_001"}])"));
    Masters::Set<PresentMst>(
        Json::Parse(R"([{"present_cd": "card", "type": "card", "item_cd": "nml_013_001"}])"));
    thumbnail.Show(Reward::OfPresent("card"));
    EXPECT_TRUE(tellsOfAnEnd());

    thumbnail.Show({SpecialStory, "none of the master"});
    // A story is shown as home_story even when its code is unknown.
    EXPECT_EQ(Shown(thumbnail), journey.layouts.FindSprite("home_story"));
}

}  // namespace
