/*
 * Shows ranked players page by page, and the reward limits in a dialog that holds such a list
 * without pages. Show keeps the rows and the callback, ShowPage cuts out the visible part, and
 * OnChoose looks up the tapped row in it.
 */
#include "rankings/ranked/RankedList.h"

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "ui/Ask.h"

namespace rosarium::rankings {
namespace {

class RankingBorderModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(RankingBorderModal, _borders, _lastGeneratedDate));
    }

    void Fill(const std::vector<RankedPlayer>& players, int64_t generatedAt, const OpenPlayer& open) {
        // Holds its own copy of the callback, because a tap comes after Fill has returned.
        auto leave = [this, open](const std::string& code) {
            open(code);
            CloseDestroy();
        };
        _borders->Show(players, leave, RankedList::Paging::None);
        _lastGeneratedDate->SetText(UnixTime::GetLastRankingGeneratedDate(generatedAt));
    }

  private:
    Ref<RankedList> _borders;
    Ref<Label> _lastGeneratedDate;
};
REGISTER_COMPONENT(RankingBorderModal);

}  // namespace

std::string GetRankingText(const char* format, int64_t rank, bool isTallied, bool isRankedIn) {
    // Tallying goes first: until it is over, being ranked in or not makes no difference.
    if (!isTallied) return Localize("RANKING_AGGREGATING_LABEL");
    return isRankedIn ? Localize(format, rank) : Localize("RANKING_OUTSIDE_RANGE");
}

REGISTER_COMPONENT(RankedList);

void RankedList::Describe(Description& d) {
    d.Has(MEMBERS(RankedList, _list, _arrows, _tallying, ShowPage, OnChoose));
}

void RankedList::Show(std::vector<RankedPlayer> players, OpenPlayer open, Paging paging) {
    _players = std::move(players);
    _open = std::move(open);
    bool isEmpty = _players.Count() == 0;
    // Must not become 0, since ShowPage divides by it; an empty list therefore keeps the maximum.
    _perPage = paging == Paging::None && !isEmpty ? _players.Count() : MaxNumPerPage;

    _tallying->SetActive(false);
    _list->GetNode().SetActive(true);
    _arrows->GetNode().SetActive(paging == Paging::Always || (paging == Paging::UnlessEmpty && !isEmpty));
    ShowPage(0);
}

void RankedList::ShowTallying() {
    _tallying->SetActive(true);
    _list->GetNode().SetActive(false);
    _arrows->GetNode().SetActive(false);
}

void RankedList::ShowPage(int page) {
    // Rounds up: 250 rows at 100 a page give 349 / 100 = 3 pages. An empty list still has one.
    int pages = std::max(1, (_players.Count() + _perPage - 1) / _perPage);
    page = std::clamp(page, 0, pages - 1);
    // The last page may be short: page 2 of those 250 rows starts at 200 and takes 50.
    _page = _players.Part(page * _perPage, std::min(_perPage, _players.Count() - page * _perPage));
    _list->Show(_page);
    _list->GoToTop();
    _arrows->Show(page, pages);
}

// The row counts from the top of the page, so it is looked up in _page and not in _players.
void RankedList::OnChoose(int row) { _open(_page.Get<RankedPlayer>(row)->friendSearchCode); }

Routine<> ShowBorderModal(std::vector<RankedPlayer> players, int64_t generatedAt, OpenPlayer open) {
    co_await Ask<RankingBorderModal>(
        [&](RankingBorderModal& modal) { modal.Fill(players, generatedAt, open); });
}

}  // namespace rosarium::rankings
