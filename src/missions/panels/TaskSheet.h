#pragma once

#include <string>
#include <vector>

#include "missions/panels/PanelModals.h"
#include "missions/panels/PanelmissionGridViewCell.h"

namespace rosarium::missions {

// What a board and the daily tab share: a picture with tasks on it, each of which tells what it asks for
// until it is cleared, and then hands over its reward.
class TaskSheet : public Component {
  public:
    static void Describe(Description& d);

  protected:
    struct Task {
        std::string code;
        PanelmissionGridViewModel face;
        PanelInfoModal::Content info;
        ActionRunner::Parameter action;
        PanelClearModal::Content clear;
    };
    enum class Receipt { Given, GivenBefore, Refused };

    // `otherwise` when the server has not named the task.
    static PanelState StateOf(const auto& statuses, const std::string& code, PanelState otherwise) {
        for (const TaskStatus& status : statuses) {
            if (status.Code != code) continue;
            if (status.ReceivedPresent) return PanelState::Received;
            return status.Cleard ? PanelState::Waiting : PanelState::Open;
        }
        return otherwise;
    }

    void ShowTasks(const std::string& folder, std::vector<Task> tasks);
    // Asks the server for the reward of that task.
    virtual Routine<Receipt> Receive(std::string code) = 0;
    // What else its answer calls for, once the player has seen the reward.
    virtual Routine<> AfterReceiving() = 0;
    virtual std::string HelpText() const = 0;

  private:
    Routine<> OnClickCell(int index);
    Routine<> OnClickHelpButton();
    Routine<> ShowPanelInfoModal(Task task);
    // With its reward, when she has yet to receive that.
    Routine<> ShowPanelClearModal(int index);
    void Mark(int index, PanelState state);
    void UpdateContents();

    std::vector<Task> _tasks;
    Ref<Picture> _mainImage;
    Ref<Grid> _gridView;
};

}  // namespace rosarium::missions
