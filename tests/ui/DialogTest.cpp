/*
 * Plays dialogs the way a player meets them and checks what they answer, when they answer and
 * which taps they ignore. Asker puts the question from a routine and keeps the answer, so the test
 * can go on playing frames and see whether the question is still open. Other tests work on a Modal
 * directly and count its OnDismiss calls. Nearly everything here depends on time: the waits
 * between taps decide whether a tap counts, so they can't be shortened or merged freely.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "core/IUIManager.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "rewards/CommonBonusGetModal.h"
#include "tests/Furnished.h"
#include "tests/journeys/Journey.h"
#include "ui/dialogs/CharaPickerController.h"
#include "ui/dialogs/MessageDialog.h"

using namespace rosarium;

namespace {

// Asks, and keeps the answer.
class Asker : public Component {
  public:
    // Has to differ from every answer, dismissed included, or a check that a dialog is still open
    // would pass on an answered one.
    static constexpr int waiting = -2;

    template <class Dialog>
    void Ask(typename Dialog::Content content) {
        // Reset before the routine starts, so the answer to an earlier question can't be taken for
        // this one.
        answer = waiting;
        (void)StartRoutine(Wait<Dialog>(std::move(content)));
    }
    // The function lives as long as its routine.
    void Run(std::function<Routine<>()> work) {
        // The routine is started from the stored copy, because a coroutine lambda reads its
        // captures from the function object even after a co_await. A second Run replaces that
        // object, so it has to wait until the first routine is over.
        _work = std::move(work);
        (void)StartRoutine(_work());
    }
    int answer = waiting;

  private:
    std::function<Routine<>()> _work;

    template <class Dialog>
    Routine<> Wait(typename Dialog::Content content) {
        // Needs the namespace, as the member Ask hides the function of the same name.
        answer = co_await rosarium::Ask<Dialog>(std::move(content));
    }
};
REGISTER_COMPONENT(Asker);

// Seconds to wait until a dialog has faded in or out.
constexpr double faded = 0.4;

TEST(Dialog, GivesTheAnswerOnceItHasGone) {
    Furnished play;
    play.PlayUnseen();
    Asker& asker = *play.Show("Asker { }").Get<Asker>();
    // Dialogs hang below this canvas, so no children means that the dialog is really gone and not
    // just transparent.
    Node& dialogs = *ForemostCanvasController::Instance().Canvas;
    struct Case {
        const char* tap;
        int answer;
    };
    // The question gives no text for its second button, so the default いいえ is expected there.
    for (auto [tap, answer] : {Case{"いいえ", ConfirmDialog::No}, {"贈る", ConfirmDialog::Yes}}) {
        asker.Ask<ConfirmDialog>({.title = "贈りもの", .message = "花束を贈りますか？", .yes = "贈る"});
        play.Wait(faded);
        play.Tap(tap);
        EXPECT_EQ(asker.answer, Asker::waiting) << "the player sees it go first";
        // The other button, while it fades: too late.
        play.Tap(answer == ConfirmDialog::No ? "贈る" : "いいえ");
        play.Wait(faded);
        EXPECT_EQ(asker.answer, answer);
        EXPECT_TRUE(dialogs.Children().empty());
    }
    // It goes with its scene, and nobody waits for ever.
    asker.Ask<MessageDialog>({.title = "贈りもの", .message = "よろこんでいます。"});
    play.Frame();
    // Takes the dialog away without an answer. The routine that waits for it must still go on,
    // with dismissed.
    dialogs.DestroyChildren();
    play.Frame();
    EXPECT_EQ(asker.answer, dismissed);
}

// Whoever taps on in haste has not read what comes up under her finger, which may wander, and miss now and then.
TEST(Dialog, IsNotAnsweredByTheTapsThatOpenedIt) {
    Furnished play;
    play.PlayUnseen();
    // The whole page is a button that asks again. Once a dialog has gone, the next tap opens a new
    // one, and the taps after it land on that dialog.
    Node& page = play.Show("TapArea { stretch: 0  + Asker { }  + Button { } }");
    Asker& asker = *page.Get<Asker>();
    auto ask = [&] { asker.Ask<ConfirmDialog>({.message = "花束を贈りますか？", .yes = "贈る"}); };
    page.Get<Button>()->onClick.Subscribe(page, ask);
    ask();
    play.Wait(1);
    // Kept as a place, because the taps below go on while no dialog is there to be found.
    const Vector2 yes = play.WhereIs(*play.Find("_yes"));
    play.Tap("_yes");
    // Three ways to tap in haste: six times on one spot, wandering 22 units a tap, and swinging
    // between 40 and 64 units from the middle of the button.
    const std::vector<Vector2> still(6);
    const std::vector<Vector2> across{{-66, 0}, {-44, 0}, {-22, 0}, {0, 0}, {22, 0}, {44, 0}, {66, 0}};
    const std::vector<Vector2> overTheEdge{{0, -40}, {0, -64}, {0, -40}, {0, -64}, {0, -40}};
    for (const auto& way : {still, across, overTheEdge}) {
        for (double pause : {0.3, 0.5, 0.6}) {
            // Lets the last dialog fade away, so the first tap of the row reaches the page and
            // opens the next one.
            play.Wait(1);
            for (Vector2 step : way) {
                play.Tap(yes + step);
                play.Wait(pause);
                EXPECT_EQ(asker.answer, Asker::waiting) << "answered unread";
            }
            // Fills the pause up to 0.8 seconds since the last tap, whatever the pause was. After
            // that rest the same spot must answer.
            play.Wait(0.8 - pause);
            play.Tap(yes);
            play.Wait(faded);
            EXPECT_EQ(asker.answer, ConfirmDialog::Yes) << "her finger has rested";
        }
    }

    play.Wait(1);
    // A single tap opens the dialog. The tap 0.2 seconds later is too early and ignored; the next
    // one, 0.6 seconds after the opening, counts although only 0.4 seconds lie between the two.
    play.Tap(Vector2{20, 20});
    for (double pause : {0.2, 0.4}) {
        play.Wait(pause);
        EXPECT_EQ(asker.answer, Asker::waiting);
        play.Tap(yes);
    }
    play.Wait(faded);
    EXPECT_EQ(asker.answer, ConfirmDialog::Yes) << "one tap that came too soon begins no row";
}

TEST(Dialog, KeepsItsButtonInSightHoweverLongItsText) {
    Furnished play;
    play.PlayUnseen();
    Node& node =
        play.Show("Dialog { + Modal { }  Label { id: text  style: message }  PrimaryButton { id: yes } }");
    // First far more text than the screen can hold, then a short one in the same dialog, so the
    // panel must also find its way back to its normal place.
    for (int length : {2000, 20}) {
        node.Find("text")->Get<Label>()->SetText(std::string(length, 'W'));
        play.Frame();
        float place = play.WhereIs(*node.Find("yes")).y;
        EXPECT_TRUE(place > 0 && place < Play::phone.y) << place;
        EXPECT_EQ(node.Find("panel")->AnchoredPosition().y > 0, length > 20);
    }
}

TEST(Dialog, TheCloseButtonAndATapBesideItDismiss) {
    Furnished play;
    for (const char* tap : {"close", ModalUtil::BACK_GROUND_BUTTON}) {
        Node& node =
            play.Show("Dialog { active: false  close.active: true  + Modal { }  Label { text: \"手紙\" } }");
        Modal& modal = *node.Get<Modal>();
        int dismissals = 0;
        modal.OnDismiss.Subscribe(modal, [&] { ++dismissals; });
        modal.Show();
        play.Wait(faded);
        EXPECT_EQ(node.Get<Group>()->Alpha(), 1);
        // Compared as a string, since two char pointers would compare addresses and not text.
        if (tap == std::string("close")) {
            play.Tap(tap);
        } else {
            play.Tap(Vector2{20, 20});
        }
        // The tap has already begun the closing, so this call must not count as a second
        // dismissal.
        modal.Close();
        EXPECT_EQ(dismissals, 1);
        // Asked for again while it fades away, it stays.
        modal.Show();
        play.Wait(faded);
        EXPECT_TRUE(modal.IsShowing());
        // Closes for good: it counts as a dismissal too, which makes two, and the text is gone
        // after the fade.
        modal.CloseDestroy();
        play.Wait(faded);
        EXPECT_FALSE(play.Sees("手紙"));
        EXPECT_EQ(dismissals, 2);
    }
}

TEST(Dialog, TakesNoSecondTapThatWasMeantForWhatLayThereBefore) {
    Furnished play;
    play.PlayUnseen();
    auto make = [&] {
        return play.Show("Dialog { active: false  close.active: true  + Modal { } }").Get<Modal>();
    };
    // Both dialogs take a tap beside them as a dismissal, and the test taps the same spot
    // throughout, so the pauses alone decide which tap counts.
    Modal &price = *make(), &number = *make();
    constexpr Vector2 besideThem{20, 20};
    play.Tap(besideThem);
    price.Show();
    play.Wait(0.2);
    // Comes 0.2 seconds after the tap made before the dialog was shown, so it still belongs to
    // that one.
    play.Tap(besideThem);
    EXPECT_TRUE(price.IsShowing());

    number.Show();
    play.Wait(1);
    play.Tap(besideThem);
    play.Wait(0.2);
    EXPECT_FALSE(number.IsShowing());
    // The number dialog has just closed under this spot. The tap would hit the price behind it,
    // and must not close it; the one after a second's rest does.
    play.Tap(besideThem);
    play.Wait(1);
    EXPECT_TRUE(price.IsShowing());

    play.Tap(besideThem);
    play.Wait(1);
    EXPECT_FALSE(price.IsShowing());
}

TEST(Dialog, IsSeenBeforeItTakesATap) {
    Furnished play;
    play.PlayUnseen();
    constexpr Vector2 last{20, 20}, elsewhere{700, 20};
    // The place makes no difference when the last tap is a second old: both rounds must close
    // after the same time.
    for (Vector2 tap : {elsewhere, last}) {
        Ref<Modal> dialog =
            play.Show("Dialog { active: false  close.active: true  + Modal { } }").Get<Modal>();
        bool isClosing = false;
        dialog->OnDismiss.Subscribe(*dialog, [&] { isClosing = true; });
        play.Wait(1);
        play.Tap(last);
        play.Wait(1);
        dialog->Show();
        const double shown = play.game.Time().Now();
        play.Frame();
        while (!isClosing) play.Tap(tap);
        // Within four frames of 0.3 seconds, and by the next check not a moment earlier. Tapping
        // without a break doesn't put the closing off.
        EXPECT_NEAR(play.game.Time().Now() - shown, 0.3, 4 * Play::frameSeconds);
        EXPECT_GE(play.game.Time().Now() - shown, 0.3);
        play.Wait(faded);
    }
}

TEST(CharaPicker, AsksForAnEnabledCharacterOrAll) {
    Journey journey;
    journey.PlayUnseen();
    journey.Until([&] { return !journey.Scene().empty(); });
    // Nothing goes on behind the dialog.
    TemporaryFolder folder;
    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // before the scene is loaded.
    std::ofstream(folder.Path() / "QuietScene.ui") << "Fill { stretch: 0  color: blush }";
    journey.layouts.AddFolder(folder.Path());
    journey.game.Keep<Scenes>().Load("QuietScene");
    journey.ReachScene("QuietScene");
    // The scene is nothing but a coloured area, so the test itself opens the curtain and lets taps
    // through.
    UIManager::Instance().FadeIn([] { UIManager::Instance().InputOK(); });
    journey.Wait(1);
    Asker& asker = journey.game.LastingRoot().AddChild().Add<Asker>();
    auto ask = [&](CharaPickerController::Content content) {
        asker.Ask<CharaPickerController>(std::move(content));
        journey.Wait(faded);
    };
    // Codes start at 1 and cells at 0: code 4 is cell 3.
    auto tap = [&](int code) { journey.Tap(*journey.Find("_grid")->Get<List>()->CellAt(code - 1)); };

    // Starts on character 3. Code 2 is not on the list, so a tap on it changes nothing; code 4 is,
    // and its number becomes the answer.
    ask({.enabledCharaCds = {"1", "3", "4"}, .initSelectCharaCd = "3", .isEnableCommon = true});
    journey.Picture("chara-picker");
    EXPECT_TRUE(journey.Sees("ライゴ"));
    tap(2);
    EXPECT_TRUE(journey.Sees("ライゴ")) << "he is not to be had";
    tap(4);
    EXPECT_TRUE(journey.Sees("エイト"));
    journey.Tap("決定");
    journey.Wait(faded);
    EXPECT_EQ(asker.answer, 4);

    // Code 9 is not among the enabled ones, so the picker opens with no choice and the button that
    // confirms has no effect yet.
    ask({.enabledCharaCds = {"1"}, .initSelectCharaCd = "9"});
    journey.Tap("決定");
    EXPECT_EQ(asker.answer, Asker::waiting) << "nothing is chosen yet";
    tap(1);
    journey.Tap("すべて");
    journey.Wait(1);
    journey.Tap("決定");
    journey.Wait(faded);
    EXPECT_EQ(asker.answer, CharaPickerController::AllIndex);
}

TEST(CommonBonus, ComesOneAfterTheOther) {
    Furnished play;
    play.PlayUnseen();
    bool isOver = false;
    // The first has a count of 12 and is shown with ×12, the second a count of 1 and no × at all.
    // An unknown type must still be shown by its description.
    Json json = Json::Parse(R"([
        {"type": "item", "item_cd": "ticket", "item_description": "物語チケット", "item_count": 12,
         "bonus_description": "読了のお祝い", "grant_message": "ソレイから届きました。"},
        {"type": "nothing we know", "item_description": "銀の鍵", "item_count": 1}])");
    Asker& asker = play.game.LastingRoot().AddChild().Add<Asker>();
    asker.Run([&]() -> Routine<> {
        co_await ShowCommonBonusGetModal(json.As<std::vector<CommonBonusInfo>>().Get());
        isOver = true;
    });
    play.Wait(faded);
    EXPECT_TRUE(play.Sees("物語チケット×12"));
    play.Picture("common-bonus");
    play.Tap("閉じる");
    // Twice the time, for the first to fade out and the second to fade in.
    play.Wait(faded * 2);
    EXPECT_TRUE(play.Sees("銀の鍵"));
    EXPECT_FALSE(play.Sees("×"));
    EXPECT_FALSE(isOver);
    play.Tap(Vector2{20, 20});
    play.Wait(faded);
    EXPECT_TRUE(isOver);
}

TEST(Dialog, Pictures) {
    // Forty times the same sentence, for a message far longer than a usual one.
    std::string story;
    for (int i = 0; i < 40; ++i) story += "今宵の月は、君のために昇ったようだ。";
    for (auto [name, shape] : Play::shapes) {
        Furnished play(shape);
        play.PlayUnseen();
        Asker& asker = *play.Show("Fill { stretch: 0  color: accent  + Asker { } }").Get<Asker>();
        asker.Ask<ConfirmDialog>({.title = "チケットの購入",
                                  .message = "ジェムを使って、続きを読みますか？",
                                  .yes = "購入する",
                                  .no = "やめる"});
        play.Wait(faded);
        play.Picture(std::string("dialog-confirm-") + name);
        // The first question has to be answered and faded before the next is asked, or both would
        // be in the picture.
        play.Tap("やめる");
        play.Wait(faded);
        asker.Ask<MessageDialog>({.title = "お知らせ", .message = story});
        play.Wait(faded);
        play.Picture(std::string("dialog-long-") + name);
    }
}

}  // namespace
