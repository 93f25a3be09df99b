/*
 * Lets the player choose between the two branches of a story in a modal window. Fill writes texts
 * and pictures from a RouteChoice, the peeping methods switch between three pages of which one is
 * active at a time, and AskForRoute turns the answer into a route code. The window does not hold
 * back a route whose love points fall short, so the caller has to test the result with
 * IsRouteSelectable.
 */
#include "story/catalogue/list/RouteSelectMissionController.h"

#include <fmt/format.h>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"

namespace rosarium {
namespace {

class RouteSelectMissionController : public AppModal {
  public:
    // These values come back from Ask as a plain int. AskForRoute reads whatever is neither
    // `dismissed` nor SelectBelovedRoute as route B, so a third value here needs a case there too.
    enum Answer { SelectBelovedRoute, SelectLovingRoute };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(RouteSelectMissionController, _top, _message, _peepingAButton, _peepingBButton,
                      _peepingA, _peepingB, _peepingAImage, _peepingBImage, _selectRouteA, _selectRouteB,
                      ShowTop, PeepBelovedRoute, PeepLovingRoute));
    }

    using Content = RouteChoice;
    // Each of the first two lines gets the points still missing: with 500 required and 420
    // reached, 80. For a reached route the difference is zero or negative, and is handed to
    // Localize all the same.
    void Fill(const RouteChoice& choice) {
        bool hasA = choice.IsRouteSelectable(RouteType::A), hasB = choice.IsRouteSelectable(RouteType::B);
        _message->SetText(fmt::format("{}\n{}\n{}",
                                      Localize(hasA ? "ROUTE_A_SELECTABLE" : "ROUTE_A_NOT_SELECTABLE",
                                               choice.Condition.RequiredAParameter - choice.LovePointA),
                                      Localize(hasB ? "ROUTE_B_SELECTABLE" : "ROUTE_B_NOT_SELECTABLE",
                                               choice.Condition.RequiredBParameter - choice.LovePointB),
                                      Localize("ROUTE_SELECT_MESSAGE_COMMON")));
        _selectRouteA->SetText(Localize(hasA ? "ROUTE_SELECT_SELECT" : "ROUTE_SELECT_ITEM_SHOP_A"));
        _selectRouteB->SetText(Localize(hasB ? "ROUTE_SELECT_SELECT" : "ROUTE_SELECT_ITEM_SHOP_B"));
        if (!hasA) GreyOut(*_peepingAButton);
        if (!hasB) GreyOut(*_peepingBButton);
        std::string path = "route/select/" + choice.MissionCode;
        _peepingAImage->Show(PackageTextureMission, path + "_a.png");
        _peepingBImage->Show(PackageTextureMission, path + "_b.png");
    }

  private:
    static void GreyOut(Node& button) {
        for (Image* image : button.GetAllBelow<Image>(true)) image->SetEffect(PictureEffect::Grey());
    }

    void ShowTop() { ShowPage(*_top); }
    void PeepBelovedRoute() { ShowPage(*_peepingA); }
    void PeepLovingRoute() { ShowPage(*_peepingB); }
    // Pages are compared by address, so `shown` must be one of the three; with another node all of
    // them would be hidden.
    void ShowPage(const Node& shown) {
        for (Node* page : {_top.Get(), _peepingA.Get(), _peepingB.Get()}) page->SetActive(page == &shown);
    }

    Ref<Node> _top;
    Ref<Label> _message;
    Ref<Node> _peepingAButton, _peepingBButton;
    Ref<Node> _peepingA, _peepingB;
    Ref<Picture> _peepingAImage, _peepingBImage;
    Ref<Label> _selectRouteA, _selectRouteB;
};
REGISTER_COMPONENT(RouteSelectMissionController);

}  // namespace

Routine<Option<std::string>> AskForRoute(RouteChoice choice) {
    int answer = co_await Ask<RouteSelectMissionController>(std::move(choice));
    // Has to be tested first, since a closed window would otherwise be taken for route B.
    if (answer == dismissed) co_return std::nullopt;
    co_return answer == RouteSelectMissionController::SelectBelovedRoute ? RouteType::A : RouteType::B;
}

}  // namespace rosarium
