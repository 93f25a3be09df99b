/*
 * Tells a player where she stands with a partner, takes payment for the current ticket, keeps her
 * answers and guards the stories beside the route. The place itself comes from CurrentTicket and
 * ProgressWith, so a request for a ticket other than the current one is refused. ValidateMain
 * charges for a ticket of the route; ValidateSpecial only checks the right to read and charges
 * nothing, since UnlockSpecial has sold such a story before. The additions put the mission she is
 * on into the status replies.
 */
#include "localgame/Actions.h"
#include "localgame/actions/Routes.h"

// Where she stands in a story, what she pays for reading on, and her answers.
namespace localgame::routes {
namespace {

JsonValue BoughtChapters(const Visit& visit) {
    JsonValue::Array chapters;
    for (const Gained& story : visit.player.stories) {
        Json row = visit.masters.Row("story/special", "special_story_cd", story.code);
        if (row.GetAsString("type") == "his") chapters.push_back(row.GetAsString("chapter_cd"));
    }
    return chapters;
}

// The collection asks for any partner.
JsonValue ListStory(Visit& visit) {
    // Without chara_cd it is her present partner. Ticket, progress, borders and the count of
    // endings are all those of this one partner, while the lists of cleared missions and endings
    // and the items she holds are not narrowed to him.
    const std::string partner = visit.asked.GetAsString("chara_cd", visit.player.chara_cd);
    const Routes& routes = visit.player.Part<Routes>();
    const Progress& progress = ProgressWith(visit, partner);
    // May be empty, which is why PendingMission is asked only when there is a ticket. At the fork
    // the number goes up by one: ticket 5 is shown as 6, so that 5 counts as read.
    Ticket current = CurrentTicket(visit, partner);
    Love borders = BordersOf(visit.masters, partner);
    return {{"chara_cd", partner},
            {"chapter_cd", current.ChapterCode()},
            {"ticket_cd", current.Code()},
            // At the fork all of the chapter shows as read.
            {"ticket_no", current.number + IsAtFork(visit.masters, progress)},
            {"route", progress.route},
            {"mission_cd", current ? PendingMission(visit, current) : ""},
            {"selection_id", progress.selection_id},
            {"need_love_p1", borders.a},
            {"need_love_p2", borders.b},
            {"love_p_max", Love::most},
            {"clear_count", ToJson(std::ranges::count(routes.endings, partner, &Ending::chara_cd))},
            {"ticket_free", visit.Holds("ticket")},
            {"ticket_limited", visit.Holds(limitedTicketItem)},
            {"ticket_limited_item_cd", visit.Holds(limitedTicketItem) ? limitedTicketItem : ""},
            {"ticket", visit.Holds(ticketItem)},
            {"point", visit.Holds("gem")},
            {"key", visit.Holds(keyItem)},
            {"buy_chapter_cd_list", BoughtChapters(visit)},
            {"clear_mission_list", ToJson(routes.cleared_missions)},
            {"clear_chara_list", ToJson(routes.endings)}};
}

Price PriceOfTicket(const Visit& visit, const Json& need) {
    // Here `point` is the price of the whole ticket, whatever `count` says; UnlockSpecial
    // multiplies the two instead.
    if (visit.asked.GetAsString("pay_type") == "gem") return {"gem", need.GetAsLong("point", 0)};
    int64_t count = need.GetAsLong("count", 0);
    if (visit.asked.GetAsString("ticket_limited_item_cd") == limitedTicketItem)
        return {limitedTicketItem, count};
    // The kinds are never mixed. If 2 are needed and she holds 1 "ticket", the price is 2 of
    // ticketItem, and Spend has to deal with a lack of those.
    return {visit.Holds("ticket") >= count ? "ticket" : ticketItem, count};
}

// A ticket is paid once, however often it is begun.
JsonValue ValidateMain(Visit& visit) {
    Ticket current = CurrentTicket(visit, visit.player.chara_cd);
    if (!current || current.Code() != visit.asked.GetAsString("ticket_cd")) throw OutOfPlace();
    // The exchange sets the mark and yields its former value, so only the first beginning pays.
    // The mark belongs to the progress with the partner and not to a ticket code, so it has to be
    // false again when the next ticket becomes current, or that one would cost nothing.
    if (!std::exchange(ProgressWith(visit, current.Partner()).is_paid, true))
        visit.Spend(PriceOfTicket(visit, current.chapter["need"]["ticket"]));
    return Done();
}

JsonValue AnswerScene(Visit& visit) {
    Ticket current = CurrentTicket(visit, visit.player.chara_cd);
    Json scenes = visit.stories.Find(current.Code())["scenes"];
    // An answer counts only for a scene of the current ticket; for another scene the request still
    // succeeds but changes nothing. A request without a selection stores -1.
    if (current && !FindRow(scenes, "scene_cd", visit.asked.GetAsString("scene_cd")).IsNull())
        ProgressWith(visit, current.Partner()).selection_id = visit.asked.GetAsLong("selection", -1);
    return Done();
}

// --- the stories beside the route ---

// The chapter that offers it.
Json ChapterOfSpecial(const Data& masters, const Json& story) {
    // A story belongs to a chapter by its ticket, as the chapter's `sub`, or by its own code, as
    // the chapter's special story. The first chapter that matches wins.
    for (const Json& chapter : masters.Find("story/list").Elements()) {
        if (chapter["sub"].GetAsString("ticket_cd") == story.GetAsString("ticket_cd") ||
            chapter["special_story"].GetAsString("special_story_cd") == story.GetAsString("special_story_cd"))
            return chapter;
    }
    return {};
}

Json AskedSpecial(const Visit& visit) {
    Json story = visit.masters.Row("story/special", "ticket_cd", visit.asked.GetAsString("ticket_cd"));
    if (story.IsNull()) throw OutOfPlace();
    return story;
}

JsonValue ValidateSpecial(Visit& visit) {
    // A chapter's normal story is tried first and is open once the mission of that chapter is
    // cleared. This must come before AskedSpecial, which throws for a ticket without a row in
    // story/special.
    Json chapter = ChapterOfNormalStory(visit.masters, visit.asked.GetAsString("ticket_cd"));
    if (visit.player.Part<Routes>().FindCleared(chapter["mission"].GetAsString("mission_cd"))) return Done();
    Json story = AskedSpecial(visit);
    const ClearedMission* cleared = visit.player.Part<Routes>().FindCleared(
        ChapterOfSpecial(visit.masters, story)["mission"].GetAsString("mission_cd"));
    std::string type = story.GetAsString("type");
    // Any way of clearing the chapter's mission earns an "epi" story, but a "prm" story needs the
    // clear type "p". Other types, such as the "his" ones that are bought, must be in her
    // collection.
    bool isEarned = cleared && (type == "epi" || (type == "prm" && cleared->clear_type == "p"));
    if (!isEarned && !Has(visit.player.stories, story.GetAsString("special_story_cd"))) throw OutOfPlace();
    return Done();
}

JsonValue UnlockSpecial(Visit& visit) {
    Json story = AskedSpecial(visit);
    Json keys = ChapterOfSpecial(visit.masters, story)["need"]["key"];
    if (story.GetAsString("type") != "his" || keys.IsNull()) throw OutOfPlace();
    // Grant comes before Spend because its result decides whether there is anything to pay: when
    // it is false, neither the price nor the present below follows.
    if (!visit.Grant(Reward{"story", story.GetAsString("special_story_cd")})) return Done();
    int64_t count = keys.GetAsLong("count", 0);
    bool paysGems = visit.asked.GetAsString("pay_type") == "gem";
    // With a count of 3 and a point of 5 this is 15 gems or 3 of keyItem.
    visit.Spend(paysGems ? Price{"gem", count * keys.GetAsLong("point", 0)} : Price{keyItem, count});
    if (std::string present = story.GetAsString("present_cd"); !present.empty())
        visit.Grant(Reward::Present(present));
    return Done();
}

void AddMissionBase(Visit& visit, JsonValue& reply) {
    reply["mission_minigame_p_base"] = ProgressWith(visit, visit.player.chara_cd).minigame_p_base;
}

void AddMission(Visit& visit, JsonValue& reply) {
    AddMissionBase(visit, reply);
    const Progress& progress = ProgressWith(visit, visit.player.chara_cd);
    // Without a mission the reply gets no entry in mission_list, though the base has been set
    // already.
    if (progress.mission_cd.empty()) return;
    reply["mission_list"].Add({{"type", FindMission(visit.masters, progress.mission_cd).type},
                               {"mission_cd", progress.mission_cd}});
}

const UserActions readingActions{{"story/list", ListStory},
                                 {"story/validmain", ValidateMain},
                                 {"story/answerscene", AnswerScene},
                                 {"story/validspecial", ValidateSpecial},
                                 {"story/unlockspecial", UnlockSpecial}};
const Addition missionInStatus{"user/status", AddMission};
const Addition missionBase{"user/statusmin", AddMissionBase};

}  // namespace
}  // namespace localgame::routes
