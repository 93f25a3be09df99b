/*
 * Plays the routes of the story against a local server through Caller, mostly as a client would,
 * and then looks into the player the server holds. ReadOn carries most of it: one call takes a
 * partner's story one ticket further, so calling it in a loop reaches an ending. Where a test
 * needs a state that would take long to play for, it writes it through server.Change before
 * sending requests. The tests then compare endings, love, stories, deck and presents with what the
 * replies and the stored player show.
 */
#include <gtest/gtest.h>

#include "localgame/actions/Routes.h"
#include "tests/localgame/Caller.h"

namespace localgame {
namespace {

// Meets a mission by writing to the player directly: a "parameter" mission grants the amount its
// condition names, an "avatar" mission adds the dress already equipped. A mission of another type
// leaves the player as she was.
void Fulfil(Visit& visit, const routes::MissionRow& mission) {
    if (mission.type == "parameter")
        visit.Grant(Reward::Balance("minigame_p", mission.conditions.GetAsLong("parameter", 0)));
    if (mission.type != "avatar") return;
    // The condition names the dress by its item_cd, while the closet holds avatar_item_cd, so the
    // master row translates one into the other.
    Json dress = visit.masters.Row("avatar/mst", "item_cd", mission.conditions.GetAsString("normal_item_cd"));
    visit.player.avatars.push_back(
        {.avatar_item_cd = dress.GetAsString("avatar_item_cd"), .equip_flg = true});
}

// Reads the ticket that is due, with the answer that feeds that love. Null when something is refused.
Json ReadOn(Caller& reader, const std::string& partner, const std::string& leaning) {
    // With no mission open, this reply names the ticket to read. With one open, the reply of
    // story/completemission replaces it below and names the ticket instead.
    Json list = reader.User("story/list");
    const std::string mission =
        reader.server.GetPlayer().Part<routes::Routes>().of_partner[partner].mission_cd;
    if (!mission.empty()) {
        // The mission has to be met in the player's state before story/completemission is sent.
        reader.server.Change(
            [&](Visit& visit) { Fulfil(visit, routes::FindMission(visit.masters, mission)); });
        list = reader.User("story/completemission",
                           {{"mission_cd", mission}, {"select_route", leaning == "a" ? 0 : 1}});
    }
    const std::string ticket = list.GetAsString("ticket_cd");
    // The ticket is paid for here. Without this step story/completeticket is refused with "0601",
    // as a test below shows.
    reader.User("story/validmain", {{"ticket_cd", ticket}, {"pay_type", "ticket"}});
    Json row;
    reader.server.Change([&](Visit& visit) { row = routes::FindTicket(visit.masters, ticket).row; });
    // Answer 1 feeds the first leaning of the row, and 2 is taken to feed the other. If the
    // leanings begin with "b", a reader leaning to "a" sends 2, and one leaning to "b" sends 1.
    int answer = row["leanings"][size_t{0}].As<std::string>() == leaning ? 1 : 2;
    // Only the scene numbered 001 is answered, for ticket sorei_1_1 the scene "sorei_1_1_001".
    reader.User("story/answerscene", {{"scene_cd", ticket + "_001"}, {"selection", answer}});
    return reader.User("story/completeticket", {{"ticket_cd", ticket}});
}

TEST(Routes, LeadToEachEndingWithinOneEveningsTickets) {
    for (const char* partner : {"1", "2", "3", "4"}) {
        // The route is a std::string and not a plain literal, so that partner + route joins two
        // texts.
        for (const std::string route : {"a", "b"}) {
            SCOPED_TRACE(partner + route);
            Caller reader;
            size_t stills = 0;
            // Picks the partner without a chara/save request and empties the items, so that the
            // reading does not lean on things she held at the start. A comparison adds 1 for each
            // still of this partner.
            reader.server.Change([&](Visit& visit) {
                for (const Json& still : visit.masters.Find("still/mst").Elements())
                    stills += still.GetAsString("chara_cd") == partner;
                visit.player.chara_cd = partner;
                visit.player.items.clear();
            });
            Json completion;
            // The bonus comes only with the ticket that ends the route. The completion starts as
            // null, so at least one ticket is read, and a route without an end stops after ten and
            // fails the checks below.
            for (int tickets = 0; tickets < 10 && completion["route_clear_bonus"].IsNull(); ++tickets)
                completion = ReadOn(reader, partner, route);
            Player player = reader.server.GetPlayer();
            // Exactly one ending, of this partner and this route, may be on record.
            EXPECT_EQ(player.Part<routes::Routes>().endings, (std::vector<routes::Ending>{{partner, route}}));
            EXPECT_GT(player.love.a + player.love.b, 50) << "the other ending is near";
            EXPECT_EQ(player.letters.size(), 2u);
            EXPECT_EQ(player.stills.size(), stills - 1) << "all but that of the other ending";
        }
    }
}

TEST(Routes, GiveNothingThatWasNotPaidAndNothingTwice) {
    Caller reader;
    const JsonValue first{{"ticket_cd", "sorei_1_1"}};
    // Not paid yet, so it cannot be completed. The next line tries the second ticket before the
    // first is read, which is refused with the same status.
    EXPECT_EQ(reader.StatusOf("story/completeticket", first), "0601");
    EXPECT_EQ(reader.StatusOf("story/validmain", {{"ticket_cd", "sorei_1_2"}}), "0601");
    for (const char* story : {"sorei_premium", "sorei_secret", "sorei_pov"})
        EXPECT_EQ(reader.StatusOf("story/validspecial", {{"ticket_cd", story}}), "0601");

    const std::string completion = ReadOn(reader, "1", "a").Text();
    // Completing the same ticket again must repeat the first reply word for word. The love of 8
    // below is what one reading gives, so a second reward would show there.
    EXPECT_EQ(reader.User("story/completeticket", first).Text(), completion);
    EXPECT_EQ(reader.server.GetPlayer().love.a, 8);
}

// She jumps to tutorial 1100 without reading a ticket, and still both parts of the prologue are in
// her stories.
TEST(Prologue, CanBeReadInTheCollectionWhenSheHasSkippedIt) {
    Caller newcomer;
    newcomer.User("tutorial/save", {{"tutorial_id", 1100}});
    EXPECT_EQ(newcomer.server.GetPlayer().stories.size(), 2u);
}

TEST(Prologue, ComesIntoTheCollectionOfThoseWhoHadReadItBefore) {
    struct Case {
        int64_t tutorial_id;
        const char* next;
        size_t stories;
    };
    // The number of stories follows how far she had read: at 1000 with prologue_2 still ahead it
    // is one, at 1001 with nothing ahead it is two. At 1100 it is two although prologue_1 is still
    // named as next, because the tutorial is over.
    for (const Case& c : std::initializer_list<Case>{{1, "prologue_1", 0},
                                                     {1000, "prologue_2", 1},
                                                     {1001, "", 2},
                                                     {1100, "prologue_1", 2},
                                                     {9999, "", 2}}) {
        Caller her;
        // Sets the old state directly, so that no story/completeticket has filled the collection
        // and only user/gamestart can do it.
        her.server.Change([&](Visit& visit) {
            visit.player.tutorial_id = c.tutorial_id;
            visit.player.next_ticket_cd = c.next;
        });
        // The second start must find the stories there and not add them again.
        for (int start : {1, 2}) {
            her.User("user/gamestart");
            EXPECT_EQ(her.server.GetPlayer().stories.size(), c.stories)
                << c.tutorial_id << ", start " << start;
        }
    }
}

TEST(Partners, GoOnBehindTheForkOnceAllBeforeItIsRead) {
    Caller reader;
    // The first entry of chara_list is taken to be partner "1", whose tickets are read below. A
    // missing chapter shows as -1.
    auto goesOnIn = [&] {
        return reader.User("story/status")["chara_list"][size_t{0}]["current"].GetAsInt("chapter_no", -1);
    };
    std::vector<int> chapters;
    for (int ticket = 0; ticket < 7; ++ticket) {
        ReadOn(reader, "1", "a");
        chapters.push_back(goesOnIn());
    }
    // One number after each ticket: the first two leave her in chapter 1, the third moves her to 2
    // and the fourth to 3, where she stays for one more ticket before 4.
    EXPECT_EQ(chapters, (std::vector{1, 1, 2, 3, 3, 4, 4}));
}

TEST(Partners, TheFirstOneAlsoLeadsHerDeck) {
    Caller newcomer;
    newcomer.User("chara/save", {{"chara_cd", "3"}});
    Json deck = newcomer.User("deck/get");
    EXPECT_EQ(deck.GetAsString("partner_card_cd"), "raigo_2");
    EXPECT_EQ(deck.GetAsString("sub_partner_card_cd"), "sorei_1");
}

TEST(Partners, HaveAStoryInProgressFromTheChoiceUntilAnEnding) {
    Caller newcomer;
    auto storyStatus = [&] { return newcomer.User("user/status").GetAsInt("story_status", -1); };
    EXPECT_EQ(storyStatus(), 0);
    // Both rounds read route "a" with the same player, so the second shows that a partner can be
    // chosen again after an ending.
    for (int route = 0; route < 2; ++route) {
        newcomer.User("chara/save", {{"chara_cd", "1"}});
        EXPECT_EQ(storyStatus(), 2);
        while (ReadOn(newcomer, "1", "a")["route_clear_bonus"].IsNull()) EXPECT_EQ(storyStatus(), 2);
        // The reading that brought the bonus also ended the story, so the status falls from 2 back
        // to 0.
        EXPECT_EQ(storyStatus(), 0);
    }
}

TEST(Partners, KeepHerLoveWhileSheIsWithAnother) {
    Caller regular({.player = "regular"});
    regular.User("chara/save", {{"chara_cd", "2"}});
    // The 30 with partner "1" must outlast the change to partner "2", and the other two have
    // nothing yet.
    for (auto [partner, love] : {std::pair{"1", 30}, {"2", 0}, {"3", 0}}) {
        Json story = regular.User("story/list", {{"chara_cd", partner}});
        EXPECT_EQ(story.GetAsInt("love_p1", -1), love) << partner;
    }
}

TEST(Partners, AnnounceTheirCardOnlyToHerWhoLacksIt) {
    Caller reader;
    // She holds the card of partner "2" from the start, so choosing him announces nothing. Partner
    // "3" is announced on the first choice and not on the second, when she has the card.
    reader.server.Change([](Visit& visit) { visit.Grant(Reward{"card", "yorin_2"}); });
    for (const auto& [partner, announced] :
         {std::pair{"2", ""}, {"3", "partner_card_3"}, {"2", ""}, {"3", ""}})
        EXPECT_EQ(reader.User("chara/save", {{"chara_cd", partner}}).GetAsString("present_item_cd"),
                  announced);
    EXPECT_EQ(reader.server.GetPlayer().presents.back().present_item_cd, "gacha_stamps_2");
}

}  // namespace
}  // namespace localgame
