/*
 * Fills the panels of an event's ranking and shows one of them at a time. The Open methods first
 * call ShowPanel, which settles the category, the active panel and the tabs, and then fill their
 * own panel. Init has to come before them, because the number of categories it stores decides
 * which tabs appear. The ranking opened last is kept in _shown, and the border modal later takes
 * its rows, date and tap handler from there.
 */
#include "rankings/events/EventRankingPresenter.h"

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "foundations/Format.h"
#include "foundations/UnixTime.h"

namespace rosarium::rankings {

REGISTER_COMPONENT(EventRankingPresenter);

void EventRankingPresenter::Describe(Description& d) {
    using Self = EventRankingPresenter;
    d.Has(MEMBERS(Self, _bgImage, _headingLogo, _statusLogo, _statusBG, _status, _switchRoom));
    d.Has(MEMBERS(Self, _rankingListPanel, _routeSelectPanel, _rankingNotice, _announce));
    d.Has(MEMBERS(Self, _paramLabel, _paramValue, _parameterUpdatedDate, _rankLabel, _rankValue));
    d.Has(MEMBERS(Self, _messageText, _lastGeneratedDate, _borderButton, _shareButton));
    d.Has(MEMBERS(Self, _buttonSetNormal, _buttonSetGroup, _players, _tiles, _groups));
    d.Has(MEMBERS(Self, OnSelectCategory, OnClickVoteChara, OnClickShare, OpenBorderModal));
}

void EventRankingPresenter::Init(const EventFiles& files, int categories) {
    _categories = categories;
    files.Show(*_bgImage, "common/bg_pattern.png");
    files.Show(*_headingLogo, "common/logo.png");
    files.Show(*_statusLogo, "common/logo.png");
}

void EventRankingPresenter::OpenRanking(Ranking ranking) {
    _shown = std::move(ranking);
    // The ranking has to be stored before this: the parameter has been moved from, and the switch,
    // the standing and the lines below all read _shown. With a character's picture set, the switch
    // is hidden.
    ShowPanel(Category::Total, !_shown.chara);
    ShowStanding();
    _messageText->SetText(_shown.notice);
    _messageText->GetNode().SetActive(!_shown.notice.empty());
    _lastGeneratedDate->SetText(UnixTime::GetLastRankingGeneratedDate(_shown.generatedAt));
    _borderButton->SetInteractable(!_shown.isTallying && !_shown.borders.empty());
    _shareButton->GetNode().SetActive(_shown.canShare);
    // The tallying message takes the place of the rows, so players that came along are not shown.
    if (_shown.isTallying) return _players->ShowTallying();
    _players->Show(_shown.players, _shown.open, _shown.paging);
}

void EventRankingPresenter::OpenRouteSelect(std::vector<VoteChara> voteCharaList, bool showsNotice) {
    ShowPanel(Category::Route, true);
    _tiles->Show(std::move(voteCharaList));
    CreateAnnounce(showsNotice);
}

void EventRankingPresenter::OpenGroupSelect(std::vector<VoteGroup> groups) {
    ShowPanel(Category::Group, true);
    _groups->Show(std::move(groups));
}

void EventRankingPresenter::ShowPanel(Category category, bool hasSwitch) {
    _category = category;
    _status->SetActive(category == Category::Total);
    _headingLogo->GetNode().SetActive(category != Category::Total);
    _rankingListPanel->SetActive(category == Category::Total);
    _routeSelectPanel->SetActive(category == Category::Route);
    _groups->GetNode().SetActive(category == Category::Group);

    // One category shows no tabs, two show the normal set and three the group set. The category's
    // number is also the tab's index, so the order of the enum has to match the order of the tabs.
    _switchRoom->SetActive(hasSwitch && _categories > 1);
    _buttonSetNormal->GetNode().SetActive(hasSwitch && _categories == 2);
    _buttonSetGroup->GetNode().SetActive(hasSwitch && _categories == 3);
    (_categories == 3 ? _buttonSetGroup : _buttonSetNormal)->SwitchTab(int(category));
}

void EventRankingPresenter::ShowStanding() {
    _paramLabel->SetText(_shown.paramLabel);
    // A score below zero is shown as 0.
    _paramValue->SetText(WithCommas(std::max<int64_t>(_shown.own.score, 0)));
    _parameterUpdatedDate->SetText(UnixTime::GetParameterUpdatedDate(_shown.own.updatedAt));
    _rankLabel->SetText(_shown.rankLabel);
    _rankValue->SetText(_shown.rankValue);

    _statusLogo->GetNode().SetActive(!_shown.chara);
    // Cleared first, so that the last character's picture does not stay behind a total ranking.
    _statusBG->Clear();
    if (_shown.chara) _statusBG->Show(*_shown.chara);
}

// What the crowns mean stands in the same place, and has to wait.
void EventRankingPresenter::CreateAnnounce(bool showsNotice) {
    // An announcement still running is stopped, or its last step would set the notice by the
    // showsNotice of an earlier call. The notice comes back after 0.1 + 3 + 0.3 = 3.4 seconds.
    _announcing.Stop();
    _rankingNotice->SetActive(false);
    _announcing = Tween(*_announce)
                      .Fade(1, 0.1f)
                      .Wait(3)
                      .Fade(0, 0.3f)
                      .Call([this, showsNotice] { _rankingNotice->SetActive(showsNotice); })
                      .Play();
}

// The tabs also tell when a panel has marked its own.
void EventRankingPresenter::OnSelectCategory(int index) {
    // This relies on ShowPanel storing the category before it switches the tab: the tab's own
    // report then compares equal and goes no further.
    if (Category(index) != _category) onCategory(Category(index));
}

}  // namespace rosarium::rankings
