/*
 * Books what follows when a ticket has been read: love, bonuses, letters and stories, then a
 * mission or the step to the next ticket. CompleteTicket decides whether the ticket is due and
 * leaves the work to Completion, whose Run fills one reply and stores it in the Progress for
 * repeats. A ticket with a mission halts the story: mission_cd stays set until CompleteMission has
 * checked and rewarded it. Both paths go forward through MoveTo, and share the Progress, the
 * Routes part and the ledger.
 */
#include "localgame/Actions.h"
#include "localgame/actions/Routes.h"

// What a ticket brings when it has been read, and the missions behind it.
namespace localgame::routes {
namespace {

// No answer is wrong: it feeds one love much, and the other a little. A chapter's end adds to both.
constexpr int64_t muchLove = 8, littleLove = 2, loveAtChapterEnd = 2;

// The reply before anything has happened. The lists to which later steps add are laid out here, so
// a step that does not apply leaves a valid empty value.
JsonValue PlainCompletion() {
    return Json::Parse(R"({
        "chapter_order_no": 1, "ticket_order_no": 1, "last_ticket_order_no": 1, "story_data": {"story_name": ""},
        "next_ticket_chapter_cd": "", "next_ticket_cd": "", "use_ticket_item_count": 0, "use_gem_count": 0,
        "total_love_p_a": 0, "add_love_p_a": 0, "border_love_p_a": 0,
        "total_love_p_b": 0, "add_love_p_b": 0, "border_love_p_b": 0,
        "notice": "", "complete_message": "", "ad_token": "",
        "mission_list": [], "complete_mission_rewards": [],
        "init_item": [], "ticket_clear_bonus": [], "count_complete_bonus": [],
        "both_route_clear_bonus_list": [], "both_end_bonus": []
    })");
}

void MoveTo(Progress& progress, const Ticket& next) {
    // Fields not named here return to their defaults, among them mission_cd, selection_id and
    // is_paid. The last two are carried over because CompleteTicket answers a repeat from them.
    // The new value is complete before it is assigned, so reading the old progress inside it
    // works.
    progress = {.ticket_cd = next.Code(),
                .route = next.chapter.GetAsString("route_type"),
                .completed_ticket_cd = progress.completed_ticket_cd,
                .completion = progress.completion};
}

// --- missions ---

// Gives the presents that it has brought.
JsonValue::Array ClearMission(Visit& visit, const Ticket& ticket, const std::string& code, bool isPremium) {
    MissionRow mission = FindMission(visit.masters, code);
    auto& cleared = visit.player.Part<Routes>().cleared_missions;
    auto record = std::ranges::find(cleared, code, &ClearedMission::mission_cd);
    // One record per mission code. insert returns the new element, so record is usable below in
    // either case.
    if (record == cleared.end()) record = cleared.insert(record, {code, mission.type, ""});
    // The mark only rises: "n" can become "p", but a plain clearing after a premium one leaves
    // "p".
    if (mission.type == "avatar" && record->clear_type != "p") record->clear_type = isPremium ? "p" : "n";
    // A mission of type "route" is recorded as well, but not counted as a deed.
    if (mission.type == "avatar" || mission.type == "parameter") visit.Count("mission");

    std::string premiumStory = ticket.chapter["sub"].GetAsString("chapter_cd");
    if (mission.type == "avatar" && isPremium && !premiumStory.empty())
        visit.Grant(Reward{"story", premiumStory});
    std::string present = mission.conditions.GetAsString("present_item_cd");
    if (present.empty()) return {};
    visit.Grant(Reward::Present(present));
    return {present};
}

Ticket ChosenBranch(const Visit& visit) {
    // 0, also the default, means route a, and any other number b. Only the love of the chosen side
    // is compared, and reaching the border is enough: at a border of 50, 50 passes and 49 throws.
    bool isA = visit.asked.GetAsInt("select_route", 0) == 0;
    Love love = visit.player.love, borders = BordersOf(visit.masters, visit.player.chara_cd);
    if (isA ? love.a < borders.a : love.b < borders.b) throw OutOfPlace();
    return FirstTicket(visit.masters, visit.player.chara_cd, isA ? "a" : "b");
}

bool IsWearing(const Visit& visit, const std::string& itemCode) {
    // Missions name an item_cd while her avatars carry an avatar_item_cd, so the master row has to
    // translate.
    std::string code = visit.masters.Row("avatar/mst", "item_cd", itemCode).GetAsString("avatar_item_cd");
    return std::ranges::any_of(visit.player.avatars, [&](const OwnedAvatar& owned) {
        return owned.equip_flg && owned.avatar_item_cd == code;
    });
}

bool IsFulfilled(const Visit& visit, const MissionRow& mission, const Progress& progress, bool isPremium) {
    const Json& conditions = mission.conditions;
    if (mission.type == "avatar")
        return IsWearing(visit, conditions.GetAsString(isPremium ? "premiere_item_cd" : "normal_item_cd"));
    // Types other than "avatar" and "parameter" pass here; for "route", ChosenBranch has compared
    // the love already. For "parameter", a base of 30 and a requirement of 20 need a balance of
    // 50.
    return mission.type != "parameter" ||
           visit.Holds("minigame_p") >= progress.minigame_p_base + conditions.GetAsLong("parameter", 0);
}

JsonValue CompleteMission(Visit& visit) {
    Progress& progress = ProgressWith(visit, visit.player.chara_cd);
    const MissionRow mission = FindMission(visit.masters, progress.mission_cd);
    // Copies, because MoveTo resets mission_cd before the reply is built.
    const std::string code = progress.mission_cd, type = mission.type;
    // With no mission open the code is empty, and an empty mission_cd in the request must not
    // match it.
    if (code.empty() || code != visit.asked.GetAsString("mission_cd")) throw OutOfPlace();
    Ticket read = CurrentTicket(visit, visit.player.chara_cd);
    Ticket next = type == "route" ? ChosenBranch(visit) : TicketAfter(visit.masters, read);
    bool isPremium = visit.asked.GetAsInt("select_avatar", 0) == 1;
    // The last check: everything that can be refused for being out of place is tested before
    // ClearMission hands anything out.
    if (!IsFulfilled(visit, mission, progress, isPremium)) throw OutOfPlace();
    Json bonusStory = read.chapter[isPremium ? "sub" : "normal_story"];
    // Only an avatar mission opens a bonus story; for the others the two bonus codes in the reply
    // stay empty.
    if (type != "avatar") bonusStory = {};
    JsonValue::Array presents = ClearMission(visit, read, code, isPremium);
    // Empties the mission list in the stored answer, so that a repeat does not offer the mission
    // that has just been cleared.
    progress.completion =
        Json::Parse(With(progress.completion, {{"mission_list", JsonValue::Array()}}).Text());
    MoveTo(progress, next);
    // ticket_cd, chapter_cd and ticket_no belong to the next ticket, while the order numbers
    // describe the one just read.
    return {{"mission_cd", code},
            {"type", type},
            {"ticket_cd", next.Code()},
            {"chapter_cd", next.ChapterCode()},
            {"ticket_no", next.number},
            {"present_list", presents},
            {"story_cd", ""},
            {"chapter_order_no", read.chapter["story_num"]},
            {"ticket_order_no", read.number},
            {"last_ticket_order_no", read.LastNumber()},
            {"complete_message", ""},
            {"bonus_story_ticket_cd", bonusStory.GetAsString("ticket_cd")},
            {"bonus_story_chapter_cd", bonusStory.GetAsString("chapter_cd")},
            {"avatar_mission_clear_type", type != "avatar" ? ""
                                          : isPremium      ? "p"
                                                           : "n"}};
}

// --- a ticket of a route ---

// Hands out what one ticket brings, and writes it into the reply.
class Completion {
  public:
    Completion(Visit& visit, Ticket ticket)
        : _visit(visit), _ticket(std::move(ticket)), _progress(ProgressWith(visit, _ticket.Partner())) {}

