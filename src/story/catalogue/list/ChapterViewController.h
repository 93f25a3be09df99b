#pragma once

#include <vector>

#include "story/catalogue/list/ChapterViewCell.h"
#include "ui/views/List.h"

namespace rosarium {

// The chapters in a List, of which it is a second component. One of them has the prompt.
class ChapterViewController : public Component {
  public:
    void AddChapters(const std::vector<UserChapterStatus>& chapters);
    void SetEnableAll(bool enabled);
    // Opens the first chapter of a branch, as if all before it had been read.
    void SetEnableChapter(const UserChapterStatus& chosen);

    void SetPromptVisible(const UserChapterStatus& chapter);
    bool IsPromptVisible(const UserChapterStatus& chapter) const;
    Option<UserChapterStatus> GetCurrent() const;  // the one with the prompt

    // Brings that chapter to the middle, as far as there are others around it.
    Routine<> Centering(std::string chapterCode, float seconds);

  private:
    void UpdateContents() { Get<List>()->Show(_cellItems); }

    std::vector<ChapterCellItem> _cellItems;
};

}  // namespace rosarium
