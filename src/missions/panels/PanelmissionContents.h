#pragma once

#include "missions/panels/TaskSheet.h"

namespace rosarium::missions {

// A board: its panels cover a picture, and the last reward brings that of the whole.
class PanelmissionContents : public TaskSheet {
  public:
    static void Describe(Description& d);

    void Initialize(const Panelmission& board, const PanelmissionStatus& status, int64_t now);

  private:
    Task TaskOf(const Panel& panel, const PanelmissionStatus& status, int64_t now) const;
    Routine<Receipt> Receive(std::string code) override;
    Routine<> AfterReceiving() override;
    Routine<> ShowPanelCompleteModal();
    std::string HelpText() const override { return _panelmission.NoticeText; }

    Panelmission _panelmission;
    bool _isJustCompleted = false;
    Ref<Picture> _completeFrame;
};

}  // namespace rosarium::missions
