/*
 * Fills in the parts that EventScreen leaves to each family: the state loaded with the screen, the
 * menu's entries and where they lead, and the rewards behind a bonus code. The scenario event
 * checks the player's entry and keeps a friend badge in its manager, shared by its screens. The
 * vote event builds a scene database from the player's status and the characters' master, and its
 * menu reads from that. The collect event needs no state of its own and uses the common
 * destinations unchanged.
 */
#include "events/shell/FamilyScreens.h"

#include "events/shell/ElectPartnerChange.h"
#include "events/state/ActionNames.h"
#include "events/state/EventManager.h"
#include "events/state/ScenarioRules.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "ui/shell/HeaderController.h"

namespace rosarium {
namespace {

using enum EventMenuItem;

// The finder's result must refer to the event's bonus and not hold a copy: it is taken by value
// here, and the address of something inside it would be dead on return.
const RewardLists* RewardsOfFound(auto bonus) { return bonus ? &bonus->rewards : nullptr; }

// The number wins over the message: 3 friends give "3" whether or not there is a message, and 0
// with a message gives the exclamation. With neither the text is empty, which makes the menu hide
// the badge.
std::string FriendBadgeText(const scenario::UserBadge& badge) {
    if (badge.friendCount >= 1) return std::to_string(badge.friendCount);
    return badge.hasMessage ? Localize("EXCLAMATION") : "";
}

}  // namespace

// --- the scenario event ---

bool ScenarioEventScene::IsEntried() const {
    return ScenarioEventManager::Instance().entryCache.contains(EventCode());
}

Routine<> ScenarioEventScene::LoadFamilyState() {
    // The cache is asked first, so a player who is known to have entered costs no request. A
    // failed check ends the loading.
    if (!IsEntried() && !co_await scenario::EntryCheck(EventCode())) co_await EndRoutine();
}

Routine<> ScenarioEventScene::LoadMenuBadge() {
    Replies replies =
        co_await Call(User(ActionNames::EventUserBadge, {{"event_cd", EventCode()}}), OnStatus(Errors()));
    // After a failed request the badge keeps its former value.
    if (replies) SetMenuBadge(replies.As<scenario::UserBadge>(ActionNames::EventUserBadge));
}

// Stored in the manager so that the menu can read it later, on another scenario screen too. The
// header's mark is set only where there is a header, since a screen may report a badge without
// one.
void ScenarioEventScene::SetMenuBadge(const scenario::UserBadge& badge) {
    ScenarioEventManager::Instance().friendBadge = badge;
    if (EventHeader()) EventHeader()->SetMenuBadgeActive(badge.existFriendCount());
}

// Built anew each time the menu opens, so it shows the latest badge and entry. Entries that need
// the player to have entered are greyed out until then, while those for which the event has no
// content are hidden.
std::vector<EventMenuEntry> ScenarioEventScene::MenuEntries() {
    std::string friends = FriendBadgeText(ScenarioEventManager::Instance().friendBadge);
    return {{.item = Combinedsale},
            {.item = RouteStatus, .isEnabled = IsEntried()},
            {.item = Ranking},
            {.item = Friend, .isEnabled = IsEntried(), .badge = friends},
            {.item = Bonus},
            {.item = FeverSchedule, .isEnabled = !Event().fever_list.empty()},
            {.item = Prolog, .isShown = !Event().prologue_ticket_cd.empty()},
            {.item = Epilog, .isShown = Event().epilog_flg},
            {.item = History,
             .isShown = Event().vote_flg,
             .text = Localize("SCENARIO_EVENT_MENU_MODAL_BUTTON_HISTORY")},
            {.item = Help}};
}

// Only the scenario event's own destinations are here; the shared ones go to the base class.
void ScenarioEventScene::OnMenuChosen(EventMenuItem item) {
    switch (item) {
        case RouteStatus: return OpenScene("EventScenarioEventChangePartnerScene");
        case Friend: return OpenScene("EventScenarioEventFriendTopScene");
        case Epilog: return OpenScene("EventScenarioEventEpilogShopScene");
        default: return EventScreen::OnMenuChosen(item);
    }
}

const RewardLists* ScenarioEventScene::RewardsOfBonus(const std::string& bonusCode) const {
    return RewardsOfFound(BonusFinder::FindByBonusCode(Event(), bonusCode));
}

// --- the collect event ---

std::vector<EventMenuEntry> CollectEventScene::MenuEntries() {
    return {{.item = Combinedsale},
            {.item = Ranking},
            {.item = Bonus},
            {.item = FeverSchedule},
            {.item = Prolog, .isShown = !Event().prologue_ticket_cd.empty()},
            {.item = History},
            {.item = Help}};
}

const RewardLists* CollectEventScene::RewardsOfBonus(const std::string& bonusCode) const {
    return RewardsOfFound(Event().bonus_list.FindBonus(bonusCode));
}

// --- the vote event ---

Routine<Json> ElectEventScene::FetchUserStatus() {
    Replies replies =
        co_await Call(User(ActionNames::CollectUserStatus, {{"event_cd", EventCode()}}), OnStatus(Errors()));
    // Ends the routine on failure, so callers can use the result without a test.
    if (!replies) co_await EndRoutine();
    co_return replies[ActionNames::CollectUserStatus];
}

Routine<> ElectEventScene::LoadFamilyState() {
    Json status = co_await FetchUserStatus();
    // The characters have to be loaded before the next statement hands their table to the
    // database.
    if (!co_await Masters::Load<CharaMst>(Errors())) co_await EndRoutine();
    _sceneDatabase = VariableElectSceneDatabase::CreateVariableElectSceneDatabase(
        std::static_pointer_cast<const ElectEvent>(SharedRecord()), Masters::TableOf<CharaMst>(), status);
}

// Replaces only the player's status; the event and the characters' table from LoadFamilyState
// stay, so that has to have run before.
Routine<> ElectEventScene::RefreshUserStatus() {
    _sceneDatabase.ApplyLatestUserStatus(co_await FetchUserStatus());
}

// The special page appears only when the player's status names a scene for it, so a refreshed
// status can make it appear the next time the menu is opened.
std::vector<EventMenuEntry> ElectEventScene::MenuEntries() {
    return {{.item = Combinedsale},
            {.item = ChangePartner},
            {.item = Ranking},
            {.item = Bonus},
            {.item = FeverSchedule},
            {.item = Prolog, .isShown = !Event().prologue_ticket_cd.empty()},
            {.item = SpecialPage, .isShown = GetElectEventUserStatus().vote_specialpage_scene.NonEmpty()},
            {.item = History,
             .text = Localize("ELECT_EVENT_MENU_MODAL_BUTTON_GET_HISTORY", Event().collect_item_name)},
            {.item = Help}};
}

void ElectEventScene::OnMenuChosen(EventMenuItem item) {
    switch (item) {
        case ChangePartner: StartRoutine(ChangeElectPartner(_sceneDatabase)); return;
        // Get relies on MenuEntries, which hides this entry while the scene is empty.
        case SpecialPage:
            return SceneMove::MoveToSpecialPage(Event(),
                                                GetElectEventUserStatus().vote_specialpage_scene.Get());
        default: return EventScreen::OnMenuChosen(item);
    }
}

const RewardLists* ElectEventScene::RewardsOfBonus(const std::string& bonusCode) const {
    return RewardsOfFound(Event().bonus_list.FindBonus(bonusCode));
}

}  // namespace rosarium
