/*
 * Shows a picture with a grid of tasks and answers a tap on one of them. The list of tasks is the
 * state behind the grid: Mark changes a task there and hands all the faces out again. A tap opens
 * the info dialog while the task is uncleared, and otherwise leads to its reward, which a derived
 * class fetches through Receive.
 */
#include "missions/panels/TaskSheet.h"

#include "missions/panels/PanelmissionDatabase.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::missions {

void TaskSheet::Describe(Description& d) {
    d.Has(MEMBERS(TaskSheet, _mainImage, _gridView, OnClickCell, OnClickHelpButton));
}

void TaskSheet::ShowTasks(const std::string& folder, std::vector<Task> tasks) {
    _mainImage->Show(PanelmissionDatabase::PictureIn(folder, "main"));
    _tasks = std::move(tasks);
    UpdateContents();
}

void TaskSheet::UpdateContents() {
    std::vector<PanelmissionGridViewModel> faces;
    for (const Task& task : _tasks) faces.push_back(task.face);
    _gridView->Show(faces);
}

void TaskSheet::Mark(int index, PanelState state) {
    _tasks[index].face.state = state;
    UpdateContents();
}

Routine<> TaskSheet::OnClickCell(int index) {
    PanelState state = _tasks.at(index).face.state;
    bool isCleared = state == PanelState::Waiting || state == PanelState::Received;
    return isCleared ? ShowPanelClearModal(index) : ShowPanelInfoModal(_tasks[index]);
}

// Takes the task by value: the routine keeps its own copy while the dialog is open, even if
// ShowTasks replaces the list meanwhile.
Routine<> TaskSheet::ShowPanelInfoModal(Task task) {
    int answer = co_await Ask<PanelInfoModal>(task.info);
    if (answer == PanelInfoModal::Action) ActionRunner::Run(task.action, *this);
}

Routine<> TaskSheet::ShowPanelClearModal(int index) {
    if (_tasks[index].face.state == PanelState::Received) {
        PanelClearModal::Content again = _tasks[index].clear;
        again.occasion = PanelClearModal::Occasion::LookedAtAgain;
        co_await Ask<PanelClearModal>(again);
        co_return;
    }
    Mark(index, PanelState::Received);  // the panel answers the finger, not the network
    Receipt receipt = co_await Receive(_tasks[index].code);
    // A refusal takes the early mark back, so the panel can be tapped for its reward again.
    // GivenBefore leaves it as received and shows no dialog.
    if (receipt == Receipt::Refused) Mark(index, PanelState::Waiting);
    if (receipt == Receipt::Given) co_await Ask<PanelClearModal>(_tasks[index].clear);
    co_await AfterReceiving();
}

Routine<> TaskSheet::OnClickHelpButton() {
    co_await Ask<MessageDialog>({.title = "PANELMISSION_HELP_TITLE", .message = HelpText()});
}

}  // namespace rosarium::missions
