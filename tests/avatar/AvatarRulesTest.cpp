/*
 * Checks the avatar rules that need no scene: sorting, depth numbering, the fallback background,
 * the choice of voice lines and the limits of dragging. The fixture sets a small master table, and
 * Read turns literal records into an inventory that refers to it by item code. The master must
 * therefore be set before Read is called, which the fixture's constructor ensures.
 */
#include <gtest/gtest.h>

#include "avatar/AvatarThumbnailSortService.h"
#include "avatar/OutfitList.h"
#include "avatar/TransformController.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarVoiceConfig.h"
#include "tests/Play.h"

namespace rosarium::avatar {
namespace {

struct AvatarRules : testing::Test {
    AvatarRules() {
        // The code "a" stands here twice; the first record counts, so its charm is 10 and not 99,
        // as the charm orders below show. Only an init_equip_flg of 1 makes a default item, which
        // "c" with its 2 is not.
        Masters::Set<AvatarMst>(Json::Parse(R"([
            {"avatar_item_cd": "a", "charm_value": 10, "shop_start": 3, "avatar_type": "rav", "item_category_cd": "rav_03"},
            {"avatar_item_cd": "b", "charm_value": 30, "shop_start": 1, "avatar_type": "rav", "item_category_cd": "rav_01"},
            {"avatar_item_cd": "c", "charm_value": 20, "shop_start": 2, "avatar_type": "mav", "item_category_cd": "mav_01", "init_equip_flg": 2},
            {"avatar_item_cd": "wall", "avatar_type": "rav", "item_category_cd": "rav_01", "init_equip_flg": 1},
            {"avatar_item_cd": "a", "charm_value": 99}])"));
    }
    static AvatarDataManager Read(const char* items) { return {Json::Parse(items), "1"}; }

    Play play;
};

TEST_F(AvatarRules, SortsStably) {
    auto data = Read(R"([{"user_item_id": 1, "avatar_item_cd": "c", "created_at": 5, "equip_flg": 2},
                         {"user_item_id": 2, "avatar_item_cd": "a", "created_at": 1, "favorite_flg": 1},
                         {"user_item_id": 3, "avatar_item_cd": "b", "created_at": 5, "equip_flg": 1},
                         {"user_item_id": 4, "avatar_item_cd": "a", "created_at": 9000000000}])");
    using enum AvatarSort;
    // Each string lists the ids in the expected order. Equals keep their list order, as 1 and 3 do
    // under Newest, both created at 5. In the favourite and worn orders the rest stands newest
    // first: Worn gives 3, then 4, 1, 2. Item 1 isn't worn, since its flag is 2. The time
    // 9000000000 needs more than 32 bits.
    const std::pair<AvatarSort, const char*> orders[] = {
        {Newest, "4132"},       {Oldest, "2134"},      {MostCopies, "2413"}, {MostCharm, "3124"},
        {LeastCharm, "2413"},   {Favourites, "2413"},  {Worn, "3412"},       {NotWorn, "4123"},
        {NewestOnSale, "2413"}, {OldestOnSale, "3124"}};
    for (auto [sort, expected] : orders) {
        std::string ids;
        for (auto& item : AvatarThumbnailSortService::SortAvatarItem(data.TempAvatarList(), sort))
            ids += std::to_string(item->UserItemId);
        EXPECT_EQ(ids, expected) << int(sort);
    }
}

TEST_F(AvatarRules, NumbersDepthsWithoutTheBackgroundAndSendsWholeNumbers) {
    auto data = Read(R"([
        {"user_item_id": 1, "avatar_item_cd": "a", "equip_flg": 1, "coordinate": {"x": 12.9, "z": 70, "angle": -15.7, "reverse_flg": 1}},
        {"user_item_id": 2, "avatar_item_cd": "b", "equip_flg": 1},
        {"user_item_id": 3, "avatar_item_cd": "c", "equip_flg": 1, "coordinate": {"z": 70}},
        {"user_item_id": 4, "avatar_item_cd": "a", "equip_flg": 1, "coordinate": {"z": 30}},
        {"user_item_id": 5, "avatar_item_cd": "a"}])");
    EXPECT_EQ(data.GetPlacementNum(), 3);
    EXPECT_EQ(data.GetAvatarListByItemCategoryCd("mav_01").size(), 1u) << "only 1 makes a default item";
    // Renumbers in steps of 50 from the back: item 4 with z 30 gets 50, item 1 gets 100, and item
    // 3, equal to it at 70 but later in the list, gets 150. The background "b" stays at 0.
    data.SortAvatarByZ();
    Json sent = Json::Parse(AvatarApiLoadService::EquipAvatars(data.GetEquipAvatarList()).Text());
    // Fractions are cut towards zero, 12.9 to 12 and -15.7 to -15, and the missing y is sent as 0.
    // The text is compared whole, so the order of the keys counts too.
    EXPECT_EQ(sent[0].Text(),
              R"({"user_item_id":1,"coordinate":{"x":12,"y":0,"z":100,"angle":-15,"reverse_flg":1}})");
    std::vector<int> depths;
    for (const Json& entry : sent.Elements()) depths.push_back(entry["coordinate"].GetAsInt("z", -1));
    EXPECT_EQ(depths, (std::vector{100, 0, 150, 50}));
}

