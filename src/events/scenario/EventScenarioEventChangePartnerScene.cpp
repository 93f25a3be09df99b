/*
 * Lets the player look through an event's routes in a carousel and choose one. Prepare fetches her
 * status and story list into _standing, which Plan needs for the way back; Build then makes one
 * page for each route. Whenever the carousel comes to rest, ShowDetail refreshes texts, bonuses,
 * buttons and partners for the route in front, which is found through the carousel's index.
 * Choosing asks for confirmation, sends the change and opens the event's main page with the
 * bonuses from the reply.
 */
#include <algorithm>

#include "assets/sound/Speak.h"
#include "events/scenario/BonusNews.h"
#include "events/scenario/PartnerPage.h"
#include "events/scenario/Routes.h"
#include "events/scenario/Standing.h"
#include "events/scenario/StoryProgressModal.h"
#include "events/scenario/Voices.h"
#include "events/shell/EventBand.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "events/state/Lookup.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"
#include "ui/Send.h"
#include "ui/views/Carousel.h"

namespace rosarium::scenario {
namespace {

class ScenarioEventChangePartnerConfirmModal : public Modal {
  public:
    // The caller goes on only with Yes; whatever else comes back leaves the route as it is.
    enum Answer { No, Yes };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ScenarioEventChangePartnerConfirmModal, _face, _question, _epexegesis));
    }

    // The additional node is for a change of route, so it stays hidden when she has none yet.
    void SetUP(const ScenarioEvent& event, const std::string& route, bool isFirstChoice) {
        EventFiles(event).Show(*_face, RouteThumbnail(route));
        _question->SetText(Localize("SCENARIO_EVENT_CHANGE_PARTNER_QUESTION", GetRouteName(event, route)));
        _epexegesis->SetActive(!isFirstChoice);
    }

  private:
    Ref<Picture> _face;
    Ref<Label> _question;
    Ref<Node> _epexegesis;
};
REGISTER_COMPONENT(ScenarioEventChangePartnerConfirmModal);

// The routes of the event, one a page, to choose from.
class ScenarioEventChangePartnerController : public ScenarioEventScene {
  public:
    static void Describe(Description& d) {
        using Self = ScenarioEventChangePartnerController;
        // These three lists run in parallel, one entry for each of Endings in the same order.
        // ShowBonuses reads them with at(), so a layout with too few entries throws.
        d.Field("bonusSlots", &Self::_bonusSlots)
            .Field("bonusImages", &Self::_bonusImages)
            .Field("bonusTitles", &Self::_bonusTitles)
            .Has(MEMBERS(Self, _backdrop, _band, _carousel, _arrows, _routeName, _routeTitle, _description))
            .Has(MEMBERS(Self, _digestButton, _epilogButton, TurnLeft, TurnRight, OnClickSelectRouteButton))
            .Has(MEMBERS(Self, OnClickEpilogButton, OnClickStoryStatusButton, OnClickDigestButton));
    }

  private:
    using EventChara = ScenarioEvent::EventChara;

    void Created() override {
        // The partners stand in the backdrop and not on the pages, so they have to be told of each
        // movement to go along with it.
        _carousel->onMove.Subscribe(*this, [this](float way) { _backdrop->MovePartners(way); });
        // The detail is refreshed at each rest, but the voice is kept for a real turn, so letting
        // go on the same page stays silent.
        _carousel->onRest.Subscribe(*this, [this](int, bool hasTurned) {
            ShowDetail();
            if (hasTurned) PlayVoice(VoiceIdentification::TIMING_ROUTE_SELECT);
        });
    }

    // Whether there is a way back depends on her status.
    Routine<> Prepare() override {
        co_await ScenarioEventScene::Prepare();
        Replies replies = co_await Call(User(ActionNames::EventUserStatus, {{"event_cd", EventCode()}})
                                            .And(ActionNames::EventStoryList, {{"event_cd", EventCode()}}),
                                        OnStatus(Errors()));
        // Without both replies there is no standing to build on, so the scene doesn't go on.
        if (!replies) co_await EndRoutine();
        _standing = Standing(replies);
    }

