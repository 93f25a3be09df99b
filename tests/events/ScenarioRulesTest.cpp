/*
 * Checks the rules behind the scenario event's pages without opening a screen: the state of
 * chapters, the marks of their missions, the order of news after a ticket and the choice of voice
 * lines. Each test sends a table of cases through one function and boils the result down to a
 * short text or a set, so that a failure shows the whole outcome at once. Events come from JSON
 * through EventOf, while statuses and tickets are put together in place.
 */
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <set>

#include "events/scenario/Voices.h"
#include "events/scenario/story/ClearInfo.h"
#include "events/scenario/story/ScenarioEventStoryChapterListViewModel.h"
#include "tests/Furnished.h"

namespace rosarium::scenario {
namespace {

struct ScenarioRules : testing::Test, Furnished {
    // A test writes only the fields that its rule looks at; the others are left out of the text.
    static ScenarioEvent EventOf(std::string_view json) {
        return Json::Parse(json).As<ScenarioEvent>().Get();
    }
};

TEST_F(ScenarioRules, ChaptersAreCurrentClearedOrCovered) {
    // The case "0", "1" shows what the ticket does: with ticket 2 chapter 1 is still being read,
    // "C---", but with ticket 1 it is done and chapter 2 is next, "xC--". A status of "none"
    // counts as the very beginning. On branch "b" only that ending is current, and "a" stays
    // covered although it has the same number.
    const struct {
        const char *branch, *begun;
        int ticket;
        std::string states;  // of chapters 1 and 2 and endings a and b: current, cleared (x) or covered
    } cases[] = {{"0", "0", 1, "C---"}, {"0", "1", 2, "C---"}, {"0", "1", 1, "xC--"},
                 {"0", "2", 2, "xC--"}, {"b", "3", 1, "xx-C"}, {"0", "none", 1, "C---"}};
    for (const auto& [branch, begun, ticket, states] : cases) {
        UserStatus status{.route_type = branch, .story_status = begun};
        std::string found;
        // Both endings have number 3 and differ by their route type alone, so they give the third
        // and fourth letter.
        for (auto [number, type] : {std::pair{1, ""}, {2, ""}, {3, "a"}, {3, "b"}}) {
            auto state = ChapterState::Of({.story_num = number, .route_type = type}, status, ticket);
            found += state.isCurrent ? 'C' : state.isCleared ? 'x' : '-';
        }
        EXPECT_EQ(found, states) << branch << " " << begun << " " << ticket;
    }
}

TEST_F(ScenarioRules, AChapterMarksAllItsMissions) {
    using Mission = ScenarioEvent::Chapter::Mission;
    const Mission love{"119", "love", 2}, fork{"117", "fork", 4}, other{"1", "other", 3};
    const ChapterState current{.isCurrent = true}, cleared{.isCleared = true}, covered{};
    // The marks begin with the places in the order in which the missions are listed: love at 2 and
    // fork at 4 give "24", turned round "42". A covered chapter shows no more than places and
    // heart, even at ticket 5, and a cleared one has its love mission cleared even at ticket 1. A
    // pending mission that is neither love nor fork, like "other", leaves only its place.
    const struct {
        std::vector<Mission> missions;
        ChapterState state;
        int ticket;
        const char *pending, *marks;
    } cases[] = {{{}, cleared, 1, "", ""},
                 {{love, fork}, covered, 5, "", "24 heart"},
                 {{love, fork}, current, 2, "love", "24 heart occurred"},
                 {{love, fork}, current, 4, "", "24 heart"},
                 {{fork, love}, current, 5, "", "42 heart cleared"},
                 {{love}, cleared, 1, "", "2 heart cleared"},
                 {{fork}, current, 4, "fork", "4 occurred"},
                 {{other}, current, 3, "other", "3"}};
    for (const auto& [missions, state, ticket, pending, marks] : cases) {
        auto found =
            ChapterMissions::Of({.mission = missions}, state, {.mission_cd = pending, .ticket_no = ticket});
        EXPECT_EQ(fmt::format("{}{}{}{}", fmt::join(found.places, ""), found.hasLoveMission ? " heart" : "",
                              found.IsMissionOccurred ? " occurred" : "",
                              found.IsLoveMissionCleared ? " cleared" : ""),
                  marks);
    }
}

TEST_F(ScenarioRules, TheNewsOfATicketComeInTheirOrder) {
    const ScenarioEvent event = EventOf(R"({"epilog_flg": 1,
        "story_list": [{"event_route_cd": "r", "chapter_list": [{"route_type": "c"}]}],
        "end_name_list": [{"event_route_cd": "r", "route_type": "c", "end_name": "secret"}],
        "event_epilog": {"chara_list": [{"event_chara_cd": "him", "chara_cd": "1", "preview": "next<br />day"}]},
        "bonus_list": [
            {"event_bonus_cd": "odd", "bonus_type": "sceb", "letter_list": [{"letter_cd": "odd"}]},
            {"event_bonus_cd": "odder", "bonus_type": "x", "letter_list": [{"letter_cd": "odder"}]},
            {"event_bonus_cd": "early", "bonus_type": "eab", "letter_list": [{"letter_cd": "early"}]},
            {"event_bonus_cd": "empty", "bonus_type": "seb"},
            {"event_bonus_cd": "first", "bonus_type": "1eb", "special_voice_list": [{"special_voice_cd": "voice"}],
             "letter_list": [{"letter_cd": "letter"}], "present_list": [{"type": "card", "card_cd": "card"}]}]})");
    // Bonuses come in the order of their types and not as the ticket lists them: "odder early odd
    // first" becomes first, early, odder, odd. Alone, "first" shows just its card; its letter and
    // voice join when another known bonus is there, even "empty", which has no page itself. The
    // code "gone" is in no list and changes nothing. The secret end is news only where a route
    // ends and it was not announced before.
    const struct {
        std::vector<std::string> bonuses;
        bool clearsMission, ends, isFirstEnd, isSecretAnnounced;
        const char *chara, *pages;
    } cases[] = {{{}, false, false, false, false, "1", ""},
                 {{"gone"}, false, true, false, true, "1", ""},
                 {{"odder", "early", "odd", "first"},
                  false,
                  true,
                  false,
                  true,
                  "1",
                  "card letter voice early odder odd"},
                 {{"first"}, false, true, false, true, "1", "card"},
                 {{"first", "gone"}, false, true, false, true, "1", "card"},
                 {{"first", "empty"}, false, true, false, true, "1", "card letter voice"},
                 {{"early"}, true, true, true, false, "1", "mission early secret next\nday"},
                 {{}, true, false, false, false, "1", "mission"},
                 {{}, false, true, true, true, "2", ""}};

