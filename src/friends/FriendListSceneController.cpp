/*
 * Shows the friends in a chosen order; from a row she can write to a friend and greet her, or in
 * the event visit her. Build notes which friends are new, saves them as seen and then sorts. Sort
 * and Greet both end in a redraw by UpdateContents, which makes the rows anew from _friends and
 * _newCodes. The menu answers with a number that is either the next _order or the way to the
 * blocked players. Greetings are marked in _friends after the request, without loading the list
 * again.
 */
#include <algorithm>
#include <set>

#include "engine/input/Toggle.h"
#include "foundations/LanguageManager.h"
#include "friends/Errand.h"
#include "friends/FriendBadgeManager.h"
#include "friends/FriendListCell.h"
#include "friends/FriendPage.h"
#include "friends/Writing.h"
#include "ui/views/List.h"

namespace rosarium::friends {
namespace {

// Answers with an order, or with the way to the block list.
class FriendListMenuControl : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Field("orders", &FriendListMenuControl::_orders).Has(MEMBERS(FriendListMenuControl, _blacklist));
    }

    // The first three are also indexes, into _orders here and into the keys in Sort, so all three
    // places must keep the same sequence; Blacklist stands after them.
    enum Answer { ByFriendDate, ByPoint, ByLogin, Blacklist };
    struct Content {
        int order;
        bool hasBlacklist;
    };
    void Fill(const Content& content) {
        _orders[content.order]->SetOn(true);
        _blacklist->GetNode().SetActive(content.hasBlacklist);
    }

    int AnswerOf(int button) const override {
        if (Buttons[button] == _blacklist) return Blacklist;
        // The place of the first toggle that is on is the answer: with the second on it is 1,
        // ByPoint.
        return int(std::ranges::find_if(_orders, [](auto& order) { return order->IsOn(); }) -
                   _orders.begin());
    }

  private:
    std::vector<Ref<Toggle>> _orders;
    Ref<Button> _blacklist;
};
REGISTER_COMPONENT(FriendListMenuControl);