    ScreenPlan Plan() override {
        // Without a route there is no main page to go back to, so the back button is left out
        // until she has chosen.
        return EventPlan("SCENARIO_EVENT_CHANGE_PARTNER_SCENE_HEADER_TITLE",
                         _standing.Route().empty() ? Back::None() : Back::To(MypageRoute))
            .Packages(Reward::Packages(), PackageVoiceEvent)
            .Masters(Reward::Masters())
            .Footer();
    }

    void Build(const Replies&) override {
        _routes = RoutesOf(Event());
        // Shown() needs at least one route. Stopping here names the event, where at() would only
        // report a bad index.
        if (_routes.empty()) throw std::runtime_error("the event " + EventCode() + " has no routes");

        // The pages keep the order of _routes, because Shown() uses the carousel's index to look
        // into that list.
        std::vector<PartnerPage> pages;
        for (const EventChara& route : _routes)
            pages.push_back(
                PartnerPage::Of(*this, "scenes/partner_select/routes/" + route.event_route_cd + ".png"));
        _backdrop->Show(*this);
        _band->ShowWords(Localize("SCENARIO_EVENT_CHANGE_PARTNER_BAND"), Style());
        _carousel->Show(std::move(pages));
        _arrows->SetActive(_routes.size() > 1);
        // Comes after the carousel has its pages, since the detail depends on its current index.
        ShowDetail();
    }

    // The carousel's handler speaks only after a turn, so the first page gets its line here.
    void Opened() override { PlayVoice(VoiceIdentification::TIMING_ROUTE_SELECT); }

    // --- the route in front ---

    const EventChara& Shown() const { return _routes.at(_carousel->CurrentIndex()); }
    const std::string& ShownRoute() const { return Shown().event_route_cd; }

    // Bonuses and epilogues name a character, not a route, so the route is found through the
    // event's characters. An unknown code belongs to no route and gives false.
    bool IsOfShownRoute(const std::string& eventCharaCode) const {
        auto chara = FirstWith(Event().event_chara, &EventChara::event_chara_cd, eventCharaCode);
        return chara && chara->event_route_cd == ShownRoute();
    }

    void ShowDetail() {
        _routeName->SetText(GetRouteName(Event(), ShownRoute()));
        _routeTitle->SetText(Shown().route_title);
        _description->SetText(Shown().preview);
        // A route without a prologue ticket has no digest to play, so OnClickDigestButton needs no
        // check of its own.
        _digestButton->SetActive(!Shown().prologue_ticket_cd.empty());
        ShowBonuses();
        ShowEpilogButton();
        // Started without waiting: the texts change at once while the partners may still be
        // loading.
        StartRoutine(_backdrop->ShowPartners(PartnersOf(Event(), ShownRoute())));
    }

    void ShowBonuses() {
        // The order must match Endings, since the same index picks the bonus type, the ending's
        // name and the slot.
        constexpr std::string_view types[] = {BonusType::BonusTypeAllSweetClear,
                                              BonusType::BonusTypeAllPremiereClear,
                                              BonusType::BonusTypeAllSecretClear};
        for (size_t i = 0; i < Endings.size(); ++i) {
            // Takes the first bonus that has both this ending's type and a character of the shown
            // route.
            auto bonus = FirstOption(Event().bonus_list, [&](const ScenarioEvent::Bonus& row) {
                return row.bonus_type == types[i] && IsOfShownRoute(row.event_chara_cd);
            });
            // No bonus and a bonus without rewards come to the same: an empty Reward, which hides
            // the slot.
            Reward reward = bonus ? FirstRewardOf(*bonus) : Reward();
            _bonusSlots.at(i)->SetActive(bool(reward));
            _bonusImages.at(i)->Show(reward);
            _bonusTitles.at(i)->SetText(Localize("SCENARIO_EVENT_BONUS_NAME_FORMAT",
                                                 GetRouteEndName(Event(), ShownRoute(), Endings[i])));
        }
    }

