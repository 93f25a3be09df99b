#include <gtest/gtest.h>

#include <fstream>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "entry/TeamOfServiceModal.h"
#include "tests/journeys/Journey.h"
#include "ui/OpenScene.h"
#include "ui/Screen.h"
#include "ui/shell/FooterController.h"

using namespace rosarium;

namespace {

// What a test wants of the scene below, and what happened there.
struct Rehearsal {
    std::function<void(ScreenPlan&)> plan = [](auto&) {};
    std::function<void(const Replies&)> build = [](auto&) {};
    std::function<void()> open = [] {};
    int64_t presents = -1;
    bool begun = false;
    bool opened = false;
    bool hadPicture = false;
};

class RehearsalScreen : public Screen {
  public:
    static void Describe(Description& d) { d.Part("_face", &RehearsalScreen::_face); }

  protected:
    ScreenPlan Plan() override {
        ScreenPlan plan = ScreenPlan()
                              .Packages(PackageTextureChara)
                              .User("present/list")
                              .Header("とても長いあいだ閉ざされていた薔薇の庭の物語", Back::To("ShopScene"))
                              .Footer();
        GetGame().Keep<Rehearsal>().plan(plan);
        GetGame().Keep<Rehearsal>().begun = true;
        return plan;
    }
    void Build(const Replies& replies) override {
        Rehearsal& rehearsal = GetGame().Keep<Rehearsal>();
        rehearsal.presents = replies["present/list"].GetAsInt("count", -1);
        _face->Show(PackageTextureChara, "1/thumbnail/common.png");
        rehearsal.build(replies);
    }
    void Opened() override {
        GetGame().Keep<Rehearsal>().opened = true;
        GetGame().Keep<Rehearsal>().hadPicture = _face->GetSprite() != nullptr;
        GetGame().Keep<Rehearsal>().open();
    }

  private:
    Ref<Picture> _face;
};
REGISTER_COMPONENT(RehearsalScreen);

struct ScreenTest : testing::Test {
    Journey journey;
    TemporaryFolder folder;
    Rehearsal& rehearsal = journey.game.Keep<Rehearsal>();

    ScreenTest() {
        journey.PlayUnseen();
        UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);  // the title needs no web page then
        journey.Idle();
        std::ofstream(folder.Path() / "ShopRehearsalScene.ui")
            << "RehearsalScreen { Picture { id: _face  size: 200 200 } }";
        journey.layouts.AddFolder(folder.Path());
        journey.Server().SetData("present/list", R"({"count": 3})");
    }
    void Open() {
        OpenScene("ShopRehearsalScene");
        journey.Until([&] { return rehearsal.begun; });
    }
    bool IsCurtainOpen() { return !journey.game.LastingRoot().Find("_curtain")->IsActiveInTree(); }
    void OpensCurtain() {
        journey.Until([&] { return IsCurtainOpen(); });
        journey.Frame();
        EXPECT_TRUE(journey.input.IsOn());
    }
};

TEST_F(ScreenTest, StartsByItsPlan) {
    Open();
    OpensCurtain();
    EXPECT_EQ(rehearsal.presents, 3);
    EXPECT_TRUE(rehearsal.opened);
    EXPECT_TRUE(rehearsal.hadPicture) << "nothing pops up after the curtain";
    for (FooterButton* button : journey.game.LastingRoot().GetAllBelow<FooterButton>()) {
        bool isShop = button->GetNode().GetBelow<Label>()->Text() == "ショップ";
        EXPECT_EQ(button->GetNode().Find("open")->IsActive(), isShop) << "where the player is";
    }
    journey.Picture("screen");

    Label& title = *journey.Find("_mainName")->Get<Label>();
    EXPECT_EQ(title.Layout().Lines().size(), 1);
    EXPECT_LT(title.Layout().Size().x, title.GetNode().Size().x + 1);

    journey.Tap("_backButton");
    journey.Until([] {
        auto last = AppSceneManager::Instance().GetLastSceneHistory();
        return last && last->sceneName == "ShopScene";
    });
}

TEST_F(ScreenTest, ARefusalThatItAnswersLeavesAWayBack) {
    rehearsal.plan = [](ScreenPlan& plan) { plan.OnStatus("1412", [](auto&) {}); };
    journey.Server().Disturb("present/list", {.status = "1412", .times = 1});
    Open();
    OpensCurtain();
    EXPECT_FALSE(rehearsal.opened);
    EXPECT_TRUE(journey.Sees("薔薇の庭の物語"));
}

TEST_F(ScreenTest, ARefusalCanLeadToAnotherScene) {
    rehearsal.plan = [](ScreenPlan& plan) { plan.OnStatus("1412", [](auto&) { OpenScene("ShopScene"); }); };
    journey.Server().Disturb("present/list", {.status = "1412", .times = 1});
    Open();
    journey.Until([&] { return journey.Scene() != "ShopRehearsalScene"; });
    EXPECT_FALSE(IsCurtainOpen()) << "half a screen was to be seen";
    OpensCurtain();
}

TEST_F(ScreenTest, OnceOpenItCanOpenTheNext) {
    rehearsal.open = [] { OpenScene("ShopScene"); };
    bool isSeen = false;
    journey.game.Keep<Scenes>().onUnloaded.Subscribe(journey.game.LastingRoot(),
                                                     [&](auto&) { isSeen = IsCurtainOpen(); });
    Open();
    journey.ReachScene("ComingScene");
    EXPECT_FALSE(isSeen) << "the change was to be seen";
    OpensCurtain();
}

TEST_F(ScreenTest, ANoticeLeadsOnFromAnyOther) {
    journey.Server().Disturb("present/list", {.status = "1412", .times = 1});
    Open();
    journey.Until([&] { return journey.Sees("うまく通信できませんでした"); });
    journey.Wait(1);
    EXPECT_FALSE(IsCurtainOpen());
    journey.TakeErrors();
    journey.Tap("タイトルへ");
    journey.ReachScene("TitleScene");
    OpensCurtain();
}

TEST_F(ScreenTest, OpensWhateverTheMastersSay) {
    rehearsal.build = [](auto&) { throw std::runtime_error("no such item"); };
    Open();
    OpensCurtain();
    EXPECT_FALSE(rehearsal.opened);
    EXPECT_EQ(journey.TakeErrors().size(), 1);
}

}  // namespace
