/*
 * Exercises a list that shows long vectors of records through a small number of row cells.
 * ShowList builds it from layout text, LetterRow fills a cell from a Letter and counts that in
 * fills, and Seen reads back the titles inside the window. Filling is put off until a frame, so
 * tests of cost set fills to zero, make a change and then run one. The others compare titles,
 * positions and heights after the records or the size have changed.
 */
#include <gtest/gtest.h>

#include "engine/scene/Description.h"
#include "tests/Furnished.h"
#include "ui/views/List.h"

using namespace rosarium;

namespace {

struct Letter {
    std::string title;
    // Zero leaves a row at the height its layout gives: WantedHeight hands this on, and letters
    // without a height come out 100 tall.
    float height = 0;
};

// Shared by all rows and tests here, so it has to be set to zero right before the step that is
// measured.
int fills = 0;

class LetterRow : public ListViewCell<Letter> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(LetterRow, _title)); }
    void UpdateContent(const Letter& letter) override {
        ++fills;
        _title->SetText(letter.title);
    }
    float WantedHeight(const Letter& letter) override { return letter.height; }

  private:
    Ref<Label> _title;
};
REGISTER_COMPONENT(LetterRow);

std::vector<Letter> Letters(int count) {
    std::vector<Letter> letters(count);
    for (int i = 0; i < count; ++i) letters[i].title = "手紙" + std::to_string(i);
    return letters;
}

// Rows of 100 units with gaps of 4, behind a window of 500.
List& ShowList(Play& play, const char* more = "") {
    return *play.Show("List { size: 700 500  " + std::string(more) +
                      "  row: Fill { size: 700 100  + LetterRow { }  + Button { pause: 0 }"
                      "               Label { id: _title  stretch: 0 } } }")
                .Get<List>();
}

// Texts of the rows that a player sees, from the top.
std::vector<std::string> Seen(List& list) {
    // Tests call this straight after Show or Centering, without a frame, so pending changes must
    // be carried out before the rows are read.
    Game::Current().MakeReady();
    std::vector<std::string> seen;
    Rect window = list.GetNode().LocalRect();
    for (int i = 0; i < list.Count(); ++i) {
        Node* row = list.CellAt(i);
        if (!row || !row->IsActive()) continue;
        float middle = list.GetNode().ToLocal(row->ToWorld(row->LocalRect().Centre())).y;
        // A row counts when its middle is inside. With row 20 centred, the middles of 18 to 22 lie
        // at most 208 from the centre of the window, within its half of 250, while 17 and 23 lie
        // 312 away.
        if (middle > window.y && middle < window.Top()) seen.push_back(row->GetBelow<Label>()->Text());
    }
    return seen;
}

TEST(List, ManyRowsCostNoMoreThanFew) {
    Furnished play;
    struct Cost {
        size_t cells = 0;
        int firstFrame = 0, most = 0, jump = 0;
        bool operator==(const Cost&) const = default;
    };
    auto costOf = [&](int count) {
        List& list = ShowList(play);
        Cost cost;
        auto frame = [&] {
            fills = 0;
            play.Frame();
            return fills;
        };
        fills = 0;
        list.Show(Letters(count));
        cost.firstFrame = fills + frame();
        list.CachedScrollView().SetVelocity({0, 9000});
        for (int i = 0; i < 30; ++i) cost.most = std::max(cost.most, frame());
        fills = 0;
        list.CachedScrollView().SetNormalisedPosition({0, 0});
        cost.jump = fills + frame();
        EXPECT_EQ(Seen(list).back(), "手紙" + std::to_string(count - 1));
        cost.cells = list.CellCount();
        list.GetNode().Destroy();
        return cost;
    };
    Cost few = costOf(1000), many = costOf(10000);
    EXPECT_EQ(few, many);
    EXPECT_LE(many.cells, 10u);
    // Without this, a list that did not scroll would pass with zeros on both sides.
    EXPECT_GT(many.most, 0);
    EXPECT_LE(many.jump, 10) << "rows that were passed over are not filled";
}

TEST(List, FillsOnlyRowsThatAPlayerWillSee) {
    Furnished play;
    List& list = ShowList(play);
    auto fillsOfFrame = [&] {
        fills = 0;
        play.Frame();
        return fills;
    };
    // Five rows touch the window at the top, the fifth reaching from 416 to 516; the expected
    // count is two more.
    constexpr int inSight = 7;
    fills = 0;
    list.Show(Letters(40));
    list.Centering(20);
    list.Show(Letters(50));
    list.GoToTop();
    EXPECT_EQ(fills, 0);
    EXPECT_EQ(fillsOfFrame(), inSight);
    list.GetNode().SetActive(false);
    list.Show(Letters(60));
    EXPECT_EQ(fillsOfFrame(), 0);
    list.GetNode().SetActive(true);
    EXPECT_EQ(fillsOfFrame(), inSight);
}

