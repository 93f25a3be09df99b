// Lessons against a rival and the secret dates that they earn, in the main game and in the scenario event.
#include "localgame/actions/Lessons.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "localgame/Actions.h"
#include "localgame/Events.h"
#include "localgame/Friends.h"
#include "localgame/GainCards.h"
#include "localgame/Others.h"
#include "localgame/actions/Decks.h"

namespace localgame {
namespace {

// What a play earns before any fever multiplies it. PlayLesson adds up the prizes of its rounds
// into one of these.
struct LessonPrize {
    int64_t points;
    int64_t gold;
};

constexpr LessonPrize drawPrize{60, 100}, excellentPrize{120, 200}, datePrize{400, 1000};
constexpr int64_t lessonStamina = 20;
// Each date uses up this many excellent lessons.
constexpr int64_t excellentsADate = 5;
constexpr size_t rivalsOffered = 6;
constexpr size_t lessonsRemembered = 50;

// Where a request plays: with an "event_cd" in that event.
class Ballroom {
  public:
    // The event is looked up only when the request names one. An empty event means the main game
    // in all the methods below, which is how one set of functions serves both.
    explicit Ballroom(Visit& visit) : _visit(visit) {
        if (!visit.asked.GetAsString("event_cd").empty())
            event.emplace(Event::Asked(visit, Event::Family::Scenario));
    }

    std::optional<Event> event;

    const Deck& HerDeck() const { return event ? EventDeckOf(_visit.player) : _visit.player.deck; }
    // An event that she has not played in yet gets an empty history here, so no caller has to ask
    // first.
    std::vector<PlayedLesson>& History() { return Kept().histories[event ? event->code : ""]; }
    // Main game and events count apart. The reference goes to the stored number, so PlayLesson and
    // PlayDate change it directly.
    int64_t& Excellents() {
        return event ? Kept().event_excellent_counts[event->code] : _visit.player.excellent_count;
    }

    // Gives the prize, multiplied by a fever, and writes the play into her history.
    JsonValue Pay(LessonPrize prize, PlayedLesson play) {
        // In the main game, or when the fever names no factor, both factors fall back to 1 and the
        // prize stays as it is.
        Json fever = event ? event->FeverFor("minigame") : Json();
        play.add_gold = prize.gold * fever.GetAsLong("fever_grant_gold", 1);
        int64_t earned = prize.points * fever.GetAsLong("fever_grant_parameter", 1);
        // The cards' gain is worked out from the points after the fever but without the friends'
        // help. With 120 earned, 30 from friends and a gain of 12, she gets 162 points.
        if (event) play.gain_add_parameter = GainOfDeck(*event, HerDeck(), earned);
        play.add_points = earned + play.friend_add_parameter + play.gain_add_parameter;
        _visit.Grant(Reward::Balance("gold", play.add_gold));
        if (event)
            event->Gain(play.add_points, play.result_category);
        else
            _visit.Grant(Reward::Balance("minigame_p", play.add_points));

        play.timestamp = _visit.now;
        // The balances are read after the grants above, so that the line shows what she holds with
        // this prize included.
        play.after_gold = _visit.Holds("gold");
        play.after_points = event ? event->Score() : _visit.Holds("minigame_p");
        play.after_stamina_p = _visit.Holds("stamina_p");
        // The newest goes to the front, so the one dropped at the fifty-first is the oldest.
        History().insert(History().begin(), play);
        if (History().size() > lessonsRemembered) History().pop_back();
        // The excellent count is read here, so a caller has to change it before it calls Pay.
        return With(Row(play), {{"stamina_p", play.after_stamina_p}, {"excellent_count", Excellents()}});
    }

    // Adds the points once more under the name of their currency: add_event_parameter and
    // after_event_parameter in an event, add_minigame_p and after_minigame_p in the main game.
    JsonValue Row(const PlayedLesson& play) const {
        std::string points = event ? "event_parameter" : "minigame_p";
        return With(ToJson(play),
                    {{"add_" + points, play.add_points}, {"after_" + points, play.after_points}});
    }

  private:
    Lessons& Kept() { return _visit.player.Part<Lessons>(); }

