/*
 * Runs the exchange screen for stamps or for tickets, as _takesTickets says. Plan makes the
 * Exchange and names its status request; BuildRoutine reads that reply, sorts the entries into
 * four lists and starts the slideshow of samples. Pressing an entry leads to OfferEntry and, if
 * that returns true, to a reload. The open tab is kept in ScreenPlace, and _exchange and _owned
 * are kept for the presses that follow.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "economy/items/exchange/BarterstampListViewController.h"
#include "economy/items/exchange/ExchangeDialogs.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/Tabs.h"

namespace rosarium::exchange {
namespace {

std::vector<BarterstampMst::Filter> CategoriesAt(int64_t now) {
    // A copy, so erasing from it leaves the master's own list whole.
    auto categories = Masters::Whole<BarterstampMst>().filter_list;
    std::erase_if(categories, [now](const auto& category) {
        return !InPeriod(now, category.started_at, category.ended_at, PeriodEnd::Outside);
    });
    return categories;
}

// BarterstampScene and TicketExchangeScene.
class BarterstampController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Field("takesTickets", &BarterstampController::_takesTickets)
            .Has(MEMBERS(BarterstampController, _tabs, _cards, _avatars, _items, _stories, _samples, _sample))
            .Has(MEMBERS(BarterstampController, OnClickTab, OpenHelpModal, OpenHistoryScene));
    }

  private:
    // Subscribes here and not in BuildRoutine, where each reload would add another subscription
    // and one press would open several dialogs.
    void Created() override {
        for (auto& tab : {_cards, _avatars, _items, _stories})
            tab->onDetail.Subscribe(
                *this, [this](const auto& entry) { StartRoutine(OnDetailButtonClicked(entry)); });
    }

    ScreenPlan Plan() override {
        // Made before anything else, since the keys, title, entries and history all come from it.
        _exchange = Exchange(_takesTickets, Given<ScreenPlace>().code);
        return _exchange.Plan(_exchange.GetKeys().status)
            .Packages(PackageTextureBarterstamp)
            .Header("", Back::None())
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        SetTitle(_exchange.Title());
        // Must use the same status key that Plan asked for.
        FillTabs(replies.As<ExchangeStatus>(_exchange.GetKeys().status), replies.Timestamp());
        // A tab out of range leaves the tabs as they are. The check is made on the 64-bit value,
        // before the cast could cut it down to a number that seems valid.
        if (int64_t tab = Given<ScreenPlace>().tab; tab >= 0 && tab < PresentTypeCount)
            _tabs->SwitchTab(int(tab));
        // After a reload the slideshow may still be running; a second one would fade the same
        // picture against it.
        if (!_slideshow.IsPlaying()) co_await LoadAvatarSample();
    }

    void FillTabs(const ExchangeStatus& status, int64_t now) {
        _owned = status.item_count;
        std::array<std::vector<BarterstampModel>, PresentTypeCount> lists;
        for (BarterstampModel& model : BarterstampModel::ListOf(_exchange.Entries(), status, now))
            lists[int(model.Type())].push_back(std::move(model));
        // The place in this array is the number of the present type, as it is in lists: type 2
        // fills _items.
        const std::array tabs{_cards, _avatars, _items, _stories};
        for (int type = 0; type < PresentTypeCount; ++type) {
            tabs[type]->Show(lists[type], _exchange.CurrencyName(), _owned);
            // Only the stamp exchange gets its filters offered.
            if (!_takesTickets) tabs[type]->OfferFilters(lists[type], CategoriesAt(now));
        }
    }

    Routine<> LoadAvatarSample() {
        Json meta = co_await PackageTextureBarterstamp.LoadJsonAsDictionary("avatar/meta.json");
        std::vector<SpriteRef> pictures;
        for (int32_t number : meta.GetAsArray<int32_t>("image_numbers")) {
            SpriteRef picture =
                co_await PackageTextureBarterstamp.LoadSprite(fmt::format("avatar/{}.png", number));
            // A picture that did not load is left out, and the others still play.
            if (picture) pictures.push_back(picture);
        }
        // PlaySlideshow takes the first picture unasked, so it must not get an empty list.
        if (!pictures.empty()) PlaySlideshow(pictures);
    }

    void PlaySlideshow(const std::vector<SpriteRef>& pictures) {
        // Each round waits 4 - 4/3, about 2.67, fades out for 0.5 and in for about 1.33, which
        // makes 4.5 in all.
        constexpr float fadeOut = 0.5f, step = 4, fadeIn = step / 3;
        _samples->SetActive(true);
        _sample->SetSprite(pictures.front());
        Tween show(_sample->GetNode());
        for (size_t i = 1; i <= pictures.size(); ++i) {
            // The remainder leads back to the start: three pictures change to 1, 2 and 0, so the
            // loop ends on the picture it began with. The next one is captured by value, because
            // the tween outlives the list.
            auto change = [this, next = pictures[i % pictures.size()]] { _sample->SetSprite(next); };
            show.Wait(step - fadeIn).Fade(0, fadeOut).Call(change).Fade(1, fadeIn);
        }
        _slideshow = show.Loop().Play();
    }

    // For a reload, and for the way back from the history.
    void OnClickTab(int tab) { Given<ScreenPlace>().tab = tab; }

    // Takes the entry by value: the routine goes on after a wait, when a reference to the caller's
    // entry might no longer hold.
    Routine<> OnDetailButtonClicked(BarterstampModel entry) {
        // Lives until the routine ends, and so covers the reload as well.
        InputPause pause;
        if (co_await OfferEntry(_exchange, entry, _owned)) co_await Reload();
    }

    Routine<> OpenHelpModal() {
        co_await Ask<MessageDialog>({.title = "BARTERSTAMP_HELP_TITLE",
                                     .message = Localize("BARTERSTAMP_HELP", _exchange.CurrencyName()),
                                     .isClosable = true});
    }

    void OpenHistoryScene() { _exchange.OpenHistory(); }

    bool _takesTickets = false;
    Exchange _exchange;
    int64_t _owned = 0;
    Tween::Handle _slideshow;

    Ref<Tabs> _tabs;
    Ref<BarterstampListViewController> _cards;
    Ref<BarterstampListViewController> _avatars;
    Ref<BarterstampListViewController> _items;
    Ref<BarterstampListViewController> _stories;
    Ref<Node> _samples;
    Ref<Picture> _sample;
};
REGISTER_COMPONENT(BarterstampController);

}  // namespace
}  // namespace rosarium::exchange
