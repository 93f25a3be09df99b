#pragma once

#include "events/shell/EventScreen.h"
#include "events/state/RankingList.h"
#include "events/state/SceneMove.h"
#include "rankings/events/EventRankingPresenter.h"
#include "rankings/ranked/SNSSharingCanvasController.h"

namespace rosarium::rankings {

// What happens on the ranking screen of any event: asks for the rankings, and leads to profiles and the
// share sheet. It stands beside the presenter.
class EventRankingController : public Component {
  public:
    static void Describe(Description& d);

    // The title of a ranking by character: outside the event it is the final one.
    static std::string Title(const char* key, const EventRankingPlace& place);

    // The replies hold what the first panel shows.
    void Begin(EventScreen& screen, EventRanking ranking, EventRankingPlace place, const Replies& replies);
    void GoBack();

  private:
    using Category = EventRankingPresenter::Category;

    Routine<> OpenCategory(Category category);
    Routine<> OpenRouteRanking(int index);
    Routine<> Share();

    void OpenTotalRanking(const RankingList& list);
    void OpenRouteSelect(const RankingVoteStatus& status);
    EventRankingPresenter::Ranking Panel(const RankingList& list, const Standing& own,
                                         const std::string& rowLabel) const;
    void SetChara(Option<CharaStanding> chara);
    PictureFile EventPicture(const std::string& path) const;

    Ref<SNSSharingCanvasController> _shareController;

    Ref<EventScreen> _screen;
    Ref<EventRankingPresenter> _presenter;
    EventRanking _ranking;
    EventRankingPlace _place;
    Option<CharaStanding> _chara;  // whose ranking is on show
};

}  // namespace rosarium::rankings
