/*
 * Declares a row of the chapter list together with the item that it shows.
 */
#pragma once

#include "story/catalogue/chapters/UserChapterStatus.h"
#include "story/catalogue/list/ChapterIcons.h"
#include "story/catalogue/views/ProgressionGauge.h"
#include "story/catalogue/views/StoryChapterNumberView.h"
#include "ui/views/Rows.h"

namespace rosarium {

struct ChapterCellItem {
    // Has to stay the first member: the list builds its items from a chapter alone and leaves the
    // flags at their defaults.
    UserChapterStatus Status;
    bool IsPromptVisible = false;  // the list shows this chapter's face and preview
    bool Enable = true;            // off while a route is being chosen
};

class ChapterViewCell : public ListViewCell<ChapterCellItem> {
  public:
    static void Describe(Description& d);

    // Has to set every part of the row, because a cell may have shown another chapter before.
    void UpdateContent(const ChapterCellItem& item) override;

  private:
    void ShowCover(const UserChapterStatus& status, bool isOpen);

    void StorySelected();
    void OnPov();
    void OnPremiumStory();
    void OnSecretStory();
    void ReadLetter();

    Ref<StoryChapterNumberView> _chapterNumberView;
    Ref<Node> _latestMark;
    Ref<ProgressionGauge> _gauge;
    Ref<MissionIcon> _missionIcon;
    Ref<LetterIcon> _letter;
    Ref<PovButton> _povButton;
    Ref<Node> _prompt;
    Ref<Node> _promptArrow;
    Ref<Node> _cover;
    Ref<Node> _lock;
    // Where the letter and the point-of-view button belong while they are not lifted onto the
    // cover.
    Ref<Node> _icons;
};

}  // namespace rosarium
