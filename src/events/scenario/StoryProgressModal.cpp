/*
 * Fills the modal that lists the player's progress on the routes of the event. SetUP writes her
 * love and rank, then has ProgressOn make one row for each route that RoutesOf gives. Each row
 * goes to a list cell, which hands the name and lamps to the route view and the endings to its
 * plates. The standing must hold both the event status and the story list, since the lamps come
 * from the one and the endings from the other.
 */
#include "events/scenario/StoryProgressModal.h"

#include "events/scenario/ScenarioEventMypageRouteStatus.h"
#include "events/state/ScenarioRules.h"

namespace rosarium::scenario {
namespace {

struct StoryProgressListViewModel {
    std::string name;
    PictureFile face;
    int litLamps = 0;  // none on a route that is not hers
    std::vector<RouteEndView::Content> ends;
};

StoryProgressListViewModel ProgressOn(const std::string& route, const ScenarioEvent& event,
                                      const Standing& standing) {
    const StoryList& stories = standing.storyList;
    // The secret end opens only when both A and B of this same route are cleared; with A alone it
    // stays locked.
    const bool isSecretOpen =
        stories.IsCleared(route, UserStatus::RouteTypeA) && stories.IsCleared(route, UserStatus::RouteTypeB);

    StoryProgressListViewModel progress{
        .name = GetRouteName(event, route),
        .face = EventFiles(event).File(RouteThumbnail(route)),
        .litLamps = route == standing.Route() ? LitLamps(standing.eventStatus) : 0};
    // Follows the order of Endings, because the cell finds each plate by the same index.
    for (size_t i = 0; i < Endings.size(); ++i) {
        bool isCleared = stories.IsCleared(route, Endings[i]);
        // An ending for which no name is found hides its plate. The lock can appear only at
        // SecretEnding, so A and B never show it.
        progress.ends.push_back({.name = GetRouteEndName(event, route, Endings[i]),
                                 .isLit = isCleared,
                                 .isCleared = isCleared,
                                 .isLocked = i == SecretEnding && !isSecretOpen});
    }
    return progress;
}

class StoryProgressListViewCell : public ListViewCell<StoryProgressListViewModel> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(StoryProgressListViewCell, _face, _current, _view));
    }

    void UpdateContent(const StoryProgressListViewModel& route) override {
        _face->Show(route.face);
        // LitLamps gives at least 1, so a count above 0 marks exactly the route she is on.
        _current->SetActive(route.litLamps > 0);
        _view->Show(route.name, route.litLamps);
        // End looks its plate up with at, which throws when the index is too high, so the view
        // needs a plate for each entry of Endings.
        for (size_t i = 0; i < route.ends.size(); ++i) _view->End(i).Show(route.ends[i]);
    }

  private:
    Ref<Picture> _face;
    Ref<Node> _current;
    Ref<ScenarioEventMypageRouteStatus> _view;
};
REGISTER_COMPONENT(StoryProgressListViewCell);

}  // namespace

REGISTER_COMPONENT(StoryProgressModal);

void StoryProgressModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(StoryProgressModal, _love, _rank, _routes));
}

void StoryProgressModal::SetUP(const ScenarioEvent& event, const Standing& standing) {
    _love->SetText(standing.eventStatus.DisplayEventParameter());
    _rank->SetText(standing.eventStatus.DisplayRank());

    std::vector<StoryProgressListViewModel> rows;
    // The rows come in the order in which the routes are offered, one for each route however many
    // characters it has.
    for (const ScenarioEvent::EventChara& chara : RoutesOf(event))
        rows.push_back(ProgressOn(chara.event_route_cd, event, standing));
    _routes->Show(std::move(rows));
}

}  // namespace rosarium::scenario
