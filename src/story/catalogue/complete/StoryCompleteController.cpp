/*
 * Runs the screen that follows a finished ticket: it shows what the ticket brought, page by page,
 * and then sends the reader on. Plan works out from the result what to load and which first-use
 * hint is due, Build fills the dialog and the progress block, and OpenedRoutine presents them.
 * OnClickNext turns the pages and, after the last, leaves for my page, the chapter list or the
 * next ticket. The news has to be in the dialog before the gauge and the button are set up, since
 * both ask it what it holds.
 */
#include <fmt/format.h>

#include <charconv>

#include "core/services/AppShareSheet.h"
#include "foundations/LanguageManager.h"
#include "story/catalogue/complete/CollectEventInfoView.h"
#include "story/catalogue/complete/CompleteScreen.h"
#include "story/catalogue/complete/TicketNews.h"
#include "story/catalogue/reading/ReadingFlow.h"
#include "story/catalogue/views/ProgressionGauge.h"
#include "story/catalogue/views/StoryChapterNumberView.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium {
namespace {

// The first gap is padded to two digits and the second takes the route's letter, so number 7 on
// route A gives "to0726afin.jpg".
constexpr auto SHARE_IMAGE_PATH = "to{:02}26{}fin.jpg";

// The whole code has to be a number: "007" gives 7, while "7x" or an empty code falls back to 1.
// Reading *end is valid even at the end of the string, where it is the terminating zero. A route
// that is not A takes the letter b.
std::string ShareImagePathOf(const std::string& charaCode, std::string_view route) {
    int number = 0;
    auto [end, error] = std::from_chars(charaCode.data(), charaCode.data() + charaCode.size(), number);
    if (error != std::errc() || *end) number = 1;
    return fmt::format(SHARE_IMAGE_PATH, number, RouteType::IsRouteA(route) ? "a" : "b");
}

// Both texts get the same two arguments, the character's name and the ending's name, so the keys
// can be exchanged without touching the call.
std::string ShareTextOf(const std::string& charaCode, std::string_view route) {
    bool isCommon = CharaMstExtension::GetOriginalCharaCd(charaCode) == CharaMst::COMMON_CHARA_CD ||
                    CharaMstExtension::IsCharaSeason2(charaCode);
    return Localize(isCommon ? "SNS_SHARING_NORMAL_STORY_END_COMMON" : "SNS_SHARING_NORMAL_STORY_END",
                    Masters::Row<CharaMst>(charaCode).chara_name, Localize(GetEndingName(route)));
}

// After a ticket of the route: what it has brought, page by page, and then the way on.
class StoryCompleteController : public CompleteScreen {
  public:
    static void Describe(Description& d) {
        CompleteScreen::Describe(d);
        d.Has(MEMBERS(StoryCompleteController, _progress, _chapterNumberView, _gauge, _readMessage,
                      _shareButton, _capture, _collectEventInfoView, Share));
    }

  private:
    const TicketCompleteParam& Read() { return Given<TicketCompleteParam>(); }
    const CompleteTicketResult& Result() { return Read().Result; }
    ReadingModes& Controller() const { return ReadingModes::Around(*this); }

    // --- starting ---

    ScreenPlan Plan() override {
        ScreenPlan plan = CompleteScreen::Plan()
                              .Masters(TicketNews::MastersFor(Result()))
                              .Packages(TicketNews::PackagesFor(Result()))
                              .Also([this] { return _collectEventInfoView->Setup(); });
        // Chosen once and kept, so that the hint prepared here is the same one that OpenedRoutine
        // shows. The step below copies the type and does not depend on the member.
        _tutorial = DueTutorial();
        if (_tutorial) plan.Also([type = *_tutorial] { return PrepareFirstUse(type); });
        return plan;
    }

    void Build(const Replies& replies) override {
        const TicketCompleteParam& read = Read();
        SetupHeader(replies, read.CharaCode, read.ChapterVoiceCharaCode,
                    Localize("CHAPTER_NO", read.Result.ChapterOrderNo));
        // This TicketNews lives only for the one statement. The callback outlives it in the
        // dialog's page, which is why it captures the controller and nothing of the news.
        TicketNews(*_dialog, _sceneContext, read).Tell(Controller().lovePointMax, [this] {
            RunAlone(OpenPov());
        });
        SetGaugeParameter(read.Route, read.Result);
        _shareButton->SetActive(read.Result.IsStoryEnded());
        SetupButton();
    }

    void SetGaugeParameter(const std::string& route, const CompleteTicketResult& result) {
        constexpr float aboveTheButton = 300;
        _chapterNumberView->Init(route, result.ChapterOrderNo);
        _readMessage->SetText(Localize("READ_COMPLETE_MESSAGE", result.ChapterOrderNo, result.TicketOrderNo));
        _gauge->SetProgression(result.TicketOrderNo, result.LastTicketOrderNo);
        // With no pages in the dialog the progress block is placed at 300 instead of where the
        // layout has it. The answer is right only after the news has been told.
        if (!_dialog->HasAnyInformation()) _progress->SetAnchoredPosition({0, aboveTheButton});
    }

