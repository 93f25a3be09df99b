#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "core/net/Statuses.h"
#include "core/store/UserConfig.h"
#include "engine/input/TextField.h"
#include "engine/scene/Description.h"
#include "engine/text/Utf8.h"
#include "foundations/LanguageManager.h"
#include "ui/OpenScene.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

constexpr int mostUnits = 6;  // of UTF-16, as the server counts
constexpr std::u32string_view blanks =
    U" \t\u00A0\u1680\u2000\u2001\u2002\u2003\u2004\u2005\u2006\u2007\u2008\u2009\u200A\u2028\u2029\u202F\u205F"
    U"\u3000";

// What is wrong with a name, as a text key; empty when nothing is.
const char* NameProblem(std::string_view name) {
    int units = 0;
    bool blank = true;
    for (std::string_view rest = name; !rest.empty(); ++units) {
        char32_t character = TakeCharacter(rest);
        if (character > 0xFFFF) return "NICKNAME_CAUTION1";
        blank = blank && blanks.find(character) != blanks.npos;
    }
    return blank || units > mostUnits ? "NICKNAME_CAUTION2" : "";
}

}  // namespace

// A new player says by what name the story shall call her.
class NameEntrySceneController : public Component {
  public:
    static void Describe(Description& d) {
        using This = NameEntrySceneController;
        d.Part("_nameEntry", &This::_nameEntry)
            .Part("_nameText", &This::_nameText)
            .Part("_letterSpecObject", &This::_letterSpecObject)
            .Part("_errorMessageView", &This::_errorMessageView)
            .Part("_submitButton", &This::_submitButton)
            .Part("_startPopup", &This::_startPopup)
            .Part("_startMessage", &This::_startMessage)
            .Method("OnValuChanged", &This::OnValuChanged)
            .Method("SubmitName", &This::SubmitName)
            .Method("StartPrologueStory", &This::StartPrologueStory);
    }

    void OnValuChanged() { _submitButton->SetInteractable(!Name().empty()); }
    void SubmitName() { (void)StartRoutine(Submit()); }
    void StartPrologueStory() {
        UIManager::Instance().InputNG();
        OpenScene("PrologueStoryScene");
    }

  protected:
    void Start() override { (void)StartRoutine(Open()); }

  private:
    const std::string& Name() const { return _nameEntry->GetBelow<TextField>()->Text(); }

    Routine<> Open() {
        co_await UIManager::Instance().DeleteHeaderFooter();
        UIManager::Instance().FadeIn([] { UIManager::Instance().InputOK(); });
    }

    void SetErrorText(const std::string& message) {
        _letterSpecObject->SetActive(false);
        _errorMessageView->SetText(message);
    }

    Routine<> Submit() {
        std::string name = Name();
        if (const char* problem = NameProblem(name); *problem) {
            SetErrorText(Localize(problem));
            co_return;
        }
        UIManager::Instance().InputNG();
        StatusHandlers handlers;
        for (const char* status : {Statuses::TextContainsEmailAddr, Statuses::TextContainsPhoneNumber,
                                   Statuses::TextContainsEmoji, Statuses::TextContainsNgWord, Statuses::TextNotInput,
                                   Statuses::TextLengthIsOutOfRange}) {
            handlers[status] = [](auto&) {};  // told below
        }
        Replies replies = co_await Call(User("user/savename", {{"name", name}}), OnStatus(handlers));
        if (!replies && !handlers.contains(replies.Refusal().Status())) {
            AppSceneManager::Instance().LoadScene("TitleScene", false);
            co_return;
        }
        UIManager::Instance().InputOK();
        if (!replies) {
            SetErrorText(replies.Refusal().Message());
            co_return;
        }
        int answer = co_await Ask<ConfirmDialog>({.title = "NAME_ENTRY_CONFIRM_TITLE",
                                                  .message = Localize("NAME_ENTRY_CONFIRM", name),
                                                  .yes = "NAME_ENTRY_CONFIRM_YES",
                                                  .no = "NAME_ENTRY_CONFIRM_NO"});
        if (answer == ConfirmDialog::Yes) Greet(name);
    }

    void Greet(const std::string& name) {
        UserConfig::PlayerName.Set(name);
        _nameEntry->SetActive(false);
        _startMessage->SetText(Localize("NAME_ENTRY_COMPLETE_MSG", name));
        _startPopup->SetActive(true);
        Tween(*_startPopup).Fade(1, 0.4f).Play();
    }

    Ref<Node> _nameEntry;
    Ref<Label> _nameText;
    Ref<Node> _letterSpecObject;
    Ref<Label> _errorMessageView;
    Ref<Button> _submitButton;
    Ref<Node> _startPopup;
    Ref<Label> _startMessage;
};
REGISTER_COMPONENT(NameEntrySceneController);

}  // namespace rosarium
