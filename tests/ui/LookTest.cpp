/*
 * Shows the ready-made parts of the interface side by side and asks the layouts for problems, then
 * tries single parts with awkward input. The two long layout texts feed the first test, which also
 * takes a picture of each. The later tests build a gauge, page arrows or buttons from a short
 * text, drive them through their components or by taps, and read back widths, page requests and
 * label colours.
 */
#include "engine/input/Button.h"
#include "tests/Furnished.h"
#include "ui/look/Gauge.h"
#include "ui/look/PageArrows.h"

using namespace rosarium;

namespace {

// Several parts appear here in more than one style, size or state, such as a gauge at 0.4 beside a
// full one and a button that is off beside one that is on, so that a problem in any of these shows
// up in one run.
constexpr const char* onPaper = R"(Node { stretch: 0
    Ground { sprite: backgrounds/palace_garden_day  veil.style: dayVeil }
    TabbedPanel { tabs.titles: "本編" "イベント" "追憶"
        Column { stretch: 0  spacing: 8  align: 0.5 1
            Heading { label.text: "所持アイテム" }
            RowPlate {
                Framed { anchor: left  at: 22 0  size: 124 124  picture.sprite: backgrounds/ballroom }
                Label { style: overline  text: "第三話"  stretch: 168 24 230 110 }
                Label { style: rowTitle  text: "仮面の夜会"  stretch: 168 58 230 60 }
                Label { style: note  text: "第二話を読むと開きます"  stretch: 168 108 230 20 }
                PriceButton { anchor: right  at: -20 0  label.text: "1,200" }
            }
            RowPlate { size: 702 120  Image { style: closedMask }  NamePlate { label.text: "つきしろ" } }
            Row { spacing: 8  ValueWell { label.text: "魅力"  value.text: "15,320" }  ValueWell { label.text: "フレンド"  value.text: "28 人" } }
            Row { spacing: 8
                Tag { label.text: "レッスン" }  GoldTag { label.text: "メイン" }
                Tag { style: roseTag  label.text: "ピックアップ" }  Tag { style: violetTag  label.text: "復刻" }
            }
            Rule { }
            Row { spacing: 8  Gauge { part: 0.4 }  Gauge { part: 1  fill.sprite: ZOR_road_gauge_moon } }
            Row { padding: 0 16 0 0
                TallButton { sprite: ZOR_common_btn_tall_price  label.text: "お得に1回"  cost.text: "有償 60" }
                TallButton { label.text: "1回引く"  cost.text: "300"  interactable: false }
                TallPrimaryButton { label.text: "10回引く"  cost.text: "3,000"  tag.active: true  tag.label.text: "★4以上確定" }
            }
            Row { SmallButton { label.text: "ラインナップ" }  SmallPrimaryButton { label.text: "受け取る" }  StatusChip { value.text: "86,400"  plus.active: true } }
            PageArrows { }
        }
    }
})";

// In a raw string the \n of the first balloon stays a backslash and an n, so turning it into a
// line break is left to whatever reads the layout.
constexpr const char* onPicture = R"(Node { stretch: 0
    Ground { sprite: backgrounds/star_lanterns }
    Shade { }
    Node { style: column
        NightPlate { anchor: top  at: 0 -24  size: 730 124
            Row { stretch: 32 20  NightFigure { label.text: "今月の順位"  value.text: "128位" }  NightFigure { label.text: "ポイント"  value.text: "48,250" } }
        }
        EmblemButton { anchor: top-left  at: 24 -180  picture.sprite: home_lesson  label.text: "レッスン" }
        EmblemButton { anchor: top-left  at: 180 -180  size: 104 132  picture.sprite: home_deck  label.text: "カード変更" }
        RoundButton { anchor: top-left  at: 340 -190  icon.sprite: camera  label.text: "シェア" }
        MenuTile { anchor: top-right  at: -24 -160  sprite: menu_card  label.text: "カード" }
        Balloon { anchor: top  at: 0 -440  label.text: "宵の鐘だ。薔薇が月をさがしはじめる。\n私は、もう見つけた。"  voice.active: true }
        Balloon { anchor: top-right  at: -24 -600  size: 366 0  tail.style: tailLeft  label.text: "いまのは、ただの音あわせ。本番は、君が決めたときだよ。" }
        NewsPanel { anchor: bottom  at: 0 120  size: 702 300  title.text: "親密度アップ"
            Label { style: message  stretch: 0  text: "もう一度、名を呼んでくれないか。" }
        }
        NightPlate { anchor: bottom  at: 0 24  size: 630 84  Gauge { part: 0.01  fill.sprite: ZOR_road_gauge_stamina } }
    }
})";