    void SetupButton() { SetButtonTitle(GetButtonTitleStringKey()); }

    // Remaining pages come first, then the end of the story, then the end of the chapter.
    // OnClickNext tests in the same order, and the two must stay alike or the button would
    // announce another place than it opens.
    const char* GetButtonTitleStringKey() {
        if (_dialog->HasMore()) return "GO_TO_NEXT";
        if (Result().IsStoryEnded()) return "GOTO_MYPAGE";
        return Result().IsChapterEnd() ? "GO_TO_STORY_LIST" : "GO_TO_NEXT_SCENE";
    }

    // The event info is not waited for, but the hint and the bonus modal are, one after the other.
    // The pages are presented last, so they do not start under either of them.
    Routine<> OpenedRoutine() override {
        _collectEventInfoView->ShowModeless();
        if (_tutorial) co_await ShowFirstUse(*_tutorial);
        co_await ShowCommonBonusGetModal(Result().CountCompleteBonuses);
        _dialog->Present();
    }

    // One for each visit.
    Option<FirstUse> DueTutorial() {
        // A visit has one hint at most. A chapter end whose hint has been seen falls through to
        // the love points, where a gain on either side is enough.
        if (Result().IsChapterEnd() && !HasSeenFirstUse(FirstUse::CompleteTicketChapter))
            return FirstUse::CompleteTicketChapter;
        if (Result().LovePoint.GainA > 0 || Result().LovePoint.GainB > 0)
            return FirstUse::CompleteTicketParameter;
        return {};
    }

    // --- going on ---

    void OnClickNext() override {
        // The title is renewed before the early return, because turning to the last page already
        // changes what the button has to say.
        bool stays = _dialog->Next();
        SetupButton();
        if (stays) return;
        if (Result().IsStoryEnded()) return OpenScene("MyPageScene");
        if (Result().IsChapterEnd()) return Controller().ChangeMode(StorySceneId::ChapterSelect);
        RunAlone(OpenDialog());
    }

    // Ends without leaving the screen when the list cannot be had, no chapter is current or the
    // next ticket is refused; the refusal is silent.
    Routine<> OpenDialog() {
        auto chapter = co_await FetchChapter([](const UserChapterStatus& each) { return each.IsCurrent; });
        if (!chapter) co_return;
        auto allowed = co_await ReadingFlow::NextTicket(_story, *chapter, ReadingFlow::Refusal::Silent);
        if (!allowed) co_return;
        // She has not begun this ticket: an answer that the server still names belongs to the one before.
        AllowedReading reading = *allowed;
        reading.Data.SelectionId = Option<int>();
        Controller().Read(reading);
    }

    // Looks for the chapter of this result by its number, not for the current one, since finishing
    // the ticket may have made the next chapter current.
    Routine<> OpenPov() {
        auto chapter =
            co_await FetchChapter([number = Result().ChapterOrderNo](const UserChapterStatus& each) {
                return each.Number() == number;
            });
        if (chapter) Controller().Read(co_await ReadingFlow::PointOfView(_story, *chapter));
    }

    // The ticket has moved her on and changed her balances, so the list is asked for anew.
    Routine<Option<UserChapterStatus>> FetchChapter(std::function<bool(const UserChapterStatus&)> isWanted) {
        // Lasts until the routine ends and so spans the whole request. A failed request and a list
        // without a match both come back as nothing, and the callers treat them alike.
        InputPause pause;
        Option<StoryList> story = co_await StoryList::Request();
        if (!story) co_return std::nullopt;
        // Kept in the member because the callers pass the whole list to ReadingFlow together with
        // the chapter.
        _story = std::move(*story);
        for (UserChapterStatus& chapter : _story.Statuses())
            if (isWanted(chapter)) co_return std::move(chapter);
        co_return std::nullopt;
    }

    Routine<> Share() {
        InputPause pause;
        const TicketCompleteParam& read = Read();
        // The package has to be there before a sprite can be loaded from it.
        co_await PackageSet{NotPackageTextureStoryBg}.Need();
        SpriteRef picture =
            co_await NotPackageTextureStoryBg.LoadSprite(ShareImagePathOf(read.CharaCode, read.Route));
        // Without a picture the text is still shared, with an empty string in place of the
        // capture.
        AppShareSheet::ShareImage(ShareTextOf(read.CharaCode, read.Route),
                                  picture ? _capture->Capture(picture) : "");
    }

    Ref<Node> _progress;
    Ref<StoryChapterNumberView> _chapterNumberView;
    Ref<ProgressionGauge> _gauge;
    Ref<Label> _readMessage;
    Ref<Node> _shareButton;
    Ref<SingleImageTextureCapture> _capture;
    Ref<CollectEventInfoView> _collectEventInfoView;
    Option<FirstUse> _tutorial;  // chosen once a visit, before the server tells whether she knows it
    // Filled by FetchChapter; OpenDialog and OpenPov use it only after that has found a chapter.
    StoryList _story;
};
REGISTER_COMPONENT(StoryCompleteController);

}  // namespace
}  // namespace rosarium
