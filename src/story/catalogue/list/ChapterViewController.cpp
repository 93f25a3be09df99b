/*
 * Keeps one item for each chapter and redraws the list from them. Each change is written into the
 * items first and shown by UpdateContents, so the cells hold no state that the items lack. The
 * current chapter is not stored separately: it is the item whose prompt is visible.
 */
#include "story/catalogue/list/ChapterViewController.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"

namespace rosarium {

REGISTER_COMPONENT(ChapterViewController);

void ChapterViewController::AddChapters(const std::vector<UserChapterStatus>& chapters) {
    // The items are built afresh, so an earlier prompt or disabled state is gone and has to be set
    // again.
    _cellItems.clear();
    for (const UserChapterStatus& chapter : chapters) _cellItems.push_back({chapter});
    UpdateContents();
}

void ChapterViewController::SetEnableAll(bool enabled) {
    for (ChapterCellItem& item : _cellItems) item.Enable = enabled;
    UpdateContents();
}

// If chapter 3 is chosen, 1 and 2 are open with full progression, 3 is open and new, and 4 is
// closed. The statuses themselves are changed; SetEnableAll later restores only Enable, and the
// rest needs AddChapters.
void ChapterViewController::SetEnableChapter(const UserChapterStatus& chosen) {
    for (ChapterCellItem& item : _cellItems) {
        bool isChosen = item.Status.ChapterCode() == chosen.ChapterCode();
        bool isBefore = item.Status.Number() < chosen.Number();
        item.Enable = isChosen || isBefore;
        item.Status.IsNew = isChosen;
        if (isBefore) item.Status.SetProgressioLastTicketNoInChapter();
    }
    UpdateContents();
}

void ChapterViewController::SetPromptVisible(const UserChapterStatus& chapter) {
    for (ChapterCellItem& item : _cellItems)
        item.IsPromptVisible = item.Status.ChapterCode() == chapter.ChapterCode();
    UpdateContents();
}

bool ChapterViewController::IsPromptVisible(const UserChapterStatus& chapter) const {
    // False as well when no chapter is current.
    return GetCurrent().Exists([&](auto& current) { return current.ChapterCode() == chapter.ChapterCode(); });
}

Option<UserChapterStatus> ChapterViewController::GetCurrent() const {
    return FirstOption(_cellItems, [](auto& item) { return item.IsPromptVisible; })
        .Map(&ChapterCellItem::Status);
}

Routine<> ChapterViewController::Centering(std::string chapterCode, float seconds) {
    List& list = *Get<List>();
    ScrollView& view = list.CachedScrollView();
    auto item =
        std::ranges::find(_cellItems, chapterCode, [](auto& each) { return each.Status.ChapterCode(); });
    // The list itself works out the target: it jumps there, the offset is read, and the view is
    // put back before the scroll starts.
    const Vector2 from = view.Offset();
    list.Centering(int(item - _cellItems.begin()));
    const Vector2 to = view.Offset();
    // Without a duration, or when nothing has to move, the view already stands at the target.
    if (seconds <= 0 || from == to) co_return;
    view.SetOffset(from);
    // From 100 to 300, a part of 0.5 gives 200.
    auto scroll = [&view, from, to](float part, bool) { view.SetOffset(from + (to - from) * part); };
    co_await Played(Tween(view).Append(seconds, scroll, Ease::OutQuad).Play());
}

}  // namespace rosarium
