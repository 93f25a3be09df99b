#pragma once

#include "core/net/Call.h"
#include "home/LoginStamp.h"
#include "home/MypageRoundModal.h"
#include "purchase/sales/AppealCombinedsaleUtil.h"
#include "records/UserStatus.h"
#include "ui/ScreenPlan.h"

namespace rosarium::home {

// What meets the player when she comes home, one thing after the other.
class StartUpPopups : public Component {
  public:
    static void Describe(Description& d);

    // What is asked beside the screen's own questions.
    void AddTo(ScreenPlan& plan);
    // Behind the curtain: saves today's stamps.
    Routine<> Prepare(Replies replies);
    // True when she has closed the last. False when one leads on by itself, and the rest is left out.
    Routine<bool> Run();

    // Once more, from the menu: all sheets, also those that took no stamp today.
    bool HasLoginStamps() const { return !_sheets.empty(); }
    Routine<> ReplayLoginStamps();

  private:
    bool IsFirstRunOver() const;
    int Today() const;

    Routine<> LoginstampBonusCommit();
    void RequestRound();
    Routine<> RequestSaleAppeal();

    Routine<bool> RunDaily();
    Routine<bool> PlayEntryFlash();
    Routine<> ShowRound();

    Ref<Node> _storyButtonPrompt;

    Replies _replies;
    UserStatus _status;
    std::vector<LoginStamp> _sheets;
    bool _greetsNewcomer = false;
    Option<AppealCombinedsaleGet> _saleAppeal;
};

}  // namespace rosarium::home