    // It appears with her first ending, and works once she has one with him whose epilogue it is.
    void ShowEpilogButton() {
        // Two separate tests follow: the clear list is searched by character for the epilogue and
        // by route for the page in front.
        const std::vector<StoryList::ClearChara>& cleared = _standing.storyList.clear_chara_list;
        bool hasEpilog = false, isEarned = false;
        for (const ScenarioEvent::Epilog& epilog : Event().event_epilog.epilog_list) {
            if (!IsOfShownRoute(epilog.event_chara_cd)) continue;
            hasEpilog = true;
            // A route can have several epilogues, and an ending with the character of one of them
            // is enough.
            isEarned |=
                FirstWith(cleared, &StoryList::ClearChara::event_chara_cd, epilog.event_chara_cd).NonEmpty();
        }
        bool isRouteCleared =
            FirstWith(cleared, &StoryList::ClearChara::event_route_cd, ShownRoute()).NonEmpty();
        // Having cleared only another route, she sees the button here if this route has an
        // epilogue, but can't press it. With an empty clear list it stays hidden on each route.
        _epilogButton->GetNode().SetActive(Event().epilog_flg && hasEpilog && !cleared.empty());
        _epilogButton->SetInteractable(isEarned && isRouteCleared);
    }

    // When no line fits the route and timing, nothing is played.
    void PlayVoice(std::string_view timing) {
        if (auto voice = VoiceIdentification::RandomRouteVoice(Event(), ShownRoute(), timing))
            StartRoutine(Speak(voice));
    }

    // --- buttons ---

    void TurnLeft() { _carousel->Turn(-1); }
    void TurnRight() { _carousel->Turn(1); }
    void OnClickEpilogButton() { OpenScene(EpilogShopScene); }
    Routine<> OnClickDigestButton() { return PlayDigestStory(Shown().prologue_ticket_cd); }

    Routine<> OnClickStoryStatusButton() {
        co_await Ask<StoryProgressModal>(
            [this](StoryProgressModal& modal) { modal.SetUP(Event(), _standing); });
    }

    Routine<> OnClickSelectRouteButton() {
        using Confirm = ScenarioEventChangePartnerConfirmModal;
        // Read once, so that the question and the request name the same route.
        const std::string route = ShownRoute();
        PlayVoice(VoiceIdentification::TIMING_ROUTE_SELECT_MODAL);
        // An empty current route marks this as her first choice, which SetUP uses to hide the
        // additional node.
        int answer = co_await Ask<Confirm>(
            [&](Confirm& modal) { modal.SetUP(Event(), route, _standing.Route().empty()); });
        if (answer != Confirm::Yes) co_return;

        Replies replies = co_await Send(
            User(ActionNames::EventCharaChange, {{"event_cd", EventCode()}, {"event_route_cd", route}}),
            OnStatus(Errors()));
        // On failure she stays on this page. On success the bonus codes travel with the scene
        // change, and the main page announces them.
        if (replies)
            OpenScene(MypageRoute, {replies.As<CharaChange>(ActionNames::EventCharaChange).bonus_list});
    }

    // Filled in Prepare and read by Plan, the epilogue button and both modals.
    Standing _standing;
    // In the order of the carousel's pages, and not empty once Build has passed its check.
    std::vector<EventChara> _routes;

    Ref<EventBackdrop> _backdrop;
    Ref<EventBand> _band;
    Ref<Carousel> _carousel;
    Ref<Node> _arrows, _digestButton;
    Ref<Label> _routeName, _routeTitle, _description;
    std::vector<Ref<Node>> _bonusSlots;
    std::vector<Ref<Thumbnail>> _bonusImages;
    std::vector<Ref<Label>> _bonusTitles;
    Ref<Button> _epilogButton;
};
REGISTER_COMPONENT(ScenarioEventChangePartnerController);

}  // namespace
}  // namespace rosarium::scenario
