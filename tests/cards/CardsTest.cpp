/*
 * Drives the card and letter dialogs through a whole journey and checks what lands in the node
 * tree. Open starts a routine that asks for a dialog, waits, and returns the dialog's node;
 * IsClosedByTapAt then taps and looks at that same routine through _asking. A new Open overwrites
 * that handle, so a dialog is to be closed before the next is opened. Two tests go beneath the
 * dialogs, to CardView and CardAnimationUtil.
 */
#include "cards/ModalLetterPopupController.h"
#include "cards/ModalShowCardController.h"
#include "engine/animation/Animator.h"
#include "foundations/UnixTime.h"
#include "tests/journeys/Journey.h"
#include "ui/InputPause.h"

using namespace rosarium;

namespace {

// As screens do that have just told the server of a first look.
template <class Dialog>
Routine<> AskWhilePaused(typename Dialog::Content content) {
    // Held until the routine ends, so the dialog must take its closing tap although input was
    // paused before it opened.
    InputPause pause;
    co_await Masters::Load<CharaMst>();
    co_await Ask<Dialog>(content);
}

class Cards : public testing::Test {
  protected:
    template <class Dialog>
    Node& Open(typename Dialog::Content content) {
        _asking = journey.game.AllRoutines().Start(journey.Canvas(), AskWhilePaused<Dialog>(content));
        // Has to outlast the loading of the master as well as the opening, or the dialog is not
        // there to be found.
        journey.Wait(1.2);
        return ForemostCanvasController::Instance().Canvas->GetBelow<Dialog>()->GetNode();
    }
    // Both must hold: the routine has run out, and the pause it held has been given back.
    bool IsClosedByTapAt(Vector2 place) {
        journey.Tap(place);
        journey.Wait(0.5);
        return !_asking.IsRunning() && journey.input.IsOn();
    }

    // Declared before _asking and therefore destroyed after it.
    Journey journey{{.shape = Play::tallPhone}};

  private:
    RoutineHandle _asking;
};

TEST_F(Cards, EveryKindIsShownLargeAndTappedAway) {
    CardMst::Message night{.situation_type = "night", .base_no = "1_sorei_court_front"};
    // The figure card carries night and normal, and this one has to supply the figure; with night
    // alone, the place stays empty.
    CardMst::Message normal{
        .situation_type = "normal", .base_no = "3_raigo_court_front", .face_type = "smile"};
    struct Case {
        CardMst card;
        std::string shows;
    };
    const Case cases[] = {
        {{.card_cd = "yorin_3"}, "picture"},
        {{.card_cd = "sorei_5", .animation_flg = true}, "animation"},
        {{.card_cd = "figure", .background_image_cd = "ballroom", .messages = {night, normal}},
         "place raigo"},
        {{.card_cd = "place", .background_image_cd = "ballroom", .messages = {night}}, "place"},
        {{.card_cd = "unknown", .animation_flg = true}, ""},
        {{.card_cd = "unknown"}, ""}};
    for (const auto& [card, shows] : cases) {
        SCOPED_TRACE(card.card_cd);
        Node& view = Open<ModalShowCardController>(card);
        // Builds one word from all that is visible, so something extra fails as surely as
        // something missing. The figure card gives "" + "place" + " raigo"; a figure of another
        // name would give "place ?".
        std::string seen = view.Find("_imageCard")->Get<Image>()->GetSprite() ? "picture" : "";
        auto* animator = view.Find("_animationCardLayer")->GetBelow<Animator>();
        if (animator && animator->IsPlaying()) seen += "animation";
        if (view.GetBelow<RawImage2D>()) seen += "place";
        if (auto* figure = view.GetBelow<CharacterImage2D>())
            seen += figure->Name() == normal.base_no ? " raigo" : " ?";
        EXPECT_EQ(seen, shows);
        if (shows == "animation") EXPECT_EQ(view.Find("_card")->Size().y, view.Size().y) << "on a tall phone";
        if (shows == "animation" || shows == "place raigo") journey.Picture("card-" + card.card_cd);
        if (shows.empty()) journey.TakeErrors();
        // Holds for the unknown cards too: with nothing to show, the dialog still has to close.
        EXPECT_TRUE(IsClosedByTapAt({375, 667}));
    }
}

TEST_F(Cards, OnlyTheNewestIsShown) {
    auto& view = *journey.Show("CardView { }").Get<CardView>();
    view.Show({.card_cd = "sorei_5", .animation_flg = true});
    // Asked for with no wait in between, so the animated card is replaced at once and must leave
    // no Animator behind.
    RoutineHandle loading = view.Show({.card_cd = "yorin_3"});
    journey.Wait(1);
    EXPECT_FALSE(loading.IsRunning());
    EXPECT_FALSE(view.GetNode().GetBelow<Animator>());
    EXPECT_TRUE(journey.input.IsOn());
}

TEST_F(Cards, CamerasOfATemplateEndJustBeneathTheViews) {
    Node& layer = journey.Show("Camera { depth: 10 }");
    CardAnimationUtil util;
    util.Init(layer, *layer.Get<Camera>(), nullptr, true);
    util.SetTemplate(*journey.layouts.Read(
        "Node { Camera { id: far  depth: 0 }  Camera { id: near  depth: 2 } }", "card"));
    // Both cameras move by the same 7: the nearest goes from 2 to 9, one beneath the layer's 10,
    // and the other from 0 to 7, which keeps their distance.
    EXPECT_EQ(layer.Find("far")->Get<Camera>()->Depth(), 7);
    EXPECT_EQ(layer.Find("near")->Get<Camera>()->Depth(), 9);
}

TEST_F(Cards, ALetterIsAddressedSignedAndReadOutOnlyWhereThatIsWanted) {
    Letter letter;
    letter.chara_cd = "1";
    letter.title = "月の夜に";
    letter.text = "%NAME%へ\n\n今夜、白い薔薇がひとつ咲いた。%name%に、いちばんに見せたいと思う。%Name%";
    // At 23 o'clock a shift of a single hour would already show 06.03.
    letter.ReceiptDate = UnixTime::FromDateTime({.year = 2031, .month = 6, .day = 2, .hour = 23});
    letter.voice_flg = 1;
    letter.voice_sheet = "VOICE_COMMON";
    letter.voice_cd = "sorei_tenderness";
    for (bool playsVoice : {false, true}) {
        // The name itself contains %name%, which must survive: what is put in is not searched
        // again. %NAME% and %name% are replaced, while %Name% stays as written.
        Node& view = Open<ModalLetterPopupController>({letter, "花%name%", playsVoice});
        EXPECT_TRUE(journey.Sees("2031.06.02 月の夜に"));
        EXPECT_TRUE(journey.Sees(
            "花%name%へ\n\n今夜、白い薔薇がひとつ咲いた。花%name%に、いちばんに見せたいと思う。%Name%"));
        EXPECT_TRUE(view.Find("_imageSign")->Get<Image>()->GetSprite());
        EXPECT_EQ(Voice::IsPlaying(), playsVoice);
        if (playsVoice) journey.Picture("letter");
        EXPECT_TRUE(IsClosedByTapAt({10, 10}));
    }
}

}  // namespace
