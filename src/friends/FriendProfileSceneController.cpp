/*
 * Shows another player's profile and lets her ask for friendship, end it or block the player.
 * Accept stores the ProfileParam first, since AddTo takes the search code from it; Build then
 * fills _player from the reply, and the texts, the relation button and the later requests work
 * from that. The event and the main game share the page: Variant().Event() picks the labels, the
 * points, the buttons shown and what an error status leads to. After a request the page either
 * redraws the relation button or leaves for another page.
 */
#include "core/IUIManager.h"
#include "core/net/Statuses.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "friends/Errand.h"
#include "friends/FriendPage.h"
#include "friends/Writing.h"
#include "players/ProfilePage.h"
#include "players/Routes.h"

namespace rosarium::friends {
namespace {

// Gives the key of the button's text, which names the present relation or, by default, the offer
// to apply. Whether it can be pressed is settled in ShowRelation.
const char* RelationButtonOf(FriendStatus status) {
    switch (status) {
        case FriendStatus::Friend: return "RELEASE_BUTTON";
        case FriendStatus::Approval: return "UNAPPROVED_BUTTON";
        case FriendStatus::Applying: return "APPLYING_BUTTON";
        default: return "APPLY_BUTTON";
    }
}

// Another player in her room: to ask, to part from, or to block.
class FriendProfileSceneController : public FriendPage {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendProfileSceneController, _page, _rank, _friendNameText, _friendFlagObject,
                      _totaldaysText, _selfIntroText, _partnerLabel, _partnerNameText, _friendCountText,
                      _charmStatusText, _pointLabel, _pointText));
        d.Has(MEMBERS(FriendProfileSceneController, _configButton, _configButtonText, _blacklistButton,
                      _settingButton, SubMenu, BlacklistConfirmOpen, ShowEventFriendSettingModal));
    }

  private:
    Page Place() const override { return Page::Profile; }
    Back WayBack() const override {
        // Without an action from whoever opened the page there is no way back, unlike the base
        // class, which returns to the top page.
        return _param.BackButtonPressAction ? Back::Do(_param.BackButtonPressAction) : Back::None();
    }

    bool Accept(const SceneArgument& argument) override {
        auto param = argument.As<ProfileParam>();
        if (param)
            _param = *param;
        else
            OpenScene(Variant().Event() ? "EventScenarioEventMypageScene" : "FriendTopScene");
        // False tells Join that another scene has been opened instead.
        return param != nullptr;
    }

    void AddTo(ScreenPlan& plan) override {
        using namespace Statuses;
        ProfilePage::AddTo(plan);
        Variant().AddTo(plan, "friend/status", Variant().StatusOf(_param.FriendSearchCode, true));
        plan.User("avatar/list", {{"friend_search_code", _param.FriendSearchCode}});
        // In the main game a player data error ends at the title scene; in the event that status
        // and two others lead to the main game's profile of the same player.
        if (!Variant().Event()) {
            plan.OnStatus(UserFriendDataError,
                          [this](auto&) { StartRoutine(ShowBlacklistUserErrorModal()); });
            return;
        }
        for (const char* status : {UserFriendDataError, ScenarioEventFriendSearchNoError, BlacklistUserError})
            plan.OnStatus(status, [this](auto&) { OpenMainProfile(); });
    }

    // --- what is shown ---

    Routine<> Build(const Replies& replies) override {
        _player = replies.As<Friend>(Variant().Action("friend/status"));
        // The code comes from the parameter, so later requests name the player asked for, whatever
        // the reply holds.
        _player.friend_search_code = _param.FriendSearchCode;
        ShowPlayer();
        ShowRelation();
        Json avatars = replies["avatar/list"];
        co_await _page->ShowRoom({avatars["have_avatar_list"], avatars.GetAsString("selected_chara")});
    }

    void ShowPlayer() {
        _friendNameText->SetText(_player.nickname);
        _selfIntroText->SetText(_player.introduction);
        _totaldaysText->SetText(UnixTime::GetLastLoginTime(_player.last_login));
        _friendCountText->SetText(WithCommas(_player.friend_count));
        _charmStatusText->SetText(WithCommas(_player.avatar_point));
        _rank->Show(_player.GetHighestRank());
        _page->ShowCards(_player.partner_card_cd, _player.sub_partner_card_cd);

        bool isInEvent = Variant().Event();
        _partnerLabel->SetText(Localize(isInEvent ? "FRIEND_PROFILE_ROUTE" : "FRIEND_PROFILE_PARTNER_NAME"));
        // RouteName uses the event without a check; the conditional calls it only when there is
        // one.
        _partnerNameText->SetText(isInEvent ? RouteName() : _player.FilterdName());
        _pointLabel->SetText(
            Localize(isInEvent ? "SCENARIO_EVENT_EVENT_PARAMETER" : "FRIEND_PROFILE_FRIENDSHIP"));
        _pointText->SetText(WithCommas(isInEvent ? _player.event_point : _player.minigame_point));
        _blacklistButton->SetActive(!isInEvent);
        _settingButton->SetActive(isInEvent);
    }

    std::string RouteName() const {
        const auto& names = Variant().Event()->Event().route_name_list;
        // A route code missing from the event's names gives the default text.
        auto name = names.find(_player.event_route_cd);
        return name != names.end() ? name->second
                                   : Localize("SCENARIO_EVENT_FRIEND_PROFILE_ROUTE_DEFAULT_VALUE");
    }

    void ShowRelation() {
        bool isFriend = _player.status == FriendStatus::Friend;
        _friendFlagObject->SetActive(isFriend);
        _configButtonText->SetText(Localize(RelationButtonOf(_player.status)));
        // Only a friend or a stranger leaves something to do here; in any other relation the
        // button shows its text but cannot be pressed.
        _configButton->SetInteractable(isFriend || _player.IsStranger());
        _configButton->GetNode().SetActive(!Variant().Event() || Variant().Event()->IsEntried());
    }

    Routine<> ShowBlacklistUserErrorModal() {
        _page->GetNode().SetActive(false);
        co_await UIManager::Instance().DeleteHeaderFooter();
        co_await Tell(
            {.title = "ERROR_TITLE", .sentence = Localize("FRIEND_PROFILE_BLOCKED"), .needsAnswer = true});
        OpenScene("TitleScene");
    }

    // --- what she can do ---

    Routine<> SubMenu() {
        // One button, two tasks. ShowRelation lets it be pressed for a friend or a stranger only,
        // so whoever is not a stranger here is a friend to release.
        if (!_player.IsStranger()) co_return co_await FriendReleaseConfirmOpen();
        if (!co_await ApplyTo(Variant(), _player, Page::Profile)) co_return;
        // The status is changed here without asking the server again, so the button's text becomes
        // "APPLYING_BUTTON" at once.
        _player.status = FriendStatus::Applying;
        ShowRelation();
    }

    Routine<> FriendReleaseConfirmOpen() {
        Errand errand{.question = {{.title = "RELEASE_BUTTON",
                                    .sentence = Localize("FRIEND_RELEASE_ASK", _player.nickname),
                                    .yes = "FRIEND_RELEASE_YES",
                                    .destroys = true}},
                      .deed = Deed::Release,
                      .action = "friend/delete",
                      .parameters = {{"friend_list", FriendListOf({_player})}},
                      .report = {.title = "RELEASE_BUTTON", .sentence = Localize("FRIEND_RELEASE_FINISH")}};
        // The event has another action, which takes a single search code instead of a list; the
        // texts stay the same.
        if (Variant().Event()) {
            errand.action = "friend/cancel";
            errand.parameters = {{"friend_search_code", _player.friend_search_code}};
        }
        // When the errand returns false she stays on this page.
        if (co_await RunErrand(Variant(), errand)) Variant().WayTo(Page::FriendList)();
    }

    Routine<> BlacklistConfirmOpen() {
        bool isSure = co_await Agrees({.title = "BLACKLIST_ADD",
                                       .sentence = Localize("BLACKLIST_ADD_ASK", _player.nickname),
                                       .note = Localize("BLACKLIST_ADD_NOTE"),
                                       .yes = "BLACKLIST_ADD_YES",
                                       .destroys = true});
        if (!isSure) co_return;
        // While her application is pending, blocking stops here with a message, and no request is
        // sent.
        if (_player.status == FriendStatus::Applying)
            co_return co_await Tell(
                {.title = "BLACKLIST_ADD", .sentence = Localize("FRIEND_PROFILE_CAUTION1")});

        // This errand has no question, because Agrees has already asked.
        Errand errand{.deed = Deed::Block,
                      .action = "blacklist/add",
                      .parameters = {{"friend_list", FriendListOf({_player})}},
                      .report = {.title = "BLACKLIST_ADD", .sentence = Localize("BLACKLIST_ADD_FINISH")}};
        if (co_await RunErrand(Variant(), errand)) Variant().WayTo(Page::Top)();
    }

    // Blocking belongs to the main game.
    Routine<> ShowEventFriendSettingModal() {
        bool wantsToGo = co_await Agrees({.title = "FRIEND_SETTING",
                                          .sentence = Localize("FRIEND_SETTING_MESSAGE"),
                                          .yes = "FRIEND_SETTING_GO"});
        if (wantsToGo) OpenMainProfile();
    }

    void OpenMainProfile() { OpenProfile(_param.FriendSearchCode, {}); }

    ProfileParam _param;
    // Filled by Build; SubMenu changes its status later, so it may be newer than the reply.
    Friend _player;
    Ref<ProfilePage> _page;
    Ref<RankBadge> _rank;
    Ref<Label> _friendNameText, _totaldaysText, _selfIntroText, _partnerLabel, _partnerNameText;
    Ref<Label> _friendCountText, _charmStatusText, _pointLabel, _pointText, _configButtonText;
    Ref<Node> _friendFlagObject, _blacklistButton, _settingButton;
    Ref<Button> _configButton;
};
REGISTER_COMPONENT(FriendProfileSceneController);

}  // namespace
}  // namespace rosarium::friends
