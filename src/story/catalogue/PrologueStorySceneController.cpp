/*
 * Runs the prologue as one coroutine: Run gets the start data, then plays a ticket, reports it to
 * the server and shows what was read, over and over, until the reader leaves or no ticket follows.
 * _next holds the ticket to read and is replaced after each completion, while _tutorialId is
 * renewed whenever ShowCompleteTicket gets the player's status. The buttons only set _answer, on
 * which that screen waits. The stored TicketProgression links one visit to the next: it decides
 * whether resuming is offered and at which scene a ticket opens.
 */
#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "core/services/GameStartRequest.h"
#include "core/store/TicketProgression.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "story/catalogue/CompleteTicket.h"
#include "story/catalogue/SaveTutorialId.h"
#include "story/catalogue/reading/Bookmark.h"
#include "story/driver/ticket/ResumeSceneService.h"
#include "story/player/PlayStory.h"
#include "ui/Curtain.h"
#include "ui/OpenScene.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

// Tells a new reader how to turn the pages.
class UsageDialogController : public Modal {
  public:
    enum Answer { Skip, Read };
};
REGISTER_COMPONENT(UsageDialogController);

// The first story, ticket after ticket. After each one the reader sees what he has read, and may stop.
class PrologueStorySceneController : public Component {
  public:
    static void Describe(Description& d);

    // Both buttons only leave an answer; the coroutine waiting in ShowCompleteTicket acts on it.
    void GotoNextScene() { _answer = Answer::Next; }
    void SkipPrologue() { _answer = Answer::Skip; }

  protected:
    void Start() override { (void)StartRoutine(Run()); }

  private:
    enum class Answer { None, Next, Skip };

    Routine<> Run();
    Routine<StoryEnd> PlayTicket();
    std::shared_ptr<ICommandProvider> GetCommandProviderFromTicket(NovelContext& context,
                                                                   std::shared_ptr<StoryTicket> ticket);
    Routine<bool> ShowUsage();
    Routine<bool> ShowCompleteTicket();
    Routine<> Fill(Json status);
    bool WillConfirmResume() const;
    Routine<> ConfirmResume();
    Routine<bool> ConfirmSkip();
    Routine<> Skip();

    int _tutorialId = 0;         // as the server counts the tickets that were read
    CompleteTicketResult _next;  // the ticket to read
    Answer _answer = Answer::None;

    Ref<Node> _dialog;
    Ref<Picture> _header;
    Ref<Picture> _content;
    Ref<Label> _prologueCountText;
    Ref<Label> _readEndText;
    Ref<Label> _nextButtonText;
    Ref<Node> _skipButton;
};
REGISTER_COMPONENT(PrologueStorySceneController);

void PrologueStorySceneController::Describe(Description& d) {
    d.Has(MEMBERS(PrologueStorySceneController, _dialog, _header, _content, _prologueCountText, _readEndText,
                  _nextButtonText, _skipButton, GotoNextScene, SkipPrologue));
}

Routine<> PrologueStorySceneController::Run() {
    // The start data may be there already from an earlier request; it is asked for only when it is
    // not.
    if (GameStartRequest::LastResult().IsNull()) co_await GameStartRequest::Request();
    Json start = GameStartRequest::LastResult();
    if (start.IsNull()) co_return OpenScene("TitleScene");
    _tutorialId = start.GetAsInt("tutorial_id", 0);
    _next.NextChapterCode = start.GetAsString("next_chapter_cd");
    _next.NextTicketCode = start.GetAsString("next_ticket_cd");

    // Only somebody who has not even begun the first ticket goes straight into it. With a stored
    // place in that ticket he passes through ShowCompleteTicket, which asks about resuming.
    bool isNewReader = _tutorialId == Const::TutorialStartId && !WillConfirmResume();
    // On false another scene has been opened already, so nothing is left to do but end.
    if (!isNewReader && !co_await ShowCompleteTicket()) co_return;
    // Any end other than Finished leaves the loop and counts as skipping.
    while (co_await PlayTicket() == StoryEnd::Finished) {
        Replies completed = co_await CompleteTicket(_next.NextTicketCode);
        if (!completed) co_return;
        // Only after the server has accepted the completion; if that call fails, the stored place
        // remains.
        TicketProgression::Remove();
        _next = CompleteTicketResult::Create(completed[CompleteTicketAction]);
        if (!co_await ShowCompleteTicket()) co_return;
    }
    // Skip itself asks nothing: the question belongs to ConfirmExit and ShowUsage, which run
    // during the reading.
    co_await Skip();
}

