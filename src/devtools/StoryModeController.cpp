/*
 * Takes a typed ticket code and an optional scene number, plays that story, and meanwhile shows
 * the code of the running scene and the latest logged error. StoryModeController checks the code
 * with the server, loads the voice packages, closes the curtain and only then makes a
 * StoryPlayerController, whose play it awaits. That second component runs the story as a routine
 * and keeps its handle, so that a button can stop it. Once the play is over, the first one
 * destroys the player, silences the sound, opens the curtain and gives input back.
 */
#include <charconv>
#include <mutex>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/net/Statuses.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/input/TextField.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "story/driver/ticket/ResumeSceneService.h"
#include "story/player/PlayStory.h"
#include "ui/Curtain.h"
#include "ui/Send.h"

namespace rosarium::devtools {
namespace {

// A file that the server does not have is told by its name alone.
std::string ErrorLineOf(std::string_view error) {
    // 403 counts as missing just like 404; any other error keeps its full text.
    bool isMissingFile =
        error.starts_with("DirectoryBinder Error: 403") || error.starts_with("DirectoryBinder Error: 404");
    if (!isMissingFile) return std::string(error);
    // An error that ends in "/voice/a.bin" leaves "a.bin". Without a slash, rfind gives npos and
    // npos + 1 wraps to 0, so the whole error stands in for the name.
    return fmt::format("{} は、存在しません。", error.substr(error.rfind('/') + 1));
}

// The newest error of the log, whichever thread has written it.
class LastError {
  public:
    std::string Text() {
        // The text is copied out under the lock, so the caller holds no reference to a string that
        // another thread may be replacing.
        std::scoped_lock lock(_lock);
        return _text;
    }

  private:
    std::mutex _lock;
    std::string _text;
    // Declared after the mutex and the text that its callback uses: members are built in this
    // order and destroyed in reverse, so both outlive the listener.
    LogListener _listener{[this](LogLevel level, std::string_view, std::string_view text) {
        std::scoped_lock lock(_lock);
        if (level == LogLevel::Error) _text = ErrorLineOf(text);
    }};
};

// Plays a ticket, and says which scene that is and what went wrong last.
class StoryPlayerController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(StoryPlayerController, _storyPlace, _logString, _sceneCode, FinishStoryButton));
    }

    // Ends however the play does.
    RoutineHandle Play(std::string ticketCode, std::string playerName, Option<std::string> sceneCode) {
        StoryReading reading{.TicketCode = std::move(ticketCode), .LeavesForHome = false};
        // The name is captured by value, since the callback can run after Play has returned.
        reading.GetPlayerName = [playerName] { return playerName; };
        reading.AbortByError = [] {};
        // The scene hook is set before Resume is called, so a scene that starts during it shows
        // its code too.
        reading.GetCommandProvider = [this, sceneCode](NovelContext& context, auto ticket) {
            ticket->OnSceneStart = [this](const StoryScene& scene) { _sceneCode->SetText(scene.Code); };
            return ResumeSceneService::Resume(context, ticket, sceneCode, {});
        };
        // The same handle goes to the caller, who awaits it, and to FinishStoryButton, which stops
        // it.
        return _playing = StartRoutine(Read(std::move(reading)));
    }

  private:
    void Created() override { _lastError = std::make_unique<LastError>(); }
    // The label is set from here and not from the log listener, which may run on whichever thread
    // writes the error.
    void Update() override { _logString->SetText(_lastError->Text()); }

    // The reading is taken by value, so the coroutine owns it and its callbacks for as long as the
    // story runs.
    Routine<> Read(StoryReading reading) { co_await PlayStory(*_storyPlace, std::move(reading)); }
    void FinishStoryButton() { _playing.Stop(); }

    Ref<Node> _storyPlace;
    Ref<Label> _logString;
    Ref<Label> _sceneCode;
    RoutineHandle _playing;
    Fresh<std::unique_ptr<LastError>> _lastError;
};
REGISTER_COMPONENT(StoryPlayerController);

// Asks for a ticket's code, and for the scene to begin at.
class StoryModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(StoryModeController, _inputField, _sceneNumber, _noSuchTicket, OnPlayStoryButton));
    }

  private:
    void Enabled() override { _inputField->SetText(""); }

    Routine<> OnPlayStoryButton() {
        // Asked here first: the story itself would answer a wrong code with the way to the title.
        Replies ticket = co_await Send(Master("story/ticket", {{"ticket_cd", _inputField->Text()}}),
                                       Expect(Statuses::StoryTicketMstDataError));
        // Set on each try, so a valid code also hides the note that an earlier wrong one left
        // behind.
        _noSuchTicket->SetActive(!ticket);
        // Leaves before input is blocked and the curtain is closed, so there is nothing to undo.
        if (!ticket) co_return LOG_ERROR("there is no ticket '{}'", _inputField->Text());

        // Paired with InputOK at the end; a new early return between the two would have to restore
        // input and the curtain itself.
        UIManager::Instance().InputNG();
        co_await PackageSet{PackageVoiceAvatar, PackageVoiceCommon, PackageVoiceGacha, PackageVoiceMinigame,
                            PackageVoiceMypage, PackageVoiceStory,  PackageVoiceEvent}
            .Need();
        co_await CloseCurtain();

        auto& player = GetGame().Keep<Layouts>().Make<StoryPlayerController>("StoryPlayerController",
                                                                             *GetNode().Parent());
        std::string name = UserConfig::PlayerName.Get();
        // Without a stored player name a fixed one is used, so the story never gets an empty name
        // from here.
        co_await player.Play(_inputField->Text(), name.empty() ? "デバッグさん" : name, StartScene());
        player.GetNode().Destroy();

        // A play that was stopped halfway may leave sounds running, so the channels are stopped
        // before the curtain opens.
        for (auto channel : {SoundChannelKind::Bgm, SoundChannelKind::Se, SoundChannelKind::Voice})
            CoreManager::Instance().Sound().Stop(channel);
        co_await OpenCurtain();
        UIManager::Instance().InputOK();
    }

    Option<std::string> StartScene() const {
        const std::string& typed = _sceneNumber->Text();
        int32_t number = 0;
        // The whole text has to be a number: "", "7a" and a value beyond int32_t give no scene
        // code.
        auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), number);
        if (error != std::errc() || end != typed.data() + typed.size()) return {};
        // Ticket "abc" with "7" becomes "abc_007"; a longer number such as 1234 keeps all its
        // digits.
        return fmt::format("{}_{:03}", _inputField->Text(), number);
    }

    Ref<TextField> _inputField;
    Ref<TextField> _sceneNumber;
    Ref<Node> _noSuchTicket;
};
REGISTER_COMPONENT(StoryModeController);

}  // namespace
}  // namespace rosarium::devtools
