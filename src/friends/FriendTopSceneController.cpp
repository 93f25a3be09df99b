/*
 * Shows the entry page of the friend screens and its badges, and leads on to five other pages.
 * AddTo asks for different replies in the main game and in the event, and Build must read just
 * those: ShowMainBadges takes the received messages and subscribes to the count of waiting
 * requests, while ShowEventBadges reads both from a single badge reply. The friend list badge is
 * counted the same way for both.
 */
#include <algorithm>

#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "events/state/ActionNames.h"
#include "foundations/LanguageManager.h"
#include "friends/FriendBadgeManager.h"
#include "friends/FriendPage.h"
#include "ui/Badge.h"

namespace rosarium::friends {
namespace {

// The five ways on, with badges for what is new.
class FriendTopSceneController : public FriendPage {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendTopSceneController, _friendListBadge, _friendAgreeBadge, _messageBadge,
                      ChangeFriendListScene, ChangeFriendSearchScene, ChangeFriendApplovalPendingScene,
                      ChangeFriendApplicateScene, ChangeFriendMessageHistoryScene));
    }

  private:
    Page Place() const override { return Page::Top; }
    Back WayBack() const override {
        return Variant().Event() ? Back::To("EventScenarioEventMypageScene") : Back::None();
    }

    void AddTo(ScreenPlan& plan) override {
        if (Variant().Event()) {
            // Asked without a friend_key, unlike in the main game, yet ListOf reads both replies
            // alike.
            Variant().AddTo(plan, "friend/list");
            Variant().AddTo(plan, "user/badge");
        } else {
            Variant().AddListTo(plan, FriendKey::Friends);
            Variant().AddTo(plan, "friendmessage/list", FriendMessage::ListOf(FriendMessage::Key::Received));
            plan.Tutorial(FirstUse::Friend);
        }
    }

    Routine<> Build(const Replies& replies) override {
        FriendBadgeManager seen(Variant());
        // Whether a player is new is judged by FriendBadgeManager, made for the same variant, so
        // the main game and the event are told apart.
        auto isNew = [&](const Friend& player) { return seen.IsNewFriendlist(player); };
        ShowCount(*_friendListBadge, int(std::ranges::count_if(Variant().ListOf(replies), isNew)));
        // This badge bears a fixed text and no number; the two functions below merely decide
        // whether it is seen.
        _messageBadge->SetText(Localize("EXCLAMATION"));
        co_return Variant().Event() ? ShowEventBadges(replies) : ShowMainBadges(replies);
    }

    Routine<> Opened() override {
        if (Variant().Event()) co_await Variant().Event()->ShowGuide(GuideKind::Friend);
    }

    void ShowMainBadges(const Replies& replies) {
        auto received = replies.List<FriendMessage>("friendmessage/list", "message_list");
        _messageBadge->SetVisibility(FriendBadgeManager::ExistNewFriendMessage(received));
        UserBadge& waiting = CoreManager::Instance().UserBadge();
        // Subscribes before the refresh is asked for, so that the count it brings reaches the
        // badge.
        waiting.Friend.Subscribe(*this, [this](int count) { ShowCount(*_friendAgreeBadge, count); });
        waiting.RefreshRequest();
    }

    void ShowEventBadges(const Replies& replies) {
        auto waiting = replies.As<scenario::UserBadge>(ActionNames::EventUserBadge);
        ShowCount(*_friendAgreeBadge, waiting.friendCount);
        _messageBadge->SetVisibility(waiting.hasMessage);
    }

    // A count of 3 shows the badge with 3; a count of 0 is still set as text, but hides the badge.
    static void ShowCount(Badge& badge, int count) {
        badge.SetText(count);
        badge.SetVisibility(count > 0);
    }

    // WayTo merely returns a function, and the second pair of brackets calls it.
    void ChangeFriendListScene() { Variant().WayTo(Page::FriendList)(); }
    void ChangeFriendSearchScene() { Variant().WayTo(Page::Search)(); }
    void ChangeFriendApplovalPendingScene() { Variant().WayTo(Page::ApplovalPending)(); }
    void ChangeFriendApplicateScene() { Variant().WayTo(Page::Applicate)(); }
    void ChangeFriendMessageHistoryScene() { Variant().WayTo(Page::History)(); }

    Ref<Badge> _friendListBadge, _friendAgreeBadge, _messageBadge;
};
REGISTER_COMPONENT(FriendTopSceneController);

}  // namespace
}  // namespace rosarium::friends