    JsonValue Run() {
        _reply["chapter_order_no"] = _ticket.chapter["story_num"];
        _reply["ticket_order_no"] = _ticket.number;
        _reply["last_ticket_order_no"] = _ticket.LastNumber();
        _reply["story_data"]["story_name"] = _ticket.row["title"];
        // Comes before CloseChapter, whose offers depend on love that includes this ticket, and
        // before GoOn, which may reset the selection_id and route that it reads.
        RaiseLove();
        // insert tells whether the code is new. The bonuses thus come once per ticket, even when
        // the story has begun anew, while love rises with each completion.
        if (_visit.player.Part<Routes>().read.insert(_ticket.Code()).second) GrantBonuses();
        GrantIfNew("still", _ticket.row.GetAsString("still_cd"), "still_cd");
        if (_ticket.EndsChapter()) CloseChapter();
        _visit.Count("read");
        // Has to precede the two lines below: it still writes into the reply that they store, and
        // MoveTo inside it carries over the older completed ticket, which they then replace.
        GoOn();
        _progress.completed_ticket_cd = _ticket.Code();
        _progress.completion = Json::Parse(_reply.Text());
        return _reply;
    }

  private:
    void RaiseLove() {
        // selection_id counts from 1, and 0 is treated like 1: both take the first entry, 2 takes
        // the second. Where no text is found there, the current route is fed.
        Json answer = _ticket.row["leanings"][size_t(std::max<int64_t>(_progress.selection_id, 1) - 1)];
        std::string leaning = answer.As<std::string>().GetOrElse(_progress.route);
        for (const std::string route : {"a", "b"}) {
            std::string balance = "love_p_" + route;
            int64_t before = _visit.Holds(balance), gain = route == leaning ? muchLove : littleLove;
            // When the leaning is "a", a gains 8 and b gains 2; at a chapter's end it is 10 and 4.
            _visit.Grant(Reward::Balance(balance, gain + (_ticket.EndsChapter() ? loveAtChapterEnd : 0)));
            _reply["total_" + balance] = _visit.Holds(balance);
            // Measured from the balance before and after, so it tells what has really been added.
            _reply["add_" + balance] = _visit.Holds(balance) - before;
        }
        Love borders = BordersOf(_visit.masters, _ticket.Partner());
        _reply["border_love_p_a"] = borders.a;
        _reply["border_love_p_b"] = borders.b;
    }