TEST_F(AvatarRules, ARoomWithoutABackgroundGetsTheDefaultOne) {
    auto isWall = [](const AvatarDataManager& room) {
        AvatarItemRef background = room.GetEquipBgAvatar();
        return background && background->AvatarItemCd == "wall";
    };
    EXPECT_TRUE(isWall(Read(R"([{"avatar_item_cd": "b"}, {"avatar_item_cd": "wall"}])")));
    auto own = Read(R"([{"avatar_item_cd": "wall"}, {"avatar_item_cd": "b", "equip_flg": 1}])");
    OutfitList::Outfit outfit{.equipAvatarDictList = Json::Parse(R"([{"avatar_item_cd": "c"}])")};
    // The outfit names no background, so its room falls back to the default wall and doesn't
    // borrow "b" from the current one. Room must leave its argument as it was, which the next line
    // checks.
    EXPECT_TRUE(isWall(outfit.Room(own)));
    EXPECT_FALSE(isWall(own));
}

TEST_F(AvatarRules, FindsHisLinesInTheirOwnSheet) {
    VoiceMaster voices(Json::Parse(R"({"1122": {"voice_cd": "1122", "chara_cd": "1"},
                                       "1124": {"voice_cd": "1124", "chara_cd": "1", "sheet": "VOICE_STORY"}})"));
    Option<Voice> line = AvatarVoiceConfig::Pick(voices, "1", "pav");
    ASSERT_TRUE(line);
    // The sheet is VOICE_AVATAR although the record itself names VOICE_STORY.
    EXPECT_EQ(line->SoundName(), "VOICE_AVATAR/1124");
    EXPECT_FALSE(AvatarVoiceConfig::Pick(voices, "1", "rav"));
    EXPECT_FALSE(AvatarVoiceConfig::Pick(voices, "2"));
}

TEST(AvatarDrag, LeavesAStripOfEverythingInTheRoom) {
    // In a room of 750 by 1334, with x from the middle and y from the bottom, 30 units stay
    // visible: 375 + 200 / 2 - 30 = 445 and -400 / 2 + 30 = -170. The 40 by 40 item keeps only its
    // half, 20, so its centre may reach the very edge.
    EXPECT_EQ(TransformController::ClampPosition({900, -900}, {200, 400}), (Vector2{445, -170}));
    EXPECT_EQ(TransformController::ClampPosition({-900, 2000}, {40, 40}), (Vector2{-375, 1334}));
}

}  // namespace
}  // namespace rosarium::avatar
