/*
 * Tries the views that present collections, together with the controls around them: paging, filter
 * and sort choices, tabs, check box, picker and snapping scroll. Most tests share one described
 * screen, which Shown fills with 45 made-up chapters and connects to its buttons; the others
 * describe a single view for one special case. Choices go from a ChoiceButton to the
 * PagedCollection, which works out its items, its pages and the count label anew. Tests then read
 * the visible text or ask the views for their index and items.
 */
#include <gtest/gtest.h>

#include "engine/input/Toggle.h"
#include "engine/scene/Description.h"
#include "tests/Furnished.h"
#include "ui/views/PagedCollection.h"
#include "ui/views/SimpleListViewCell.h"
#include "ui/views/Tabs.h"

using namespace rosarium;

namespace {

struct Chapter {
    std::string number;
    std::string title;
    // Runs from 0 to 3; a chapter with 3 counts as finished in the filter and in the counter.
    int stars = 0;
    // The place in the list as it was made, which gives sorting by newest something to compare.
    int order = 0;
};

class ChapterRow : public ListViewCell<Chapter> {
  public:
    // The members are named like the ids in the row's description. A cell therefore has to contain
    // all three, which is why the grid has an inactive _title and an empty _stars.
    static void Describe(Description& d) { d.Has(MEMBERS(ChapterRow, _number, _title, _stars)); }
    void UpdateContent(const Chapter& chapter) override {
        _number->SetText(chapter.number);
        _title->SetText(chapter.title);
        auto stars = _stars->Children();
        // Each star is a dark picture whose first child is the lit one. With 2 stars the first two
        // children go on and the third goes off, so a row given another chapter keeps no old
        // stars. The empty _stars of the grid gives the loop nothing to do.
        for (int i = 0; i < int(stars.size()); ++i) stars[i]->Children()[0]->SetActive(i < chapter.stars);
    }

  private:
    Ref<Label> _number;
    Ref<Label> _title;
    Ref<Node> _stars;
};
REGISTER_COMPONENT(ChapterRow);

// Stars repeat as 3, 2, 1, 0, so indices 0, 4, 8 and so on have all three. Among 45 chapters that
// makes 12, with the first and the last among them, which the tests below count on.
std::vector<Chapter> Chapters(int count) {
    const char* titles[] = {"城門の出会い", "書庫の灯り", "仮面の夜会", "月下の約束", "雨のソナタ"};
    std::vector<Chapter> chapters;
    for (int i = 0; i < count; ++i) {
        chapters.push_back({"第" + std::to_string(i + 1) + "話", titles[i % 5], (i * 7 + 3) % 4, i});
    }
    return chapters;
}

// The tabs name their pages in the order of their titles, so index 0 is _main, 1 is _event and 2
// is _memories. At 20 chapters a page, 45 fill two pages and leave 5 for a third.
const char* screen = R"(
Node { stretch: 0
    Fill { stretch: 0  color: blush }
    Image { sprite: ZOR_common_page_bg  stretch: 8 218 8 20 }
    Tabs { id: tabs  anchor: top  at: 0 -150  titles: "本編" "イベント" "追憶"  pages: _main _event _memories }
    Node { id: _main  stretch: 24 250 24 46
        ChoiceButton { id: filter  anchor: top-left  at: 0 0  title: "絞り込み" }
        ChoiceButton { id: sort  anchor: top-right  at: 0 0  title: "並べ替え" }
        Label { id: count  style: label  anchor: top  size: 120 88  align: centre  valign: middle }
        PagedCollection { id: chapters  stretch: 0 100 0 0  perPage: 20  page: List { spacing: 0  empty.text: "まだ物語がありません"
            row: Image { sprite: ZOR_common_list_row  size: 702 168
                + ChapterRow { }
                Image { sprite: ZOR_common_frame_sr  anchor: left  at: 20 0  size: 132 132 }
                Label { id: _number  style: label  color: goldText  anchor: top-left  at: 184 -26  size: 300 30 }
                Label { id: _title  style: rowTitle  anchor: top-left  at: 184 -58  size: 320 44 }
                Row { id: _stars  anchor: top-left  at: 184 -106  size: 120 36  spacing: 4
                    Image { sprite: ZOR_common_star_off  size: 36 36  Image { sprite: ZOR_common_star_on  stretch: 0 } }
                    Image { sprite: ZOR_common_star_off  size: 36 36  Image { sprite: ZOR_common_star_on  stretch: 0 } }
                    Image { sprite: ZOR_common_star_off  size: 36 36  Image { sprite: ZOR_common_star_on  stretch: 0 } }
                }
                SecondaryButton { anchor: right  at: -20 0  size: 220 88  label.text: "もう一度"  label.textSize: 25 }
            } } }
    }
    Grid { id: _event  stretch: 24 250 24 46  columns: 4  spacing: 12  row: Image { sprite: ZOR_common_frame_ssr  size: 156 156
                + ChapterRow { }
                Label { id: _number  style: label  stretch: 0  align: centre  valign: middle }
                Label { id: _title  active: false }
                Node { id: _stars }
    } }
    Node { id: _memories  stretch: 24 250 24 46
        List { id: gifts  stretch: 0 0 0 100  row: SimpleListViewCell  spacing: 0 }
        CheckBox { id: unread  anchor: bottom  at: 0 12  label.text: "まだ見ていないものだけ"  on: true }
    }
})";

