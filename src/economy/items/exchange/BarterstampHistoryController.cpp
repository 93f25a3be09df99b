/*
 * Lists past exchanges of stamps or tickets. Plan makes the Exchange and asks for its history;
 * Build joins each row of the reply with the picture of its entry and the name of the currency.
 * The cells then show finished rows and look nothing up themselves.
 */
#include "economy/items/exchange/Exchange.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "rewards/Thumbnail.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/dialogs/ValueChangeViewerManager.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::exchange {
namespace {

// Being an aggregate, it is filled by position in Build: the history row first, then the fields in
// the order they have here.
struct BarterstampHistoryModel : ExchangeHistoryRow {
    Reward pictured;
    std::string ticketItemName;
};

class BarterstampHistoryListViewCell : public ListViewCell<BarterstampHistoryModel> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(BarterstampHistoryListViewCell, _thumbnail, _date, _title, _currency, _change));
    }

    void UpdateContent(const BarterstampHistoryModel& row) override {
        _thumbnail->Show(row.pictured);
        _date->SetText(UnixTime::LocalizeDate("BARTERSTAMP_HISTORY_DATE_VALUE", row.history_date));
        _title->SetText(row.history_text);
        _currency->SetText(Localize("BARTERSTAMP_HISTORY_RESULT_TEXT", row.ticketItemName));
        _change->SetBeforeValueIntC(row.history_from);
        // Widened before the subtraction, so that the difference is taken in 64 bits. From 500 to
        // 380 the third value is -120: what was spent shows as negative.
        _change->SetAfterValueString(Localize("BARTERSTAMP_HISTORY_RESULT_VALUE", row.history_from,
                                              row.history_to, int64_t(row.history_to) - row.history_from));
    }

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Label> _date;
    Ref<Label> _title;
    Ref<Label> _currency;
    Ref<ValueChangeViewerManager> _change;
};
REGISTER_COMPONENT(BarterstampHistoryListViewCell);

// BarterstampHistoryScene and TicketExchangeHistoryScene.
class BarterstampHistoryController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Field("takesTickets", &BarterstampHistoryController::_takesTickets)
            .Has(MEMBERS(BarterstampHistoryController, _pages));
    }

  private:
    ScreenPlan Plan() override {
        // Made anew from the place's code, and before Build, which needs its key, entries and
        // currency.
        _exchange = Exchange(_takesTickets, Given<ScreenPlace>().code);
        return _exchange.Plan(_exchange.GetKeys().history).Header("BARTERSTAMP_HISTORY_TITLE").Footer();
    }

    // What is offered no more is still in the master.
    void Build(const Replies& replies) override {
        // Indexed by code once, ahead of the loop, so that the rows need not each search all
        // entries.
        Table<&ExchangeEntry::exchange_cd> entries(_exchange.Entries());
        std::vector<BarterstampHistoryModel> rows;
        for (const auto& row : replies.List<ExchangeHistoryRow>(_exchange.GetKeys().history, "history")) {
            // A code that is not found gets an empty entry in its place, so the row keeps its
            // date, text and change whatever its picture is.
            Reward pictured = entries.Find(row.exchange_cd).GetOrElse(ExchangeEntry()).Pictured();
            rows.push_back({row, pictured, _exchange.CurrencyName()});
        }
        // Handed over whole; the paging is left to the collection.
        _pages->Show(std::move(rows));
    }

    bool _takesTickets = false;
    Exchange _exchange;
    Ref<PagedCollection> _pages;
};
REGISTER_COMPONENT(BarterstampHistoryController);

}  // namespace
}  // namespace rosarium::exchange