TEST(List, KeepsThePlayersPlaceWhenTheRecordsChange) {
    Furnished play;
    List& list = ShowList(play, "empty.text: \"手紙はありません\"");
    list.Show(Letters(40));
    list.Centering(20);
    EXPECT_EQ(Seen(list), (std::vector<std::string>{"手紙18", "手紙19", "手紙20", "手紙21", "手紙22"}));

    auto changed = Letters(40);
    changed[20].title = "新しい手紙";
    // Row 0 loses 40 units above the player's place, so row 20 stays in the middle only if the
    // place follows the record and not the distance from the top.
    changed[0].height = 60;
    list.Show(changed);
    EXPECT_EQ(Seen(list)[2], "新しい手紙");
    EXPECT_EQ(list.CellAt(20)->Size().y, 100);

    // What is left is shorter than the place where he was.
    list.Show(Letters(6));
    // Six rows take 620 units, more than the window of 500, so the list rests at its last row; the
    // three shown next take 308 and all fit.
    EXPECT_EQ(Seen(list).back(), "手紙5");
    list.Show(Letters(3));
    EXPECT_EQ(Seen(list), (std::vector<std::string>{"手紙0", "手紙1", "手紙2"}));
    EXPECT_FALSE(play.Sees("手紙はありません"));
    list.Show(std::vector<Letter>());
    EXPECT_TRUE(Seen(list).empty());
    EXPECT_TRUE(play.Sees("手紙はありません"));
}

TEST(List, RowsHaveTheirOwnHeightsAndTellWhichWasChosen) {
    Furnished play;
    List& list = ShowList(play, "spacing: 10  padding: 0 20");
    auto letters = Letters(30);
    letters[1].height = 250;
    int chosen = -1;
    list.onChoose.Subscribe(list, [&](int index) { chosen = index; });
    list.Show(letters);
    play.Frame();
    float top = list.GetNode().LocalRect().Top();
    auto topOf = [&](int index) { return list.GetNode().ToLocal(list.CellAt(index)->WorldCorners()[1]).y; };
    EXPECT_EQ(topOf(0), top - 20);
    EXPECT_EQ(topOf(1), top - 20 - 100 - 10);
    EXPECT_EQ(topOf(2), top - 20 - 100 - 10 - 250 - 10);
    // 20 + 2900 + 250 + 290 + 20 = 3480: padding, 29 ordinary rows, the tall one, 29 gaps and
    // padding again.
    EXPECT_EQ(list.WantedHeight(700), 20 + 29 * 100 + 250 + 29 * 10 + 20);
    play.Drag(list.GetNode(), {0, 900}, 10);
    play.Wait(4);
    EXPECT_EQ(chosen, -1);
    std::string text = Seen(list)[1];
    play.Tap(text);
    EXPECT_EQ("手紙" + std::to_string(chosen), text);
}

TEST(List, AGridPutsAsManySideBySideAsFit) {
    Furnished play;
    List& grid = *play.Show(R"(
        Grid { size: 700 500  spacing: 20 30  row: Node { size: 150 200  + LetterRow { }  Label { id: _title } } })")
                      .Get<List>();
    grid.Show(Letters(401));
    play.Frame();
    // Turns a corner measured from the centre of the 700 by 500 grid into one measured from its
    // top left. Four cells with their gaps take 660, which leaves 20 on either side; five would
    // need 830.
    auto place = [&](int index) {
        Vector2 corner = grid.GetNode().ToLocal(grid.CellAt(index)->WorldCorners()[1]);
        return Vector2{corner.x + 350, 250 - corner.y};
    };
    EXPECT_EQ(place(0), (Vector2{20, 0}));
    EXPECT_EQ(place(3), (Vector2{20 + 3 * 170, 0}));
    EXPECT_EQ(place(4), (Vector2{20, 230}));
    EXPECT_LE(grid.CellCount(), 20u);
    grid.Centering(400);
    EXPECT_EQ(Seen(grid).back(), "手紙400");

    // Narrower: they move together, and none is lost.
    grid.GetNode().SetSizeDelta({360, 500});
    play.Frame();
    grid.GoToTop();
    // Two columns take 320 of 360. Rows have their middles 100, 330 and 560 below the top, so two
    // rows of two are seen. Only y is compared next, because place still adds half of the old
    // width.
    EXPECT_EQ(Seen(grid).size(), 4u);
    EXPECT_EQ(place(2).y, 230);
}

TEST(List, SaysWhenItsRowShowsSomethingElse) {
    Furnished play;
    List& list = ShowList(play);
    list.Show(std::vector<int>{1});
    play.Frame();
    auto errors = play.TakeErrors();
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("shows a int"), std::string::npos) << errors[0];
}

}  // namespace
