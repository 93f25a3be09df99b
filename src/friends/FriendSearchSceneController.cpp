/*
 * Keeps three sets of players, indexed by Source, from which UpdateContents redraws the three
 * lists. In the main game the recommended players come with the screen's plan and are read in
 * Build; in the event two extra routines fetch both lists straight into _players. A search by code
 * fills Found or shows an error text instead. After a successful Apply the sets are changed
 * locally, without asking the server for the lists again.
 */
#include <algorithm>
#include <cctype>

#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "friends/Errand.h"
#include "friends/FriendListCell.h"
#include "friends/FriendPage.h"
#include "friends/Writing.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::friends {
namespace {

// Players who are recommended, and the search by code. The event recommends her main game's friends too.
class FriendSearchSceneController : public FriendPage {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendSearchSceneController, _mainTabs, _eventTabs, _recommended, _mainFriends, _found,
                      _idSearchInputField, _searchButton, _errorText, _userIdText, OnTyped, DoFriendSearch,
                      DoIdCopy));
    }

  private:
    // Indexes both _players and the array in UpdateContents, so the order here must match the
    // order there.
    enum Source { Recommended, MainFriends, Found };

    Page Place() const override { return Page::Search; }

    void AddTo(ScreenPlan& plan) override {
        if (!Variant().Event()) return Variant().AddListTo(plan, FriendKey::Recommended);
        // Each routine writes its own slot of _players, so it does not matter which finishes
        // first.
        plan.Also([this] { return LoadEventList(Recommended, 1); });
        plan.Also([this] { return LoadEventList(MainFriends, 2); });
    }

    // The event numbers its lists differently from FriendKey: here 1 brings the recommended
    // players, whereas FriendKey::Recommended is 4.
    Routine<> LoadEventList(Source source, int friendKey) {
        Json list = co_await Variant().Fetch("friend/search", {{"friend_key", friendKey}});
        _players[source] = list.GetAsArray<Friend>("friend_list");
    }

    Routine<> Build(const Replies& replies) override {
        if (!Variant().Event()) _players[Recommended] = Variant().ListOf(replies);
        _mainTabs->GetNode().SetActive(!Variant().Event());
        _eventTabs->GetNode().SetActive(Variant().Event());
        _userIdText->SetText(UserConfig::FriendSearchCode.Get());
        co_return UpdateContents();
    }

    // --- the lists ---

    void UpdateContents() {
        std::array lists{_recommended, _mainFriends, _found};
        for (Source source : {Recommended, MainFriends, Found}) {
            std::vector<FriendRow> rows;
            for (const Friend& player : _players[source]) rows.push_back(RowOf(player, source));
            lists[source]->Show(std::move(rows));
            lists[source]->GoToTop();
        }
    }

    FriendRow RowOf(const Friend& player, Source source) {
        FriendRow row = FriendRow::Of(player, Variant());
        row.player.main_friend_flg = 0;  // their tab says so
        // A stranger's button is the one that gets a handler. It copies the player, because her
        // entry in _players may be gone by the time it is tapped.
        if (player.IsStranger())
            row.primary = {"APPLY_BUTTON", [=, this] { return Apply(player, source); }};
        else if (player.status == FriendStatus::Friend)
            row.primary = {"FRIEND_TITLE"};
        else
            row.primary = {Variant().Event() ? "APPLY_BUTTON" : "APPLYING_BUTTON"};
        return row;
    }

    Routine<> Apply(Friend player, Source source) {
        if (!co_await ApplyTo(Variant(), player, Page::Search)) co_return;
        if (Variant().Event()) {
            // The same player may stand in both event lists, so she is taken out of both, and
            // ShowNobody empties the search result as well.
            RemoveFrom(_players[Recommended], {player});
            RemoveFrom(_players[MainFriends], {player});
            ShowNobody("FRIEND_SEARCH_ADVICE");
        } else if (source == Found) {
            // Found never holds more than one player, so the first is the one applied to. She
            // stays visible, with her new status.
            _players[Found].front().status = FriendStatus::Applying;
        } else {
            RemoveFrom(_players[source], {player});
        }
        UpdateContents();
    }

    // --- the search by code ---

    void OnTyped() { _searchButton->SetInteractable(!_idSearchInputField->Text().empty()); }

    Routine<> DoFriendSearch() {
        std::string code = _idSearchInputField->Text();
        if (code == UserConfig::FriendSearchCode.Get()) co_return ShowNobody("FRIEND_SEARCH_SELF_ID_ERROR");
        // The unsigned parameter keeps isalnum defined for bytes above 127, and the test against
        // 0x80 refuses those bytes whatever the locale.
        if (!std::ranges::all_of(code, [](unsigned char c) { return c < 0x80 && std::isalnum(c); }))
            co_return ShowNobody("FRIEND_ID_SEARCH7");

        // The false marks a search: the main game sends user_status_type 1, the event leaves that
        // field out.
        Sent sent =
            co_await SendDeed(Variant(), Deed::Search, "friend/status", Variant().StatusOf(code, false));
        if (sent.refusal) co_return ShowNobody(sent.refusal->text);
        _players[Found] = {sent.reply.As<Friend>().GetOrElse(Friend())};
        UpdateContents();
    }

    // Empties the found list directly and not through UpdateContents, which would also scroll the
    // other two lists to the top.
    void ShowNobody(std::string_view why) {
        _errorText->SetText(Localize(why));
        _players[Found].clear();
        _found->Show({});
    }

    Routine<> DoIdCopy() { return CopyID(UserConfig::FriendSearchCode.Get()); }

    std::array<std::vector<Friend>, 3> _players;  // by Source
    Ref<Tabs> _mainTabs, _eventTabs;
    Ref<List> _recommended, _mainFriends, _found;
    Ref<TextField> _idSearchInputField;
    Ref<Button> _searchButton;
    Ref<Label> _errorText, _userIdText;
};
REGISTER_COMPONENT(FriendSearchSceneController);

}  // namespace
}  // namespace rosarium::friends
