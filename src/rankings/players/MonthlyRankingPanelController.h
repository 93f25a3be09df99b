#pragma once

#include <string>

#include "engine/input/Button.h"
#include "rankings/players/MonthlyRanking.h"
#include "rankings/ranked/RankedList.h"
#include "rankings/ranked/SNSSharingCanvasController.h"

namespace rosarium::rankings {

// One month's ranking with its buttons.
class MonthlyRankingPanelController : public Component {
  public:
    struct Content {
        MonthlyRankingMst master;  // empty for a month that has none
        MonthlyRankingList::Month month;
        std::string attention;
        bool isTallying = false;
        OpenPlayer open;
        Ref<SNSSharingCanvasController> share;  // none: there is nothing to share
    };

    static void Describe(Description& d);

    void Init(Content content);

  private:
    Routine<> OnClickAnnounce();
    Routine<> OnClickBorder();
    Routine<> OnClickBonusList();
    void OnClickShare();

    Ref<Button> _announceButton, _borderButton, _bonusListButton, _shareButton;
    Ref<Label> _attentionText, _lastGeneratedDate;
    Ref<RankedList> _players;

    Content _content;
};

}  // namespace rosarium::rankings
