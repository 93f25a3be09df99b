/*
 * Shows the requests still open on her side, each with a button to take it back. AddTo puts the
 * limit and the list into the plan, Build takes both from the replies, and RowOf ties each row's
 * button to Withdraw. Withdraw fills an Errand and leaves asking, sending and reporting to
 * RunErrand; the errand's change takes the player off the list. Event and main game differ in the
 * date shown and the parameters sent.
 */
#include "foundations/LanguageManager.h"
#include "friends/Errand.h"
#include "friends/ShrinkingListPage.h"

namespace rosarium::friends {
namespace {

// The requests that she has sent, to withdraw.
class FriendApplicateSceneController : public ShrinkingListPage {
  public:
    static void Describe(Description& d) {
        ShrinkingListPage::Describe(d);
        d.Has(MEMBERS(FriendApplicateSceneController, _listCount));
    }

  private:
    Page Place() const override { return Page::Applicate; }

    void AddTo(ScreenPlan& plan) override {
        Variant().AddLimitTo(plan);
        Variant().AddListTo(plan, FriendKey::Sent);
    }

    Routine<> Build(const Replies& replies) override {
        // Comes before LoadData, so that the limit is in place for ListChanged when the list
        // arrives.
        _maxFriendCount = Variant().LimitOf(replies);
        co_return LoadData(Variant().ListOf(replies));
    }

    void ListChanged() override { _listCount->SetText(Format("{0}/{1}", Players().size(), _maxFriendCount)); }

    FriendRow RowOf(const Friend& player) override {
        FriendRow row = FriendRow::Of(player, Variant());
        row.caption = Localize("FRIEND_APPLICATE_DATE");
        row.value = DateTimeFormat(Variant().Event() ? player.friend_date : player.request_date);
        // The lambda copies the player, so the button does not depend on the list's own entry.
        row.secondary = {"FRIEND_APPLICATE_CANCEL", [=, this] { return Withdraw(player); }};
        return row;
    }

    // The main game takes a friend_list; an event takes the one search code with both sides'
    // status, hers Applying and the other's Approval.
    JsonValue::Object WithdrawalOf(const Friend& player) const {
        if (!Variant().Event()) return {{"friend_list", FriendListOf({player})}};
        return {{"friend_search_code", player.friend_search_code},
                {"self_friend_status_key", int(FriendStatus::Applying)},
                {"to_friend_status_key", int(FriendStatus::Approval)}};
    }

    // Takes the player by value, because the change removes the list's entry while the report is
    // still to come.
    Routine<> Withdraw(Friend player) {
        PlayerDialog::Who who = Variant().WithFigures(player);
        auto about = [&](const char* key) { return Localize(Variant().Key(key), player.nickname); };
        Errand errand{.question = {{.title = "FRIEND_APPLICATE_CANCEL_ASK_TITLE",
                                    .who = who,
                                    .sentence = about("FRIEND_APPLICATE_ABANDON_ASK"),
                                    .yes = "FRIEND_APPLICATE_CANCEL",
                                    .no = "CLOSE"}},
                      .deed = Deed::Withdraw,
                      .action = "friend/cancel",
                      .parameters = WithdrawalOf(player),
                      .change = [&] { RemoveAndUpdate({player}); },
                      .report = {.title = "FRIEND_APPLICATE_CANCEL_TITLE",
                                 .who = who,
                                 .sentence = about("FRIEND_APPLICATE_ABANDON_FINISH")}};
        // The errand's change refers to player in this routine's frame, which stays until
        // RunErrand is through.
        co_await RunErrand(Variant(), errand);
    }

    int _maxFriendCount = 0;
    Ref<Label> _listCount;
};
REGISTER_COMPONENT(FriendApplicateSceneController);

}  // namespace
}  // namespace rosarium::friends
