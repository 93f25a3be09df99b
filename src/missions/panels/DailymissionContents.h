#pragma once

#include "missions/panels/Dailymission.h"
#include "missions/panels/TaskSheet.h"

namespace rosarium::missions {

// Today's tasks. That the day has changed shows only when a reward is refused for it.
class DailymissionContents : public TaskSheet {
  public:
    static constexpr int PlaceCount = 6;

    static void Describe(Description& d);

    // Asks how the tasks stand today. Their dialogs borrow the pictures of that board.
    Routine<> SetUpContentsDaily(Dailymission master, std::string panelMissionCd);

  private:
    void Initialize(const DailymissionStatus& status, const UserStatus& events);
    Task TaskOf(const DailyPanel& panel, const DailymissionStatus& status, const UserStatus& events) const;
    void ShowBonus(bool ofCompletion, Thumbnail& thumbnail, Label& text) const;
    Routine<Receipt> Receive(std::string code) override;
    Routine<> AfterReceiving() override;
    std::string HelpText() const override;

    Dailymission _master;
    std::string _panelMissionCd;
    int64_t _day = 0;
    bool _hasDayChanged = false;
    Ref<Node> _sheet;
    Ref<Node> _empty;
    Ref<Thumbnail> _eachBonusTexture;
    Ref<Label> _eachBonusText;
    Ref<Thumbnail> _allBonusTexture;
    Ref<Label> _allBonusText;
};

}  // namespace rosarium::missions
