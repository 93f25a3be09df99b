/*
 * Shows the blocked players and lets her release them one at a time. The reply to the request from
 * AddTo fills the list in Build, RowOf gives each row its release button, and that button starts
 * Unblock, whose errand carries the question, the request, the report and the removal of the row.
 */
#include "foundations/LanguageManager.h"
#include "friends/Errand.h"
#include "friends/ShrinkingListPage.h"

namespace rosarium::friends {
namespace {

// Those whom she has blocked. Only the main game has this page.
class FriendBlacklistSceneController : public ShrinkingListPage {
    Page Place() const override { return Page::Blacklist; }
    void AddTo(ScreenPlan& plan) override { plan.User("blacklist/list"); }

    Routine<> Build(const Replies& replies) override {
        co_return LoadData(replies.List<Friend>("blacklist/list", "black_list"));
    }

    FriendRow RowOf(const Friend& player) override {
        FriendRow row = FriendRow::Of(player, Variant());
        // The lambda holds its own copy of the player, so it does not depend on the reference that
        // RowOf was given.
        row.secondary = {"BLACKLIST_RELEASE", [=, this] { return Unblock(player); }};
        return row;
    }

    Routine<> Unblock(Friend player) {
        PlayerDialog::Who who = Variant().WithFigures(player);
        // The change lambda refers to this routine's own player, which holds because the errand is
        // awaited below, before the routine ends.
        Errand errand{.question = {{.title = "BLACKLIST_RELEASE",
                                    .who = who,
                                    .sentence = Localize("BLACKLIST_ANNOUNCE1", player.nickname),
                                    .note = Localize("BLACKLIST_ANNOUNCE", player.nickname),
                                    .yes = "FRIEND_RELEASE_YES"}},
                      .deed = Deed::Unblock,
                      .action = "blacklist/delete",
                      .parameters = {{"friend_list", FriendListOf({player})}},
                      .change = [&] { RemoveAndUpdate({player}); },
                      .report = {.title = "BLACKLIST_FINISH_TITLE",
                                 .who = who,
                                 .sentence = Localize("BLACKLIST_ANNOUNCE2", player.nickname)}};
        co_await RunErrand(Variant(), errand);
    }
};
REGISTER_COMPONENT(FriendBlacklistSceneController);

}  // namespace
}  // namespace rosarium::friends
