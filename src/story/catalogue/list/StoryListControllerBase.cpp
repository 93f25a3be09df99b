/*
 * Shows a partner's chapters and starts what lies beside them. The plan loads the story,
 * BuildRoutine fills the views from it and OpenedRoutine sets the voice going; after that the rows
 * call in, and RunAlone lets one such call run at a time. Which chapter has the prompt is kept by
 * the list view alone, and SetFaceAndPreviewText moves it together with face, number and preview
 * text. What a reading flow yields goes to the surrounding ReadingModes.
 */
#include "story/catalogue/list/StoryListControllerBase.h"

#include "assets/sound/Speak.h"
#include "cards/ModalLetterPopupController.h"
#include "core/store/UserConfig.h"
#include "records/PictureOf.h"
#include "records/StorySpecial.h"
#include "story/catalogue/reading/ReadingFlow.h"

namespace rosarium {
namespace {

constexpr float autoScrollSeconds = 0.25f;
constexpr float SmallerSize = 200;

Routine<> SendReadLetter(int64_t userLetterId) {
    co_await Call(User("letter/read", {{"user_letter_id", userLetterId}}));
}

}  // namespace

void StoryListControllerBase::Describe(Description& d) {
    d.Has(MEMBERS(StoryListControllerBase, _listView, _secondSeason, _face, _faceImage, _chapterNumberView,
                  _prologueText, _characterName, _lovePointGauge));
}

// --- starting ---

ScreenPlan StoryListControllerBase::Plan() {
    return ScreenPlan()
        .Packages(PackageTextureChara, PackageVoiceCommon, PackageVoiceStory)
        .Also([this] { return LoadStory(); })
        .Footer();
}

Routine<> StoryListControllerBase::LoadStory() {
    Option<StoryList> story = co_await StoryList::Request(GetUserStoryListParameter());
    // Without a reply an empty StoryList stands in, so that the code after it need not ask whether
    // there is a story.
    _story = std::move(story).GetOrElse(StoryList());
    _chapterStatuses = _story.Statuses(IsCollectionMode());
}

Routine<> StoryListControllerBase::BuildRoutine(const Replies&) {
    // Guards the access to the first chapter below. It ends this routine only: an override that
    // awaits it goes on, with an empty list.
    if (_chapterStatuses.empty()) co_return OpenScene("MyPageScene");
    const UserStoryList& user = _story.Progress;
    // The first chapter marked as current, or else the first of all. It is a copy, which stays
    // valid over the waits below.
    const UserChapterStatus current = FirstOption(_chapterStatuses, [](auto& each) {
                                          return each.IsCurrent;
                                      }).GetOrElse(_chapterStatuses[0]);
    Controller().chapterVoiceCharaCode = current.Master.voice.chara_cd;
    Controller().lovePointMax = user.love_p_max;

    _secondSeason->SetActive(CharaMstExtension::IsCharaSeason2(user.chara_cd));
    _characterName->SetText(Masters::Row<CharaMst>(user.chara_cd).chara_name);
    _lovePointGauge->ShowLovePoint(user.love_p1, user.love_p2, user.love_p_max);
    if (IsCollectionMode()) _face->GetNode().SetSize({SmallerSize, SmallerSize});
    // The rows must be there before SetFaceAndPreviewText puts the prompt on one of them.
    _listView->AddChapters(_chapterStatuses);
    SetFaceAndPreviewText(current);
    co_await EndOfFrame();  // the list knows its height
    co_await _listView->Centering(current.ChapterCode(), 0);
}

Routine<> StoryListControllerBase::OpenedRoutine() {
    _face->onClick.Subscribe(*this, [this] { OnPlayVoiceButton(); });
    // Started but not awaited, so that a subclass can go on at once with its own opening steps.
    StartRoutine(PlayVoiceOnStart());
    co_return;
}

// --- the chapter with the prompt ---

Routine<> StoryListControllerBase::SelectChapter(UserChapterStatus chapter) {
    Controller().chapterVoiceCharaCode = chapter.Master.voice.chara_cd;
    // A chapter that already has the prompt goes straight to the dialog. Another one first gets
    // the prompt and is scrolled to the middle; the input pause ends with this block, before the
    // dialog needs taps.
    if (!_listView->IsPromptVisible(chapter)) {
        InputPause pause;
        SetFaceAndPreviewText(chapter);
        co_await _listView->Centering(chapter.ChapterCode(), autoScrollSeconds);
    }
    co_await ShowConfirmDialog(std::move(chapter));
}

void StoryListControllerBase::SetFaceAndPreviewText(const UserChapterStatus& chapter) {
    // Mostly he stays the same, and should not blink for it.
    auto shown = _listView->GetCurrent();
    const std::string& speaker = chapter.Master.voice.chara_cd;
    if (!shown || shown->Master.voice.chara_cd != speaker)
        _faceImage->Show(PictureOf::CharaFace(CharaMstExtension::GetOriginalCharaCd(speaker)));
    // Has to come after GetCurrent above: asked later, the list would name the new chapter, and
    // the face would never change.
    _listView->SetPromptVisible(chapter);
    _chapterNumberView->Init(chapter.RouteType(), chapter.Number());
    _prologueText->SetText(chapter.Master.preview);
}

Routine<> StoryListControllerBase::PlayVoiceOnStart() {
    co_await Seconds(DelaySecondsToPlayVoiceOnStart);
    // The player may have tapped the face during the delay; a voice that is already playing is not
    // interrupted.
    if (!Voice::IsPlaying()) OnPlayVoiceButton();
}

void StoryListControllerBase::OnPlayVoiceButton() {
    // Without a prompt, or when the story has no voice of that code, the result is empty and
    // nothing is spoken.
    auto voice = _listView->GetCurrent().FlatMap([this](const UserChapterStatus& chapter) {
        return _story.Voices.FindByCode(chapter.Master.voice.voice_cd);
    });
    if (voice) StartRoutine(Speak(voice));
}

// --- what lies beside a chapter ---

void StoryListControllerBase::OnPov(UserChapterStatus chapter) {
    RunAlone(ReadBeside(chapter.Master.voice.chara_cd, ReadingFlow::PointOfView(_story, chapter)));
}

void StoryListControllerBase::OnPremiumStory(UserChapterStatus chapter) {
    const StoryChapter& master = chapter.Master;
    RunAlone(
        ReadBeside(master.voice.chara_cd, ReadingFlow::BonusStory(_story, chapter, master.sub.ticket_cd)));
}

void StoryListControllerBase::OnSecretStory(UserChapterStatus chapter) {
    const StoryChapter& master = chapter.Master;
    // The chapter names only the special story; its ticket has to be looked up in the master
    // table. Without a row nothing opens. OnPremiumStory finds its ticket in the chapter itself.
    if (auto secret = Masters::Find<StorySpecial>(master.special_story.special_story_cd))
        RunAlone(
            ReadBeside(master.voice.chara_cd, ReadingFlow::BonusStory(_story, chapter, secret->ticket_cd)));
}

// Takes the flow as a routine and awaits it after the voice code is set. Its outcome may be empty
// and is passed to Read as it is.
Routine<> StoryListControllerBase::ReadBeside(std::string voiceCharaCode, ReadingFlow::Outcome flow) {
    Controller().chapterVoiceCharaCode = std::move(voiceCharaCode);
    Controller().Read(co_await std::move(flow));
}

void StoryListControllerBase::ReadLetter(const UserChapterStatus& chapter) {
    if (auto letter = GetOption(_story.Letters, chapter.Master.letter.letter_cd))
        RunAlone(ShowLetterModal(*letter));
}

Routine<> StoryListControllerBase::ShowLetterModal(Letter letter) {
    // Must precede the window, which takes the letter by move. It is not awaited, so the letter
    // opens without waiting for the server.
    StartRoutine(SendReadLetter(letter.UserLetterID));
    co_await Ask<ModalLetterPopupController>(
        {.letter = std::move(letter), .name = UserConfig::PlayerName.Get()});
}

}  // namespace rosarium
