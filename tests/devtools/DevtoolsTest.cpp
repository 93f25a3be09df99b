/*
 * Walks through the debug scene by tapping labels and typing into fields, and checks what is then
 * on the screen. The fixture opens the scene anew for each test and puts the needed waits around
 * taps and typing. A tool that fails has to log an error and stay usable, so the tests take the
 * expected errors out of the journey and go on.
 */
#include <gmock/gmock.h>

#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "devtools/CharaTemplates.h"
#include "engine/input/TextField.h"
#include "story/view/CharacterImage2D.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Devtools : public testing::Test {
  protected:
    // The wait and Settle let a change of panel or scene finish before the next look at the
    // screen.
    void Tap(std::string_view what) {
        journey.Tap(what);
        journey.Wait(1.1);
        journey.Settle();
    }
    void Type(std::string_view field, const std::string& text) {
        journey.Tap(field);
        // Emptied first, so that the typed text replaces what the field held.
        journey.Find(field)->Get<TextField>()->SetText("");
        journey.input.Type(text);
        journey.input.Press(Key::Enter);
        journey.Frame(2);
    }

    Journey journey = Journey::At("DebugScene");
};

TEST_F(Devtools, OpenEveryPanelAndScene) {
    journey.Picture("debug-menu");
    for (const char* panel : {"アカウント", "ストーリー", "シナリオイベント", "サーバー", "リソース",
                              "保存データ", "回遊ページ", "キャラクター", "アニメカード", "アバター"}) {
        Tap(panel);
        EXPECT_TRUE(journey.Sees(panel));
        // The panel's label is on the menu as well, so it is the missing menu title that shows
        // that the panel has opened.
        EXPECT_FALSE(journey.Sees("デバッグメニュー")) << panel;
        Tap("メニュー");
    }
    for (const char* scene : {"イベントスタイル", "表情プレビュー", "ローディング", "アセットパック"}) {
        Tap(scene);
        EXPECT_NE(journey.Scene(), "DebugScene");
        journey.Picture("debug-" + journey.Scene());
        Tap("_backButton");
        EXPECT_EQ(journey.Scene(), "DebugScene");
    }
    Tap("チュートリアル見本");
    Tap("DebugRow");
    EXPECT_TRUE(journey.Find("_next")) << "she has seen it, and it shows all the same";
}

TEST_F(Devtools, PlayATicketAndLeaveItInEachWay) {
    Tap("ストーリー");
    Type("_inputField", "no_such_ticket");
    Tap("再生");
    EXPECT_THAT(journey.TakeErrors(), testing::Contains(HasSubstr("no_such_ticket")));
    EXPECT_TRUE(journey.Sees("このコードのチケットはありません"));

    Type("_inputField", "prologue_1");
    Type("_sceneNumber", "5");
    Tap("再生");
    EXPECT_TRUE(journey.Sees("prologue_1_005"));
    journey.Picture("debug-story");
    // Logged by hand in place of a failed download; the tool is to name just the last part of the
    // path, lost.jpg.
    LOG_ERROR("DirectoryBinder Error: 403: [url] not_packages/NotPackageTextureStoryBg/1/lost.jpg");
    journey.Frame();
    EXPECT_TRUE(journey.Find("lost.jpg は、存在しません。"));
    journey.TakeErrors();
    Tap("終了");

    // Not a number, so the ticket starts at its first scene.
    Type("_sceneNumber", "five");
    Tap("再生");
    EXPECT_TRUE(journey.Sees("prologue_1_001"));
    Tap("_menu");
    Tap("_exit");

    Type("_inputField", "sorei_digest");
    Tap("再生");
    journey.Until(
        [&] {
            // One tap for each check moves the story on until it ends and the exit button is gone.
            journey.Tap(Vector2{375, 900});
            return !journey.Find("終了");
        },
        300);
    EXPECT_TRUE(journey.Settle());

    // A number stands where the scenes belong: this ticket arrives but cannot be read, unlike the
    // missing one above.
    journey.Server().SetData(localgame::Endpoint::Master, "story/ticket", R"({"scenes": 7})");
    Type("_inputField", "broken");
    Tap("再生");
    EXPECT_THAT(journey.TakeErrors(), testing::Contains(HasSubstr("cannot be read")));
    EXPECT_TRUE(journey.Find("再生"));
}

TEST_F(Devtools, ShowThingsByTheirCode) {
    Tap("キャラクター");
    Type("_charaField", "2_yorin_court_front");
    Tap("選ぶ");
    Tap("smile");
    EXPECT_TRUE(journey.Find("2_yorin_court_front"));
    journey.Picture("debug-character");
    Tap("閉じる");

    const std::pair<const char*, const char*> things[] = {{"アニメカード", "sorei_5"},
                                                          {"アバター", "m_dress_0002"},
                                                          {"アバター", "p_clothes_0005"},
                                                          {"アバター", "r_bg_rose_bedroom"},
                                                          {"アバター", "r_sofa_velvet"}};
    for (auto [tool, code] : things) {
        Tap("メニュー");
        Tap(tool);
        Type("_nameField", code);
        Tap("表示");
        journey.Picture(std::string("debug-") + code);
        Tap("閉じる");
    }
}

TEST_F(Devtools, TintAPartnerWithoutLoadingHimAgain) {
    Tap("イベントスタイル");
    Type("_faceType01", "smile");
    journey.Wait(1);
    Ref<CharacterImage2D> partner = journey.game.SceneRoot().GetBelow<CharacterImage2D>();
    ASSERT_TRUE(partner);
    Type("_colorDodge", "#804020");
    // The reference turns false once its object is destroyed, so this proves that the tint went
    // onto the partner already loaded.
    EXPECT_TRUE(partner);
    journey.Picture("debug-tint");

    Type("_baseNo01", "1_sorei_court");
    EXPECT_FALSE(journey.game.SceneRoot().GetBelow<CharacterImage2D>());
}

TEST_F(Devtools, PlayUnderAnotherIdentity) {
    Tap("アカウント");
    std::string before = WWWClientConf::Instance().BodyHeader().Text();
    Type("_uuidField", "00000000-0000-4000-8000-000000000007");
    Tap("切り替える");
    EXPECT_NE(WWWClientConf::Instance().BodyHeader().Text(), before);
    EXPECT_EQ(UserConfig::PlayerName.Get(), "");
}

TEST(CharaTemplates, SkipOtherNamesAndTakeCategoriesAsTheyStand) {
    devtools::CharaTemplates templates(
        {"10_a_12_x", "9_b_12_x", "1_c_1._x", "3_d_2_x_y", "readme", "x_e_2_x", "4_f_2"});
    // Ordered by number: as text, 12 would come before 2, and in the next check 10_a before 9_b.
    // The dot in 1. is kept.
    EXPECT_THAT(templates.Categories(), ElementsAre("1.", "2", "12"));
    EXPECT_THAT(templates.Of("12"), ElementsAre("9_b_12_x", "10_a_12_x"));
    EXPECT_THAT(templates.Of("1."), ElementsAre("1_c_1._x"));
}

}  // namespace
