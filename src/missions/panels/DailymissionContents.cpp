/*
 * Shows one day's tasks with their bonuses and fetches the rewards. SetUpContentsDaily asks for
 * the status and keeps the group, and Initialize turns its panels into the tasks of the sheet. The
 * day that came with the status is kept and sent with each claim. If the server refuses a claim
 * because that day is over, Receive notes it, and AfterReceiving tells the player and sets up
 * everything anew.
 */
#include "missions/panels/DailymissionContents.h"

#include <algorithm>

#include "core/net/Statuses.h"
#include "missions/panels/PanelmissionDatabase.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::missions {

REGISTER_COMPONENT(DailymissionContents);

void DailymissionContents::Describe(Description& d) {
    TaskSheet::Describe(d);
    d.Has(MEMBERS(DailymissionContents, _sheet, _empty, _eachBonusTexture, _eachBonusText, _allBonusTexture,
                  _allBonusText));
}

Routine<> DailymissionContents::SetUpContentsDaily(Dailymission master, std::string panelMissionCd) {
    constexpr auto action = "dailymission/get";
    _master = std::move(master);
    _panelMissionCd = std::move(panelMissionCd);
    // The server wants the group under the key of a board.
    Replies replies =
        co_await Send(User(action, {{"panelmission_cd", _master.Code}}).And("user/eventstatus"));
    // A reply without a readable status counts as one without tasks, so `_empty` is shown in place
    // of the sheet.
    auto status = replies[action].As<DailymissionStatus>().GetOrElse(DailymissionStatus());
    _sheet->SetActive(!status.Statuses.empty());
    _empty->SetActive(status.Statuses.empty());
    if (!status.Statuses.empty()) Initialize(status, UserStatus(replies));
}

void DailymissionContents::Initialize(const DailymissionStatus& status, const UserStatus& events) {
    _day = status.DailymissionYMD;
    ShowBonus(false, *_eachBonusTexture, *_eachBonusText);
    ShowBonus(true, *_allBonusTexture, *_allBonusText);
    std::vector<Task> tasks(PlaceCount);
    for (const DailyPanel& panel : _master.Panels) {
        // Places count from 1 and the vector from 0: order 6 fills the last entry, while 0 or 7 is
        // dropped. Of two panels with the same order the later one stays, and a place without a
        // panel keeps a default task.
        if (panel.OrderNo < 1 || panel.OrderNo > PlaceCount) continue;
        tasks[panel.OrderNo - 1] = TaskOf(panel, status, events);
    }
    ShowTasks(_master.Code, std::move(tasks));
}

TaskSheet::Task DailymissionContents::TaskOf(const DailyPanel& panel, const DailymissionStatus& status,
                                             const UserStatus& events) const {
    std::string message = Localize("DAILYMISSION_PANEL_CLEAR_CHARA_MESSAGE", panel.Description,
                                   PanelmissionDatabase::GetDisplayPresentName(panel.Present));
    // The face is named by its order number, unlike on a board, where the panel's code names it.
    return {.code = panel.Code,
            .face = {_master.Code, std::to_string(panel.OrderNo),
                     StateOf(status.Statuses, panel.Code, PanelState::NotActive)},
            .info = {_panelMissionCd, panel.Description, panel.Present, panel.Scene.ButtonName},
            .action = panel.Action(events),
            .clear = {
                .boardCode = _panelMissionCd, .message = message, .present = panel.Present, .isDaily = true}};
}

// Only the first panel of the wanted kind is looked at, so its reward stands for the kind. Without
// such a panel both widgets stay as they were.
void DailymissionContents::ShowBonus(bool ofCompletion, Thumbnail& thumbnail, Label& text) const {
    auto panel = FirstOption(
        _master.Panels, [&](const DailyPanel& each) { return bool(each.CompMissionFlg) == ofCompletion; });
    if (!panel) return;
    thumbnail.Show(PanelmissionDatabase::RewardOf(panel->Present));
    text.SetText(PanelmissionDatabase::GetDisplayPresentName(panel->Present));
}

Routine<TaskSheet::Receipt> DailymissionContents::Receive(std::string code) {
    using namespace Statuses;
    Replies replies = co_await Send(
        User("dailymission/receivepresent", {{"dailymission_ymd", _day}, {"dailymission_cd", code}}),
        Expect(DailymissionMstDataError, DailymissionDateChangeError, DailymissionReceivedError,
               DailymissionNotClearError));
    if (replies) co_return Receipt::Given;
    const std::string status = replies.Refusal().Status();
    // Set anew by each refusal, so that only a changed day leads to the reload in AfterReceiving.
    _hasDayChanged = status == DailymissionDateChangeError;
    co_return status == DailymissionReceivedError ? Receipt::GivenBefore : Receipt::Refused;
}

Routine<> DailymissionContents::AfterReceiving() {
    // The flag is cleared as it is read. Left standing, it would bring the dialog again after a
    // later success, since Receive returns then without touching it.
    if (!std::exchange(_hasDayChanged, false)) co_return;
    co_await Ask<MessageDialog>(
        {.title = "DAILYMISSION_DATE_CHANGE_TITLE", .message = "DAILYMISSION_DATE_CHANGE_MESSAGE"});
    // Both members are passed by value, so copies are moved back into them, and the group stays
    // while its status and day are renewed.
    co_await SetUpContentsDaily(_master, _panelMissionCd);
}

std::string DailymissionContents::HelpText() const { return Localize("PANELMISSION_DAILY_ATTENTION"); }

}  // namespace rosarium::missions
