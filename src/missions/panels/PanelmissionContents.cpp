/*
 * Turns a board and the player's status into the tasks of a sheet, and lays the complete picture
 * over it once all is done. Receive claims the reward of one panel and learns from the reply
 * whether that finished the board. AfterReceiving then shows the dialog for the reward of the
 * whole.
 */
#include "missions/panels/PanelmissionContents.h"

#include <algorithm>

#include "missions/panels/PanelmissionDatabase.h"
#include "ui/Send.h"

namespace rosarium::missions {

REGISTER_COMPONENT(PanelmissionContents);

void PanelmissionContents::Describe(Description& d) {
    TaskSheet::Describe(d);
    d.Has(MEMBERS(PanelmissionContents, _completeFrame));
}

void PanelmissionContents::Initialize(const Panelmission& board, const PanelmissionStatus& status,
                                      int64_t now) {
    // Has to come before the loop, since TaskOf takes the board's code from this member. Later
    // claims and the help text read it too.
    _panelmission = board;
    std::vector<Task> tasks;
    for (const Panel& panel : board.Panels) tasks.push_back(TaskOf(panel, status, now));
    ShowTasks(board.Code, std::move(tasks));

    // The server lists no panels of a board that it has put away.
    auto isSettled = [&](const Panel& panel) {
        return StateOf(status.Statuses, panel.Code, PanelState::Open) == PanelState::Received;
    };
    _completeFrame->Show(PanelmissionDatabase::PictureIn(board.Code, "main_complete"));
    // An empty status list is enough to show the frame. Otherwise a single panel whose reward has
    // not been received keeps it hidden.
    _completeFrame->GetNode().SetActive(status.Statuses.empty() ||
                                        std::ranges::all_of(board.Panels, isSettled));
}

TaskSheet::Task PanelmissionContents::TaskOf(const Panel& panel, const PanelmissionStatus& status,
                                             int64_t now) const {
    const std::string& board = _panelmission.Code;
    std::string message = Localize("PANELMISSION_PANEL_CLEAR_CHARA_MESSAGE", panel.Name,
                                   PanelmissionDatabase::GetDisplayPresentName(panel.Present));
    // Outside the panel's period the button name is left empty, which hides the button in
    // PanelInfoModal, although the action is still filled in. The clear content keeps its
    // defaults: not daily, and Received as the occasion.
    return {.code = panel.Code,
            .face = {board, panel.Code, StateOf(status.Statuses, panel.Code, PanelState::Open), true},
            .info = {board, panel.Description, panel.Present,
                     panel.ButtonEnable(now) ? panel.Scene.ButtonName : ""},
            .action = panel.Scene,
            .clear = {board, message, panel.Present}};
}

Routine<TaskSheet::Receipt> PanelmissionContents::Receive(std::string code) {
    constexpr auto action = "panelmission/receivepresent";
    Replies replies = co_await Send(User(action, {{"panelmission_panel_cd", code}}));
    // Written on each claim, so an earlier completion does not linger. A reply without the flag
    // counts as 0, not completed.
    _isJustCompleted = replies[action].GetAsInt("all_clear_flg", 0) == 1;
    if (_isJustCompleted) _completeFrame->GetNode().SetActive(true);
    co_return Receipt::Given;
}

Routine<> PanelmissionContents::AfterReceiving() {
    if (_isJustCompleted) co_await ShowPanelCompleteModal();
}

Routine<> PanelmissionContents::ShowPanelCompleteModal() {
    const PresentInfo& present = _panelmission.CompPresent;
    // The occasion chooses the title for a whole board and makes the dialog hold back input while
    // its sound plays.
    co_await Ask<PanelClearModal>({.boardCode = _panelmission.Code,
                                   .message = Localize("PANELMISSION_PANEL_COMPLETE_CHARA_MESSAGE",
                                                       PanelmissionDatabase::GetDisplayPresentName(present)),
                                   .present = present,
                                   .occasion = PanelClearModal::Occasion::Completed});
}

}  // namespace rosarium::missions
