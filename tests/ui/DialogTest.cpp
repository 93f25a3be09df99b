#include <gtest/gtest.h>

#include "engine/scene/Description.h"
#include "tests/Furnished.h"
#include "ui/dialogs/MessageDialog.h"

using namespace rosarium;

namespace {

// Asks, and keeps the answer.
class Asker : public Component {
  public:
    static constexpr int waiting = -2;

    template <class Dialog>
    void Ask(typename Dialog::Content content) {
        answer = waiting;
        (void)StartRoutine(Wait<Dialog>(std::move(content)));
    }
    int answer = waiting;

  private:
    template <class Dialog>
    Routine<> Wait(typename Dialog::Content content) {
        answer = co_await rosarium::Ask<Dialog>(std::move(content));
    }
};
REGISTER_COMPONENT(Asker);

constexpr double faded = 0.4;

TEST(Dialog, GivesTheAnswerOnceItHasGone) {
    Furnished play;
    Asker& asker = *play.Show("Asker { }").Get<Asker>();
    Node& dialogs = *ForemostCanvasController::Instance().Canvas;
    struct Case {
        const char* tap;
        int answer;
    };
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
    dialogs.DestroyChildren();
    play.Frame();
    EXPECT_EQ(asker.answer, dismissed);
}

TEST(Dialog, TheCloseButtonAndATapBesideItDismiss) {
    Furnished play;
    for (const char* tap : {"close", ModalUtil::BACK_GROUND_BUTTON}) {
        Node& node = play.Show("Dialog { active: false  close.active: true  + Modal { }  Label { text: \"手紙\" } }");
        Modal& modal = *node.Get<Modal>();
        int dismissals = 0;
        modal.OnDismiss.Subscribe(modal, [&] { ++dismissals; });
        modal.Show();
        play.Wait(faded);
        EXPECT_EQ(node.Get<Group>()->Alpha(), 1);
        if (tap == std::string("close")) {
            play.Tap(tap);
        } else {
            play.Tap(Vector2{20, 20});
        }
        modal.Close();
        EXPECT_EQ(dismissals, 1);
        // Asked for again while it fades away, it stays.
        modal.Show();
        play.Wait(faded);
        EXPECT_TRUE(modal.IsShowing());
        modal.CloseDestroy();
        play.Wait(faded);
        EXPECT_FALSE(play.Sees("手紙"));
        EXPECT_EQ(dismissals, 2);
    }
}

TEST(Dialog, Pictures) {
    std::string story;
    for (int i = 0; i < 40; ++i) story += "今宵の月は、君のために昇ったようだ。";
    for (auto [shape, name] : {std::pair{Play::phone, "phone"}, {Play::tallPhone, "tall"}, {Play::tablet, "tablet"}}) {
        Furnished play(shape);
        Asker& asker = *play.Show("Fill { stretch: 0  color: accent  + Asker { } }").Get<Asker>();
        asker.Ask<ConfirmDialog>({.title = "チケットの購入", .message = "ジェムを使って、続きを読みますか？",
                                  .yes = "購入する", .no = "やめる"});
        play.Wait(faded);
        play.Picture(std::string("dialog-confirm-") + name);
        play.Tap("やめる");
        play.Wait(faded);
        asker.Ask<MessageDialog>({.title = "お知らせ", .message = story});
        play.Wait(faded);
        play.Picture(std::string("dialog-long-") + name);
    }
}

}  // namespace
