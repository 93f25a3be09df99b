/*
 * Plays the deck screen as a user does and compares what it shows with the deck that the local
 * server holds. DeckBuilder adds reading the offered cards in order, choosing one by its code and
 * reading the saved deck. The tests cover a change and a swap that survive a restart, the refused
 * decks, and the event deck that is kept apart from the normal one. Choosing a card saves nothing
 * by itself; the confirming button must follow.
 */
#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "home/DeckViews.h"
#include "localgame/Visit.h"
#include "tests/home/HomeVisitor.h"
#include "ui/SceneArguments.h"

using namespace rosarium;

namespace {

struct DeckBuilder : HomeVisitor {
    using HomeVisitor::HomeVisitor;

    // Sorted by DataIndex, because the order of the nodes in the tree need not be the order of the
    // list. Checks on the first offered card rely on this.
    std::vector<home::OGSelectCharaSmallControl*> Cells() {
        auto cells = Find("_cards")->GetAllBelow<home::OGSelectCharaSmallControl>();
        std::ranges::sort(cells, {}, &home::OGSelectCharaSmallControl::DataIndex);
        return cells;
    }
    std::vector<std::string> Offered() {
        std::vector<std::string> codes;
        for (auto* cell : Cells()) codes.push_back(cell->Item().cardCode);
        return codes;
    }
    // A code that is not among the present cells taps nothing and reports nothing, so a wrong code
    // shows up only in a later check.
    void Choose(const std::string& code) {
        for (auto* cell : Cells())
            if (cell->Item().cardCode == code) Tap(cell->GetNode());
        Wait(0.8);
    }
    // Main and sub card as the server has them, joined by a space. With no sub card the space
    // remains, as in "sorei_4 ".
    std::string Saved() {
        localgame::Deck deck = Server().GetPlayer().deck;
        return deck.partner_card_cd + " " + deck.sub_partner_card_cd;
    }
};

TEST(DeckScreen, ChangesAndSwapsCardsForGood) {
    TemporaryFolder device;
    std::string total;
    {
        DeckBuilder she(JourneySetup{.folder = device.Path()});
        she.QuietenHome();
        she.Open("MyPageScene");
        ASSERT_TRUE(she.GoesTo("カード変更", "ItemBoxScene"));
        she.Press("_button");
        ASSERT_TRUE(she.GoesTo("_deck", "DeckOrganizeScene"));
        she.Picture("deck");
        std::string before = she.TextOf("_totalCharm");
        she.Press("_subPartnerController");
        she.Picture("deck-list");
        EXPECT_EQ(she.Offered().at(0), "eito_3") << "the newest";
        EXPECT_THAT(she.Offered(), testing::Not(testing::Contains("raigo_3")));

        she.Choose("yorin_2");
        she.Picture("deck-confirm");
        total = she.TextOf("_afterCharm");
        EXPECT_EQ(she.TextOf("_beforeCharm"), before);
        EXPECT_NE(total, before);
        she.Press("変更する");
        EXPECT_TRUE(she.Hears("VOICE_MINIGAME/2129"));
        she.Picture("deck-complete");
        // The first save has made the deck sorei_4 with yorin_2. These presses close the result,
        // go back, swap the two and save again, which gives yorin_2 with sorei_4.
        for (auto button : {"閉じる", "もどる", "_changeImage", "変更する"}) she.Press(button);
        EXPECT_TRUE(she.Sees("メインとサブを入れかえました"));
        EXPECT_FALSE(she.Find("_cardPanel"));
    }
    // A second start on the same folder. The first visitor has ended with her block, so what is
    // seen now was really stored.
    DeckBuilder again(JourneySetup{.folder = device.Path()});
    again.Open("DeckOrganizeScene");
    EXPECT_EQ(again.Saved(), "yorin_2 sorei_4");
    EXPECT_EQ(again.TextOf("_totalCharm"), total);
}

TEST(DeckScreen, HoldsNoCharacterTwiceAndIsNeverEmpty) {
    DeckBuilder she(JourneySetup{});
    she.Open("DeckOrganizeScene");
    she.Press("_subPartnerController");
    // The message is read before the dialog is closed. An accepted save is closed with the same
    // button, so the helper serves both outcomes.
    auto isRefused = [&](const char* button) {
        she.Press(button);
        bool seesError = she.Sees("変更できません");
        she.Press("閉じる");
        return seesError;
    };
    // The main card is sorei_4, so sorei_1 would put the same character into the deck twice.
    she.Choose("sorei_1");
    EXPECT_TRUE(isRefused("_yes"));
    she.Press("はずす");
    EXPECT_FALSE(isRefused("_yes"));
    she.Press("メインへ");
    she.Press("はずす");
    EXPECT_TRUE(isRefused("_yes"));
    // Three attempts, but one request: the double character and the empty main place are refused
    // before the server is asked.
    EXPECT_EQ(she.Server().Count("deck/save"), 1);

    // This time the server itself refuses. The deck must stay as it was, and eito_3 must still be
    // on offer.
    she.Server().Disturb("deck/save", {.status = "1805"});
    she.Choose("eito_3");
    EXPECT_TRUE(isRefused("_yes"));
    EXPECT_EQ(she.Saved(), "sorei_4 ");
    EXPECT_THAT(she.Offered(), testing::Contains("eito_3"));
}

TEST(DeckScreen, KeepsTheEventDeckApart) {
    DeckBuilder she(JourneySetup{});
    // Equal times take away the order by newest, so that the last check sees how ties are broken.
    she.Server().Change([](localgame::Visit& visit) {
        for (localgame::Gained& card : visit.player.cards) card.at = 1;
    });
    she.Open("DeckOrganizeScene", ScreenPlace{.tab = 1});
    she.Press("_mainPartnerController");
    she.Choose("eito_2");
    she.Press("_yes");
    EXPECT_EQ(she.LastAsked("event/deck/save").GetAsString("partner_card_cd"), "eito_2");
    // The normal deck still has both of its cards, although the event deck has just been saved.
    EXPECT_EQ(she.Saved(), "sorei_4 raigo_3");
    she.Press("閉じる");
    she.Press("通常デッキ");
    EXPECT_TRUE(she.Find("_overview"));

    she.Open("DeckOrganizeScene");
    she.Press("_subPartnerController");
    EXPECT_EQ(she.Offered().at(0), "eito_2") << "among equals, the other deck's card comes first";
}

}  // namespace
