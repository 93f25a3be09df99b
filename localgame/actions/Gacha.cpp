/*
 * Lists the running gachas and carries out draws. A draw checks the gacha and the way of playing,
 * takes the payment, and then for each hit picks a rarity, picks a prize within it and sends that
 * to her box. The number of draws and the days of the daily offers are kept per gacha with the
 * player; payment, the counter's promise and the list all read them. Lineups, prices and odds come
 * from the master rows.
 */
#include <algorithm>
#include <map>

#include "localgame/Actions.h"
#include "localgame/Calendar.h"
#include "localgame/GainCards.h"

// A row of gacha/mst is what "gacha/list" says of that gacha, without what depends on the player. Its
// "daily_flg" gives her a free and a cheaper draw each day; a "special_story_cd" in its lineup comes with
// that prize.
namespace localgame {
namespace {

// Kept per "gacha_cd". exec_count counts single hits, so a play of ten adds 10, and free draws
// count too.
struct GachaDraws {
    struct OfOne {
        int64_t exec_count = 0;
        int64_t free_day = 0;  // the last one on which she took it
        int64_t discount_day = 0;
        void List(FieldList& fields) { fields(NAMED(exec_count, free_day, discount_day)); }
    };
    static constexpr auto key = "gacha";
    std::map<std::string, OfOne> gachas;
    void List(FieldList& fields) { fields(NAMED(gachas)); }
};

// A gacha she has not drawn from gets an entry with zeros here, so callers need not check for one.
GachaDraws::OfOne& DrawsAt(Visit& visit, const Json& gacha) {
    return visit.player.Part<GachaDraws>().gachas[gacha.GetAsString("gacha_cd")];
}

bool GachaIsRunning(const Visit& visit, const Json& gacha) {
    return IsWithin(visit.now, gacha.GetAsLong("start", 0), gacha.GetAsLong("end", 0));
}

// Compares day numbers, so the offer returns when the day changes and not 24 hours after its use.
bool IsDailyDrawLeft(const Visit& visit, const Json& gacha, int64_t lastDay) {
    return gacha.GetAsInt("daily_flg", 0) == 1 && lastDay != DayNumber(visit.now);
}

// --- paying ---

// The item that is a medal of that kind for this gacha alone; empty when there is none.
std::string LimitedMedalOf(const Visit& visit, const Json& gacha, const std::string& balance) {
    for (const Json& item : visit.masters.Find("item/mst").Elements())
        if (item.GetAsString("gacha_cd") == gacha.GetAsString("gacha_cd") &&
            item.GetAsString("item_target") == balance)
            return item.GetAsString("item_cd");
    return {};
}

int64_t LimitedMedalsHeld(const Visit& visit, const Json& gacha, const std::string& balance) {
    std::string item = LimitedMedalOf(visit, gacha, balance);
    return item.empty() ? 0 : visit.Holds(item);
}

// Limited ones first. False, and nothing is taken, when she has too few.
bool SpendMedals(Visit& visit, const Json& gacha, const std::string& balance, int64_t count) {
    // With 10 to pay, 3 limited and 8 common medals, 3 + 8 covers it: 3 limited ones go, then 7
    // common ones. The sum is tested before either Spend, so a shortage leaves both untouched.
    int64_t limited = std::min(count, LimitedMedalsHeld(visit, gacha, balance));
    if (limited + visit.Holds(balance) < count) return false;
    if (limited > 0) visit.Spend({LimitedMedalOf(visit, gacha, balance), limited});
    if (limited < count) visit.Spend({balance, count - limited});
    return true;
}

struct GachaPlay {
    std::string_view key;
    int hits;
    int leastRarity;        // of every hit
    int leastRarityOfLast;  // of the tenth
    const char* medal;
};
// The rows without a medal are those for which PayForDraw has a branch of its own; a new row with
// nullptr needs one too, or it would reach SpendMedals. For single plays the one hit is also the
// last, so both rarities are equal.
constexpr GachaPlay gachaPlays[] = {{"one", 1, 0, 0, "gacha_point"},
                                    {"normal_ten", 10, 0, 4, "gacha_point"},
                                    {"over4", 1, 4, 4, "over4_medal"},
                                    {"over4_ten", 10, 4, 4, "over4_medal"},
                                    {"over5", 1, 5, 5, "over5_medal"},
                                    {"over5_ten", 10, 5, 5, "over5_medal"},
                                    {"purchased_ten", 10, 0, 5, nullptr},
                                    {"discount", 1, 0, 0, nullptr},
                                    {"free", 1, 0, 0, nullptr}};

const GachaPlay& PlayAsked(const Visit& visit, const Json& gacha) {
    auto play = std::ranges::find(gachaPlays, visit.asked.GetAsString("gacha_play_type"), &GachaPlay::key);
    // A gacha with "purchased_ten_flg" offers that play and no other, and the rest never offer it.
    // Plays that promise a rarity for every hit are closed in event gachas; "normal_ten", which
    // promises only its last, stays open.
    bool isOffered = play != std::end(gachaPlays) &&
                     (play->key == "purchased_ten") == (gacha.GetAsInt("purchased_ten_flg", 0) == 1) &&
                     (play->leastRarity == 0 || gacha.GetAsInt("event_flg", 0) == 0);
    if (!isOffered) throw Refusal{"0907", "GachaTypeError", "このガチャでは選べない引きかたです。"};
    return *play;
}

// lastDay refers to the stored day of either the free or the discounted draw, so writing it here
// uses up that offer for today.
void TakeDailyDraw(Visit& visit, const Json& gacha, int64_t& lastDay, const Refusal& refusal) {
    if (!IsDailyDrawLeft(visit, gacha, lastDay)) throw refusal;
    lastDay = DayNumber(visit.now);
}

void PayForDraw(Visit& visit, const Json& gacha, const GachaPlay& play) {
    GachaDraws::OfOne& draws = DrawsAt(visit, gacha);
    int64_t price = gacha["price"].GetAsLong(play.hits == 1 ? "one" : "ten", 0);
    if (play.key == "free") {
        TakeDailyDraw(visit, gacha, draws.free_day,
                      {"0904", "NotFreeGachaError", "今日の無料ガチャは終わりました。"});
    } else if (play.key == "discount") {
        TakeDailyDraw(visit, gacha, draws.discount_day,
                      {"0911", "GachaDiscountError", "今日の割引は終わりました。"});
        visit.Spend({"purchased_gem", gacha["price"].GetAsLong("discount", 0)});
    } else if (play.key == "purchased_ten") {
        // The limit is compared with single hits: a limit_count of 20 allows two plays of ten, at
        // counts 0 and 10, and refuses the third.
        if (draws.exec_count >= gacha.GetAsLong("limit_count", 0))
            throw Refusal{"0907", "GachaTypeError", "このガチャは、もう引けません。"};
        visit.Spend({"purchased_gem", price});
    } else if (!SpendMedals(visit, gacha, play.medal, play.hits)) {
        if (play.leastRarity > 0) throw Refusal{"0902", "GachaPlayPointShortError", "メダルが足りません。"};
        visit.Spend({"gem", price});
    }
}

// --- drawing ---

struct GachaPrize {
    Json listed;  // its element of "present_list"
    Reward reward;
    int64_t rarity = 0;
    bool isPickup = false;
    double weight = 0;
};

std::vector<GachaPrize> PrizesOf(const Visit& visit, const Json& gacha) {
    std::vector<GachaPrize> prizes;
    for (const Json& listed : gacha["present_list"].Elements()) {
        std::string code = listed.GetAsString("present_cd");
        // A present may wrap the real item, so it is unwrapped to learn whether it is a card and
        // which master row holds its rarity.
        Reward reward = Unwrapped(Reward::Present(code), visit.masters);
        Json row = reward.type == "card" ? visit.masters.Row("card/mst", "card_cd", reward.code)
                                         : visit.masters.Row("avatar/mst", "avatar_item_cd", reward.code);
        Json pickup = FindRow(gacha["pickup_item_list"], "present_cd", code);
        prizes.push_back({listed, reward, row.GetAsLong("rarity", 0), !pickup.IsNull(),
                          pickup["probability"].As<double>().GetOrElse(0.0)});
    }
    return prizes;
}

// Pickups have their own percentage, and the others share the rest of their rarity's.
void WeighBand(std::vector<GachaPrize>& band, double percent) {
    for (const GachaPrize& prize : band) percent -= prize.weight;
    auto others = std::ranges::count(band, false, &GachaPrize::isPickup);
    for (GachaPrize& prize : band)
        if (!prize.isPickup) prize.weight = percent / double(others);
}

// The odds that the lineup shows. A promised rarity gets the share of those below it, and where it has cards,
// they get that of its avatars.
GachaPrize DrawPrize(Visit& visit, const Json& gacha, const std::vector<GachaPrize>& prizes,
                     int64_t leastRarity) {
    std::map<int64_t, double> percents;
    for (const Json& band : gacha["rarity_probability"].Elements())
        percents[band.GetAsLong("item_rarity", 0)] = double(band.GetAsLong("probability", 0));
    std::vector<double> weights;
    // The map is sorted by rarity, so the index that Weighted returns leads back to the same entry
    // through std::next.
    for (auto [rarity, percent] : percents) weights.push_back(percent);
    // Raising the roll is what moves the lower shares up: with 80, 17 and 3 percent for rarities
    // 3, 4 and 5 and a promise of 4, a rolled 3 becomes 4, which then has 97 percent.
    int64_t rarity =
        std::max(leastRarity, std::next(percents.begin(), visit.player.dice.Weighted(weights))->first);

    // A copy, because WeighBand writes into it. The prizes serve all hits of a play, and weights
    // left from one hit would be subtracted again in the next.
    std::vector<GachaPrize> band = prizes;
    std::erase_if(band, [&](const GachaPrize& prize) { return prize.rarity != rarity; });
    if (band.empty()) throw Refusal{"0910", "GachaDataDeficienciesError", "The lineup lacks a rarity."};
    WeighBand(band, percents[rarity]);
    auto isAvatar = [](const GachaPrize& prize) { return prize.reward.type != "card"; };
    // Done after the weighing, so the cards keep their proportions to each other. Without a
    // promise, avatars stay in the draw.
    if (leastRarity > 0 && !std::ranges::all_of(band, isAvatar)) std::erase_if(band, isAvatar);

    weights.clear();
    for (const GachaPrize& prize : band) weights.push_back(prize.weight);
    return band[visit.player.dice.Weighted(weights)];
}

JsonValue HandOverPrize(Visit& visit, const GachaPrize& prize) {
    std::string hit = prize.listed.GetAsString("present_cd"),
                story = prize.listed.GetAsString("special_story_cd");
    // Has to be asked before the prize is sent, since what waits in the box counts as hers.
    bool isNew = !visit.HasOrAwaits(prize.reward);
    std::string given = visit.SendToBox(hit);
    // The story is reported only when the lineup names one and Grant returns true for it.
    bool opensStory = !story.empty() && visit.Grant(Reward{"story", story});
    return {{"rarity", prize.rarity},
            {"hit_present_cd", hit},
            {"give_present_cd", given},
            {"new_flg", int(isNew)},
            {"special_story_cd", opensStory ? story : ""},
            {"collect_gain_flg", int(IsGainCard(visit, Event::Family::Items, prize.reward.code))},
            {"event_gain_flg", int(IsGainCard(visit, Event::Family::Scenario, prize.reward.code))}};
}

// What the gacha's counter promises of her draw with that number.
int64_t CountedRarity(const Json& gacha, int64_t number) {
    // With a count of 10, draws 10, 20 and 30 carry the promise. A missing or zero count means
    // there is no counter, and it is tested first to keep the modulo from dividing by zero.
    int64_t count = gacha["count_rarity"].GetAsLong("count", 0);
    return count > 0 && number % count == 0 ? gacha["count_rarity"].GetAsLong("rarity", 0) : 0;
}

// --- the actions ---

JsonValue GachaBalances(const Visit& visit) {
    return {
        {"gold", visit.Holds("gold")}, {"point", visit.Holds("gem")}, {"medal", visit.Holds("gacha_point")}};
}

JsonValue ExecGacha(Visit& visit) {
    Json gacha = visit.masters.Row("gacha/mst", "gacha_cd", visit.asked.GetAsString("gacha_cd"));
    if (gacha.IsNull() || !GachaIsRunning(visit, gacha))
        throw Refusal{"0901", "GachaMstDataError", "このガチャは終了しました。"};
    const GachaPlay& play = PlayAsked(visit, gacha);
    // Payment comes before the counter moves, so the limit on purchased plays is checked against
    // earlier draws alone.
    PayForDraw(visit, gacha, play);

    std::vector<GachaPrize> prizes = PrizesOf(visit, gacha);
    JsonValue::Array hits;
    for (int hit = 1; hit <= play.hits; ++hit) {
        // The play's promise and the counter's are both kept by taking the higher. If she has
        // drawn 95 times and the counter stands at 100, the fifth hit of a ten is number 100 and
        // gets the counter's rarity, while the tenth still has the play's own.
        int64_t promised = std::max<int64_t>(hit == play.hits ? play.leastRarityOfLast : play.leastRarity,
                                             CountedRarity(gacha, ++DrawsAt(visit, gacha).exec_count));
        hits.push_back(HandOverPrize(visit, DrawPrize(visit, gacha, prizes, promised)));
    }
    visit.Count("gacha", play.hits);
    return With(GachaBalances(visit), {{"present_list", hits}});
}

// Copies the master row's members and adds what depends on her, so new columns in the row reach
// the client without a change here.
JsonValue GachaAsListed(Visit& visit, const Json& gacha) {
    const GachaDraws::OfOne& draws = DrawsAt(visit, gacha);
    JsonValue::Object members;
    for (auto& [key, value] : gacha.Members()) members.emplace_back(key, value);
    return With(members, {{"exec_count", draws.exec_count},
                          {"free_flg", int(IsDailyDrawLeft(visit, gacha, draws.free_day))},
                          {"discount_flg", int(IsDailyDrawLeft(visit, gacha, draws.discount_day))}});
}

JsonValue ListGachas(Visit& visit) {
    JsonValue::Array running, limited;
    for (const Json& gacha : visit.masters.Find("gacha/mst").Elements()) {
        if (!GachaIsRunning(visit, gacha)) continue;
        running.push_back(GachaAsListed(visit, gacha));
        // Medals bound to one gacha are listed per gacha, apart from the common ones, which appear
        // once in the reply.
        limited.push_back({{"gacha_cd", gacha.GetAsString("gacha_cd")},
                           {"medal", LimitedMedalsHeld(visit, gacha, "gacha_point")},
                           {"over4_medal", LimitedMedalsHeld(visit, gacha, "over4_medal")},
                           {"over5_medal", LimitedMedalsHeld(visit, gacha, "over5_medal")}});
    }
    return With(GachaBalances(visit), {{"over4_medal", visit.Holds("over4_medal")},
                                       {"over5_medal", visit.Holds("over5_medal")},
                                       {"limited_medal", limited},
                                       {"gacha_list", running}});
}

const UserActions gachaActions{{"gacha/list", ListGachas}, {"gacha/exec", ExecGacha}};

}  // namespace
}  // namespace localgame
