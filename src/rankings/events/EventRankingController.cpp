/*
 * Runs the ranking screen of an event, whichever kind it is, from one EventRanking. Begin stores
 * it and opens the first panel from replies already fetched; after that the presenter's signals
 * start routines that open the next panel, mostly after a request of their own. _chara holds the
 * character whose ranking was opened, and the title, GoBack and Share follow it. Opening the route
 * selection writes the ranks into _ranking, and the ranking of a character reads them from there.
 */
#include "rankings/events/EventRankingController.h"

#include "core/store/UserConfig.h"
#include "engine/layout/Layouts.h"
#include "events/state/Lookup.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "records/PictureOf.h"
#include "ui/Send.h"
#include "ui/shell/HeaderController.h"

namespace rosarium::rankings {
namespace {

std::vector<RankedPlayer> EventPlayers(const std::vector<RankingList::UserInfo>& rows,
                                       const std::string& caption, const EventRanking& ranking) {
    std::vector<RankedPlayer> players;
    for (const RankingList::UserInfo& row : rows) {
        // Whole division: with 10 items per point a score of 57 shows as 5.
        players.push_back({.rank = row.rank,
                           .groupsRank = ranking.votes.NonEmpty(),
                           .friendSearchCode = row.friend_search_code,
                           .nickname = row.nickname,
                           .caption = caption,
                           .score = row.score / ranking.itemsPerPoint,
                           .charm = Format("{0} {1:#,0}", Localize("CHARM_LABEL"), row.avatar_point),
                           .updatedAt = row.parameter_updated_date});
    }
    return players;
}

// Without a character it speaks of the total ranking.
void AddWords(SharedResult& result, const std::string& eventName, const std::string& charaCode) {
    // The words below read result.rank, so the caller has to fill it in before.
    std::string nickname = UserConfig::PlayerName.Get();
    if (charaCode.empty()) {
        result.message = Localize("SNS_SHARING_BODY_TOTAL_RANKING", eventName, result.rank);
        result.sentence = Localize("SNS_SHARING_TOTAL_RANKING", nickname, result.rank);
        return;
    }
    const std::string& name = Masters::Row<CharaMst>(charaCode).chara_name;
    result.message = Localize("SNS_SHARING_BODY_CHARA_SPECIFIED", eventName, name, result.rank);
    result.sentence = Localize("SNS_SHARING_CHARA_SPECIFIED", nickname, name, result.rank);
    result.chara = PictureOf::CharaFace(charaCode);
}

}  // namespace

REGISTER_COMPONENT(EventRankingController);

void EventRankingController::Describe(Description& d) {
    d.Has(MEMBERS(EventRankingController, _shareController));
}

std::string EventRankingController::Title(const char* key, const EventRankingPlace& place) {
    return (place.isInsideEvent ? "" : Localize("ELECT_EVENT_END_RANKING_TITLE_HEAD")) + Localize(key);
}

void EventRankingController::Begin(EventScreen& screen, EventRanking ranking, EventRankingPlace place,
                                   const Replies& replies) {
    // Stored before anything is opened, because the panels and the title are built from these
    // members.
    _screen = screen;
    _ranking = std::move(ranking);
    _place = place;

    const auto& votes = _ranking.votes;
    _presenter = Get<EventRankingPresenter>();
    // One category for the total alone, two with characters, three with groups as well.
    _presenter->Init(screen.Files(), !votes ? 1 : votes->hasGroups ? 3 : 2);
    _presenter->onCategory.Subscribe(*this, [this](Category chosen) { StartRoutine(OpenCategory(chosen)); });
    _presenter->onVoteChara.Subscribe(*this, [this](int index) { StartRoutine(OpenRouteRanking(index)); });
    _presenter->onShare.Subscribe(*this, [this] { StartRoutine(Share()); });

    // The caller must have fetched the reply that fits: that of statusAction for the route
    // selection, that of listAction otherwise. A place that asks for the selection in a ranking
    // without votes gets the total.
    if (votes && place.panelType == EventRankingPlace::PanelType::RouteSelect)
        return OpenRouteSelect(replies.As<RankingVoteStatus>(votes->statusAction));
    OpenTotalRanking(replies.As<RankingList>(_ranking.listAction));
}

void EventRankingController::GoBack() {
    // Back from a character leads to the selection, which clears _chara, so the next press leaves
    // the screen.
    if (_chara) {
        StartRoutine(OpenCategory(Category::Route));
    } else if (_place.isInsideEvent) {
        SceneMove::MoveToMypage(_screen->Record().family);
    } else {
        // Cleared first, so that the press made in code on the next line cannot run the handler
        // set there.
        _screen->Header()->onClickBack = nullptr;
        _screen->Header()->OnClickBackButton();
    }
}

// --- the panels ---

Routine<> EventRankingController::OpenCategory(Category category) {
    // The groups need no request, as their votes were summed up when _ranking was built. Group and
    // Route both need votes to be there.
    if (category == Category::Group) co_return _presenter->OpenGroupSelect(_ranking.votes->groups);

    const char* action = category == Category::Total ? _ranking.listAction : _ranking.votes->statusAction;
    Replies replies = co_await Send(User(action, {{"event_cd", _screen->EventCode()}}));
    if (category == Category::Total) co_return OpenTotalRanking(replies.As<RankingList>(action));
    OpenRouteSelect(replies.As<RankingVoteStatus>(action));
}

void EventRankingController::OpenTotalRanking(const RankingList& list) {
    auto panel = Panel(list, _ranking.own, _ranking.rowLabel);
    panel.paramLabel = _ranking.paramLabel;
    panel.rankLabel = _ranking.rankLabel;
    panel.rankValue = _ranking.rankValue;
    _presenter->OpenRanking(std::move(panel));
}

void EventRankingController::OpenRouteSelect(const RankingVoteStatus& status) {
    EventRanking::Votes& votes = *_ranking.votes;
    std::vector<EventRankingPresenter::VoteChara> voteCharaList;
    // The tiles keep the order of votes.charas, since the index that comes back from a tile is
    // looked up in it.
    for (CharaStanding& chara : votes.charas) {
        auto place = FirstWith(status.rankList, &RankingVoteStatus::Rank::voteCharaCd, chara.voteCharaCd);
        // Written anew on each opening: a character the reply lacks falls back to -1, so no rank
        // from an earlier reply stays.
        chara.standing.rank = place ? place->rank : -1;
        chara.standing.rankin_flg = place && place->rankin_flg != 0;
        voteCharaList.push_back({.picture = EventPicture(votes.tileFolder + chara.voteCharaCd + ".png"),
                                 .voteLabel = votes.voteLabel,
                                 .voteNum = WithCommas(chara.standing.score),
                                 .rankLabel = votes.voteRankLabel,
                                 .rank = chara.standing.RankText(_ranking.isTallied),
                                 .isRanking = chara.IsRouteTopRankRankIn()});
    }
    SetChara({});
    _presenter->OpenRouteSelect(std::move(voteCharaList), _place.isInsideEvent);
}

Routine<> EventRankingController::OpenRouteRanking(int index) {
    const EventRanking::Votes& votes = *_ranking.votes;
    // The reference is kept across the wait below, so charas must not be replaced or resized
    // meanwhile. An index out of range throws.
    const CharaStanding& chara = votes.charas.at(index);
    Replies replies = co_await Send(
        User(votes.listAction, {{"event_cd", _screen->EventCode()}, {"vote_chara_cd", chara.voteCharaCd}}));

    // The rank in standing is the one OpenRouteSelect wrote, so that has to have run before.
    auto panel = Panel(replies.As<RouteRankingList>(votes.listAction), chara.standing, votes.paramLabel);
    panel.paramLabel = votes.paramLabel;
    panel.rankLabel = votes.rankLabel;
    panel.rankValue = chara.standing.RankText(_ranking.isTallied);
    panel.chara = EventPicture("election/partner_ranking_bg/" + chara.voteCharaCd + ".png");
    // Set only once the reply is there; until then the title and the way back stay those of the
    // selection.
    SetChara(chara);
    _presenter->OpenRanking(std::move(panel));
}

EventRankingPresenter::Ranking EventRankingController::Panel(const RankingList& list, const Standing& own,
                                                             const std::string& rowLabel) const {
    // Takes copies and not this, so it does not need the controller to be alive when it is called.
    auto back = [family = _screen->Record().family, isInside = _place.isInsideEvent] {
        SceneMove::MoveToRanking(family, {.isInsideEvent = isInside});
    };
    // The labels, the value and the picture are left to the callers. The notice shows only inside
    // the event, while sharing is offered only outside it and only to a ranked player. Tallying is
    // told only where there are votes.
    return {
        .own = own,
        .notice = _place.isInsideEvent ? _ranking.notice : "",
        .isTallying = _ranking.votes && !_ranking.isTallied,
        .canShare = !_place.isInsideEvent && own.IsRanked(),
        .players = EventPlayers(list.ranking_list, rowLabel, _ranking),
        .borders = EventPlayers(list.border_ranking_list, rowLabel, _ranking),
        .generatedAt = list.last_ranking_generated_date,
        .paging = _ranking.votes ? RankedList::Paging::UnlessEmpty : RankedList::Paging::Always,
        .open = [back, kind = _ranking.profile](const std::string& code) { OpenProfile(code, back, kind); }};
}

void EventRankingController::SetChara(Option<CharaStanding> chara) {
    // Stored first, as the title is chosen by it.
    _chara = std::move(chara);
    _screen->SetTitle(
        Title(_chara ? "ELECT_EVENT_ROUTE_RANKING_TITLE" : "ELECT_EVENT_TOTAL_RANKING_TITLE", _place));
}

PictureFile EventRankingController::EventPicture(const std::string& path) const {
    EventFiles files = _screen->Files();
    return {files.Package(), files.Path(path)};
}

// --- sharing ---

Routine<> EventRankingController::Share() {
    // With a character set, votes is there as well, since _chara comes from its list.
    SharedResult result{.rank = _chara ? _chara->standing.rank : _ranking.own.rank,
                        .groupsRank = true,
                        .summary = _chara ? _ranking.votes->paramLabel : _ranking.sharedLabel,
                        .points = WithCommas(_chara ? _chara->standing.score : _ranking.sharedScore),
                        .logo = EventPicture("common/logo.png")};
    AddWords(result, _screen->Record().title, _chara ? _chara->charaCode : "");
    // This is no coroutine itself: the lines above run at the call, and the routine of
    // _shareController is handed on.
    return _shareController->Share(std::move(result));
}

}  // namespace rosarium::rankings
