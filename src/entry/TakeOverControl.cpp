/*
 * Moves an account to this device in two requests: takeover/confirm checks the ID and password and
 * names the account, and once the player agrees, takeover/exec carries the move out with the same
 * credentials. The Store callback of the second request clears the former player's data, but only
 * if the reply reports success. After that user/statusmin brings the new player's name and friend
 * search code into UserConfig, from which the screen reads the code again.
 */
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "entry/TakeOver.h"
#include "foundations/LanguageManager.h"
#include "players/PlayerDialog.h"
#include "records/UserStatus.h"
#include "ui/Screen.h"

namespace rosarium::entry {
namespace {

// A reply without flg reads as 0 and so counts as a failure.
bool HasSucceeded(const Json& reply) { return reply.GetAsInt("flg", 0) == 1; }

// From the answer on, the device is the new account's, whatever happens to the screen or the next request.
void HandOverDevice(const Replies& replies) {
    if (HasSucceeded(replies["takeover/exec"])) ForgetFormerPlayer();
}

void RememberNewPlayer(const Replies& replies) {
    UserStatus status(replies);
    UserConfig::PlayerName.Set(status.nickname);
    UserConfig::FriendSearchCode.Set(status.friend_search_code);
}

// Brings an account from another device to this one.
class TakeOverControl : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(TakeOverControl, _friendSearchCodeText, _inputTakeOverID, _inputPassword,
                      _electionAttentionText, TakeOverConfirm));
    }

  private:
    ScreenPlan Plan() override {
        // NeedsNotice, called in Build, reads the ElectionPeriod masters, so they have to be
        // requested here.
        return ScreenPlan()
            .User("user/statusmin")
            .Masters<ElectionPeriod>()
            .Header("TAKEOVER_TITLE", Back::Through(), false);
    }

    void Build(const Replies& replies) override {
        _friendSearchCodeText->SetText(UserConfig::FriendSearchCode.Get());
        _electionAttentionText->SetActive(ElectionPeriod::NeedsNotice(replies.Timestamp()));
    }

    Routine<> TakeOverConfirm() {
        if (_inputTakeOverID->Text().empty() || _inputPassword->Text().empty())
            co_return co_await AskToRetry(Localize("TAKEOVER_CONFIRM_MESSAGE_ILLEGAL"));

        // Copied before the fields are emptied below, since takeover/exec needs the same ID and
        // password again.
        JsonValue::Object credentials{{"take_over_id", _inputTakeOverID->Text()},
                                      {"password", _inputPassword->Text()}};
        Json account = (co_await Send(User("takeover/confirm", credentials)))["takeover/confirm"];
        _inputTakeOverID->SetText("");
        _inputPassword->SetText("");
        // The fields are already empty here, so a retry means typing both again.
        if (!HasSucceeded(account)) co_return co_await AskToRetry(account.GetAsString("message"));

        bool isSure = co_await Agrees(
            {.title = "TAKEOVER_TITLE",
             .sentence = Localize("TAKEOVER_CONFIRM_NICKNAME", account.GetAsString("nickname")),
             .caution = Localize("TAKEOVER_WARNING"),
             .yes = "TAKEOVER_BUTTON"});
        if (isSure) co_await TakeOverExec(credentials);
    }

    // Takes the credentials by value, so they stay with the routine while it waits for the answer.
    Routine<> TakeOverExec(JsonValue::Object credentials) {
        Json result =
            (co_await Send(User("takeover/exec", credentials), Store{HandOverDevice}))["takeover/exec"];
        if (!HasSucceeded(result))
            co_return co_await Tell(
                {.title = "TAKEOVER_TITLE_FAILURE", .sentence = result.GetAsString("message")});

        StartRoutine(UIManager::Instance().ReloadFrameTexture());
        // ForgetFormerPlayer has run by now, so the name and code stored here are not cleared with
        // the old data; the label below then reads the fresh code.
        co_await Send(User("user/statusmin"), Store{RememberNewPlayer});
        _friendSearchCodeText->SetText(UserConfig::FriendSearchCode.Get());
        co_await Tell(
            {.title = "TAKEOVER_TITLE_COMPLETE", .sentence = Localize("TAKEOVER_COMPLETE_MESSAGE")});
    }

    static Routine<> AskToRetry(const std::string& why) {
        return Tell({.title = "TAKEOVER_TITLE_FAILURE",
                     .sentence = why + "\n" + Localize("TAKEOVER_CONFIRM_MESSAGE_RETRY")});
    }

    Ref<Label> _friendSearchCodeText;
    Ref<TextField> _inputTakeOverID, _inputPassword;
    Ref<Node> _electionAttentionText;
};
REGISTER_COMPONENT(TakeOverControl);

}  // namespace
}  // namespace rosarium::entry
