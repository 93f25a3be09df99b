/*
 * Builds a small shop scene and plays a purchase in it from the tap on a gift to the message at
 * the end. Plan names the request, Build fills the list from its reply, and choosing a row starts
 * Buy, which asks, sends and, after a purchase, reloads, so that Build runs again. The fixture
 * writes both layouts to a temporary folder and stops with the question open; each test then
 * confirms it under another reply of the server.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "assets/packages/Packages.h"
#include "core/net/Statuses.h"
#include "foundations/LanguageManager.h"
#include "tests/journeys/Journey.h"
#include "ui/Screen.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/List.h"

// The least screen with a list, a dialog and a request that spends: what Ask, Send and Reload do together.
namespace rosarium::gifts {
namespace {

struct Gift {
    std::string code;
    std::string name;
    // Both fields have to be in the reply.
    void Read(Fields& fields) { fields.Required(NAMED(code, name)); }  // out of the server's reply
};

class GiftRow : public ListViewCell<Gift> {
  public:
    // Names the member so that the layout's node with the id _name is put into it.
    static void Describe(Description& d) { d.Has(MEMBERS(GiftRow, _name)); }
    void UpdateContent(const Gift& gift) override { _name->SetText(gift.name); }

  private:
    Ref<Label> _name;
};
REGISTER_COMPONENT(GiftRow);

class GiftShopScene : public Screen {
  public:
    // Buy is listed beside _list because the layout refers to it in on.choose.
    static void Describe(Description& d) { d.Has(MEMBERS(GiftShopScene, _list, Buy)); }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan().Packages(PackageTextureChara).User("gift/list").Header("贈りもの").Footer();
    }

    void Build(const Replies& replies) override {
        // The name has to match the one in Plan. Reload comes through here again and replaces the
        // gifts, in the same order as the rows, so a row's index fits _gifts.
        _gifts = replies.List<Gift>("gift/list");
        _list->Show(_gifts);
    }

    Routine<> Buy(int index) {
        // A copy, since Reload replaces _gifts while this routine waits, and the name is still
        // needed for the last message.
        Gift gift = _gifts.at(index);
        int answer = co_await Ask<ConfirmDialog>({.title = gift.name, .message = "購入しますか？"});
        // No and a dismissal both end here, before anything is sent.
        if (answer != ConfirmDialog::Yes) co_return;

        // Too few gems is declared as expected: it comes back as a false reply and is told below.
        // Other failures get the general notice, and neither message of this routine follows.
        Replies bought =
            co_await Send(User("gift/buy", {{"code", gift.code}}), Expect(Statuses::NotGemQuantityError));
        // Before the message, so that the list behind it no longer offers what was sold.
        if (bought) co_await Reload();
        co_await Ask<MessageDialog>(
            {.title = gift.name, .message = bought ? "購入しました" : "ジェムが足りません"});
    }

    std::vector<Gift> _gifts;
    Ref<List> _list;
};
REGISTER_COMPONENT(GiftShopScene);

constexpr const char* sceneLayout = R"(
GiftShopScene {
    Fill { stretch: 0  color: background }
    List { id: _list  stretch: 24 150 24 190  row: GiftRow  empty.text: "売り切れです"  on.choose: Buy }
}
)";
constexpr const char* rowLayout = R"(
Image { sprite: ZOR_common_list_row  size: 700 120
    + GiftRow { }
    + Button { }
    Label { id: _name  stretch: 40 0  style: rowTitle  valign: middle }
}
)";

struct GiftShop : testing::Test {
    Journey journey;
    TemporaryFolder folder;

    GiftShop() {
        journey.PlayUnseen();
        journey.Idle();
        std::ofstream(folder.Path() / "GiftShopScene.ui") << sceneLayout;
        std::ofstream(folder.Path() / "GiftRow.ui") << rowLayout;
        journey.layouts.AddFolder(folder.Path());
        journey.Server().SetData("gift/list", R"([{"code": "rose", "name": "薔薇の花束"}])");
        journey.Server().SetData("gift/buy", "{}");
        OpenScene("GiftShopScene");
        TapWhenSeen("薔薇の花束");
        // Emptied only after the first list is on the screen, so the text for an empty list can
        // only come from a reload.
        journey.Server().SetData("gift/list", "[]");
    }
    void TapWhenSeen(const std::string& text) {
        journey.Until([&] { return journey.Sees(text) && journey.input.IsOn(); });
        // A dialog ignores taps that come too soon after it opens, so being in sight is not
        // enough.
        journey.Wait(1);
        journey.Tap(text);
    }
};

TEST_F(GiftShop, SellsAndShowsWhatIsLeft) {
    TapWhenSeen(Localize("OK2"));
    // Counts frames in a row in which taps are let through with neither question nor message in
    // sight; 購入しま begins both texts. One such frame is tolerated, a second one fails.
    int openFrames = 0;
    // Asked after every frame, also after those in which she only waits for the server.
    journey.isBusy = [&, isBusy = journey.isBusy] {
        bool isOpen = journey.input.IsOn() && !journey.Sees("購入しま");
        openFrames = isOpen ? openFrames + 1 : 0;
        EXPECT_LT(openFrames, 2) << "time enough for a second tap";
        // The earlier function, copied into the closure before it was replaced. Calling
        // journey.isBusy here would call this one again.
        return isBusy();
    };
    journey.Until([&] { return journey.Sees("購入しました"); });
    EXPECT_TRUE(journey.input.IsOn());
    EXPECT_TRUE(journey.Sees("売り切れです"));
}

TEST_F(GiftShop, TellsAnExpectedRefusalItself) {
    journey.Server().Disturb("gift/buy", {.status = Statuses::NotGemQuantityError, .times = 1});
    TapWhenSeen(Localize("OK2"));
    journey.Until([&] { return journey.Sees("ジェムが足りません"); });
    EXPECT_TRUE(journey.input.IsOn());
    // Nothing may hold the input for itself, as a notice would.
    EXPECT_FALSE(journey.input.Only()) << "no notice";
}

TEST_F(GiftShop, LeavesAnyOtherToTheNotice) {
    journey.Server().Disturb("gift/buy", {.status = Statuses::SystemError, .times = 1});
    TapWhenSeen(Localize("OK2"));
    journey.Until([&] { return journey.Sees("うまく通信できませんでした"); });
    journey.Wait(1);
    journey.TakeErrors();
    // The routine must not go on to either of its own messages after the notice.
    EXPECT_FALSE(journey.Sees("ジェムが足りません") || journey.Sees("購入しました"));
    EXPECT_TRUE(journey.input.IsOn());
}

}  // namespace
}  // namespace rosarium::gifts
