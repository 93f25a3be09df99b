/*
 * Lets the player pick a partner from the vote event's routes or leave it to chance, sends the
 * choice and confirms it. The dialog answers with an index, so the vector of routes must keep its
 * order until that index has been used. A dismissal or a failed request ends the routine early;
 * otherwise the event's mypage opens after the confirmation.
 */
#include "events/shell/ElectPartnerChange.h"

#include "events/shell/EventPartnerSelectedModal.h"
#include "events/shell/PictureChoices.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "events/state/ErrorHandler.h"
#include "events/state/EventFiles.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/Send.h"

namespace rosarium {
namespace {

using PartnerRoute = ElectEventRouteTable::Record;

// The random choice has none.
Option<PictureFile> FaceOfRoute(const EventRecord& event, const PartnerRoute& route) {
    if (route.GetVoteCharacterCode().empty()) return {};
    return EventFiles(event).PartnerSelectThumbnail(route.GetVoteCharacterCode());
}

// Answers with the place of the route among those that it was given.
class ElectEventChangePartnerModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ElectEventChangePartnerModal, _routes, _selectingCharacterNameText,
                      OnContentValueChange));
    }

    void Setup(const EventRecord& event, const std::vector<PartnerRoute>& routes) {
        std::vector<PictureChoice> choices;
        for (const PartnerRoute& route : routes) {
            // One choice for each route, in the same order: skipping or sorting here would make
            // ChosenIndex point to another route.
            choices.push_back(
                {.name = route.RouteName, .picture = FaceOfRoute(event, route), .isChosen = route.SelectFlg});
        }
        _routes->Offer(std::move(choices));
    }

    int AnswerOf(int button) const override {
        enum { Back, Decide };
        // Buttons answer by their position, so Back is 0 and Decide is 1. Anything but Decide
        // counts as a dismissal.
        return button == Decide ? _routes->ChosenIndex() : dismissed;
    }

  private:
    void OnContentValueChange() {
        // The name is empty while nothing is chosen.
        _selectingCharacterNameText->SetText(_routes->Chosen().Map(&PictureChoice::name).GetOrElse(""));
    }

    Ref<PictureChoices> _routes;
    Ref<Label> _selectingCharacterNameText;
};
REGISTER_COMPONENT(ElectEventChangePartnerModal);

}  // namespace

// The database is taken by value, so the coroutine has its own across the awaits.
Routine<> ChangeElectPartner(VariableElectSceneDatabase database) {
    InputPause pause;
    const ElectEvent& event = database.GetElectEventMaster();
    std::vector<PartnerRoute> routes = database.GetElectEventRouteTable().Records();
    // Added last, so the places of the real routes stay as they are in the table: with four routes
    // the random one is place 4.
    routes.push_back(database.GetElectEventRouteTable().GetChangePartnerModalContentRandomCellRecord());
    int place = co_await Ask<ElectEventChangePartnerModal>([&](auto& modal) { modal.Setup(event, routes); });
    // Must be checked before indexing, as dismissed is no place in the vector.
    if (place == dismissed) co_return;

    const PartnerRoute& route = routes[place];
    // For the random choice the character code sent is empty.
    Replies replies =
        co_await Send(User(ActionNames::ElectMypageSelect,
                           {{"event_cd", event.event_cd}, {"vote_chara_cd", route.GetVoteCharacterCode()}}),
                      OnStatus(ErrorHandler::CommonHandler(EventFamily::Elect)));
    if (!replies) co_return;
    // Awaited, so the page changes only after this dialog has closed. What she answers makes no
    // difference.
    co_await Ask<ElectEventChangePartnerSelectedModal>(
        {.face = FaceOfRoute(event, route),
         .answer = replies.As<collect::TouchSelect>(ActionNames::ElectMypageSelect),
         .message = Localize("ELECT_EVENT_CHANGE_PARTNER_COMPLETE_MESSAGE",
                             "<color=#bf0202ff>" + route.RouteName + "</color>"),
         .attention = Localize("ELECT_EVENT_CHANGE_PARTNER_COMPLETE_ATTENTION", event.use_action)});
    SceneMove::MoveToMypage(EventFamily::Elect);
}

}  // namespace rosarium
