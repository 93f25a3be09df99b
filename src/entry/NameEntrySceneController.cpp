/*
 * Takes the new player's name through three gates: a check on the device, the server's answer, and
 * her own confirmation. Only then does StartGame keep the name on the device and exchange the
 * entry form for the start popup, from which the prologue is opened. A refusal at either of the
 * first two gates shows its message and leaves her at the field.
 */
#include "core/net/Statuses.h"
#include "core/store/UserConfig.h"
#include "engine/input/TextField.h"
#include "foundations/LanguageManager.h"
#include "players/TypedText.h"
#include "ui/Screen.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

// A new player says by what name the story shall call her.
class NameEntrySceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(NameEntrySceneController, _nameEntry, _nameField, _letterSpecObject, _errorMessageView,
                      _submitButton, _startPopup, _startMessage, OnValuChanged, SubmitName,
                      StartPrologueStory));
    }

  private:
    ScreenPlan Plan() override { return {}; }  // nothing to ask, and no bars

    // What was wrong with the name before says nothing of this one.
    void OnValuChanged() {
        // An empty field can't be submitted.
        _submitButton->SetInteractable(!_nameField->Text().empty());
        _errorMessageView->SetText("");
    }

    Routine<> SubmitName() {
        using namespace Statuses;
        // One copy serves the check, the request, the question and StartGame, so all of them speak
        // of the same name even if the field changes during a wait.
        std::string name = _nameField->Text();
        if (auto problem = NicknameProblem(name); !problem.empty()) co_return Refuse(problem);

        // The statuses in Expect are those this screen answers itself, by showing the refusal's
        // message under the field.
        Replies replies =
            co_await Send(User("user/savename", {{"name", name}}),
                          Expect(TextContainsEmailAddr, TextContainsPhoneNumber, TextContainsEmoji,
                                 TextContainsNgWord, TextNotInput, TextLengthIsOutOfRange));
        if (!replies) co_return SetErrorText(replies.Refusal().Message());

        // The server has accepted the name before this question is asked. Any answer but Yes
        // leaves the form open, and the next submit goes through the check and the request again.
        int answer = co_await Ask<ConfirmDialog>({.title = "NAME_ENTRY_CONFIRM_TITLE",
                                                  .message = Localize("NAME_ENTRY_CONFIRM", name),
                                                  .yes = "NAME_ENTRY_CONFIRM_YES",
                                                  .no = "NAME_ENTRY_CONFIRM_NO"});
        if (answer == ConfirmDialog::Yes) StartGame(name);
    }

    void Refuse(std::string_view problem) {
        // Only a name with emoji is wiped; after other problems the text stays, so that she can
        // correct it.
        if (problem == nicknameHasEmoji) _nameField->SetText("");
        // Has to run before SetErrorText, since it empties the message. It also sets the button to
        // match a field that was just cleared.
        OnValuChanged();
        SetErrorText(Localize(problem));
    }

    void SetErrorText(const std::string& message) {
        // The message takes over from the letter rules. Typing again clears the message but
        // doesn't bring the rules back.
        _letterSpecObject->SetActive(false);
        _errorMessageView->SetText(message);
    }

    void StartGame(const std::string& name) {
        UserConfig::PlayerName.Set(name);
        _nameEntry->SetActive(false);
        _startMessage->SetText(Localize("NAME_ENTRY_COMPLETE_MSG", name));
        _startPopup->SetActive(true);
        Tween(*_startPopup).Fade(1, 0.4f).Play();
    }

    void StartPrologueStory() { OpenScene("PrologueStoryScene"); }

    Ref<Node> _nameEntry;
    Ref<TextField> _nameField;
    Ref<Node> _letterSpecObject;
    Ref<Label> _errorMessageView;
    Ref<Button> _submitButton;
    Ref<Node> _startPopup;
    Ref<Label> _startMessage;
};
REGISTER_COMPONENT(NameEntrySceneController);

}  // namespace
}  // namespace rosarium
