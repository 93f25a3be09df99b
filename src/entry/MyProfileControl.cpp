/*
 * Shows the player's own profile and lets her change it. Plan gathers the requests that the avatar
 * room, the cards, the rank and the take-over account need; BuildRoutine fills the screen from
 * their replies. The status is kept in _status, and the edits write what was saved back into it
 * and draw the profile texts again, without another request to load them.
 */
#include <charconv>
#include <cmath>

#include "avatar/rig/AvatarApiLoadService.h"
#include "entry/ProfileEdits.h"
#include "entry/TakeOver.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "players/Friend.h"
#include "players/PlayerDialog.h"
#include "players/ProfilePage.h"
#include "players/Routes.h"
#include "records/UserStatus.h"

namespace rosarium::entry {
namespace {

// Drops the time of day, so that two moments on the same local day give the same value.
int64_t LocalMidnight(int64_t time) {
    DateTime local = UnixTime::FromUnixTime(time);
    return UnixTime::FromDateTime({local.year, local.month, local.day});
}

// The day on which she began is the first. Empty when the server's text is no time.
std::string TodayDayCount(const std::string& createdAt) {
    // A double, so that the division below keeps its fraction. A day of 23 hours gives 82800 /
    // 86400 = 0.96, which rounds to 1; whole numbers would give 0.
    constexpr double secondsADay = 24 * 60 * 60;
    uint32_t began = 0;
    auto [end, error] = std::from_chars(createdAt.data(), createdAt.data() + createdAt.size(), began);
    // The whole text must be one number that fits into 32 bits: an empty text, "12a" or too large
    // a value ends here.
    if (error != std::errc() || end != createdAt.data() + createdAt.size()) return "";
    // Rounded, because of days that have 23 or 25 hours.
    auto days = std::llround(double(LocalMidnight(UnixTime::Now()) - LocalMidnight(began)) / secondsADay);
    // Calendar days count, not spans of 24 hours: begun yesterday at 23:00 and seen today at
    // 01:00, the difference is 1 and the text says day 2.
    return Localize("MYPROFILE_DAY_COUNT", days + 1);
}

// The player in her own room, with all that she can say about herself.
class MyProfileControl : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(MyProfileControl, _page, _rank, _playerNameText, _selfIntroText, _birthdayText,
                      _birthdayButton, _idCopyText, _takeOverButton, _takeOverWindow, _takeOverText));
        d.Has(MEMBERS(MyProfileControl, _magicStoneText, _moneyStatusText, _charmStatusText,
                      _friendshipStatusText, _totaldaysText, _friendCountText));
        d.Has(MEMBERS(MyProfileControl, NicknameTop, SelfIntroductionTop, BirthDayTop, CopyIDOpen,
                      OpenTakeOverSetting, OpenFriendHistory));
    }

  private:
    ScreenPlan Plan() override {
        // Whoever opens the screen decides by this action whether there is a way back; without one
        // the header gets no back button.
        auto& back = Given(MyProfileRoute).BackButtonPressAction;
        // The avatar's requests come first and the others are added to them, because BuildRoutine
        // reads the room and the rest from the same replies.
        ScreenPlan plan = AvatarApiLoadService::Plan();
        ProfilePage::AddTo(plan);
        return plan.User("friend/status", {{"user_status_type", 0}})
            .User("deck/get")
            .User(TakeOverAccount::action)
            .Header("MYPROFILE_TITLE", back ? Back::Do(back) : Back::None())
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // Must come before ShowProfile and ShowStatus, which read only _status.
        _status = UserStatus(replies);
        ShowProfile();
        ShowStatus();
        ShowTakeOver(replies.As<TakeOverAccount>(TakeOverAccount::action));
        _rank->Show(replies.As<Friend>("friend/status").GetHighestRank());
        Json deck = replies["deck/get"];
        _page->ShowCards(deck.GetAsString("partner_card_cd"), deck.GetAsString("sub_partner_card_cd"));
        // The room comes last, so that the texts, the rank and the cards are already set while it
        // is awaited.
        co_await _page->ShowRoom(AvatarDataManager(replies));
    }

    void ShowProfile() {
        bool hasBirthday = !_status.birthday.empty();
        _playerNameText->SetText(_status.nickname);
        _selfIntroText->SetText(_status.introduction);
        _birthdayText->SetText(hasBirthday ? ToBirthdayLocale(_status.birthday)
                                           : Localize("DEFAULT_BIRTHDAY_LABEL"));
        // A birthday can be entered only while there is none. Once Change has stored one, this
        // hides the button.
        _birthdayButton->SetActive(!hasBirthday);
        _idCopyText->SetText(_status.friend_search_code);
    }

    void ShowStatus() {
        _magicStoneText->SetText(Localize("NUM_MAGICKSTONE_WITH_UNIT", _status.point));
        _moneyStatusText->SetText(Localize("NUM_GOLD_WITH_UNIT", _status.gold));
        _charmStatusText->SetText(WithCommas(_status.avatar_point));
        _friendshipStatusText->SetText(WithCommas(_status.minigame_point));
        _totaldaysText->SetText(TodayDayCount(_status.created_at));
        _friendCountText->SetText(std::to_string(_status.friend_count) + Localize("MYPROFILE_FRIEND_MAX"));
    }

    void ShowTakeOver(const TakeOverAccount& account) {
        // Button and window exclude each other: the button leads to the setting, the window shows
        // the ID once it has been made.
        _takeOverButton->SetActive(!account.TakeOverSetting);
        _takeOverWindow->SetActive(account.TakeOverSetting);
        _takeOverText->SetText(account.TakeOverID);
    }

    Routine<> NicknameTop() { return Change(_status.nickname, EditNickname(_status.nickname)); }
    Routine<> SelfIntroductionTop() {
        return Change(_status.introduction, EditSelfIntroduction(_status.introduction));
    }
    Routine<> BirthDayTop() { return Change(_status.birthday, EditBirthday()); }

    // The field is a reference held across the wait for the dialog, so it has to be a member of
    // _status and never a local of the caller. If the player gives up, the field stays as it was
    // and ShowProfile merely draws the same values again.
    Routine<> Change(std::string& field, Routine<Option<std::string>> edit) {
        if (Option<std::string> saved = co_await std::move(edit)) field = *saved;
        ShowProfile();
    }

    Routine<> CopyIDOpen() { return CopyID(_status.friend_search_code); }
    void OpenTakeOverSetting() { OpenScene("TakeOverSettingScene"); }
    void OpenFriendHistory() { OpenScene("FriendHistoryScene"); }

    UserStatus _status;
    Ref<ProfilePage> _page;
    Ref<RankBadge> _rank;
    Ref<Label> _playerNameText, _selfIntroText, _birthdayText, _idCopyText, _takeOverText;
    Ref<Label> _magicStoneText, _moneyStatusText, _charmStatusText, _friendshipStatusText;
    Ref<Label> _totaldaysText, _friendCountText;
    Ref<Node> _birthdayButton, _takeOverButton, _takeOverWindow;
};
REGISTER_COMPONENT(MyProfileControl);

}  // namespace
}  // namespace rosarium::entry