TEST(Look, ReadyMadeLayoutsFitTogether) {
    // Each layout gets a game of its own, so problems found in the first are not counted again for
    // the second.
    for (auto [name, layout] : {std::pair("look-paper", onPaper), std::pair("look-picture", onPicture)}) {
        Furnished play;
        play.PlayUnseen();
        play.Show(layout);
        play.Picture(name);
        EXPECT_THAT(play.layouts.Problems(), testing::IsEmpty());
    }
}

TEST(Look, GaugeStaysInItsTrackWhateverTheNumbers) {
    Furnished play;
    Node& node = play.Show("Gauge { }");
    Node& fill = *node.Find("fill");
    struct Case {
        int64_t value, whole;
        float width;
    };
    // Writing Case once gives the whole list its type. Half of the full 308 would be 154, yet 1 of
    // 2 is 164 wide, so the width is not simply the share of the track. 9 of 2 stops at the full
    // width, a negative value gives nothing, and so does a whole of zero, by which nothing can be
    // divided.
    for (auto [value, whole, width] : {Case{1, 2, 164}, {9, 2, 308}, {0, 2, 0}, {-1, 2, 0}, {5, 0, 0}}) {
        node.Get<Gauge>()->Show(value, whole);
        // A hidden fill counts as zero whatever size it has kept, so a gauge may either hide its
        // fill or shrink it.
        EXPECT_EQ(fill.IsActive() ? fill.Size().x : 0, width) << value << " of " << whole;
    }
}

TEST(Look, PageArrowsAreDeadAtTheEndsUnlessTheyWrap) {
    for (bool wraps : {false, true}) {
        Furnished play;
        play.PlayUnseen();
        auto& arrows = *play.Show(wraps ? "PageArrows { wraps: true }" : "PageArrows { }").Get<PageArrows>();
        std::vector<int> asked;
        // A tap only asks for a page; the arrows stay where Show put them. On page 0 of 3, left
        // asks for 2 if they wrap and right asks for 1 in either case, although left was tapped
        // before. Page 7 is shown as the last, "3 / 3", from where right asks for 0 if they wrap
        // and for nothing otherwise.
        arrows.onTurn.Subscribe(arrows, [&](int page) { asked.push_back(page); });
        arrows.Show(0, 3);
        play.Tap("left");
        play.Tap("right");
        arrows.Show(7, 3);
        play.Tap("right");
        EXPECT_TRUE(play.Sees("3 / 3"));
        EXPECT_EQ(asked, (wraps ? std::vector{2, 1, 0} : std::vector{1}));
    }
}

TEST(Look, AButtonThatIsOffRecoloursOnlyTheWordsOnItsGreyFace) {
    Furnished play;
    play.Show(R"(
        Node {
            TallPrimaryButton { id: drawn  at: 0 300  label.id: word  cost.id: price  tag.active: true
                tag.label.id: tagged }
            EmblemButton { id: undrawn  picture.sprite: home_present  label.id: caption }
            RowPlate { at: 0 -300  id: row  + Button { }
                PrimaryButton { interactable: false  label.id: inner }
            }
        })");
    const Color soft = *play.game.Keep<ButtonFeel>().disabledLabel;
    // Gives the names of the labels in the soft colour in the order of this loop, each with a
    // space after it, which is why the expected texts end in one.
    auto recoloured = [&] {
        std::string names;
        for (const char* name : {"word", "price", "tagged", "caption", "inner"})
            if (play.Find(name)->Get<Label>()->StateColor() == soft) names += std::string(name) + " ";
        return names;
    };
    auto switchAll = [&](bool on) {
        for (const char* name : {"drawn", "undrawn", "row"})
            play.Find(name)->Get<Button>()->SetInteractable(on);
    };
    switchAll(false);
    // The tag on the first button and the caption of the emblem keep their colours. The label
    // called inner is soft because its own button is off, not because the row is, and so it stays
    // soft when the three are switched on again.
    EXPECT_EQ(recoloured(), "word price inner ");
    switchAll(true);
    EXPECT_EQ(recoloured(), "inner ");
}

}  // namespace
