/*
 * Checks the dolls, the room view, the item records and the face pictures directly, without
 * opening a game scene. The fixture loads a newcomer's items once, and Owning builds further
 * inventories from those defaults and a list of codes. A test hands such an inventory to a doll or
 * view, runs the returned routine to its end with Finish, and then reads the slots through In.
 * Nothing may be read before Finish returns, because dressing goes on over several frames.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarView.h"
#include "avatar/rig/ThumbnailLoader.h"
#include "core/net/WWWClientConf.h"
#include "localgame/Looks.h"
#include "localgame/Visit.h"
#include "tests/journeys/Journey.h"

namespace rosarium {
namespace {

// Splits at any whitespace; the empty braces are the end iterator, so an empty text gives an empty
// list.
std::vector<std::string> WordsOf(const std::string& text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

// The game's masters and packages, and no screen.
struct AvatarRig : testing::Test {
    // The lambda is a coroutine, so newcomer comes in as an argument: a parameter lives in the
    // coroutine's frame, while a capture would die with the temporary lambda at the first
    // suspension. Finish must end the loading here, since Owning reads newcomer.
    AvatarRig() {
        Finish(journey.game.AllRoutines().Start(journey.Canvas(), [](AvatarDataManager& into) -> Routine<> {
            into = (co_await AvatarApiLoadService::OnLoadAvatarApi()).Get();
        }(newcomer)));
    }

    // Steps the journey until the routine has stopped; a started routine makes no progress without
    // these frames.
    void Finish(RoutineHandle routine) {
        journey.Until([&] { return !routine.IsRunning(); });
    }
    // The reference belongs to the shown node, so it ends when that node is destroyed. A further
    // call adds another doll beside the earlier ones.
    AvatarController& MakeDoll() { return *journey.Show("AvatarDoll { }").Get<AvatarController>(); }

    // The newcomer's default items, and these; a star marks what is equipped.
    AvatarDataManager Owning(const std::string& codes) {
        // Ids count up from 1 and the defaults go in first, so the last code given is always the
        // last record. Tests rely on this when they take back().
        JsonValue list = JsonValue::Array();
        int64_t id = 0;
        for (auto& item : newcomer.Where(&UserAvatarItem::InitEquipFlg))
            list.Add({{"user_item_id", ++id},
                      {"avatar_item_cd", item->AvatarItemCd},
                      {"equip_flg", int(item->EquipFlg)}});
        for (const std::string& word : WordsOf(codes)) {
            // The flag doubles as the number of characters to skip: "*m_top_0002" gives substr(1),
            // "m_top_0002" gives substr(0).
            bool isWorn = word.starts_with('*');
            list.Add({{"user_item_id", ++id},
                      {"avatar_item_cd", word.substr(isWorn)},
                      {"equip_flg", int(isWorn)}});
        }
        // Goes through text and the parser, so the records are read from JSON as a reply would be,
        // not handed over as built values.
        return {Json::Parse(list.Text()), "1000"};
    }

    // An empty slot reads as "-" and not as an empty string, so that it still counts as a word
    // when the expectation is split by WordsOf.
    static std::string In(const AvatarController& doll, std::string_view slot) {
        const AvatarItemRef& item = doll.Slot(slot)->EquipItem();
        return item ? item->AvatarItemCd : "-";
    }

    // Declared before newcomer, so the game is up before the records are made and is torn down
    // after them.
    Journey journey{JourneySetup{.player = "newcomer"}};
    AvatarDataManager newcomer;
};

// Runs each row's steps on a fresh inventory: "+code" puts an item on, "-code" takes it off. Then
// it compares four slots and the equipped flags, which have to agree. After "+m_top_0002" the top
// slot changes, but the default dress still fills the bottom slot, so both stay flagged.
TEST_F(AvatarRig, PutsOnTakesOffAndRefills) {
    const struct {
        const char *why, *steps;
        const char* topBottomShoesHat;
        const char* equipped;  // of those that the steps name, and the default dress
    } cases[] = {
        {"a top leaves the default's skirt", "+m_top_0002", "m_top_0002 m_dress_0001 m_shoes_0001 -",
         "m_dress_0001 m_top_0002"},
        {"top and skirt leave nothing of the default", "+m_top_0002 +m_bottom_0002",
         "m_top_0002 m_bottom_0002 m_shoes_0001 -", "m_top_0002 m_bottom_0002"},
        {"a one-piece takes both off", "+m_top_0002 +m_bottom_0002 +m_dress_0002",
         "m_dress_0002 m_dress_0002 m_shoes_0001 -", "m_dress_0002"},
        {"a set goes as a whole, and defaults fill what it leaves", "+m_set_0001 +m_top_0002",
         "m_top_0002 m_dress_0001 m_shoes_0001 -", "m_dress_0001 m_top_0002"},
        {"taking off brings the default back", "+m_dress_0002 -m_dress_0002",
         "m_dress_0001 m_dress_0001 m_shoes_0001 -", "m_dress_0001"},
        {"that default covers what else is worn", "+m_top_0002 +m_bottom_0002 -m_top_0002",
         "m_dress_0001 m_dress_0001 m_shoes_0001 -", "m_dress_0001 m_bottom_0002"},
        {"a slot without a default stays empty", "+m_head_0005 -m_head_0005",
         "m_dress_0001 m_dress_0001 m_shoes_0001 -", "m_dress_0001"},
        {"what cannot be read changes nothing", "+m_head_0005 +m_lost_0001",
         "m_dress_0001 m_dress_0001 m_shoes_0001 m_head_0005", "m_dress_0001 m_head_0005"},
    };
    // One doll serves all rows, so LoadMyAvatar must also clear what the row before left on it.
    AvatarController& doll = MakeDoll();
    for (auto& [why, steps, slots, equipped] : cases) {
        SCOPED_TRACE(why);
        auto data = Owning("m_top_0002 m_bottom_0002 m_dress_0002 m_set_0001 m_head_0005 m_lost_0001");
        Finish(doll.LoadMyAvatar(data));
        for (const std::string& step : WordsOf(steps)) {
            AvatarItemRef item = data.GetAvatarByAvatarItemCode(step.substr(1));
            Finish(step[0] == '+' ? doll.EquipAvatar(item) : doll.PutOffAvatar(item));
        }
        EXPECT_EQ((std::vector{In(doll, "m_top"), In(doll, "m_bottom"), In(doll, "m_shoes"),
                               In(doll, "m_headwear")}),
                  WordsOf(slots));
        std::vector<std::string> flagged;
        // Default items other than the dress are left out, as they are the same in each row. The
        // comparison is ordered: the dress stands among the defaults, hence before the items named
        // in Owning.
        for (auto& item : data.GetEquipAvatarList()) {
            if (!item->InitEquipFlg() || item->AvatarItemCd == "m_dress_0001")
                flagged.push_back(item->AvatarItemCd);
        }
        EXPECT_EQ(flagged, WordsOf(equipped));
    }
}

TEST_F(AvatarRig, DressesDefaultItemsFirstWhereverTheyStand) {
    auto data = Owning("*m_top_0002");
    AvatarItems worn = data.GetEquipMyAvatar();
    // Owning lists the defaults first; reversed, the default dress comes after the bought top.
    // Dressing in plain list order would then cover the top again.
    std::ranges::reverse(worn);
    AvatarController& doll = MakeDoll();
    Finish(doll.SetAvatarItemAll(data.GetDefaultMyAvatar(), worn));
    EXPECT_EQ(In(doll, "m_top"), "m_top_0002");
}

// An item without a master record can't be shown in a tab or on the doll, but it has to stay in
// the full equipped list, or the next save would drop it.
TEST_F(AvatarRig, KeepsWhatTheMasterLacksEquippedAndUnlisted) {
    auto data = Owning("*m_gone_0001 m_top_0002");
    EXPECT_EQ(data.GetAvatarListByItemCategoryCd("mav_00").size(), 1u);
    EXPECT_EQ(data.GetEquipMyAvatar().size(), newcomer.GetEquipMyAvatar().size());
    EXPECT_EQ(data.GetEquipAvatarList().back()->AvatarItemCd, "m_gone_0001");
}

TEST_F(AvatarRig, SharesRecordsUntilTheWorkingCopyIsReset) {
    auto data = Owning("m_top_0002");
    // The working list and the owned list point to the same records at first, so this write shows
    // in both. After resetTempAvatarList the working list has records of its own, and the second
    // write no longer reaches the owned ones.
    data.TempAvatarList().back()->EquipFlg = true;
    EXPECT_TRUE(data.UserAvatarList().back()->EquipFlg);
    data.resetTempAvatarList();
    data.TempAvatarList().back()->EquipFlg = false;
    EXPECT_TRUE(data.UserAvatarList().back()->EquipFlg);
}

TEST_F(AvatarRig, HangsMovingPartsIntoTheirSlotAndBlinksUntilItsEyesAreOpened) {
    auto data = Owning("");
    AvatarController& doll = MakeDoll();
    Finish(doll.LoadMyAvatar(data));
    AvatarItemRef wand = UserAvatarItem::NotOwned("m_hand_0002");
    Finish(doll.EquipAvatar(wand));
    // A moving item hangs in its slot as a child node. Changing to another hand item must remove
    // that child, or both would be drawn.
    EXPECT_EQ(doll.Slot("m_hand_item")->GetNode().Children().size(), 1u);
    Finish(doll.EquipAvatar(UserAvatarItem::NotOwned("m_hand_0001")));
    EXPECT_TRUE(doll.Slot("m_hand_item")->GetNode().Children().empty());

    Node& closed = doll.Slot("m_eyes_close")->GetNode();
    // Waiting for one blink first proves that the doll does blink; without it the loop below would
    // also pass for a doll whose eyes never close.
    journey.Until([&] { return closed.IsActive(); });
    doll.OpenEyes();
    for (int frame = 0; frame < 330; ++frame, journey.Frame()) ASSERT_FALSE(closed.IsActive());
}

TEST_F(AvatarRig, ShowsEveryOutfit) {
    localgame::Looks looks("localgame/avatars");
    journey.Show("Fill { stretch: 0  color: blush }");
    int place = 0;
    for (auto& outfit : looks.outfits) {
        if (outfit.name.ends_with("plain")) continue;
        AvatarItems worn;
        for (auto& code : outfit.items) worn.push_back(UserAvatarItem::NotOwned(code));
        AvatarController& doll = MakeDoll();
        // Lays six dolls out in two rows of three: x is -240, 0 or 240 and y is 320 or -300. Place
        // 4 gives 4 % 3 = 1, so x = 0, and 4 / 3 % 2 = 1, so y = -300.
        doll.GetNode().SetAnchoredPosition({place % 3 * 240 - 240.f, 320.f - place / 3 % 2 * 620});
        // A blink at the moment of the picture would make it differ from run to run.
        doll.OpenEyes();
        Finish(doll.SetAvatarItemAll({}, worn));
        for (auto& item : worn) {
            // An empty list would let the loop below pass without checking a single layer.
            EXPECT_FALSE(item->SpriteList.empty()) << item->AvatarItemCd;
            for (auto& layer : item->SpriteList)
                EXPECT_EQ(In(doll, layer.SpriteName), item->AvatarItemCd) << outfit.name;
        }
        // A picture is due at each sixth doll. The dolls are destroyed afterwards because the next
        // six take the same places.
        if (++place % 6) continue;
        journey.Picture("avatar-outfits-" + std::to_string(place / 6));
        for (auto* shown : journey.Canvas().GetAllBelow<AvatarController>()) shown->GetNode().Destroy();
    }
}

TEST_F(AvatarRig, ShowsARoomWithoutAPartnerAfterOneWithHim) {
    auto& view = *journey.Show("AvatarView { stretch: 0 }").Get<AvatarView>();
    auto together = Owning("*r_mobile_stars *r_rug_rose");
    together.ChangePartner("2");
    Finish(view.LoadAllAvatar(together));
    // Two dolls and the two starred room items.
    EXPECT_EQ(view.Placed().size(), 4u);
    EXPECT_EQ(In(view.PartnerAvatar(), "m_hair_front"), "p_hair_0002");

    // The place of a body that has been put away. Changing the partner must give the new body its
    // normal place, x = -175, and not hand this one on.
    together.GetEquipPartnerAvatarBody()->Coordinate = {10000, 10000};
    together.ChangePartner("3");
    EXPECT_EQ(together.GetEquipPartnerAvatarBody()->Coordinate.X, -175) << "only the last one was put away";

    // The same view is loaded again, so the partner's doll from the first room must be undressed,
    // not merely left out of Placed().
    Finish(view.LoadAllAvatar(Owning("")));
    EXPECT_EQ(view.Placed().size(), 1u);
    EXPECT_EQ(In(view.PartnerAvatar(), "m_hair_front"), "-");
}

TEST_F(AvatarRig, FetchesAFaceOnceAndShowsTheDummyForWhatFails) {
    auto& face = *journey.Show("PlayerThumbnail { size: 140 140 }").Get<PlayerThumbnail>();
    SpriteRef dummy = journey.layouts.FindSprite("ZOR_avatar_dummy");
    // The second round asks for the same codes again. The counts of 1 below show that a failed
    // face is remembered just as a loaded one is.
    for (int round = 0; round < 2; ++round) {
        Finish(face.Show("654EH3XNW"));
        EXPECT_EQ(face.GetSprite()->Size(), (Vector2{180, 180}));
        EXPECT_NE(face.GetSprite(), dummy);
        for (const char* code : {"NOBODY", ""}) {
            Finish(face.Show(code));
            EXPECT_EQ(face.GetSprite(), dummy);
        }
    }
    // The folder is the code's last character: W for 654EH3XNW, Y for NOBODY. In "../a?b." that is
    // a dot, written %2E; dots, slash and question mark are all escaped, so a code can't change
    // the path or begin a query.
    EXPECT_EQ(journey.Server().Count("userdata/avatar/750/thumbnail/W/654EH3XNW_s.png"), 1);
    EXPECT_EQ(journey.Server().Count("userdata/avatar/750/thumbnail/Y/NOBODY_s.png"), 1);
    EXPECT_EQ(PlayerThumbnail::MakeURL("../a?b.", PlayerThumbnail::ThumbnailType::Large),
              WWWClientConf::Instance().userdataSiteUrl + "avatar/750/thumbnail/%2E/%2E%2E%2Fa%3Fb%2E.png");
}

// The name ends at the first dot, so "a.b.png" becomes "a". The frame lies 30 below the top of a
// 200 high atlas and is 20 high, which puts its lower edge at 200 - 30 - 20 = 150. The layer's
// place is the centre of its source rectangle: 100 + 60 / 2 = 130 and 40 + 20 / 2 = 50.
TEST(AvatarAtlas, CountsFromTheLowerLeftCornerAndRefusesWhatIsNoFrameList) {
    auto atlas = Texture::Create(Pixels(100, 200));
    auto sprites = UserAvatarItem::CreateSprites(atlas, Json::Parse(R"({"frames": {"a.b.png": {
        "frame": {"x": 10, "y": -30, "w": 60, "h": -20}, "spriteSourceSize": {"x": 100, "y": 40, "w": 60, "h": 20}}}})"));
    ASSERT_EQ(sprites.Get().size(), 1u);
    const AvatarSprite& layer = sprites->front();
    EXPECT_EQ(layer.SpriteName, "a");
    EXPECT_EQ(layer.Sprite->rect, (Rect{10, 150, 60, 20}));
    EXPECT_EQ((Vector2{layer.TransX, layer.TransY}), (Vector2{130, 50}));
    // No frames at all, a list in place of an object, and a frame without numbers: each must give
    // an empty result and not a partial list.
    for (const char* broken : {"{}", R"({"frames": []})", R"({"frames": {"a.png": {"frame": {}}}})"})
        EXPECT_FALSE(UserAvatarItem::CreateSprites(atlas, Json::Parse(broken))) << broken;
}

}  // namespace
}  // namespace rosarium