    JsonValue GrantBonus(const Reward& reward, const std::string& message) {
        // Grant is false when she had the thing already. Only for a card does that change the
        // message, since stamps come in its place.
        bool isDouble = !_visit.Grant(reward) && reward.type == "card";
        JsonValue row = BonusRow(reward, isDouble ? "お持ちのカードなので、スタンプが届きます。" : message,
                                 _visit.masters);
        // The client takes a bonus without an item_cd for none.
        if (reward.type == "card")
            row["item_cd"] = _visit.masters.Row("card/mst", "card_cd", reward.code)["item_cd"];
        return row;
    }

    void GrantList(const char* rewards, const char* replyKey, const std::string& message) {
        // Each reward is granted while its row is being built, so calling this twice would give
        // twice.
        for (const Reward& reward : FromJson<std::vector<Reward>>(_ticket.row[rewards]))
            _reply[replyKey].Add(GrantBonus(reward, message));
    }

    void GrantBonuses() {
        GrantList("welcome_bonus", "init_item", "物語のはじまりに、贈りものです。");
        GrantList("chapter_bonus", "ticket_clear_bonus", "持ち物に加えました。");
    }

    void GrantIfNew(const char* type, const std::string& code, const char* replyKey) {
        // An empty code grants nothing. The key is written only for something new to her, so a
        // story read again does not announce the same letter or still.
        if (!code.empty() && _visit.Grant(Reward{type, code})) _reply[replyKey] = code;
    }

    void CloseChapter() {
        // Both loves are added up: 30 and 12 meet a need_param of 42. The values are copied here,
        // after RaiseLove has done its part.
        auto isEarned = [love = _visit.player.love](const Json& offer) {
            return offer.GetAsInt("visible", 0) && love.a + love.b >= offer.GetAsLong("need_param", 0);
        };
        const Json& chapter = _ticket.chapter;
        if (isEarned(chapter["letter"]))
            GrantIfNew("letter", chapter["letter"].GetAsString("letter_cd"), "letter_cd");
        if (isEarned(chapter["special_story"])) {
            // Earning the special story also clears the chapter's mission, as a plain clearing; a
            // "p" recorded earlier stays.
            ClearMission(_visit, _ticket, chapter["mission"].GetAsString("mission_cd"), false);
            GrantIfNew("story", chapter["special_story"].GetAsString("special_story_cd"), "special_story_cd");
        }
        // Only points to the story and grants nothing. The hint ends once she has the "sub"
        // chapter, which a premium clearing in ClearMission brings.
        if (chapter["pov"].GetAsInt("visible", 0) &&
            !Has(_visit.player.stories, chapter["sub"].GetAsString("chapter_cd")))
            _reply["his_story_ticket_cd"] = chapter["sub"]["ticket_cd"];
    }