// --- reading ---

Routine<StoryEnd> PrologueStorySceneController::PlayTicket() {
    StoryReading reading{
        .TicketCode = _next.NextTicketCode, .ExitText = "PROLOGUE_SKIP", .LeavesForHome = false};
    reading.GetCommandProvider = [this](auto& context, auto ticket) {
        return GetCommandProviderFromTicket(context, ticket);
    };
    // The same test as for a new reader in Run. It has to come before the reading starts, since
    // the bookmark kept from then on would make it fail. Who declines to resume the first ticket
    // has no stored place any more and sees the usage again.
    if (_tutorialId == Const::TutorialStartId && !WillConfirmResume())
        reading.OnOpened = [this] { return ShowUsage(); };
    reading.ConfirmExit = [this] { return ConfirmSkip(); };
    return PlayStory(GetNode(), std::move(reading));
}

// Where this ticket was left, and from now on every scene is remembered.
std::shared_ptr<ICommandProvider> PrologueStorySceneController::GetCommandProviderFromTicket(
    NovelContext& context, std::shared_ptr<StoryTicket> ticket) {
    // A place stored for another kind of story or another ticket is ignored, and the ticket then
    // starts at its first scene.
    auto lastScene = TicketProgression::Load()
                         .Filter([&](auto& stored) {
                             return stored.Kind == StoryKind::Prologue && stored.TicketCode == ticket->Code;
                         })
                         .Map(&TicketProgression::SceneCode);
    // _tutorialId goes in as the ticket's number in the chapter; WillConfirmResume compares
    // against just that.
    KeepBookmark(*ticket, {StoryKind::Prologue, ticket->ChapterCode, ticket->Code,
                           lastScene.GetOrElse(ticket->FirstSceneCode()), _tutorialId});
    return ResumeSceneService::Resume(context, ticket, lastScene, {});
}

Routine<bool> PrologueStorySceneController::ShowUsage() {
    // True means read on. That is the result for any answer but Skip, and also when the reader
    // picks Skip and then declines the confirmation.
    int answer = co_await Ask<UsageDialogController>();
    if (answer != UsageDialogController::Skip) co_return true;
    bool skips = co_await ConfirmSkip();
    co_return !skips;
}

// --- between two tickets ---

// Shows what was read, and waits. False: the reader has left the prologue.
Routine<bool> PrologueStorySceneController::ShowCompleteTicket() {
    Replies replies = co_await Call(User("user/statusmin"));
    if (!replies) {
        OpenScene("TitleScene");
        co_return false;
    }
    // Fill shows pictures out of this package, so it has to be there first.
    co_await PackageSet{PackageTextureChara}.Need();
    Json status = replies["user/statusmin"];
    // Renewed before anything below uses it: Fill takes picture and count from it, and
    // WillConfirmResume looks for a stored place with this number.
    _tutorialId = status.GetAsInt("tutorial_id", 0);
    // Who left the very first ticket has nothing to look back on.
    bool hasRead = _tutorialId != Const::TutorialStartId;
    _dialog->SetActive(hasRead);
    // The curtain opens only after Fill has waited for both pictures, so the screen does not
    // appear half filled.
    if (hasRead) co_await Fill(status);
    co_await OpenCurtain();
    UIManager::Instance().InputOK();

    // With nothing to look back on, the answer is given in advance; the loop is passed over and
    // the question about resuming follows at once.
    _answer = hasRead ? Answer::None : Answer::Next;
    while (_answer != Answer::Next) {
        // Clears a Skip that was declined in the dialog; otherwise the wait below would end at
        // once and ask again.
        _answer = Answer::None;
        co_await Until([this] { return _answer != Answer::None; });
        if (_answer == Answer::Skip && co_await ConfirmSkip()) {
            co_await Skip();
            co_return false;
        }
    }
    // Has to come before the return to Run, as a refusal drops the stored place that PlayTicket
    // would go on from.
    if (WillConfirmResume()) co_await ConfirmResume();
    // An empty code means that the last ticket has been read. False is returned here too, since
    // the prologue is left.
    if (!_next.NextTicketCode.empty()) co_return true;
    OpenScene("ChangePartnerScene");
    co_return false;
}

