/*
 * Shows the account's take-over ID and lets the player register a password for it. Build keeps the
 * account from the takeover/reserve reply in _account and, while the panel for the first
 * registration is uncleared, the avatar it gives in _bonus, which OpenedRoutine then advertises in
 * a modal. PasswordRegist checks the two inputs on the device, sends them to takeover/save and
 * leaves the rest to ReportRegistration, which updates the status text and, when panels were
 * cleared, offers the way to them.
 */
#include <regex>

#include "assets/packages/Packages.h"
#include "entry/TakeOver.h"
#include "foundations/LanguageManager.h"
#include "players/PlayerDialog.h"
#include "records/AvatarMst.h"
#include "records/PresentMst.h"
#include "rewards/Thumbnail.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"

namespace rosarium::entry {
namespace {

// The panel that the first registration clears.
namespace TakeOverConfig {
// Strings, because they are compared as text with the codes in the JSON; this one is also sent
// with panelmission/get.
constexpr auto PanelmissionCd = "1";
constexpr auto PanelmissionPanelCd = "4";
}  // namespace TakeOverConfig

// Of a board's master or of her status on it; null when it has no such panel.
Json BonusPanelOf(const Json& board) {
    for (const Json& panel : board["panels"].Elements()) {
        if (panel.GetAsString("panelmission_panel_cd") == TakeOverConfig::PanelmissionPanelCd) return panel;
    }
    return {};
}

// Goes from board to panel to present to avatar: the present_cd in the panel's present_info finds
// a PresentMst, whose item_cd finds the AvatarMst. A board whose present is unknown is passed
// over; once a present is found, its avatar lookup is the result, even when that is empty.
Option<const AvatarMst&> FirstSettingBonus(const Json& boards) {
    for (const Json& board : boards.Elements()) {
        if (board.GetAsString("panelmission_cd") != TakeOverConfig::PanelmissionCd) continue;
        auto present =
            Masters::Find<PresentMst>(BonusPanelOf(board)["present_info"].GetAsString("present_cd"));
        if (present) return Masters::FindBy<&AvatarMst::item_cd>(present->item_cd);
    }
    return {};
}

// As the key of a message; empty when all is well.
std::string_view PasswordProblem(const std::string& password, const std::string& again) {
    // regex_match needs the whole text to fit, so "abcd" and "abcd1234" pass while "abc",
    // "abcd12345" and "ab-cd" do not. This test comes first, so a malformed password is reported
    // as illegal even when the repeat differs too.
    if (!std::regex_match(password, std::regex("[A-Za-z0-9]{4,8}"))) return "TAKEOVER_REGIST_MESSAGE_ILLEGAL";
    return password == again ? "" : "TAKEOVER_REGIST_MESSAGE_UNMATCH";
}

class TakeOverSettingBonusAppealModalControl : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(TakeOverSettingBonusAppealModalControl, _bonusThumbnailImage, _appealMessage));
    }

    using Content = AvatarMst;
    void Fill(const AvatarMst& bonus) {
        _bonusThumbnailImage->Show({RewardKind::Avatar, bonus.avatar_item_cd});
        _appealMessage->SetText(Localize("TAKEOVER_BONUS_APPEAL_PRESENT", bonus.item_name));
    }

  private:
    Ref<Thumbnail> _bonusThumbnailImage;
    Ref<Label> _appealMessage;
};
REGISTER_COMPONENT(TakeOverSettingBonusAppealModalControl);