    void GoOn() {
        std::string mission = _ticket.row.GetAsString("mission_cd");
        // Looked up before the mission is considered, so the reply names the next ticket and its
        // cost even when a mission stands in between.
        Ticket next = TicketAfter(_visit.masters, _ticket);
        _reply["next_ticket_chapter_cd"] = next.ChapterCode();
        _reply["next_ticket_cd"] = next.Code();
        _reply["notice"] = next.chapter.GetAsString("preview");
        _reply["use_ticket_item_count"] = next.chapter["need"]["ticket"].GetAsLong("count", 0);
        _reply["use_gem_count"] = next.chapter["need"]["ticket"].GetAsLong("point", 0);
        if (!mission.empty()) {
            _progress.mission_cd = mission;
            // The balance at this moment is the base for IsFulfilled, so points from before the
            // mission do not count towards it.
            _progress.minigame_p_base = _visit.Holds("minigame_p");
            _reply["mission_list"].Add({{"mission_cd", mission}});
            // Returns without MoveTo: the story stays on this ticket, and the open mission keeps
            // it from being due again, until CompleteMission moves on.
            return;
        }
        // An empty next means that the route has ended. ReachEnding has to come first, because
        // MoveTo overwrites the route from which it tells the ending.
        if (!next) ReachEnding();
        MoveTo(_progress, next);
    }

    // Afterwards the story begins anew, and their closeness stays: the other ending is near.
    void ReachEnding() {
        auto& endings = _visit.player.Part<Routes>().endings;
        Ending reached{_ticket.Partner(), _progress.route};
        Ending other{reached.chara_cd, reached.route == "a" ? "b" : "a"};
        _reply["route_clear_bonus"] =
            GrantBonus(FromJson<Reward>(_ticket.row["ending_bonus"]), "記念のカードを贈ります。");
        // After b, a first a finds the other ending but not itself, and brings the bonus for both.
        // Without the other ending that one is advertised instead, and a repeated a with both
        // known brings neither.
        if (!std::ranges::count(endings, other)) {
            _reply["route_appeal_name"] = other.chara_cd + "_" + other.route;
        } else if (!std::ranges::count(endings, reached)) {
            GrantList("both_endings_bonus", "both_route_clear_bonus_list", "特別なカードを贈ります。");
            GrantList("both_endings_extra", "both_end_bonus", "");
        }
        // Added only now; earlier, the test above would take each ending for a repeat.
        endings.push_back(reached);
        _visit.Count("end");
    }

    Visit& _visit;
    // Has to stay declared before _progress, whose initialiser calls Partner() on it: members are
    // built in the order of declaration.
    const Ticket _ticket;
    Progress& _progress;
    JsonValue _reply = PlainCompletion();
};

// Asked for again, it answers again and gives nothing.
JsonValue CompleteTicket(Visit& visit) {
    std::string code = visit.asked.GetAsString("ticket_cd");
    Json script = visit.stories.Find(code);
    if (script.IsNull()) throw Refusal{"0607", "StoryTicketMstDataError", "There is no such ticket."};
    const Progress& progress = ProgressWith(visit, visit.player.chara_cd);
    Ticket ticket = FindTicket(visit.masters, code);
    // Stories outside the routes change no progress. A special or normal story repeats the stored
    // completion if there is one; otherwise the script itself names what comes next.
    if (!ticket) {
        // The bonus story of a mission closes the ticket before it.
        bool isSpecial = !visit.masters.Row("story/special", "ticket_cd", code).IsNull() ||
                         !ChapterOfNormalStory(visit.masters, code).IsNull();
        if (isSpecial && progress.completion.IsObject()) return progress.completion;
        std::string next = script.GetAsString("next_ticket_cd");
        return With(PlainCompletion(),
                    {{"next_ticket_chapter_cd", visit.stories.Find(next).GetAsString("story_chapter_cd")},
                     {"next_ticket_cd", next}});
    }
    // Run either opens a mission or moves the story on, so the same request sent again is no
    // longer due and falls through to the stored answer.
    bool isDue = progress.is_paid && progress.mission_cd.empty() &&
                 CurrentTicket(visit, visit.player.chara_cd).Code() == code;
    if (isDue) return Completion(visit, ticket).Run();
    // Only the ticket completed last can be repeated; an older one is out of place.
    if (progress.completed_ticket_cd != code) throw OutOfPlace();
    return progress.completion;
}

// Gives the stored reply for her current partner, whichever ticket it came from.
JsonValue LastCompletion(Visit& visit) { return ProgressWith(visit, visit.player.chara_cd).completion; }

const UserActions completionActions{{"story/completeticket", CompleteTicket},
                                    {"story/completetickethistory", LastCompletion},
                                    {"story/completemission", CompleteMission}};

}  // namespace
}  // namespace localgame::routes
