/*
 * Fills one row of the chapter list and passes its taps on. UpdateContent spreads the item's
 * status over the number, gauge and icons and then decides whether the cover closes the row. The
 * tap handlers do nothing themselves: they hand the item's status to the list controller above the
 * cell.
 */
#include "story/catalogue/list/ChapterViewCell.h"

#include "engine/scene/Description.h"
#include "story/catalogue/list/StoryListControllerBase.h"

namespace rosarium {
namespace {

// Searched for at each tap and used without a check, so the cell has to sit below a node with a
// StoryListControllerBase.
StoryListControllerBase& ListAround(const Component& cell) {
    return *cell.GetNode().GetAbove<StoryListControllerBase>();
}

}  // namespace

REGISTER_COMPONENT(ChapterViewCell);

void ChapterViewCell::Describe(Description& d) {
    d.Has(MEMBERS(ChapterViewCell, _chapterNumberView, _latestMark, _gauge, _missionIcon, _letter, _povButton,
                  _prompt, _promptArrow, _cover, _lock, _icons, StorySelected, OnPov, OnPremiumStory,
                  OnSecretStory, ReadLetter));
}

void ChapterViewCell::UpdateContent(const ChapterCellItem& item) {
    const UserChapterStatus& status = item.Status;
    _chapterNumberView->Init(status.RouteType(), status.Number());
    _latestMark->SetActive(status.IsNew);
    _gauge->Show(status.Progression, status.Master.ticket_count);
    // The mark is set only where the two values differ. With a progression of 5 and a pure one of
    // 2 the gauge shows 5 and marks 2; with 5 and 5 the mark is 0.
    _gauge->Mark(status.PureProgression == status.Progression ? 0 : status.PureProgression);
    _missionIcon->SetMission(status);
    _letter->SetLetter(status.Letter);
    _povButton->SetState(status.Pov);
    _prompt->SetActive(item.IsPromptVisible);
    _promptArrow->SetActive(item.IsPromptVisible);
    // Either side can close the row: the list, or the chapter's own status.
    ShowCover(status, item.Enable && status.IsEnabled);
}

// What she got in an earlier round lies on the cover, where it can still be tapped.
void ChapterViewCell::ShowCover(const UserChapterStatus& status, bool isOpen) {
    _cover->SetActive(!isOpen);
    _lock->SetActive(status.Pov == PovStatus::None);
    // Moves the icon in both directions on every update, so a cell that is given another chapter
    // gets its icons back from the cover.
    auto place = [this](Component& icon, bool onCover) {
        icon.GetNode().SetParent(onCover ? GetNode() : *_icons);
    };
    place(*_letter, status.Letter == LetterStatus::ReadableByPastReceived);
    place(*_povButton, status.Pov == PovStatus::ReadableByPastPurchasement);
}

void ChapterViewCell::StorySelected() { ListAround(*this).OnChapterSelected(Item().Status); }
void ChapterViewCell::OnPov() { ListAround(*this).OnPov(Item().Status); }
void ChapterViewCell::OnPremiumStory() { ListAround(*this).OnPremiumStory(Item().Status); }
void ChapterViewCell::OnSecretStory() { ListAround(*this).OnSecretStory(Item().Status); }
void ChapterViewCell::ReadLetter() { ListAround(*this).ReadLetter(Item().Status); }

}  // namespace rosarium
