// Whose story she reads.
#include "localgame/Actions.h"
#include "localgame/actions/Routes.h"

namespace localgame {
namespace {

struct Partners {
    static constexpr auto key = "partners";

    std::set<std::string> chosen;         // ever
    std::map<std::string, Love> love_of;  // waits for her while she is with somebody else
    int64_t endings_before = 0;           // that she had reached when she last chose

    void List(FieldList& fields) { fields(NAMED(chosen, love_of, endings_before)); }
};

constexpr int64_t firstPartnerChosen = 1101;  // as tutorial_id

bool IsChoosingFirstPartner(const Player& player) { return player.tutorial_id < firstPartnerChosen; }

int64_t EndingsOf(Player& player) { return std::ssize(player.Part<routes::Routes>().endings); }

// She has reached an ending, and neither chosen nor read since.
bool IsBetweenRoutes(Visit& visit) {
    const routes::Progress& progress = routes::ProgressWith(visit, visit.player.chara_cd);
    return EndingsOf(visit.player) > visit.player.Part<Partners>().endings_before &&
           progress.ticket_cd.empty() && !progress.is_paid;
}

// From her choice until an ending, also before she has read his first page.
bool IsStoryInProgress(Visit& visit) {
    return !IsChoosingFirstPartner(visit.player) && !IsBetweenRoutes(visit);
}

JsonValue StatusWith(Visit& visit, const std::string& partner) {
    const auto& endings = visit.player.Part<routes::Routes>().endings;
    auto hasReached = [&](const char* route) {
        return std::ranges::count(endings, routes::Ending{partner, route}) > 0;
    };
    const routes::Progress& progress = routes::ProgressWith(visit, partner);
    int64_t chapter = routes::FindTicket(visit.masters, progress.ticket_cd).chapter.GetAsLong("story_num", 0);
    bool isHers = partner == visit.player.chara_cd && IsStoryInProgress(visit);
    return {
        {"chara_cd", partner},
        {"clear_a_flg", hasReached("a") ? 1 : 0},
        {"clear_b_flg", hasReached("b") ? 1 : 0},
        {"select_flg", isHers ? 1 : 0},
        {"current", {{"chapter_no", chapter + routes::IsAtFork(visit.masters, progress)}, {"clear_flg", 0}}}};
}

JsonValue ListPartners(Visit& visit) {
    JsonValue partners = JsonValue::Array();
    for (const Json& chara : visit.masters.Find("chara/mst").Elements()) {
        std::string code = chara.GetAsString("chara_cd");
        if (routes::FirstTicket(visit.masters, code, "")) partners.Add(StatusWith(visit, code));
    }
    return {{"chara_list", partners}};
}

// He is the one who waits for her at home: on the card that he has brought, else on one that she has put up, else on
// the newest. Her other two cards stay.
void BringToFront(Visit& visit, const std::string& partner, bool bringsCard) {
    auto isHis = [&](const std::string& card) {
        return visit.masters.Row("card/mst", "card_cd", card).GetAsString("chara_cd") == partner;
    };
    HomeCards& home = visit.player.card_list;
    if (!bringsCard) {
        if (isHis(home.center)) return;
        for (std::string* side : {&home.left, &home.right})
            if (isHis(*side)) return std::swap(*side, home.center);
    }
    for (const Gained& card : visit.player.cards)
        if (isHis(card.code)) home.center = card.code;
}

JsonValue SavePartner(Visit& visit) {
    Player& player = visit.player;
    Partners& partners = player.Part<Partners>();
    std::string partner = visit.asked.GetAsString("chara_cd");
    if (!routes::FirstTicket(visit.masters, partner, ""))
        throw Refusal{"0101", "ParametersError", "He has no story yet."};

    partners.love_of[player.chara_cd] = player.love;
    player.love = partners.love_of[partner];
    player.chara_cd = partner;
    partners.endings_before = EndingsOf(player);
    if (visit.asked.GetAsInt("reset_flg", 0) == 1) routes::ProgressWith(visit, partner) = {};

    // A card that she has already comes as stamps, and is not announced.
    std::string present = "partner_card_" + partner;
    bool isNew = partners.chosen.insert(partner).second && visit.Grant(Reward::Present(present));
    BringToFront(visit, partner, isNew);
    if (IsChoosingFirstPartner(player)) {
        player.tutorial_id = firstPartnerChosen;
        Deck& deck = player.deck;  // he dances with her, too
        if (deck.partner_card_cd != player.card_list.center)
            deck = {.partner_card_cd = player.card_list.center, .sub_partner_card_cd = deck.partner_card_cd};
    }
    return {{"present_item_cd", isNew ? present : ""}};
}

JsonValue ListChosenPartners(Visit& visit) {
    return {{"chara_cd_list", ToJson(visit.player.Part<Partners>().chosen)}};
}

// What she feels for the partner whose story is asked for.
void AddLove(Visit& visit, JsonValue& reply) {
    std::string partner = visit.asked.GetAsString("chara_cd", visit.player.chara_cd);
    bool isPresent = partner == visit.player.chara_cd;
    Love love = isPresent ? visit.player.love : visit.player.Part<Partners>().love_of[partner];
    reply["love_p1"] = love.a;
    reply["love_p2"] = love.b;
}

const UserActions partnerActions{
    {"story/status", ListPartners}, {"chara/save", SavePartner}, {"chara/listselected", ListChosenPartners}};

const Addition loveInStory{"story/list", AddLove};
const Addition storyStatus{"user/status", [](Visit& visit, JsonValue& reply) {
                               constexpr int inProgress = 2;
                               if (IsStoryInProgress(visit)) reply["story_status"] = inProgress;
                           }};

// The big button of her home.
const Addition storyButton{"user/mypage", [](Visit& visit, JsonValue& reply) {
                               constexpr int readsOn = 1, choosesAnew = 5;
                               reply["button_no"] = IsBetweenRoutes(visit) ? choosesAnew : readsOn;
                           }};

}  // namespace
}  // namespace localgame
