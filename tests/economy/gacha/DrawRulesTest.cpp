/*
 * Checks the gacha rules without opening a scene: what can pay for a draw, which texts and icons
 * tell of it, how the server's list is read and what a result leads to. The payment tests are
 * tables that set a gacha, the player's status and a kind of draw against the expected answer.
 * Medals pay before gems and limited medals before the others, but a discount draw and a purchased
 * ten want purchased gems.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "economy/gacha/DrawRules.h"
#include "economy/gacha/DrawTexts.h"
#include "economy/gacha/GachaResult.h"
#include "economy/gacha/SharingImageOrganizer.h"
#include "records/PresentMst.h"
#include "tests/Furnished.h"

namespace rosarium::gacha {
namespace {

using enum PlayCount;
using testing::ElementsAre;

// The prices are for one draw, for ten and for the discount draw.
const Gacha plain{.Code = "g", .Price = {100, 1000, 30}};
const Gacha ofEvent{.Code = "g", .EventFlg = true, .Price = {100, 1000, 30}};
const Gacha withFree{.Code = "g", .FreeFlg = true, .Price = {100, 1000, 30}};
// Limit and count are in single draws: 30 allow three tens, of which one is used.
const Gacha byTens{
    .Code = "g", .PurchasedTenFlg = true, .LimitCount = 30, .ExecCount = 10, .Price = {100, 1000, 30}};

struct DrawRules : testing::Test, Furnished {};

TEST_F(DrawRules, WhatIsAffordableAndWhenSheChooses) {
    // An entry of LimitedMedalList holds a gacha's code, its ordinary medals and its four-star
    // ones, so {"g", 0, 6} beside four lasting four-star medals makes ten. She is asked to choose
    // in the two rows where nothing but rare medals can pay in medals.
    const struct {
        const char* what;
        const Gacha& gacha;
        UserStatus status;
        PlayCount type;
        bool canPlay, chooses;
    } cases[] = {
        {"both kinds of gems together", plain, {.PointPurchased = 40, .PointFree = 60}, One, true, false},
        {"one gem short", plain, {.PointFree = 99}, One, false, false},
        {"a five-star medal alone", plain, {.MedalOver5 = 1}, One, true, true},
        {"which an event gacha never takes", ofEvent, {.MedalOver4 = 10, .MedalOver5 = 1}, One, false, false},
        {"nine and a limited one", ofEvent, {.Medal = 9, .LimitedMedalList = {{"g", 1}}}, Ten, true, false},
        {"another gacha's medal", plain, {.Medal = 9, .LimitedMedalList = {{"h", 1}}}, Ten, false, false},
        {"kinds are not added up", plain, {.Medal = 9, .MedalOver4 = 9, .MedalOver5 = 9}, Ten, false, false},
        {"ten four-star medals",
         plain,
         {.MedalOver4 = 4, .LimitedMedalList = {{"g", 0, 6}}},
         Ten,
         true,
         true},
        {"free", withFree, {.MedalOver4 = 1}, Discount, true, false},
        {"the discount wants purchased gems", plain, {.PointFree = 999, .Medal = 9}, Discount, false, false},
        {"so does a purchased ten",
         byTens,
         {.PointFree = 9999, .Medal = 10, .MedalOver5 = 10},
         Ten,
         false,
         false},
        {"and has them", byTens, {.PointPurchased = 1000, .MedalOver5 = 10}, Ten, true, false}};
    for (const auto& c : cases) {
        EXPECT_EQ(CanPlayGacha(c.gacha, c.status, c.type), c.canPlay) << c.what;
        EXPECT_EQ(IsOpenSelectOver4Modal(c.gacha, c.status, c.type), c.chooses) << c.what;
    }
    // 1000 - (10 + 50) = 940, while the discount counts purchased gems alone: 30 - 10 = 20.
    EXPECT_EQ(ShortMessage(plain, {.PointPurchased = 10, .PointFree = 50}, Ten), "ジェムが940個足りません。");
    EXPECT_EQ(ShortMessage(plain, {.PointPurchased = 10, .PointFree = 50}, Discount),
              "有償ジェムが20個足りません。");
}

TEST_F(DrawRules, TheConfirmationNamesWhatPays) {
    // The text is the means, the amount before and the amount after: 700 + 500 = 1200 gems, less
    // 1000, leave 200. For medals the limited part stands after the plus. A free draw has no
    // amounts, hence the two trailing spaces.
    const struct {
        const Gacha& gacha;
        UserStatus status;
        PlayCount type;
        const char* says;
    } cases[] = {{plain, {.PointPurchased = 700, .PointFree = 500, .Medal = 9}, Ten, "ジェム 1200 200"},
                 {plain, {.Medal = 9, .LimitedMedalList = {{"g", 1}}}, Ten, "メダル 9+1 0+0"},
                 {plain, {.Medal = 1200}, Ten, "メダル 1,200 1,190"},
                 {plain, {.Medal = 5, .LimitedMedalList = {{"g", 2}}}, One, "招待券 2 1"},
                 {ofEvent, {.Medal = 5, .LimitedMedalList = {{"g", 2, 3}}}, One, "★4の招待券 3 2"},
                 {plain, {.PointPurchased = 50, .PointFree = 500, .Medal = 5}, Discount, "有償ジェム 50 20"},
                 {byTens, {.PointPurchased = 1000, .Medal = 10}, Ten, "有償ジェム 1000 0"},
                 {withFree, {}, Discount, "無料  "}};
    for (const auto& c : cases) {
        Payment payment = PaymentOf(c.gacha, c.status, c.type);
        EXPECT_EQ(payment.useItem + " " + payment.before + " " + payment.after, c.says);
    }
    // The three limited ones go first, so one draw leaves 5+2. Ten takes all three and seven more,
    // 5 - 7 = -2: the text does not stop at zero, so whether the medals suffice must be settled
    // before.
    EXPECT_EQ(GetSubMedalNumText({5, 3}, 1, true), "5+2");
    EXPECT_EQ(GetSubMedalNumText({5, 3}, 10, true), "-2+0");
}

TEST_F(DrawRules, AButtonShowsTheMedalsThatItTakes) {
    using enum PlayButtonFace::Icon;
    // Nine medals do not pay for ten, so that button falls back to gems. A five-star medal beside
    // ordinary ones turns the icon to four stars, while a limited ordinary one goes before it.
    const struct {
        const Gacha& gacha;
        UserStatus status;
        PlayCount type;
        const char* cost;
        PlayButtonFace::Icon icon;
        bool isLimited;
    } cases[] = {
        {plain, {.Medal = 9}, Ten, "ジェム 1,000", Gem, false},
        {plain, {.Medal = 9}, One, "メダル 1", Medal, false},
        {plain, {.Medal = 9, .MedalOver5 = 1}, One, "メダル 1", MedalOver4, false},
        {plain, {.MedalOver5 = 1, .LimitedMedalList = {{"g", 1}}}, One, "メダル 1", Medal, true},
        {plain, {.MedalOver4 = 9, .LimitedMedalList = {{"g", 10, 1}}}, Ten, "メダル 10", MedalOver4, true},
        {ofEvent, {.MedalOver4 = 10, .LimitedMedalList = {{"g", 0, 1}}}, One, "ジェム 100", Gem, false},
        {byTens, {.Medal = 10}, Ten, "有償ジェム 1,000", Gem, false}};
    for (const auto& c : cases) {
        PlayButtonFace face = FaceOf(c.gacha, c.status, c.type);
        EXPECT_EQ(std::tie(face.cost, face.icon, face.isLimitedMedal), std::tie(c.cost, c.icon, c.isLimited));
    }
}

TEST_F(DrawRules, CountersTellWhatIsLeft) {
    using testing::HasSubstr;
    // 23 draws are 3 into a round of ten, so 7 are left; at 20 a new round begins and shows 10,
    // not 0.
    EXPECT_THAT(CounterText({.ExecCount = 23, .countRarity = {10, 5}}),
                HasSubstr("★5が確定　あと <color=#B23A63>7<"));
    EXPECT_THAT(CounterText({.ExecCount = 20, .countRarity = {10, 4}}),
                HasSubstr("★4以上が確定　あと <color=#B23A63>10<"));
    EXPECT_THAT(CounterText(byTens), HasSubstr("3回まで　あと <color=#B23A63>2<"));
    EXPECT_EQ(CounterText(plain), "");

    const Gacha both{.PurchasedTenFlg = true, .LimitCount = 30, .countRarity = {20, 5}};
    // The purchase limit takes the place of the rarity counter here, while RetryText names both.
    EXPECT_THAT(CounterText(both), testing::Not(HasSubstr("20回ごと")));
    EXPECT_THAT(RetryText(both), testing::AllOf(HasSubstr("20回ごと"), HasSubstr("3回まで")));
}

TEST_F(DrawRules, TheListIsReadForgivingly) {
    Json list = Json::Parse(
        R"({"medal": 2, "limited_medal": [{"gacha_cd": "over", "medal": 7}, {"gacha_cd": "g", "medal": 1}],
        "gacha_list": [{"gacha_cd": "g", "event_flg": 2, "start": 1000, "present_list": [
            {"present_cd": "c", "order_no": 3}, {"present_cd": "b", "order_no": 1}, {"present_cd": "a", "order_no": 1},
            {"present_cd": "b", "order_no": 9}]}]})");
    EXPECT_EQ(UserStatus::Of({}, list).AllMedals(MedalKind::Normal).limited, 1)
        << "those of an ended gacha count nowhere";

    Gacha gacha = list.GetAsArray<Gacha>("gacha_list").at(0);
    std::string order;
    for (const auto& present : gacha.Presents) order += present.Code;
    // b and a share order 1 and stay as they came; the second b is dropped.
    EXPECT_EQ(order, "bac");
    EXPECT_FALSE(gacha.EventFlg);
    // The start is 1000, and the mark lasts while fewer than 604800 have passed since.
    EXPECT_TRUE(gacha.IsNew(1000 + 604799));
    EXPECT_FALSE(gacha.IsNew(1000 + 604800));
}

TEST_F(DrawRules, ThePresentBoxOpensWhereMostHasGone) {
    Masters::Set<PresentMst>(Json::Parse(
        R"({"c": {"present_cd": "c", "type": "card"}, "a": {"present_cd": "a", "type": "avatar"}})"));
    // Counts what is given, not what was hit. Cards lead to tab 1, avatar things to 2 and the
    // rest, like i, which has no master, to 0. On a tie cards go before avatar things and these
    // before the rest: 4 to 4 opens 1, and 1 to 1 opens 2.
    for (auto [given, tab] : {std::pair{"ccccaaaaii", 1}, {"ccaaaaaiii", 2}, {"caiiiiiiii", 0}, {"ai", 2}}) {
        GachaResult result;
        for (char code : std::string_view(given))
            result.Presents.push_back({.HitPresentCode = "c", .GivePresentCode = {code}});
        EXPECT_EQ(result.PresentBoxTab(), tab) << given;
    }
}

TEST_F(DrawRules, OnlyRareCardsOfKnownCharactersHaveAVoice) {
    // The cue is the character's number followed by 148 for four stars or 149 for five.
    EXPECT_EQ(GachaVoiceList::CueOf("1", 4).GetOrElse(""), "1148");
    EXPECT_EQ(GachaVoiceList::CueOf("15", 5).GetOrElse(""), "15149");
    EXPECT_FALSE(GachaVoiceList::CueOf("1", 3));
    EXPECT_FALSE(GachaVoiceList::CueOf("16", 5));
}

TEST_F(DrawRules, TenSharedHitsStandStaggered) {
    using V = engine::Vector2;
    // One hit stands alone, then come three rows of three, 120 apart, with the middle one's y 50
    // less than its neighbours'.
    EXPECT_THAT(SharingImageOrganizer().GetPositions(true),
                ElementsAre(V{120, 430}, V{0, 360}, V{120, 310}, V{240, 360}, V{0, 240}, V{120, 190},
                            V{240, 240}, V{0, 120}, V{120, 70}, V{240, 120}));
}

}  // namespace
}  // namespace rosarium::gacha