    Visit& _visit;
};

int64_t DeckCharmOf(const Profile& other, const Data& masters) {
    return CharmOf({other.partner_card_cd, other.sub_partner_card_cd}, masters);
}

double StrengthOf(const Profile& other, const Data& masters) {
    return other.avatar_point + DeckCharmOf(other, masters);
}

// Measured like a rival's strength, her own charm plus that of her deck, so that the two can be
// compared.
double HerStrength(const Visit& visit, const Deck& deck) {
    return visit.Charm() + CharmOf(deck, visit.masters);
}

// Those nearest to her in strength, in an order of chance.
std::vector<Profile> DrawRivals(Visit& visit, const Deck& deck) {
    double hers = HerStrength(visit, deck);
    // A list of its own, because the sorting and cutting below must leave the order of
    // visit.others alone.
    std::vector<Profile> nearest = visit.others;
    std::ranges::stable_sort(
        nearest, {}, [&](const Profile& other) { return std::abs(StrengthOf(other, visit.masters) - hers); });
    // The smaller of the two sizes, as resizing a shorter list to six would fill it up with empty
    // profiles.
    nearest.resize(std::min(nearest.size(), rivalsOffered));
    return visit.player.dice.Shuffled(nearest);
}

JsonValue ListRivals(Visit& visit) {
    Ballroom ballroom(visit);
    // Fetched once for all rivals. In the main game it stays empty, and no row gets an event
    // score.
    std::vector<Ranked> standings = ballroom.event ? ballroom.event->Ranking() : std::vector<Ranked>();
    JsonValue gainCards =
        GainCardList(visit, ballroom.event ? Event::Family::Scenario : Event::Family::Items);
    JsonValue::Array rivals;
    for (const Profile& other : DrawRivals(visit, ballroom.HerDeck())) {
        JsonValue row =
            With(other.Row(), {{"deck_p", DeckCharmOf(other, visit.masters)}, {"gain_card_list", gainCards}});
        for (const Ranked& ranked : standings)
            if (ranked.profile.friend_search_code == other.friend_search_code)
                row["event_parameter"] = ranked.score;
        rivals.push_back(std::move(row));
    }
    return JsonValue::Object{{"rivals", std::move(rivals)}};
}

// In percent. Equals do well more often than not, and nobody is sure either way. Her rivals grow with her, so what
// she wears and her cards count for themselves too.
double ExcellentChance(const Visit& visit, const Deck& deck, const Profile& rival) {
    double hers = HerStrength(visit, deck), rivals = StrengthOf(rival, visit.masters);
    // The lead as a share of both strengths together, between -1 and 1 as long as neither is
    // negative. The floor of 1.0 keeps two strengths of zero from dividing by zero.
    double lead = (hers - rivals) / std::max(hers + rivals, 1.0);
    // With 1200 against 800 the lead is 0.2, which gives 60 + 16 + 12 = 88. Equals at 1000 have 60
    // + 0 + 10 = 70. The share for her own strength stops growing at 2000, and the result stays
    // between 25 and 90.
    return std::clamp(60 + 80 * lead + std::min(hers / 100, 20.0), 25.0, 90.0);
}

// One with each helper; without any, one or as many as her button said. More stamina may have come back since.
int64_t RoundsAsked(const Visit& visit, int64_t helpers) {
    if (helpers > 0) return helpers;
    bool isSummary = visit.asked.GetAsLong("summary_flg", 0) == 1;
    // Goes by the stamina that she was last told, not by what she holds now, so that the rounds
    // match her button. Told 70, she plays 70 / 20 = 3 rounds; told 10, the division gives 0 and
    // she still plays one.
    return isSummary ? std::max<int64_t>(visit.player.told_stamina / lessonStamina, 1) : 1;
}

JsonValue PlayLesson(Visit& visit) {
    Ballroom ballroom(visit);
    const Profile& rival = FindOther(visit, visit.asked.GetAsString("friend_search_code"));
    PlayedLesson play;
    int64_t helpers = 0;
    for (const Json& helper : visit.asked["help_friend_list"].Elements()) {
        // Help is taken on behalf of an event, so without one there is nothing to pass to
        // TakeHelp.
        if (!ballroom.event) throw Refusal{"0101", "ParametersError", "Friends help only in an event."};
        play.friend_add_parameter +=
            TakeHelp(visit, *ballroom.event, helper.GetAsString("friend_search_code"));
        ++helpers;
    }

    int64_t rounds = RoundsAsked(visit, helpers);
    play.consumed_stamina_p = rounds * lessonStamina;
    // Has to come before Pay, which writes the stamina left over into the history.
    visit.Spend({"stamina_p", play.consumed_stamina_p});

    double chance = ExcellentChance(visit, ballroom.HerDeck(), rival);
    int64_t excellents = 0;
    // Each round draws for itself, and a success adds one.
    for (int64_t round = 0; round < rounds; ++round) excellents += visit.player.dice.Chance(chance);
    ballroom.Excellents() += excellents;
    visit.Count("minigame", rounds);

    // Rounds that were not excellent still pay the smaller prize. Three rounds with one excellent
    // make 120 + 2 * 60 = 240 points and 200 + 2 * 100 = 400 gold, before any fever.
    int64_t draws = rounds - excellents;
    play.result_category = rounds > 1 ? "レッスン " + std::to_string(rounds) + "回" : "レッスン";
    play.result_status = excellents > 0 ? "大成功" : "成功";
    if (rounds > 1 && excellents > 0) play.result_status += " " + std::to_string(excellents) + "回";
    JsonValue reply = ballroom.Pay({excellents * excellentPrize.points + draws * drawPrize.points,
                                    excellents * excellentPrize.gold + draws * drawPrize.gold},
                                   play);
    // The history keeps the result in words. In this answer the number 1 or 0 takes the place of
    // those words.
    reply["result_status"] = int(excellents > 0);
    return reply;
}

JsonValue PlayDate(Visit& visit) {
    Ballroom ballroom(visit);
    if (ballroom.Excellents() < excellentsADate) throw Refusal{"0101", "ParametersError", "No date is due."};
    // Excellent lessons beyond the five are kept: 7 leave 2 towards the next date. Taken off
    // before Pay, which reports the count that remains.
    ballroom.Excellents() -= excellentsADate;

    // Half of the dates bring a present. The others answer with an empty code, and nothing goes to
    // her box.
    std::string present = visit.player.dice.Chance(50) ? "secret_date_gift" : "";
    if (!present.empty()) visit.SendToBox(present, 30);
    Json card = visit.masters.Row("card/mst", "card_cd", ballroom.HerDeck().partner_card_cd);
    // A date costs no stamina, so consumed_stamina_p stays 0 in its line. Pay applies a fever and
    // the cards' gain to it as it does to a lesson.
    return With(
        ballroom.Pay(datePrize, {.result_category = "秘密のデート", .result_status = "ごほうび"}),
        {{"minigame_effect_bonus_cd", "date_" + card.GetAsString("chara_cd")}, {"present_item_cd", present}});
}

JsonValue ListPlayedLessons(Visit& visit) {
    Ballroom ballroom(visit);
    JsonValue::Array histories;
    // The same rows that Pay answered with when they were played, the newest first.
    for (const PlayedLesson& play : ballroom.History()) histories.push_back(ballroom.Row(play));
    return JsonValue::Object{{"histories", std::move(histories)}};
}

std::string GainMessage(const Ballroom& ballroom) {
    // The gain on 100 points is the percentage itself. The event is used without a check, so the
    // caller has to make sure that there is one.
    int64_t percent = GainOfDeck(*ballroom.event, ballroom.HerDeck(), 100);
    return percent > 0 ? "特効カードで、ときめき" + std::to_string(percent) + "%アップ中。" : "";
}

// The event's lesson learns all about her from her deck. The deck's own screen names no event.
void AddEntrant(Visit& visit, JsonValue& reply) {
    Ballroom ballroom(visit);
    if (!ballroom.event) return;
    reply = With(reply, {{"friend_search_code", visit.player.friend_search_code},
                         {"nickname", visit.player.nickname},
                         {"event_parameter", ballroom.event->Score()},
                         {"gain_add_message", GainMessage(ballroom)},
                         {"excellent_count", ballroom.Excellents()},
                         {"stamina_point", visit.Holds("stamina_p")},
                         {"point", visit.Holds("gem")},
                         {"fever_cd", ballroom.event->FeverFor("minigame").GetAsString("event_fever_cd")}});
}

// Both sets of paths lead to the same functions. It is the event_cd in the request, not the path,
// that decides whether the main game or an event is played.
const UserActions lessonActions{{"deck/rival", ListRivals},
                                {"minigame/exec", PlayLesson},
                                {"minigame/execbonus", PlayDate},
                                {"minigame/history", ListPlayedLessons},
                                {"event/deck/rival", ListRivals},
                                {"event/minigame/exec", PlayLesson},
                                {"event/minigame/execbonus", PlayDate},
                                {"event/minigame/history", ListPlayedLessons}};
const Addition entrantOfEventDeck{"event/deck/get", AddEntrant};

}  // namespace
}  // namespace localgame