// Her friends, to greet and to write to. In the event there are no greetings.
class FriendListSceneController : public FriendPage {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendListSceneController, _list, _friendCountText, _allGreetButton,
                      OnClickFriendMenuButton, OnClickAllGreetButton));
    }

  private:
    Page Place() const override { return Page::FriendList; }

    void AddTo(ScreenPlan& plan) override {
        Variant().AddLimitTo(plan);
        Variant().AddListTo(plan, FriendKey::Friends);
    }

    Routine<> Build(const Replies& replies) override {
        _friends = Variant().ListOf(replies);
        FriendBadgeManager seen(Variant());
        for (const Friend& player : _friends) {
            if (seen.IsNewFriendlist(player)) _newCodes.insert(player.friend_search_code);
        }
        // Saving has to come after the loop, or no friend would be new any more. The marks outlast
        // it because _newCodes keeps them for later redraws.
        seen.SaveFriendlist(_friends);

        _friendCountText->SetText(Format("{0}/{1}", _friends.size(), Variant().LimitOf(replies)));
        _allGreetButton->GetNode().SetActive(!Variant().Event());
        co_return Sort();
    }

    Routine<> Opened() override {
        if (!_friends.empty()) co_return;
        co_await Tell({.title = Variant().Key("FRIEND_LIST_EMPTY_TITLE"),
                       .sentence = Localize(Variant().Key("FRIEND_LIST_EMPTY_CONTENTS"))});
    }

    // --- the list ---

    Routine<> OnClickFriendMenuButton() {
        int answer =
            co_await Ask<FriendListMenuControl>({.order = _order, .hasBlacklist = !Variant().Event()});
        if (answer == dismissed) co_return;
        if (answer == FriendListMenuControl::Blacklist) co_return Variant().WayTo(Page::Blacklist)();
        _order = answer;
        Sort();
    }

    void Sort() {
        auto points = Variant().Event() ? &Friend::event_point : &Friend::minigame_point;
        // std::array deduces a single element type, so the members listed here must all have the
        // same type.
        std::array keys{&Friend::friend_date, points, &Friend::last_login};
        // Highest first, and stable: points 5, 9, 5 become 9, 5, 5, and the two fives keep their
        // former order. An _order outside the keys makes at() throw.
        std::ranges::stable_sort(_friends, std::greater(), keys.at(_order));
        UpdateContents();
        _list->GoToTop();
    }

    void UpdateContents() {
        std::vector<FriendRow> rows;
        for (const Friend& player : _friends) rows.push_back(RowOf(player));
        _list->Show(std::move(rows));
        // Off once everyone has been greeted, and for an empty list too.
        _allGreetButton->SetInteractable(!NotYetGreeted().empty());
    }

    FriendRow RowOf(const Friend& player) {
        FriendRow row = FriendRow::Of(player, Variant());
        row.is_new = _newCodes.contains(player.friend_search_code);
        row.secondary = {"FRIEND_MESSAGE_BUTTON", [=, this] { return WriteTo(Variant(), player); }};
        // In the event the button visits. In the main game a friend already greeted gets a label
        // without a routine, so the button shows but cannot be pressed.
        if (Variant().Event())
            row.primary = {"FRIEND_CONFIRM_BUTTON", [=, this] { return Visit(player); }};
        else if (player.greeting_flg)
            row.primary = {"FRIEND_GREETED_BUTTON"};
        else
            row.primary = {"FRIEND_GREET_BUTTON", [=, this] { return GreetOne(player); }};
        return row;
    }

    Routine<> Visit(Friend player) { co_return Variant().ShowProfile(player.friend_search_code, Place()); }

    // --- greetings ---

    enum class GreetingType { One, All };

    std::vector<Friend> NotYetGreeted() const {
        std::vector<Friend> waiting = _friends;
        std::erase_if(waiting, [](const Friend& player) { return player.greeting_flg; });
        return waiting;
    }

    Routine<> GreetOne(Friend player) {
        PlayerDialog::Who who = Variant().WithLine(player);
        who.line = Localize("FRIEND_GREET_MESSAGE");
        co_await Greet({player}, GreetingType::One, {.who = who, .sentence = Localize("FRIEND_GREET_ASK")},
                       {.who = who, .sentence = Localize("FRIEND_GREET_FINISH")});
    }

    Routine<> OnClickAllGreetButton() {
        // Fixed before the question, so the counts in both texts and the players sent agree: with
        // 4 waiting, question and report both say 4.
        std::vector<Friend> players = NotYetGreeted();
        co_await Greet(players, GreetingType::All,
                       {.sentence = Localize("FRIEND_LIST_ALL_GREET_MESSAGE1", players.size())},
                       {.sentence = Localize("FRIEND_LIST_ALL_GREET_MESSAGE2", players.size())});
    }

    Routine<> Greet(std::vector<Friend> players, GreetingType type, PlayerDialog::Content question,
                    PlayerDialog::Content report) {
        question.title = report.title = "FRIEND_GREET_TITLE";
        question.yes = "FRIEND_GREET_SEND";
        // The type is sent as its number, One as 0 and All as 1, so the sequence of GreetingType
        // is part of the request.
        Errand errand{.question = question,
                      .deed = Deed::Greet,
                      .action = "friend/greet",
                      .parameters = {{"friend_list", FriendListOf(players)}, {"greeting_type", int(type)}},
                      .report = report,
                      .tellsGold = true,
                      .asksAgain = true};
        // On false nothing is marked, so those friends can still be greeted.
        if (!co_await RunErrand(Variant(), errand)) co_return;
        for (Friend& player : _friends) {
            // The players are copies, so the originals in _friends are found by search code.
            if (std::ranges::count(players, player.friend_search_code, &Friend::friend_search_code) > 0)
                player.greeting_flg = true;
        }
        UpdateContents();
    }

    std::vector<Friend> _friends;
    std::set<std::string> _newCodes;
    int _order = FriendListMenuControl::ByFriendDate;
    Ref<List> _list;
    Ref<Label> _friendCountText;
    Ref<Button> _allGreetButton;
};
REGISTER_COMPONENT(FriendListSceneController);

}  // namespace
}  // namespace rosarium::friends