// Builds the screen and keeps pointers into it. The nodes belong to the play, so the play has to
// outlive this.
struct Shown {
    explicit Shown(Play& play) : root(play.Show(screen)) {
        play.PlayUnseen();
        auto part = [&](const char* name) { return root.Find(name); };
        chapters = part("chapters")->Get<PagedCollection>();
        // The first choice has no condition and lets all chapters through. Likewise the first sort
        // choice below has no comparison and leaves the order as given.
        chapters->FilterBy<Chapter>(
            *part("filter")->Get<ChoiceButton>(),
            {{"すべて"}, {"読み終えた話", [](auto& chapter) { return chapter.stars == 3; }}});
        chapters->SortBy<Chapter>(
            *part("sort")->Get<ChoiceButton>(),
            {{"話の順"}, {"新しい順", [](auto& a, auto& b) { return a.order > b.order; }}});
        // The label reads as the finished ones among those that passed the filter, for instance 12
        // / 45, or 12 / 12 once only finished ones are left.
        chapters->CountBy<Chapter>(*part("count")->Get<Label>(),
                                   [](auto& chapter) { return chapter.stars == 3; });
        chapters->Show(Chapters(45));
        part("_event")->Get<List>()->Show(Chapters(45));
        part("gifts")->Get<List>()->Show(std::vector<SimpleItemData>{
            {"ZOR_common_icon_key", "銀の鍵", "庭の奥の、まだ開けたことのない扉に。"},
            {"ZOR_common_icon_ticket", "夜会の招待状",
             "仮面の夜会の日に届いたもの。\n裏に小さな薔薇が描いてある。", true, "あと3日"}});
        tabs = part("tabs")->Get<Tabs>();
    }
    Node& root;
    PagedCollection* chapters;
    Tabs* tabs;
};

// Seconds to wait until a picker has opened or closed or a page has turned.
constexpr double faded = 0.4;

TEST(PagedCollection, FiltersSortsAndCountsAsThePlayerChooses) {
    Furnished play;
    Shown shown(play);
    play.Frame();
    EXPECT_TRUE(play.Sees("12 / 45"));
    // A choice button shows its present choice, so it is found and tapped by that text. The last
    // argument decides whether the new choice is confirmed or dropped.
    auto choose = [&](const char* now, const char* wanted, const char* button) {
        play.Tap(now);
        play.Wait(faded);
        play.Tap(wanted);
        play.Tap(button);
        play.Wait(faded);
    };
    choose("すべて", "読み終えた話", "close");
    EXPECT_TRUE(play.Sees("12 / 45")) << "he thought better of it";
    // Starts from the last page, so the filter also has to lead back to the first: 12 chapters
    // need one page.
    shown.chapters->SetCurrentIndex(2);
    choose("すべて", "読み終えた話", "決定");
    EXPECT_TRUE(play.Sees("12 / 12"));
    EXPECT_TRUE(play.Sees("1 / 1"));
    EXPECT_TRUE(play.Sees("第1話"));
    EXPECT_FALSE(play.Sees("第2話"));
    choose("話の順", "新しい順", "決定");
    // The order is reversed among the 12 that passed the filter, so chapter 45 leads and chapter 1
    // comes last, at index 11.
    EXPECT_EQ(shown.chapters->Shown().Get<Chapter>(0)->number, "第45話");
    EXPECT_EQ(shown.chapters->Shown().Get<Chapter>(11)->number, "第1話");

    // Another tab may offer other choices.
    shown.chapters->FilterBy<Chapter>(
        *shown.root.Find("filter")->Get<ChoiceButton>(),
        {{"全部"}, {"最初の話", [](auto& chapter) { return chapter.order == 0; }}});
    // Offering new choices drops the old filter, so all 45 are back before one is chosen.
    EXPECT_EQ(shown.chapters->Shown().Count(), 45);
    choose("全部", "最初の話", "決定");
    EXPECT_EQ(shown.chapters->Shown().Count(), 1);
}

