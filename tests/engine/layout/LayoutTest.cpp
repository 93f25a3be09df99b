/*
 * Checks how layout text becomes nodes and components, how mistakes in it are reported and how a
 * column places its members. Shop is the component most tests build: its Describe ties names used
 * in a layout to its members, so that Show can fill its fields, find its title and connect events
 * to its methods. Some tests first write template files to a temporary folder and add it to
 * play.layouts, which must happen before a layout names them. Places count from the middle of the
 * parent, with y upwards.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/input/Button.h"
#include "engine/input/ScrollView.h"
#include "engine/input/Toggle.h"
#include "engine/layout/Arrangers.h"
#include "engine/scene/Description.h"
#include "platform/Folders.h"
#include "tests/Play.h"

using namespace engine;

namespace {

class Shop : public Component {
  public:
    static void Describe(Description& d) {
        // The part is looked up as a node with that id and must exist, the fields take values from
        // the layout, and the methods listed can be named by handlers such as on.click.
        d.Part("_title", &Shop::title)
            .Field("row", &Shop::row)
            .Field("code", &Shop::code)
            .Has(MEMBERS(Shop, Buy, Scroll, Close));
    }
    void Buy(const std::string& item, int count) { bought = item + "×" + std::to_string(count); }
    void Scroll(Vector2 place) { scrolled = place; }
    // Destroys the node this component stands on, while the click that called it is still being
    // handled.
    void Close() { GetNode().Destroy(); }

    Ref<Label> title;
    TemplateRef row;
    int code = 0;
    std::string bought;
    Vector2 scrolled;
};
REGISTER_COMPONENT(Shop);

TEST(Layout, BuildsWiresAndListensToTaps) {
    Play play;
    Shop& shop = *play.Show(R"(
        Shop { stretch: 0  row: Label { text: "row"  size: 100 20 }
            Label { id: _title  text: "店"  dock: top 100 }
            Fill { name: buy  size: 300 100  at: 0 -100
                + Button { on.click: Buy("rose", 3) }
            }
            Node { size: 10 10  + ScrollView { on.scroll: Scroll  content: _long }
                Node { id: _long  size: 10 20 }
            }
            Fill { name: close  size: 300 100  at: 0 100
                + Button { on.click: Close }
            }
        })")
                      .Get<Shop>();
    EXPECT_EQ(shop.title->Text(), "店");
    EXPECT_EQ(shop.GetNode().Size(), (Vector2{750, 1334}));
    play.Tap("buy");
    EXPECT_EQ(shop.bought, "rose×3");
    // The handler is called during this very call, without a frame. 0.25 has an exact float value,
    // so the places can be compared for equality.
    shop.GetNode().GetBelow<ScrollView>()->SetNormalisedPosition({0, 0.25f});
    EXPECT_EQ(shop.scrolled, (Vector2{0, 0.25f}));
    // A TemplateRef holds no node: each Make builds one below the node it is given.
    EXPECT_EQ(shop.row->Make(shop.GetNode()).Get<Label>()->Text(), "row");

    // A copy has handlers of its own.
    Node& copy = shop.GetNode().Copy();
    play.Tap("buy");
    shop.bought.clear();
    // The copy's title must be the label inside the copy, not the one of the shop it was copied
    // from.
    EXPECT_EQ(copy.Get<Shop>()->title.Get(), copy.Children()[0]->Get<Label>());
    // One of the two nodes is about to be destroyed; a Ref can still be asked afterwards whether
    // its target lives.
    Ref<Node> first = shop.GetNode(), second = copy;
    play.Tap("close");
    EXPECT_TRUE(first);
    EXPECT_FALSE(second) << "the copy lies on top, and closes itself";
}

TEST(Layout, ListsAllMistakesOfAFileWithTheirPlaces) {
    Play play;
    // Reading the theme is not where this is told: the bad size shows up where the style is used,
    // at 4:50 below.
    play.layouts.ReadTheme("theme {\n\n\n wrong { textSize: big } }", "theme.ui");
    Node& shop = play.Show(R"(Shop { row: NoSuchRow
    Label { id: title  text: 5  colour: #112233 }
    Mystery { }
    Fill { size: 10  layer: 40  + Label { style: wrong }
        + Button { on.click: Sell  on.tap: Buy }
    }
})");
    // All messages go into one string, so their order does not matter. Places are line and
    // character: 4:18 is the lone 10 after `size:` in the fourth line.
    std::string all;
    for (auto& error : play.TakeErrors()) all += error;
    for (auto expected :
         {"Test.ui:1:1: Shop needs a node with `id: _title`", "1:13: there is no layout \"NoSuchRow\"",
          "2:30: a text wanted, not a number", "2:33: Label has no property \"colour\"",
          "3:5: there is no component or layout \"Mystery\"", "4:18: 2 numbers wanted, not 1",
          "4:29: a layer is a number from 0 to 31", "4:50: style \"wrong\": a number wanted, not a name",
          "5:30: no component here or above has a method \"Sell\"", "5:36: there is no event \"tap\" here"}) {
        EXPECT_NE(all.find(expected), all.npos) << expected << "\nin:\n" << all;
    }
    EXPECT_FALSE(shop.Get<Shop>()) << "it would reach for the title that is not there";
    // With the title in place the Shop is built, although its row names no layout; the failure
    // comes as an exception once the row is to be made.
    Node& whole = play.Show("Shop { row: NoSuchRow  Label { id: _title } }");
    play.TakeErrors();
    EXPECT_THROW(whole.Get<Shop>()->row->Make<Label>(whole), std::invalid_argument)
        << "an error, and no crash";
}

TEST(Layout, ATemplateTakesInWhatStandsInItsBlock) {
    Play play;
    TemporaryFolder folder;
    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // before the folder is added.
    std::ofstream(folder.Path() / "Panel.ui")
        << "Fill { size: 400 400  Node { id: content  dock: bottom 300 }  Label { id: _title } }";
    // The component goes to the panel's own root, the dotted name sets a property of a part inside
    // it, and the Fill lands in the node whose id is content.
    std::ofstream(folder.Path() / "ShopPanel.ui") << "Panel { _title.text: \"店\"  + Shop { }  Fill { id: "
                                                     "yes  + Button { on.click: Buy(\"rose\", 1) } } }";
    play.layouts.AddFolder(folder.Path());
    Shop& shop = *play.Show("ShopPanel { yes.size: 200 100 }").Get<Shop>();
    EXPECT_EQ(shop.title->Text(), "店") << "a part of the template";
    EXPECT_EQ(play.Find("yes")->Parent()->Name(), "content");
    play.Tap("yes");
    EXPECT_EQ(shop.bought, "rose×1");
}

TEST(Layout, TheOrderOfPropertiesDoesNotMatter) {
    Play play;
    TemporaryFolder folder;
    std::ofstream(folder.Path() / "Panel.ui") << "Node { size: 400 400  Label { id: title } }";
    play.layouts.AddFolder(folder.Path());
    play.layouts.ReadTheme("theme { loud { color: #FF0000  textSize: 50 } }", "theme.ui");
    const Color blue = Color::Hex(0x0000FF);
    // Three ways to write the same label: as a child, as a part of a template and as a component
    // on a node. The style comes last and is red, yet the colour given directly must win.
    for (auto layout : {"Node { layer: 3  size: 400 400  Label { stretch: 0 0 200 0  pivot: 0 1  color: "
                        "#0000FF  style: loud } }",
                        "Panel { layer: 3  title.stretch: 0 0 200 0  title.pivot: 0 1  title.color: #0000FF  "
                        "title.style: loud }",
                        "Node { layer: 3  size: 400 400  Node { stretch: 0 0 200 0  pivot: 0 1  + Label { "
                        "color: #0000FF  style: loud } } }"}) {
        Label& label = *play.Show(layout).GetBelow<Label>();
        // The label's left and top edges lie on those of its 400 x 400 parent, and pivot 0 1 is
        // its top left corner: 200 left of the middle and 200 above it.
        EXPECT_EQ(label.GetNode().LocalPosition().Flat(), (Vector2{-200, 200})) << layout;
        EXPECT_EQ(label.GetColor(), blue) << layout;
        // The layer was given to the parent; the label takes it over.
        EXPECT_EQ(label.GetNode().Layer(), 3) << layout;
    }
    // A float has too few digits for this number and would make it 123456792, so whole numbers
    // must not pass through one.
    EXPECT_EQ(play.Show("Shop { code: 123456789  Label { id: _title } }").Get<Shop>()->code, 123456789);
}

TEST(Layout, ColumnsGiveTheirMembersPlaces) {
    Play play;
    Node& column = play.Show(R"(
        Column { size: 400 600  padding: 20  spacing: 10  fillsAcross: true
            Label { text: "一行"  lineHeight: 40 }
            Node { size: 50 100 }
            Node { + LayoutItem { share: 1 } }
        })");
    play.Frame();
    auto members = column.Children();
    // fillsAcross gives the width less the padding on both sides, 400 - 2 * 20 = 360; the height
    // is one line of 40.
    EXPECT_EQ(members[0]->Size(), (Vector2{360, 40}));
    // From the top edge at 300 down past the padding, the label, one gap and half the member's own
    // height: 180.
    EXPECT_EQ(members[1]->LocalPosition().y, 600 / 2 - 20 - 40 - 10 - 50);
    // The member with a share gets what is left after both paddings, the two other members and two
    // gaps: 400.
    EXPECT_EQ(members[2]->Size().y, 600 - 40 - 40 - 100 - 20);
    // More text pushes the others down, in the same frame.
    members[0]->Get<Label>()->SetText("一行\n二行");
    play.Frame();
    EXPECT_EQ(members[0]->Size().y, 80);
    EXPECT_EQ(members[1]->LocalPosition().y, 600 / 2 - 20 - 80 - 10 - 50);
    // Taken off and put on again, it places them anew.
    column.Get<Column>()->Destroy();
    column.Add<Column>();
    play.Frame();
    // The new column has neither padding nor spacing, so just the label's 80 and half of 100 are
    // taken from 300, which gives 170.
    EXPECT_EQ(members[1]->LocalPosition().y, 600 / 2 - 80 - 50);
}

}  // namespace