    Standing her;
    // With a and b cleared, c is the one ending left, and the event's list names it "secret".
    her.storyList.clear_chara_list = {{"him", "r", "a"}, {"him", "r", "b"}};
    for (const auto& each : cases) {
        // The event's preview belongs to character "1", so the last case, with "2", expects no
        // page about the next day.
        her.eventStatus = {.chara_cd = each.chara, .event_chara_cd = "him", .event_route_cd = "r"};
        StorySceneParam read{.CompleteTicket = {.route_end = each.ends,
                                                .first_chara_clear_flg = each.isFirstEnd,
                                                .route_clear_bonus = each.bonuses},
                             .IsClearMission = each.clearsMission};
        std::vector<std::string> pages;
        for (const ClearInfo& info : CreateInformations(event, her, read, each.isSecretAnnounced)) {
            const bool isMission = info.Kind == ClearInfo::InfoKind::Mission;
            // A page is named by its reward's code if it has one, otherwise by its own name, which
            // is how the secret end and the preview get into the text.
            pages.push_back(isMission ? "mission" : info.reward ? info.reward.code : info.Name);
        }
        // Each is a reference into the array, so the difference of the pointers is the number of
        // the case.
        EXPECT_EQ(fmt::to_string(fmt::join(pages, " ")), each.pages) << "case " << &each - cases;
    }
}

TEST_F(ScenarioRules, NoLineAndNoSpeakerComesTwiceInARow) {
    const ScenarioEvent event = EventOf(R"({"event_chara": [
        {"chara_cd": "1", "event_chara_cd": "one", "event_route_cd": "r", "voice_list": [
            {"voice_cd": "1a", "voice_timing": "chp_1"}, {"voice_cd": "1b", "voice_timing": "chp_1"},
            {"voice_cd": "1z", "voice_timing": "end"}]},
        {"chara_cd": "2", "event_chara_cd": "two", "event_route_cd": "r", "voice_list": [
            {"voice_cd": "2z", "voice_timing": "end"}]},
        {"chara_cd": "3", "event_route_cd": "other", "voice_list": [{"voice_cd": "3z", "voice_timing": "end"}]}]})");
    // Two calls in a row are put into a set. Two lines for "chp_1" must both appear, while the
    // single "/1z" may repeat, as there is nothing else. On branch "0" the other character of
    // route "r" speaks too, so the speakers take turns; the one of route "other" is never heard.
    // Without a line for the timing the name is empty.
    const struct {
        const char *branch, *timing;
        std::set<std::string> eachTwo;
    } cases[] = {{"a", "chp_1", {"/1a", "/1b"}},
                 {"a", "end", {"/1z"}},
                 {"0", "end", {"/1z", "/2z"}},
                 {"a", "chp_2", {""}}};
    for (const auto& [branch, timing, eachTwo] : cases) {
        const UserStatus status{
            .chara_cd = "1", .event_chara_cd = "one", .event_route_cd = "r", .route_type = branch};
        // A new controller for each case, so that no line remembered from the case before has a
        // say in the choice.
        VoiceController voices;
        auto next = [&] {
            return voices.SelectVoice(event, status, timing).Map(&Voice::SoundName).GetOrElse("");
        };
        for (int round = 0; round < 10; ++round) EXPECT_EQ((std::set{next(), next()}), eachTwo) << timing;
    }
}

}  // namespace
}  // namespace rosarium::scenario