Routine<> PrologueStorySceneController::Fill(Json status) {
    // With chara_cd "2" and a _tutorialId of 1003 the pictures are "2/complete_ticket/title.png"
    // and "2/complete_ticket/1003.png".
    std::string folder = status.GetAsString("chara_cd") + "/complete_ticket/";
    _header->Show(PackageTextureChara, folder + "title.png");
    _content->Show(PackageTextureChara, folder + std::to_string(_tutorialId) + ".png");
    co_await _header->Loading();
    co_await _content->Loading();
    // 1000 gives 1 and 1003 gives 4; anything below 1000 is raised to it and gives 1 as well.
    int count = std::max(_tutorialId, 1000) - 999;
    _prologueCountText->SetText(Localize("CHAPTER_NO", count));
    _readEndText->SetText(Localize("COMPLETE_PROLOGUE_STORY", count));
    // After the last ticket there is nothing left to skip, and the other button leads to the
    // choice of a partner.
    bool isLast = _next.NextTicketCode.empty();
    _skipButton->SetActive(!isLast);
    _nextButtonText->SetText(Localize(isLast ? "GO_TO_CHANGE_PARTNER_SCENE" : "PROLOGUE_NEXT"));
}

// Whether the ticket that comes next was begun already.
bool PrologueStorySceneController::WillConfirmResume() const {
    return TicketProgression::Load().Exists([this](auto& stored) {
        return stored.Kind == StoryKind::Prologue && stored.TicketNoInChapter == _tutorialId;
    });
}

Routine<> PrologueStorySceneController::ConfirmResume() {
    int answer = co_await Ask<ConfirmDialog>({.title = "PROLOGUE_RESUME_TITLE",
                                              .message = "PROLOGUE_RESUME_MESSAGE",
                                              .yes = "PROLOGUE_RESUME_YES",
                                              .no = "PROLOGUE_RESUME_NO"});
    // Only an explicit No drops the place; the ticket then starts from its first scene.
    if (answer == ConfirmDialog::No) TicketProgression::Remove();
}

Routine<bool> PrologueStorySceneController::ConfirmSkip() {
    int answer = co_await Ask<ConfirmDialog>({.title = "PROLOGUE_SKIP_TITLE",
                                              .message = "PROLOGUE_SKIP_MESSAGE",
                                              .yes = "PROLOGUE_SKIP",
                                              .no = "PROLOGUE_SKIP_NO"});
    co_return answer == ConfirmDialog::Yes;
}

Routine<> PrologueStorySceneController::Skip() {
    // Input is barred and the curtain closed before the server is asked, so no button can be
    // pressed while the call runs.
    UIManager::Instance().InputNG();
    co_await CloseCurtain();
    Replies saved = co_await SaveTutorialId(Const::TutorialSkipId);
    // When saving fails, the stored place is kept and the title scene opens.
    if (saved) TicketProgression::Remove();
    OpenScene(saved ? "ChangePartnerScene" : "TitleScene");
}

}  // namespace
}  // namespace rosarium
