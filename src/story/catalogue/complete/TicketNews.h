#pragma once

#include <functional>

#include "story/catalogue/Routes.h"
#include "story/catalogue/complete/InformationDialog.h"
#include "story/catalogue/complete/SceneContext.h"

namespace rosarium {

// The key of an ending's name; without a route, that of both.
const char* GetEndingName(std::string_view route);

// Tells what a ticket has brought, in the pages of a dialog.
class TicketNews {
  public:
    // What has to be loaded for that result.
    static MasterSet MastersFor(const CompleteTicketResult& result);
    static PackageSet PackagesFor(const CompleteTicketResult& result);

    TicketNews(InformationDialog& dialog, const SceneContext& context, const TicketCompleteParam& read)
        : _dialog(dialog), _context(context), _read(read), _result(read.Result) {}

    void Tell(int lovePointMax, std::function<void()> purchasePov);

  private:
    void TellMissionRewards();
    void TellRouteClear(const std::string& route, const BonusItem& item);
    void TellBothEndBonuses();
    void TellLovePoints(int lovePointMax);
    void TellSavedStory();
    void TellKeepsakes();
    void TellClearBonuses();
    void TellWhatComesNext();
    void TellPov(std::function<void()> purchase);

    InformationDialog& _dialog;
    const SceneContext& _context;
    const TicketCompleteParam& _read;
    const CompleteTicketResult& _result;
};

}  // namespace rosarium