TEST(PagedCollection, TurnsByArrowAndFingerAndKeepsThePage) {
    Furnished play;
    Shown shown(play);
    play.Frame();
    auto& chapters = *shown.chapters;
    // There is nothing before the first page, so this tap must not wrap round to the last. The
    // same is asked of the right arrow on page 3.
    play.Tap("left");
    EXPECT_EQ(chapters.CurrentIndex(), 0);
    play.Tap("right");
    play.Wait(faded);
    EXPECT_TRUE(play.Sees("第21話"));
    EXPECT_FALSE(play.Sees("第20話"));
    // Along a row of the list, which itself only moves up and down.
    play.Drag({600, 700}, {200, 690});
    play.Wait(faded);
    EXPECT_EQ(chapters.CurrentIndex(), 2);
    EXPECT_TRUE(play.Sees("3 / 3"));
    play.Tap("right");
    EXPECT_EQ(chapters.CurrentIndex(), 2);
    play.Drag({300, 700}, {360, 700}, 12);
    play.Wait(faded);
    EXPECT_EQ(chapters.CurrentIndex(), 2) << "too little";

    // The third page is open here. With 41 chapters it still exists and holds the last one, with
    // 40 the view falls back to page 2, and an empty list counts as one page.
    chapters.Show(Chapters(41));
    EXPECT_TRUE(play.Sees("第41話"));
    chapters.Show(Chapters(40));
    EXPECT_TRUE(play.Sees("2 / 2"));
    chapters.Show(Chapters(0));
    EXPECT_TRUE(play.Sees("1 / 1"));
    EXPECT_TRUE(play.Sees("まだ物語がありません"));
}

TEST(PagedCollection, StaysOnItsPageWhereThatIsWantedAsLongAsThereIsOne) {
    Furnished play;
    Node& node = play.Show(
        "PagedCollection { size: 702 600  perPage: 20  keepsPage: true  page: List { row: SimpleListViewCell "
        "} }");
    auto& items = *node.Get<PagedCollection>();
    items.Show(std::vector<SimpleItemData>(60, {.Title = "銀の鍵"}));
    items.SetCurrentIndex(2);
    items.Sort<SimpleItemData>([](auto& a, auto& b) { return a.Title < b.Title; });
    EXPECT_EQ(items.CurrentIndex(), 2);
    int seen = 0;
    // Passes the first 25 items it is asked about. They fill two pages, so index 2 no longer
    // exists and the nearest one left is 1.
    items.Filter<SimpleItemData>("some", [&](auto&) { return seen++ < 25; });
    EXPECT_EQ(items.CurrentIndex(), 1);
}

TEST(PagedCollection, TakesAFilterBeforeItHasAnyRoom) {
    Furnished play;
    Node& node = play.Show(R"(PagedCollection { size: 0 600  page: List { row: SimpleListViewCell } })");
    auto& items = *node.Get<PagedCollection>();
    items.Show(std::vector<SimpleItemData>{{.Title = "銀の鍵"}, {.Title = "招待状"}});
    items.Filter<SimpleItemData>("keys", [](auto& item) { return item.Title == "銀の鍵"; });
    // The view had no width when it got its items and its filter; it gets room only now and has to
    // show the filtered list.
    node.SetSizeDelta({702, 600});
    play.Frame();
    EXPECT_TRUE(play.Sees("銀の鍵"));
    EXPECT_FALSE(play.Sees("招待状"));
}

TEST(PagedCollection, KeepsItsPageInSightWhateverSizeItGets) {
    Furnished play;
    Node& node =
        play.Show(R"(PagedCollection { size: 700 600  perPage: 1  page: List { row: SimpleListViewCell } })");
    auto& items = *node.Get<PagedCollection>();
    items.Show(std::vector<SimpleItemData>(3));
    play.Frame();
    auto expectPage = [&](float width) {
        node.SetSizeDelta({width, 600});
        play.Wait(1);
        auto pages = node.GetAllBelow<List>();
        // Exactly one list may be left once things are at rest. In a lambda this assertion ends
        // just the lambda, which is enough to guard the access below.
        ASSERT_EQ(pages.size(), 1u);
        EXPECT_NEAR(pages[0]->GetNode().Size().x, width, 0.1f);
        // Measured from the centre of the view, its left edge lies at minus half the width, such
        // as -250 for 500. The page has to begin there.
        EXPECT_NEAR(node.ToLocal(pages[0]->GetNode().WorldCorners()[0]).x, -width / 2, 0.1f);
    };
    expectPage(500);
    items.OnClickRightArrow();
    // Two frames are not enough to finish the turn, so the new size arrives while the pages are
    // moving.
    play.Frame(2);
    expectPage(600);
}

