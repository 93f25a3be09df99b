/*
 * Lists the requests waiting for her answer and sends that answer. RowOf offers refusing,
 * accepting and a tick for each player, and the two buttons for all work on the ticks, kept in
 * _ticked as search codes. Acceptance makes the errand that AcceptOne and OnClickAllAcceptButton
 * share, while Refuse makes its own; RunErrand carries them out. Their change is Answered, which
 * takes the players off the list and then refreshes the badge.
 */
#include <set>

#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "friends/Errand.h"
#include "friends/ShrinkingListPage.h"

namespace rosarium::friends {
namespace {

// The requests of others: to accept one or all that are ticked, or to refuse one.
class FriendApplovalPendingSceneController : public ShrinkingListPage {
  public:
    static void Describe(Description& d) {
        ShrinkingListPage::Describe(d);
        d.Has(MEMBERS(FriendApplovalPendingSceneController, _allButtons, _allCheckButtonText,
                      _allAcceptButton, OnClickAllCheckButton, OnClickAllAcceptButton));
    }

  private:
    Page Place() const override { return Page::ApplovalPending; }
    void AddTo(ScreenPlan& plan) override { Variant().AddListTo(plan, FriendKey::Received); }
    Routine<> Build(const Replies& replies) override { co_return LoadData(Variant().ListOf(replies)); }

    // isChecked is fixed when the row is made, so the methods that change _ticked call
    // UpdateContents afterwards.
    FriendRow RowOf(const Friend& player) override {
        return {.player = player,
                .value = Localize("LASTROGIN_FORMAT", UnixTime::GetLastLoginTime(player.last_login)),
                .line = player.message,
                .secondary = {"FRIEND_APPLOVAL_PENDING_REFUSE", [=, this] { return Refuse(player); }},
                .primary = {"FRIEND_ACCEPT_BUTTON", [=, this] { return AcceptOne(player); }},
                .toggle = [=, this] { Toggle(player.friend_search_code); },
                .isChecked = _ticked.contains(player.friend_search_code)};
    }

    // --- ticks ---

    std::vector<Friend> Ticked() const {
        // Starts from the list and not from _ticked, which may still hold codes of players who
        // were answered and have left. With A, B and C in the list and the codes of A and D in the
        // set, the result is A alone.
        std::vector<Friend> ticked = Players();
        std::erase_if(ticked,
                      [&](const Friend& player) { return !_ticked.contains(player.friend_search_code); });
        return ticked;
    }

    // Comparing sizes is enough, as Ticked is a part of Players. An empty list counts as all
    // ticked, but ListChanged switches _allButtons off then.
    bool AreAllTicked() const { return Ticked().size() == Players().size(); }

    void ListChanged() override {
        _allButtons->SetActive(!Players().empty());
        _allAcceptButton->SetInteractable(!Ticked().empty());
        _allCheckButtonText->SetText(Localize(AreAllTicked() ? "FRIEND_APPLOVAL_PENDING_ALLREMOVECHECK"
                                                             : "FRIEND_APPLOVAL_PENDING_ALLCHECK"));
    }

    void Toggle(const std::string& code) {
        // erase returns how many codes it removed, so 0 means that there was no tick and one is
        // set.
        if (!_ticked.erase(code)) _ticked.insert(code);
        UpdateContents();
    }

    void OnClickAllCheckButton() {
        // The same test picks the caption in ListChanged, so button and text agree. With 2 of 3
        // ticked, a click adds the third; only a full set is cleared.
        if (AreAllTicked()) {
            _ticked.clear();
        } else {
            for (const Friend& player : Players()) _ticked.insert(player.friend_search_code);
        }
        UpdateContents();
    }

    // --- answers ---

    Errand Acceptance(const std::vector<Friend>& players, std::string sentence) {
        JsonValue::Object parameters{{"friend_list", FriendListOf(players)}};
        if (!Variant().Event()) parameters.emplace_back("summary_flg", 0);
        // The change copies players, because AcceptOne passes a temporary list that is gone once
        // this call is over. The question stays empty, so RunErrand sends at once unless the
        // caller adds one.
        return {.deed = Deed::Accept,
                .action = "friend/approval",
                .parameters = parameters,
                .change = [=, this] { Answered(players); },
                .report = {.title = "FRIEND_APPLOVAL_PENDING_ALL_APPLOVE_TITLE1",
                           .sentence = std::move(sentence)}};
    }

    Routine<> AcceptOne(Friend player) {
        Errand errand = Acceptance(
            {player}, Localize(Variant().Key("FRIEND_APPLOVAL_PENDING_APPLOVE_ANNOUNCE1"), player.nickname));
        // Only a single acceptance has one person to show; the report for several goes without.
        errand.report.who = Variant().WithFigures(player);
        co_await RunErrand(Variant(), errand);
    }

    Routine<> OnClickAllAcceptButton() {
        // Taken once, before the question, so that the number she agrees to, the players sent and
        // the number in the report stay the same even if the ticks change meanwhile.
        std::vector<Friend> players = Ticked();
        auto counted = [&](const char* key) { return Localize(Variant().Key(key), players.size()); };
        Errand errand = Acceptance(players, counted("FRIEND_APPLOVAL_PENDING_ALL_APPLOVE_ANNOUNCE1"));
        errand.question = {{.title = "FRIEND_APPLOVAL_PENDING_ALL_APPLOVE_TITLE",
                            .sentence = counted("FRIEND_APPLOVAL_PENDING_ALL_APPLOVE_ANNOUNCE"),
                            .yes = "FRIEND_ACCEPT_BUTTON"}};
        co_await RunErrand(Variant(), errand);
    }

    // Unlike AcceptOne this asks first, and a no ends it before anything is sent.
    Routine<> Refuse(Friend player) {
        PlayerDialog::Who who = Variant().WithFigures(player);
        auto about = [&](const char* key) { return Localize(key, player.nickname); };
        Errand errand{.question = {{.title = "FRIEND_APPLOVAL_PENDING_ASK_REFUSE_TITLE",
                                    .who = who,
                                    .sentence = about("FRIEND_APPLOVAL_PENDING_REFUSE_ANNOUNCE1"),
                                    .yes = "FRIEND_APPLOVAL_PENDING_REFUSE"}},
                      .deed = Deed::Refuse,
                      .action = "friend/refuse",
                      .parameters = {{"friend_list", FriendListOf({player})}},
                      .change = [&] { Answered({player}); },
                      .report = {.title = "FRIEND_APPLOVAL_PENDING_REFUSE_TITLE",
                                 .who = who,
                                 .sentence = about("FRIEND_APPLOVAL_PENDING_REFUSE_ANNOUNCE2")}};
        // The change holds a reference to player, which lives in this frame until RunErrand is
        // through.
        co_await RunErrand(Variant(), errand);
    }

    // DoErrand calls this after a moot refusal as well as after a success, so the badge is
    // refreshed then too.
    void Answered(const std::vector<Friend>& players) {
        RemoveAndUpdate(players);
        if (Variant().Event())
            Variant().Event()->UpdateMenuBadge();
        else
            CoreManager::Instance().UserBadge().RefreshRequest();
    }

    // Search codes and not positions, so a tick stays with its player when others leave the list.
    std::set<std::string> _ticked;
    Ref<Node> _allButtons;
    Ref<Label> _allCheckButtonText;
    Ref<Button> _allAcceptButton;
};
REGISTER_COMPONENT(FriendApplovalPendingSceneController);

}  // namespace
}  // namespace rosarium::friends
