/*
 * Runs the panel of one month's ranking: the list of players and the buttons for the announcement,
 * the borders, the bonuses and sharing. Init stores the content and sets each button by whether
 * there is something behind it. The button handlers read the same stored content later, so Init
 * has to come first. The helpers at the top turn the server's rows into the forms that the player
 * list, the border modal and the bonus list take.
 */
#include "rankings/players/MonthlyRankingPanelController.h"

#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "events/state/Lookup.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "rankings/bonuses/BonusRows.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::rankings {
namespace {

using MonthlyWording = MonthlyRankingMst::Wording;

// Serves the players and the borders alike, so both carry the same caption. The order of the
// server's rows is kept.
std::vector<RankedPlayer> MonthlyPlayers(const std::vector<MonthlyRankingList::UserInfo>& rows) {
    std::vector<RankedPlayer> players;
    for (const MonthlyRankingList::UserInfo& row : rows) {
        players.push_back({.rank = row.rank,
                           .friendSearchCode = row.friend_search_code,
                           .nickname = row.nickname,
                           .caption = Localize("MONTHLY_RANKING_POINT_NAME"),
                           .score = row.monthly_point,
                           .updatedAt = row.parameter_updated_date});
    }
    return players;
}

// Makes one row for a range of ranks, with a line for each present. A range without presents keeps
// its headline and has no lines.
BonusRow MonthlyBonusRow(const MonthlyRankingMst::Bonus& bonus) {
    BonusRow row{.headline =
                     Localize("MONTHLY_RANKING_BONUS_LIST_RANKING_TITLE_FORMAT", bonus.from, bonus.to)};
    for (const PresentInfo& present : bonus.presentList) {
        // The reward and its line are both made by ScenarioEventRewards, so a change of these
        // rules has to reach both.
        Reward reward = present.ToReward(ScenarioEventRewards.countOfUnknownPresent);
        RewardLine line(reward, ScenarioEventRewards);
        // A parameter below 1 gives no description, only the present's name.
        row.lines.push_back({.reward = reward,
                             .title = line.GetDisplayPresentName(),
                             .description = line.parameter < 1 ? "" : ParameterText(reward, line)});
    }
    return row;
}

class MonthlyRankingBonusListModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(MonthlyRankingBonusListModal, _notice, _bonuses));
    }

    // One row for each bonus, in the order of the master. The notice is set even when the month
    // has none, which leaves the label empty.
    void Fill(const MonthlyRankingMst& month) {
        std::vector<BonusRow> rows;
        for (const MonthlyRankingMst::Bonus& bonus : month.bonusList) rows.push_back(MonthlyBonusRow(bonus));
        _bonuses->Show(std::move(rows));
        _notice->SetText(month.Text(&MonthlyWording::bonusNotice));
    }

  private:
    Ref<Label> _notice;
    Ref<List> _bonuses;
};
REGISTER_COMPONENT(MonthlyRankingBonusListModal);

}  // namespace

REGISTER_COMPONENT(MonthlyRankingPanelController);

void MonthlyRankingPanelController::Describe(Description& d) {
    using Self = MonthlyRankingPanelController;
    d.Has(MEMBERS(Self, _announceButton, _borderButton, _bonusListButton, _shareButton));
    d.Has(MEMBERS(Self, _attentionText, _lastGeneratedDate, _players));
    d.Has(MEMBERS(Self, OnClickAnnounce, OnClickBorder, OnClickBonusList, OnClickShare));
}

void MonthlyRankingPanelController::Init(Content content) {
    _content = std::move(content);
    // Taken from _content, since the parameter has been moved from by now.
    const MonthlyRankingList::Month& month = _content.month;
    _announceButton->SetInteractable(!_content.master.Text(&MonthlyWording::notice).empty());
    // During tallying the borders stay closed even if the reply already holds some.
    _borderButton->SetInteractable(!_content.isTallying && !month.borders.empty());
    _bonusListButton->SetInteractable(!_content.master.bonusList.empty());
    // Without something to share through, the button is gone altogether; with it but without
    // players, it is there and cannot be pressed. OnClickShare uses _content.share directly and
    // depends on this.
    _shareButton->GetNode().SetActive(bool(_content.share));
    _shareButton->SetInteractable(!month.players.empty());
    _attentionText->SetText(_content.attention);
    _lastGeneratedDate->SetText(UnixTime::GetLastRankingGeneratedDate(month.generatedAt));
    // The message replaces the rows, so the month's players are not handed to the list during
    // tallying.
    if (_content.isTallying) return _players->ShowTallying();
    _players->Show(MonthlyPlayers(month.players), _content.open);
}

Routine<> MonthlyRankingPanelController::OnClickAnnounce() {
    co_await Ask<MessageDialog>(
        {.title = "MONTHLY_RANKING_ANNOUNCE", .message = _content.master.Text(&MonthlyWording::notice)});
}

// The border rows are converted only when the modal is opened, and a tap on one of them does the
// same as in the main list.
Routine<> MonthlyRankingPanelController::OnClickBorder() {
    return ShowBorderModal(MonthlyPlayers(_content.month.borders), _content.month.generatedAt, _content.open);
}

Routine<> MonthlyRankingPanelController::OnClickBonusList() {
    // The modal has no access to the panel's content, so it is filled by this function, with the
    // master stored in Init.
    co_await Ask<MonthlyRankingBonusListModal>(
        [this](MonthlyRankingBonusListModal& modal) { modal.Fill(_content.master); });
}

void MonthlyRankingPanelController::OnClickShare() {
    // The player's own row is found by friend search code among the players of this month's list.
    // Anyone who is not in that list has no rank to share, so the tap ends with an entry in the
    // log.
    auto hers = FirstWith(_content.month.players, &MonthlyRankingList::UserInfo::friend_search_code,
                          UserConfig::FriendSearchCode.Get());
    if (!hers) {
        LOG_ERROR("BD Ranking Share Error!");
        return;
    }
    // A negative rank ends the tap without sharing and without an entry in the log.
    if (hers->rank < 0) return;

    // The same title and rank go into the sentence and the message, so the two agree. The title is
    // empty if no wording has one.
    std::string title = _content.master.Text(&MonthlyWording::birthday);
    // Started as a routine of its own, because this handler returns nothing that could be awaited.
    StartRoutine(
        _content.share->Share({.rank = hers->rank,
                               .summary = Localize("MONTHLY_RANKING_POINT_NAME"),
                               .points = Localize("MONTHLY_RANKING_POINT_FORMAT", hers->monthly_point),
                               .sentence = Localize("MONTHLY_RANKING_SHARE_IMAGE_TEXT",
                                                    UserConfig::PlayerName.Get(), title, hers->rank),
                               .message = Localize("MONTHLY_RANKING_SHARE_TWEET_TEXT", title, hers->rank),
                               .heading = Localize("MONTHLY_RANKING_TITLE")}));
}

}  // namespace rosarium::rankings