TEST(Picker, OpensWithTheChosenTextInItsMiddle) {
    Furnished play;
    std::vector<std::string> hours;
    for (int hour = 0; hour < 24; ++hour) hours.push_back(std::to_string(hour) + "時");
    play.Show("ChoiceButton { }").Get<ChoiceButton>()->Offer(hours, 11);
    play.Frame();
    play.Tap("11時");
    play.Wait(faded);
    Node& list = *play.Find("_list");
    Node& chosen = *play.Find("_on");
    // Both centres are compared in the list's own coordinates. Entry 11 of 24 has enough
    // neighbours on either side to be scrolled to the middle.
    EXPECT_NEAR(list.ToLocal(chosen.ToWorld(chosen.LocalRect().Centre())).y, list.LocalRect().Centre().y, 1);
}

TEST(Tabs, ShowOnePageAtATime) {
    Furnished play;
    Shown shown(play);
    int told = 0;
    shown.tabs->onSelect.Subscribe(*shown.tabs, [&](int) { ++told; });
    EXPECT_FALSE(shown.root.Find("_event")->IsActive());
    play.Frame();
    play.Tap("イベント");
    EXPECT_EQ(shown.tabs->ActiveTabIndex(), 1);
    EXPECT_TRUE(shown.root.Find("_event")->IsActive());
    EXPECT_FALSE(shown.root.Find("_main")->IsActive());
    // There are three tabs, so index 3 does not exist. The call must neither change the page nor
    // tell the subscriber.
    shown.tabs->OnSelectTab(3);
    EXPECT_EQ(shown.tabs->ActiveTabIndex(), 1);
    EXPECT_EQ(told, 1);
    // Tab 1 is open already, yet SwitchTab tells of it again, unlike a call that has nowhere to
    // go.
    shown.tabs->SwitchTab(1);
    EXPECT_EQ(told, 2) << "a screen that opens on the first tab fills it when it hears of it";
    // Text alone does not bring up the badge; it has to be made visible as well.
    shown.tabs->Tab(2)->SetBadgeText("！");
    EXPECT_FALSE(play.Sees("！"));
    shown.tabs->Tab(2)->VisibilityBadge(true);
    EXPECT_TRUE(play.Sees("！"));
}

TEST(CheckBox, IsTurnedByATapAnywhere) {
    Furnished play;
    Shown shown(play);
    Toggle& unread = *shown.root.Find("unread")->Get<Toggle>();
    EXPECT_TRUE(unread.IsOn());
    // The box is on the third page, which has to be opened before it can be tapped.
    shown.tabs->OnSelectTab(2);
    play.Frame();
    // The tap goes to the words beside the box, which must turn it just as well.
    play.Tap("まだ見ていないものだけ");
    EXPECT_FALSE(unread.IsOn());
    EXPECT_FALSE(play.Find("mark"));
}

TEST(ListViewSnap, ComesToRestOnAStep) {
    Furnished play;
    Node& node = play.Show(R"(TapArea { size: 500 500
        + ScrollView { content: _content  movement: clamped }
        + ListViewSnap { grid: 0 120 }
        Node { id: _content  dock: top 3010 } })");
    ScrollView& scroll = *node.Get<ScrollView>();
    // Steps are 120 apart: 130 goes back to 120, and 190 is nearer to 240. From 2505 the nearest
    // step would be 2520, but 3010 of content in a view of 500 ends at 2510, so it rests there.
    for (auto [from, rest] : {std::pair{130.0f, 120.0f}, {190, 240}, {2505, 2510}}) {
        scroll.SetOffset({0, from});
        play.Wait(4);
        EXPECT_NEAR(scroll.Offset().y, rest, 0.5f);
    }
}

TEST(Views, Pictures) {
    // Each shape gets a fresh play and screen, so choices and tabs from one do not show in the
    // pictures of the next.
    for (auto [name, shape] : Play::shapes) {
        Furnished play(shape);
        Shown shown(play);
        play.Frame();
        play.Picture(std::string("views-list-") + name);
        play.Tap("すべて");
        play.Wait(0.4);
        play.Picture(std::string("views-picker-") + name);
        // The picker has to be closed again before the tabs can be tapped.
        play.Tap("close");
        play.Wait(0.4);
        play.Tap("イベント");
        play.Picture(std::string("views-grid-") + name);
        play.Tap("追憶");
        play.Picture(std::string("views-simple-") + name);
    }
}

}  // namespace
