/*
 * Plays the avatar scenes as a user would, by taps and drags, against the local game server.
 * Dressing adds to Customer the waiting after taps and the readers for both sides: what the scene
 * shows, and what the server has stored. Most tests prepare the player, tap through one or more
 * scenes and compare the two. Since a change on screen isn't yet a saved one, the server is read
 * after Finish or after a purchase. The last part feeds the avatar purchases and the sale into the
 * shared Spends suite.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <set>

#include "assets/packages/PackageFiles.h"
#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "avatar/rig/AvatarRoomThumbnailCapture.h"
#include "avatar/rig/ThumbnailLoader.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/base/Files.h"
#include "engine/input/Button.h"
#include "foundations/Crypt.h"
#include "localgame/Visit.h"
#include "localgame/Wardrobe.h"
#include "tests/KeepPicture.h"
#include "tests/journeys/Spending.h"
#include "ui/shell/FooterController.h"
#include "ui/views/PagedCollection.h"

namespace rosarium {
namespace {

using localgame::OwnedAvatar;
using localgame::Visit;

// A journey whose taps wait for what they have begun.
struct Dressing : Customer {
    explicit Dressing(const std::string& scene, const JourneySetup& setup = {}) : Customer(setup) {
        Open(scene);
    }

    // Each name is looked up only after the tap before it has settled, so one list may lead
    // through dialogs and into other scenes.
    void Taps(std::initializer_list<std::string_view> namesOrTexts) {
        for (std::string_view each : namesOrTexts) {
            Tap(each);
            Wait(0.6);
            Settle();
        }
    }
    // For taps at which the game takes a picture itself.
    void TapSeen(std::string_view nameOrText) {
        // Drawing has to be on before the tap, because the game captures its picture in the frames
        // right after it. The eight frames cover the capture; after that the journey goes on
        // undrawn.
        PlaySeen();
        Tap(nameOrText);
        Frame(8);
        PlayUnseen();
        Wait(0.6);
        Settle();
    }
    // Saving takes a picture of the room, hence TapSeen. The tap anywhere closes the result, and
    // only then is the top scene back.
    void Finish() {
        TapSeen("_finishButton");
        Taps({"_anywhere"});
        EXPECT_EQ(Scene(), "AvatarTopScene");
    }
    // The name may be that of a label, so the button is sought above it. The element must exist;
    // for one that may be missing, use Find.
    bool Works(std::string_view name) { return Find(name)->GetAbove<Button>()->IsInteractable(); }

    // On the server; the empty record when she has none.
    OwnedAvatar Owned(std::string_view code) {
        // A missing item comes back with user_item_id 0 and its flags unset. To prove that
        // something is not owned, check the id: a false equip_flg alone doesn't tell an unworn
        // item from a missing one.
        auto items = Server().GetPlayer().avatars;
        return FirstOption(items, [&](auto& item) { return item.avatar_item_cd == code; })
            .GetOrElse(OwnedAvatar());
    }
    localgame::Wardrobe Wardrobe() { return Server().GetPlayer().Part<localgame::Wardrobe>(); }

    AvatarView& Room() { return *game.SceneRoot().GetBelow<AvatarView>(); }
    // Reads the first doll below the scene's root, so which doll that is depends on the open
    // scene. An empty slot gives an empty string.
    std::string Wears(std::string_view slot) {
        auto& item = game.SceneRoot().GetBelow<AvatarController>()->Slot(slot)->EquipItem();
        return item ? item->AvatarItemCd : "";
    }
    // Every picture of the room, with where it is.
    std::string RoomAsSeen() {
        // The text holds code, position, rotation, mirroring and worn items of all that is placed,
        // in the order of Placed(). Two rooms are equal only if all of this is, which lets a later
        // session be compared with one string.
        std::string seen;
        for (PlacedAvatar* placed : Room().Placed()) {
            Node& node = placed->GetNode();
            seen += fmt::format("\n{} at {} {} turned {} by {}:", placed->Item()->AvatarItemCd,
                                node.LocalPosition().x, node.LocalPosition().y, node.Rotation().z,
                                node.Scale().x);
            for (AvatarStatus* slot : node.GetAllBelow<AvatarStatus>(true)) {
                if (slot->EquipItem()) seen += " " + slot->EquipItem()->AvatarItemCd;
            }
        }
        return seen;
    }
};

JourneySetup RegularWho(std::function<void(Visit&)> change) {
    // Captures the change by value, since prepare is called only after this function has returned.
    return {.prepare = [change](localgame::Server& server) { server.Change(change); }};
}

// Sets the limit to the present count, so the closet is exactly full and one more item needs an
// enlargement.
void FillCloset(Visit& visit) { visit.player.room_avatar_max = visit.ClosetCount(); }

TEST(AvatarJourney, BuysDressesFurnishesKeepsAndFindsItAgain) {
    // Outlives both sessions below: the second one finds the first one's state only through this
    // folder. The inner block closes the first session before the second opens.
    engine::TemporaryFolder device;
    std::string room;
    {
        Dressing she("MyAvatarShopScene", {.folder = device.Path()});
        int64_t gems = she.Server().GetPlayer().wallet.Gems();
        she.Taps({"mav_05", "m_dress_0002"});
        EXPECT_EQ(she.Wears("m_top"), "m_dress_0002");
        she.Picture("avatar-shop");
        she.Taps({"_finishButton"});
        EXPECT_FALSE(she.Find("_goldButton")) << "it has no price in gold";
        she.Taps({"_pointButton"});
        she.Picture("avatar-bought");
        EXPECT_EQ(she.Server().GetPlayer().wallet.Gems(), gems - 300);
        she.Taps({"着がえに行く"});

        EXPECT_EQ(she.Wears("m_top"), "m_dress_0003") << "trying on saves nothing";
        // The purchase alone didn't dress her: after the change of scene the doll wears the saved
        // dress, so the new one is put on here by hand.
        she.Taps({"mav_00", "m_dress_0002", "m_head_0002", "m_hand_0002", "m_hair_0002", "m_eyes_0002"});
        she.Picture("avatar-dressing");
        she.TapSeen("_finishButton");
        she.Wait(2);
        she.Picture("avatar-finished");
        she.Taps({"_anywhere"});
        EXPECT_TRUE(she.Owned("m_dress_0002").equip_flg);
        EXPECT_FALSE(she.Owned("m_dress_0003").equip_flg);

        she.Taps({"彼の衣装", "pav_00", "p_clothes_0005", "p_hand_0004"});
        she.Picture("avatar-partner");
        she.Finish();
        // The fallback differs from the expected value, so a request that lacks the field fails
        // the check.
        EXPECT_EQ(she.LastAsked("avatar/save").GetAsString("thumbnail_image", "none"), "");

        she.Taps({"模様がえ", "rav_01", "r_bg_moonlit_terrace", "もどる", "rav_05", "r_telescope_brass"});
        // Starts in the middle of the screen, where the new item stands. Saved x counts from the
        // middle and y from the bottom, so the drop at 620, 900 becomes 620 - 375 = 245 and 900.
        she.Drag({375, 667}, {620, 900});
        she.Taps({"回転", "反転", "奥へ"});
        she.Picture("avatar-placing");
        she.Taps({"ここに置く"});
        she.Picture("avatar-room");
        she.Finish();
        localgame::AvatarPlace place = she.Owned("r_telescope_brass").coordinate;
        EXPECT_NEAR(place.x, 245, 1);
        EXPECT_NEAR(place.y, 900, 1);
        // Depths are saved in steps of 50 with the background at 0, so this is the eighth place
        // from the back.
        EXPECT_EQ(place.z, 8 * 50);
        // On screen the same as a turn of 15, since -345 + 360 = 15; the saved number itself is
        // compared.
        EXPECT_EQ(place.angle, -345);
        EXPECT_TRUE(place.reverse_flg);
        she.Picture("avatar-top");
        // Taken after saving and before the outfit is kept, so the comparisons below also show
        // that keeping an outfit leaves the room alone.
        room = she.RoomAsSeen();

        she.TapSeen("コーデ保存");
        she.Taps({"いまのコーデを保存"});
        she.Picture("avatar-keep");
        she.Taps({"保存する", "閉じる"});
        she.Picture("avatar-outfits");
        ASSERT_EQ(she.Wardrobe().outfits.size(), 1u);
        EXPECT_TRUE(AvatarRoomThumbnailCapture::Exists(int(she.Wardrobe().outfits[0].user_avatar_outfit_id)));
    }
    Dressing again("AvatarTopScene", {.folder = device.Path()});
    EXPECT_EQ(again.RoomAsSeen(), room);
    constexpr int roomPage = 3;  // after her three cards
    // Set before the scene opens, so that the home screen starts on the page with the room.
    UserConfig::LastMypageCardIndex.Set(roomPage);
    again.Server().SetData(localgame::Endpoint::User, "user/eventstatus", "{}");
    again.Open("MyPageScene");
    EXPECT_EQ(again.RoomAsSeen(), room);
    again.Picture("avatar-home");
    again.Open("BlankScene");

    // Other players get the picture that she has sent.
    auto& face =
        *again.Show("PlayerThumbnail { size: 360 360  thumbnailType: large }").Get<PlayerThumbnail>();
    RoutineHandle loading = face.Show(again.Server().GetPlayer().friend_search_code);
    again.Until([&] { return !loading.IsRunning(); });
    again.Picture("avatar-thumbnail");
    Pixels sent = DecodePicture(Crypt::FromBase64(again.Wardrobe().thumbnail_image).Get()).pixels;
    // Shown at 360 by 360, the picture is drawn pixel for pixel. It is centred at 375, 667, so its
    // corner lies at 195, 487, and its point 100, 200 is the screen's 295, 687. Red, green and
    // blue may each differ by 2.
    ASSERT_EQ(sent.width, 360);
    Pixels shown = again.Screen();
    for (int channel = 0; channel < 3; ++channel)
        EXPECT_NEAR(shown.At(375 - 180 + 100, 667 - 180 + 200)[channel], sent.At(100, 200)[channel], 2);
}

TEST(AvatarJourney, LoadsAnOutfitWithoutAPartnerMakesItsPictureAndDeletesIt) {
    Dressing she("BlankScene", RegularWho([](Visit& visit) {
                     localgame::SavedOutfit alone{77, "1000", {}};
                     // Takes a copy, so marking it as equipped concerns the outfit only; her own
                     // items keep their flags.
                     for (OwnedAvatar item : visit.player.avatars) {
                         item.equip_flg = true;
                         if (item.avatar_item_cd == "m_body_0001" || item.avatar_item_cd == "m_top_0002")
                             alone.equip_avatar_list.push_back(item);
                     }
                     visit.player.Part<localgame::Wardrobe>().outfits = {alone};
                 }));
    // The top scene draws the pictures that saved outfits lack on this device, so it has to be
    // seen while it opens. That must not disturb the room on show, as the count of 7 proves.
    she.PlaySeen();
    she.Open("AvatarTopScene");
    she.PlayUnseen();
    EXPECT_TRUE(AvatarRoomThumbnailCapture::Exists(77));
    EXPECT_EQ(she.Room().Placed().size(), 7u) << "her own room is as it was";

    // No outfit has the id 5, so opening the list of outfits must delete this file.
    WriteFileSafely(AvatarRoomThumbnailCapture::GetSavePath(5), "of an outfit that is gone");
    she.TapSeen("コーデ保存");
    EXPECT_FALSE(AvatarRoomThumbnailCapture::Exists(5));
    she.Taps({"_captureImage"});
    she.TapSeen("着がえる");
    she.Taps({"閉じる"});
    EXPECT_EQ(she.Scene(), "AvatarTopScene");
    // Only her own doll: the outfit holds neither a partner nor furniture.
    EXPECT_EQ(she.Room().Placed().size(), 1u);
    EXPECT_EQ(she.Wears("m_top"), "m_top_0002");
    EXPECT_TRUE(she.Owned("r_bg_rose_bedroom").equip_flg) << "the outfit has no background";
    EXPECT_FALSE(she.Find("_balloon")) << "nobody is there to speak";

    // The first 削除する asks and the second confirms. Both the record on the server and the picture
    // on the device must go.
    she.Taps({"コーデ保存", "_captureImage", "削除する", "削除する", "閉じる"});
    EXPECT_TRUE(she.Wardrobe().outfits.empty());
    EXPECT_FALSE(AvatarRoomThumbnailCapture::Exists(77));
}

TEST(AvatarJourney, SharesTheRoomAndHearsHerPartnerAfterEachSilence) {
    Dressing she("AvatarTopScene");
    she.TapSeen("シェア");
    EXPECT_EQ(AvatarRoomThumbnailCapture::LoadTexture(AvatarRoomThumbnailCapture::GetTempSavePath())->Size(),
              (Vector2{750, 1334}));
    EXPECT_TRUE(
        std::ranges::any_of(she.Phone().calls, [](auto& line) { return line.ends_with("outfit_temp.png"); }));
    KeepPicture("avatar-shared", engine::ReadFile(AvatarRoomThumbnailCapture::GetTempSavePath()).value());

    // Lets the first line begin and end, so that the waiting is measured from a silence. He is
    // still quiet after 12 and has to speak within 2 more.
    she.Until(Voice::IsPlaying);
    she.Until([] { return !Voice::IsPlaying(); });
    she.Wait(12);
    EXPECT_FALSE(Voice::IsPlaying());
    she.Until(Voice::IsPlaying, 2);
}

TEST(AvatarJourney, TheFooterThatAWholeViewHidesIsBackOnTheNextScreen) {
    Dressing she("AvatarTopScene");
    // The footer is hidden by its scale and not by being inactive, so the scale is what to ask
    // for.
    auto isFooterShown = [] { return UIManager::Instance().Footer()->GetNode().Scale().x == 1; };
    she.Taps({"全体表示"});
    EXPECT_FALSE(isFooterShown());
    // Leaves without switching the whole view off, so the change of scene has to bring the footer
    // back.
    she.Open("MinigameTopScene");  // as by a tap on a toast
    EXPECT_TRUE(isFooterShown());
}

TEST(AvatarJourney, DecodesOnePictureForAChangeAndAsksBeforeLosingIt) {
    Dressing she("MyAvatarClothesScene");
    EXPECT_FALSE(she.Works("_finishButton"));
    EXPECT_FALSE(she.Works("mav_02")) << "she has no set";
    she.Taps({"mav_04"});
    // Read only after the tab is open, so that the pictures its tiles needed are already counted.
    // Putting on one item may then decode just one more.
    int decoded = PackageFiles::Instance().DecodedCount();
    she.Taps({"m_hair_0002"});
    EXPECT_EQ(PackageFiles::Instance().DecodedCount(), decoded + 1);

    // Resetting is itself a change, so leaving still asks first; つづける stays in the scene. Only the
    // second やめる is confirmed, and nothing has been sent by then.
    she.Taps({"リセット", "やめる", "つづける"});
    EXPECT_EQ(she.Wears("m_hair_front"), "m_hair_0001");
    EXPECT_EQ(she.Wears("m_headwear"), "");
    she.Taps({"やめる", "_yes"});
    EXPECT_EQ(she.Scene(), "AvatarTopScene");
    EXPECT_EQ(she.Server().Count("avatar/save"), 0);
}

TEST(AvatarJourney, ChangesThePartnerWhoThenStandsInTheSamePlace) {
    Dressing she("PartnerAvatarClothesScene");
    she.Drag({375, 240}, {375, 460}, 15);
    she.Wait(1);
    she.Taps({"pav_09", "p_hand_0001"});
    // An item bound to another partner is explained and not put on.
    EXPECT_TRUE(she.Sees("ヨリンだけのアイテムです。\n彼をヨリンに変更すると\n身につけられます。"));
    she.Taps({"閉じる", "p_hair_0005", "もどる"});
    she.Drag({375, 440}, {375, 200}, 15);
    she.Wait(1);
    she.Taps({"彼を変更", "ヨリン"});
    EXPECT_FALSE(she.Works("シノン")) << "he has no doll";
    EXPECT_EQ(she.Wears("m_hair_front"), "p_hair_0002");
    auto faceOn = [&](const char* tile) {
        // Climbs from the text to its button and then down to the first picture in it, as the face
        // is not below the text itself.
        return she.Find(tile)->GetAbove<Button>()->GetNode().GetBelow<rosarium::Picture>()->GetSprite();
    };
    SpriteRef hisFace = faceOn("ヨリン");
    she.Taps({"もどる"});
    EXPECT_EQ(faceOn("彼を変更"), hisFace);
    she.Finish();
    EXPECT_EQ(she.Server().GetPlayer().avatar_chara_cd, "2");
    // What was put on the earlier partner is not saved along with the new one, who takes over only
    // the place.
    EXPECT_FALSE(she.Owned("p_hair_0005").equip_flg);
    EXPECT_EQ(she.Room().PartnerAvatar().GetNode().LocalPosition().Flat(), (Vector2{-110, 570}));
}

TEST(AvatarJourney, ANewcomersFirstPartnerIsSavedAtOnce) {
    Dressing she("PartnerAvatarClothesScene", {.player = "newcomer"});
    she.Taps({"_next"});
    // The buttons are told apart by position: index 2 is the third and stands for partner "3".
    she.Tap(*she.Find("_charaButtons")->Children()[2]);
    she.Taps({"_next"});
    // Read without Finish: choosing the first partner in the guide must reach the server at once.
    EXPECT_EQ(she.Server().GetPlayer().avatar_chara_cd, "3");
    EXPECT_EQ(she.Owned("p_body_0003").coordinate.x, -175);
    EXPECT_EQ(she.Wears("m_top"), "p_clothes_0003");
}

TEST(AvatarJourney, HeIsDressedOnceHeIsInvitedAndStaysSoWhenTheGuideInvitesHimAgain) {
    Dressing she("PartnerAvatarClothesScene", {.player = "newcomer"});
    she.Taps({"close"});
    // With nobody invited there is nothing to dress or to reset; both come alive once he is chosen
    // and dressed below.
    EXPECT_FALSE(she.Works("pav_00"));
    EXPECT_FALSE(she.Works("リセット"));
    she.Picture("avatar-nobody");
    she.Taps({"彼を変更", "ヨリン", "もどる", "pav_00", "p_clothes_0009"});
    EXPECT_TRUE(she.Works("リセット"));
    she.Finish();
    // Puts him away again and saves, so that the guide has a reason to ask once more. It then
    // invites the same partner, index 1, who must come back to x = -175 with the clothes he had.
    she.Taps({"close", "模様がえ", "close", "pav_01", "しまう"});
    she.Finish();

    she.Taps({"close", "彼の衣装", "_next"});
    she.Tap(*she.Find("_charaButtons")->Children()[1]);
    she.Taps({"_next"});
    EXPECT_TRUE(she.Owned("p_clothes_0009").equip_flg);
    EXPECT_EQ(she.Owned("p_body_0002").coordinate.x, -175);
}

TEST(AvatarJourney, MovesDollsSendsHimAwayAndPlacesNoMoreThanFifty) {
    Dressing she(
        "RoomAvatarClothesScene", RegularWho([](Visit& visit) {
            // Her room already holds 7, dolls included, so 42 candles make 49. The tea table is
            // the fiftieth and the chair is refused; with the table put away the count is 49
            // again.
            for (int i = 0; i < 42; ++i)
                visit.player.avatars.push_back(
                    {visit.player.NewId(), "r_books_candle", true, false, false, 0, {-300, 1200, 900}});
        }));
    she.Taps({"rav_03", "r_table_tea", "ここに置く", "rav_03", "r_chair_garden"});
    EXPECT_TRUE(she.Sees("もう置けません"));
    she.Taps({"閉じる", "r_table_tea", "しまう"});
    EXPECT_TRUE(she.Sees("49/50"));

    she.Taps({"全体表示"});
    she.Drag({460, 550}, {560, 500});
    // A held doll can be moved, but not mirrored or put away with these buttons as furniture can.
    // The drag by +100 and -50 ends at 560 - 375 = 185 and 500.
    EXPECT_FALSE(she.Works("反転"));
    EXPECT_FALSE(she.Works("しまう"));
    EXPECT_EQ(she.Room().MyAvatar().GetNode().LocalPosition().Flat(), (Vector2{185, 500}));
    she.Tap(Vector2{175, 700});
    she.Taps({"ここに置く", "もどる", "pav_01", "しまう", "リセット"});
    she.Finish();
    EXPECT_EQ(she.Owned("m_body_0001").coordinate.x, -200);
    // Being put away is saved as a place far outside the room, and the reset doesn't call him
    // back.
    EXPECT_EQ(she.Owned("p_body_0001").coordinate.x, 10000);
    EXPECT_FALSE(she.Owned("r_sofa_velvet").equip_flg);

    she.Taps({"彼の衣装", "pav_00", "p_hand_0004"});
    she.Finish();
    EXPECT_EQ(she.Owned("p_body_0001").coordinate.x, -175) << "whoever is dressed comes back";
}

TEST(AvatarJourney, MarksAFavouriteAndEnlargesAFullCloset) {
    Dressing she("AvatarClosetScene", RegularWho(FillCloset));
    she.Picture("avatar-closet");
    // Only the first request fails. The mark must stay off after it, and the button must still
    // work for the second try.
    she.Server().Disturb("avatar/favorite/add", {.status = "1007", .times = 1});
    she.Taps({"m_head_0002", "_favorite"});
    EXPECT_EQ(she.Server().Count("avatar/favorite/add"), 1);
    EXPECT_FALSE(she.Find("_favoriteOn"));
    she.Taps({"_favorite"});
    she.Picture("avatar-detail");
    she.Taps({"閉じる"});
    EXPECT_TRUE(she.Owned("m_head_0002").favorite_flg);
    // The tile behind the closed detail view shows the new mark as well, without the scene being
    // opened again.
    EXPECT_TRUE(she.Find("m_head_0002")->Find("_favoriteImage")->IsActive());

    she.Taps({"すべて", "ヘア", "_select"});
    EXPECT_FALSE(she.Find("m_head_0002"));
    she.Taps({"42 / 42"});
    she.Picture("avatar-enlarge");
    // One purchase adds 10 places, from 42 to 52, and the count of items stays.
    she.Taps({"_yes", "_stay"});
    EXPECT_TRUE(she.Sees("42 / 52"));
}

TEST(AvatarJourney, AmongEqualsANewOrderKeepsTheOneBefore) {
    Dressing she("AvatarClosetScene", RegularWho([](Visit& visit) {
                     int64_t time = 0;
                     // Gives each item a time of its own, so that among items of equal charm
                     // newest first is one definite order.
                     for (OwnedAvatar& item : visit.player.avatars) item.created_at = ++time;
                 }));
    she.Taps({"_sortButton", "魅力が高い順", "_select"});
    const Rows& shown = she.game.SceneRoot().GetBelow<PagedCollection>()->Shown();
    int equals = 0;
    for (int i = 1; i < shown.Count(); ++i) {
        const UserAvatarItem &before = **shown.Get<AvatarItemRef>(i - 1),
                             &item = **shown.Get<AvatarItemRef>(i);
        ASSERT_GE(before.Master().charm_value, item.Master().charm_value);
        // Between different charms the times may stand in either order; only neighbours of equal
        // charm are compared by time.
        if (before.Master().charm_value > item.Master().charm_value) continue;
        EXPECT_GT(before.CreatedAt, item.CreatedAt) << "the newest came first";
        ++equals;
    }
    // Without a pair of equals the loop would have proved nothing.
    EXPECT_GT(equals, 0);
}

TEST(AvatarJourney, SellsFromSeveralTabsButNothingThatIsWorn) {
    // Larger than 32 bits hold, so both display and server must carry the full amount. Being
    // constexpr, it can be read in the lambda without a capture.
    constexpr int64_t gold = 5'000'000'001;
    Dressing she("AvatarSellScene", RegularWho([](Visit& visit) { visit.player.wallet.gold = gold; }));
    // The first item is chosen and released again, and the worn dress can't be chosen, so nothing
    // is selected and the panel stays away.
    she.Taps({"m_head_0002", "解除", "m_dress_0003"});
    EXPECT_FALSE(she.Find("_sellInfoPanel"));
    // The choice survives the change of tab: both items are sold together, for 90. That leaves 42
    // - 2 = 40 items.
    she.Taps({"m_neck_0001", "お部屋", "r_friend_rabbit"});
    she.Picture("avatar-sell");
    she.Taps({"売却"});
    EXPECT_TRUE(she.Sees("5,000,000,091"));
    she.Picture("avatar-sell-confirm");
    she.Taps({"売却する", "_stay"});
    EXPECT_EQ(she.Server().GetPlayer().wallet.gold, gold + 90);
    EXPECT_FALSE(she.Find("r_friend_rabbit"));
    EXPECT_EQ(she.Owned("m_neck_0001").user_item_id, 0);
    EXPECT_TRUE(she.Sees("40 / 50"));
}

TEST(AvatarJourney, BuysRoomAlongWithAnItemAndIsToldWhatSheLacks) {
    Dressing she("PartnerAvatarShopScene", RegularWho([](Visit& visit) {
                     FillCloset(visit);
                     // Leaves exactly 120 gems: enough for the cloak at 40 or the closet at 100,
                     // but not for the 140 that both cost.
                     visit.Spend({"gem", visit.Holds("gem") - 120});
                 }));
    she.Taps({"pav_05", "_sortButton", "_filterToggle"});
    she.Picture("avatar-shop-sort");
    she.Taps({"_select"});
    EXPECT_FALSE(she.Find("p_outer_0002")) << "only gems buy it";
    she.Taps({"p_outer_0001", "_finishButton"});
    she.Picture("avatar-buy");
    she.Taps({"_pointButton"});
    EXPECT_TRUE(she.Sees("ジェムが足りません")) << "40 for the cloak, 100 for the closet";
    she.Picture("avatar-lack");
    // The lack is noticed before anything is sent.
    EXPECT_EQ(she.Server().Count("shop/buyitem"), 0);

    she.Taps({"_no", "_goldButton", "閉じる"});
    // One request buys both, the closet by its flag. The 42 items become 43 and the limit of 42
    // becomes 52.
    EXPECT_EQ(she.LastAsked("shop/buyitem").Text(),
              R"({"shop_item_cd":"shop_p_outer_0001","buy_count":1,"buy_type":2,"buy_closet_flg":1})");
    EXPECT_TRUE(she.Sees("43 / 52"));
    EXPECT_FALSE(she.Works("_finishButton"));
    // The bought cloak is taken off the doll again, so there is nothing left to buy and the button
    // is off.
    EXPECT_EQ(she.Wears("m_outer"), "");
}

TEST(AvatarJourney, AShopWithoutAClosetOnSaleSaysSoAndStaysUsable) {
    Dressing she("MyAvatarShopScene", {.prepare = [](localgame::Server& server) {
                     // The shop's list is empty, so neither the capacity button nor the purchase
                     // can offer a price; both must end in a dialog that closes.
                     server.SetData(localgame::Endpoint::Master, "shop/item", "[]");
                 }});
    she.Taps({"_capacity", "mav_05", "m_dress_0002", "_finishButton"});
    EXPECT_FALSE(she.Find("_pointButton"));
    she.Taps({"閉じる", "m_dress_0004"});
    EXPECT_EQ(she.Wears("m_top"), "m_dress_0004");
}

TEST(AvatarJourney, AFailedPurchaseLeavesTheShopUsableAndAGoodOneReloadsItOnce) {
    Dressing she("MyAvatarShopScene");
    // The refused purchase must leave no item behind, and after the dialogs are closed another
    // dress can be tried on.
    she.Server().Disturb("shop/buyitem", {.status = "1412", .times = 1});
    she.Taps({"mav_05", "m_dress_0002", "_finishButton", "_pointButton", "_no", "close", "m_dress_0004"});
    EXPECT_EQ(she.Wears("m_top"), "m_dress_0004");
    EXPECT_EQ(she.Owned("m_dress_0002").user_item_id, 0);

    for (const char* capacity : {"42 / 60", "42 / 70"}) {
        // Clears the count for each round, so the 1 below means one reload for this purchase and
        // not for both.
        she.Server().ForgetRequests();
        she.Taps({"_capacity", "_yes", "_stay"});
        EXPECT_TRUE(she.Sees(capacity));
        EXPECT_EQ(she.Server().Count("avatar/list"), 1);
    }
}

TEST(AvatarJourney, ABoughtSlotTakesASeventhOutfitOntoASecondPage) {
    Dressing she(
        "AvatarLoadScene", RegularWho([](Visit& visit) {
            // Six outfits in six slots: saving is off until a slot is bought. A page shows six, so
            // the seventh opens page two.
            visit.player.room_coordinate_max = 6;
            for (int i = 0; i < 6; ++i)
                visit.player.Part<localgame::Wardrobe>().outfits.push_back({visit.player.NewId(), "1"});
        }));
    EXPECT_FALSE(she.Works("_saveButton"));
    she.Taps({"_capacity", "_yes", "_stay", "_saveButton", "保存する", "閉じる", "right"});
    EXPECT_TRUE(she.Sees("7 / 7") && she.Sees("2 / 2"));

    // Remembered before the deletion. It is alone on page two, so the picture tapped there must be
    // this outfit's and not the first of page one. Afterwards the empty page disappears.
    int64_t seventh = she.Wardrobe().outfits.back().user_avatar_outfit_id;
    she.Taps({"_captureImage", "削除する", "削除する", "閉じる"});
    EXPECT_EQ(she.LastAsked("outfit/delete").GetAsLong("user_avatar_outfit_id", 0), seventh);
    EXPECT_TRUE(she.Sees("1 / 1"));
}

TEST(AvatarJourney, SheStaysOnTheSecondPageWhileDressingAndLeavesItWithANewOrder) {
    Dressing she("MyAvatarClothesScene", RegularWho([](Visit& visit) {
                     // Enough copies for a second page, from which the next taps choose.
                     for (int i = 0; i < 32; ++i) visit.Grant(localgame::Reward{"avatar", "m_hair_0004"});
                 }));
    she.Taps({"mav_04", "right", "m_hair_0002"});
    EXPECT_EQ(she.Wears("m_hair_front"), "m_hair_0002");
    EXPECT_TRUE(she.Sees("2 / 2"));
    she.Taps({"_sortButton", "古い順", "_select"});
    EXPECT_TRUE(she.Sees("1 / 2"));
}

// Describes one purchase for the Spends suite: the taps lead up to the dialog, the button pays,
// and the balance names what the suite has to watch.
Spending Bought(std::string name, std::string scene, std::vector<std::string> taps, std::string button,
                std::string balance, JourneySetup setup = {}) {
    return {.name = name,
            .setup = setup,
            .scene = scene,
            .taps = taps,
            .button = button,
            .action = "shop/buyitem",
            .balance = balance};
}

// Collects the moving items of all other players in a set, so repeated ones count once. An
// animation flag missing from the generated rooms, or one too many, breaks the equality.
TEST(OthersRooms, MoveAsHersDoes) {
    std::set<std::string> moving;
    localgame::Server().Change([&](Visit& visit) {
        for (const localgame::Profile& other : visit.others)
            for (const OwnedAvatar& item : AvatarsOf(other, visit.looks, visit.masters))
                if (item.animation_flg) moving.insert(item.avatar_item_cd);
    });
    EXPECT_EQ(moving, (std::set<std::string>{"m_hand_0002", "r_mobile_stars"}));
}

// Runs the suite over each way to pay in these scenes: gems, gold with a closet added, capacity
// bought in three places, and the sale. The sale names no balance; it is checked by opening the
// scene again, where 42 items less the one sold leave 41.
INSTANTIATE_TEST_SUITE_P(
    Avatars, Spends,
    testing::Values(Bought("DressForGems", "MyAvatarShopScene", {"mav_05", "m_dress_0002", "_finishButton"},
                           "_pointButton", "gem"),
                    Bought("CloakForGoldWithACloset", "PartnerAvatarShopScene",
                           {"pav_05", "p_outer_0001", "_finishButton"}, "_goldButton", "gold",
                           RegularWho(FillCloset)),
                    Bought("ClosetInTheShop", "MyAvatarShopScene", {"_capacity"}, "_yes", "gem"),
                    Bought("Closet", "AvatarClosetScene", {"_capacity"}, "_yes", "room_avatar_max"),
                    Bought("OutfitSlot", "AvatarLoadScene", {"_capacity"}, "_yes", "room_coordinate_max"),
                    Spending{.name = "Sale",
                             .scene = "AvatarSellScene",
                             .taps = {"m_neck_0001", "売却"},
                             .button = "_yes",
                             .action = "avatar/delete",
                             .afterKill =
                                 [](Customer& she) {
                                     she.Open("AvatarSellScene");
                                     EXPECT_FALSE(she.Find("m_neck_0001"));
                                     EXPECT_TRUE(she.Sees("41 / 50"));
                                 }}),
    Spending::NameOf);

}  // namespace
}  // namespace rosarium
