#pragma once

#include <vector>

#include "assets/packages/Picture.h"
#include "story/catalogue/ReadingModes.h"
#include "story/catalogue/chapters/StoryList.h"
#include "story/catalogue/list/ChapterViewController.h"
#include "story/catalogue/views/LovePointGauge.h"
#include "ui/Screen.h"

namespace rosarium {

// A partner's chapters with their letters and the stories beside them, as a mode of ReadingModes. Reading the
// chapters themselves is for a subclass to allow. Its layout is
//
//     ChapterList { + StoryListSceneController { } }
class StoryListControllerBase : public Screen {
  public:
    static constexpr float DelaySecondsToPlayVoiceOnStart = 0.3f;

    static void Describe(Description& d);

    // For the rows. While one of these is under way, the others do nothing.
    void OnChapterSelected(UserChapterStatus chapter) { RunAlone(SelectChapter(std::move(chapter))); }
    void OnPov(UserChapterStatus chapter);
    void OnPremiumStory(UserChapterStatus chapter);
    void OnSecretStory(UserChapterStatus chapter);
    void ReadLetter(const UserChapterStatus& chapter);

  protected:
    // A story that is looked back on shows both branches, and a smaller face.
    virtual bool IsCollectionMode() const { return true; }
    virtual JsonValue::Object GetUserStoryListParameter() const { return {}; }
    // The chapter with the prompt has been tapped, or has just come to the middle.
    virtual Routine<> ShowConfirmDialog(UserChapterStatus chapter) { co_return; }

    ScreenPlan Plan() override;
    Routine<> BuildRoutine(const Replies& replies) override;
    Routine<> OpenedRoutine() override;

    Routine<> SelectChapter(UserChapterStatus chapter);
    ReadingModes& Controller() const { return ReadingModes::Around(*this); }

    StoryList _story;
    std::vector<UserChapterStatus> _chapterStatuses;
    Ref<ChapterViewController> _listView;

  private:
    Routine<> LoadStory();
    void SetFaceAndPreviewText(const UserChapterStatus& chapter);
    Routine<> PlayVoiceOnStart();
    void OnPlayVoiceButton();
    Routine<> ShowLetterModal(Letter letter);
    Routine<> ReadBeside(std::string voiceCharaCode, Routine<Option<AllowedReading>> flow);

    Ref<Node> _secondSeason;
    Ref<Button> _face;
    Ref<Picture> _faceImage;
    Ref<StoryChapterNumberView> _chapterNumberView;
    Ref<Label> _prologueText;
    Ref<Label> _characterName;
    Ref<LovePointGauge> _lovePointGauge;
};

}  // namespace rosarium