// Shows the account's take-over ID, and registers the password that goes with it.
class TakeOverSettingControl : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(TakeOverSettingControl, _takeOverIDText, _takeOverStatusText, _inputPassword,
                      _inputPasswordConfirm, _electionAttentionText, CopyIDOpen, PasswordRegist));
    }

  private:
    ScreenPlan Plan() override {
        // The masters named here are those that FirstSettingBonus and NeedsNotice look up during
        // Build.
        return ScreenPlan()
            .Packages(PackageTextureAvatar)
            .Masters<PresentMst, AvatarMst, ElectionPeriod>()
            .Master("panelmission/mst")
            .User("panelmission/get", {{"panelmission_cd", TakeOverConfig::PanelmissionCd}})
            .User(TakeOverAccount::action)
            .Header("TAKEOVER_SETTING_TITLE", Back::To("ConfigHelpScene"))
            .Footer();
    }

    void Build(const Replies& replies) override {
        _account = replies.As<TakeOverAccount>(TakeOverAccount::action);
        _takeOverIDText->SetText(_account.TakeOverID);
        UpdateTakeOverStatusText();
        _electionAttentionText->SetActive(ElectionPeriod::NeedsNotice(replies.Timestamp()));

        // Without a clear_flg the panel counts as uncleared, and the bonus is still advertised.
        bool isEndFirstSetting = BonusPanelOf(replies["panelmission/get"]).GetAsInt("clear_flg", 0) == 1;
        if (auto bonus = FirstSettingBonus(replies["panelmission/mst"]); bonus && !isEndFirstSetting)
            _bonus = *bonus;
    }

    Routine<> OpenedRoutine() override {
        if (_bonus) co_await Ask<TakeOverSettingBonusAppealModalControl>(*_bonus);
    }

    void UpdateTakeOverStatusText() {
        _takeOverStatusText->SetText(
            Localize(_account.TakeOverSetting ? "TAKEOVER_REGIST_MESSAGE" : "TAKEOVER_UNREGIST_MESSAGE"));
    }

    Routine<> CopyIDOpen() { return CopyID(_account.TakeOverID, "TAKEOVER_ID_COPY_MESSAGE"); }

    Routine<> PasswordRegist() {
        std::string password = _inputPassword->Text(), again = _inputPasswordConfirm->Text();
        if (std::string_view problem = PasswordProblem(password, again); !problem.empty())
            co_return co_await Tell(
                {.title = "TAKEOVER_REGIST_TITLE_FAILURE", .sentence = Localize(problem)});

        Replies replies = co_await Send(User(
            "takeover/save",
            {{"take_over_id", _account.TakeOverID}, {"password", password}, {"password_confirm", again}}));
        // Emptied whatever flg the server answered; a problem found on the device leaves the
        // entries in place.
        _inputPassword->SetText("");
        _inputPasswordConfirm->SetText("");
        co_await ReportRegistration(replies["takeover/save"]);
    }

    Routine<> ReportRegistration(Json reply) {
        // Starts out as a failure with the server's message; a flg of 1 replaces title and
        // sentence below.
        PlayerDialog::Content report{.title = "TAKEOVER_REGIST_TITLE_FAILURE",
                                     .sentence = reply.GetAsString("message"),
                                     .no = "CLOSE"};
        if (reply.GetAsInt("flg", 0) == 1) {
            // Set by hand, so the status text changes without another takeover/reserve request.
            _account.TakeOverSetting = true;
            UpdateTakeOverStatusText();
            report.title = "TAKEOVER_REGIST_TITLE_SUCCESS";
            report.sentence = Localize("TAKEOVER_REGIST_MESSAGE_SUCCESS");
        }
        // Tested apart from flg. Only this case gives the dialog a yes text, so agreeing means
        // going to the panels.
        if (!reply["panelmission_panel_clear_list"].IsNull()) {
            report.note = Localize("TAKEOVER_PANEL_CLEARED");
            report.yes = "TAKEOVER_TO_PANELS";
        }
        if (co_await Agrees(report)) OpenScene("PanelmissionScene", ScreenPlace{.tab = 0});
    }

    TakeOverAccount _account;
    // Stays empty when there is nothing to advertise, which is what OpenedRoutine tests.
    Option<AvatarMst> _bonus;
    Ref<Label> _takeOverIDText, _takeOverStatusText;
    Ref<TextField> _inputPassword, _inputPasswordConfirm;
    Ref<Node> _electionAttentionText;
};
REGISTER_COMPONENT(TakeOverSettingControl);

}  // namespace
}  // namespace rosarium::entry
