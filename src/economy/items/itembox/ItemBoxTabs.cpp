/*
 * Fills the tabs of the item box: owned items, cards and frames become Goods rows in a
 * PagedCollection, and their buttons start routines. Each row carries a subject that the filters
 * and orders read back, an ItemFilter for items and a Possession for cards and frames. Cards and
 * frames share SortedTab, which sets up the orders once in Created and takes new rows through
 * ShowRows. After a successful change a routine calls Show again, which rebuilds the rows.
 */
#include "economy/items/itembox/ItemBoxTabs.h"

#include <fmt/ranges.h>

#include "cards/CardDetailController.h"
#include "cards/CardSettingView.h"
#include "economy/items/itembox/ItemConsume.h"
#include "economy/items/itembox/ItemTransition.h"
#include "foundations/LanguageManager.h"
#include "purchase/GoodsRow.h"
#include "ui/OpenScene.h"
#include "ui/Send.h"

namespace rosarium::items {
namespace {

using Possession = SortedTab::Possession;

const std::string& CharaOfRow(const Goods& row) { return row.Subject<Possession>().CharaCd; }

// Makes one order from a field of Possession and a comparison: std::greater puts the highest or
// latest first, std::less the lowest or earliest. Both are captured by value, since the order is
// used long after this call.
SortChoice<Goods> SortedBy(const char* text, int64_t Possession::* key, auto isBefore) {
    return {text, [=](const Goods& a, const Goods& b) {
                return isBefore(a.Subject<Possession>().*key, b.Subject<Possession>().*key);
            }};
}

FilterChoice<Goods> ItemsOf(const char* text, ItemFilter filter) {
    // Works on rows of the item tab alone, whose subject is an ItemFilter; rows of the other tabs
    // carry a Possession.
    return {text, [filter](const Goods& row) { return row.Subject<ItemFilter>() == filter; }};
}

}  // namespace

// --- items ---

REGISTER_COMPONENT(ItemPagingListViewController);

void ItemPagingListViewController::Describe(Description& d) {
    d.Has(MEMBERS(ItemPagingListViewController, _pages, _filter));
}

void ItemPagingListViewController::Created() {
    // The choice for all has no test of its own. The others compare the subject that Show gives
    // each row.
    _pages->FilterBy<Goods>(*_filter, {{"ITEM_FILTER_CATEGORY_ALL"},
                                       ItemsOf("ITEM_FILTER_CATEGORY_STORY", ItemFilter::story),
                                       ItemsOf("ITEM_FILTER_CATEGORY_MINIGAME", ItemFilter::minigame),
                                       ItemsOf("ITEM_FILTER_CATEGORY_GACHA", ItemFilter::gacha),
                                       ItemsOf("ITEM_FILTER_CATEGORY_OTHER", ItemFilter::other)});
}

void ItemPagingListViewController::Show(const Replies& replies) {
    // Must come before the rows: ListOf judges the items by this status, and OnButton later hands
    // it to ConsumeItem.
    _status = UserStatus(replies);
    std::vector<Goods> rows;
    for (const UserItem& item :
         UserItem::ListOf(replies.List<OwnedItem>("item/list", "item_list"), _status)) {
        // The button captures a copy of the item, because the loop's own is gone by the time she
        // presses it.
        rows.push_back({.reward = {RewardKind::Item, item.item_cd},
                        .name = item.item_name,
                        .description = item.description,
                        .amount = Localize("OWNED_COUNT", item.ItemCount),
                        .attention = fmt::to_string(fmt::join(item.Attentions, "\n")),
                        .isDisabled = item.IsDisabled,
                        .onButton = [this, item] { (void)StartRoutine(OnButton(item)); },
                        .subject = item.Filter()});
    }
    _pages->Show(std::move(rows));
}

Routine<> ItemPagingListViewController::OnButton(UserItem item) {
    // Lives until the routine ends, so it spans the dialogs, the request and the new list.
    InputPause pause;
    // Such an item leads elsewhere instead of being used up, so the list is not fetched again.
    if (item.IsTransition()) co_return co_await OfferTransition(item);
    // True also comes after the message about the use limit, so the list is renewed then too. The
    // request asks for all three answers that Show reads.
    if (co_await ConsumeItem(item, _status))
        Show(co_await Send(User("user/status").And("user/eventstatus").And("item/list")));
}

// --- what cards and frames share ---

void SortedTab::Describe(Description& d) { d.Has(MEMBERS(SortedTab, _pages, _chara, _sort)); }

// FurtherOrders is virtual and so is called here and not in a constructor, where the derived
// class's version would not be reached.
void SortedTab::Created() {
    std::vector orders{SortedBy("CARD_SORT_CATEGORY_OPENED_AT_DESC", &Possession::OpenedAt, std::greater()),
                       SortedBy("CARD_SORT_CATEGORY_OPENED_AT_ASC", &Possession::OpenedAt, std::less())};
    // Appended behind the two by time: cards end up with six orders, frames with these two.
    std::ranges::move(FurtherOrders(), std::back_inserter(orders));
    _pages->SortBy<Goods>(*_sort, std::move(orders));
    _chara->onChoose.Subscribe(*this, [this](const std::string&) { Filter(); });
}

void SortedTab::ShowRows(std::vector<Goods> rows) {
    // Offers the characters found in the new rows and hands back the present choice, so that a
    // renewed list stays narrowed as she left it.
    _chara->Offer(CharaFilter::CodesOf(rows, CharaOfRow), _chara->Chosen());
    _pages->Show(std::move(rows));
    // Comes after the rows are in. The item tab leaves this out.
    _pages->ShowFromTop();
}

void SortedTab::Filter() {
    // Filed under its own name, apart from the order. The test asks _chara when it runs, so it
    // needs no copy of the choice.
    _pages->Filter<Goods>("chara", [this](const Goods& row) { return _chara->Keeps(CharaOfRow(row)); });
}

// --- cards ---

REGISTER_COMPONENT(CardPagingListViewController);

std::vector<SortChoice<Goods>> CardPagingListViewController::FurtherOrders() const {
    return {SortedBy("CARD_SORT_CATEGORY_RARITY_DESC", &Possession::Rarity, std::greater()),
            SortedBy("CARD_SORT_CATEGORY_RARITY_ASC", &Possession::Rarity, std::less()),
            SortedBy("CARD_SORT_CATEGORY_PARAMETER_DESC", &Possession::Parameter, std::greater()),
            SortedBy("CARD_SORT_CATEGORY_PARAMETER_ASC", &Possession::Parameter, std::less())};
}

void CardPagingListViewController::Show(const Replies& replies) {
    // Kept for SetHomeCard, which is given the present home cards when she picks a new one.
    _homeCards = UserStatus(replies).CardCdList();
    std::vector<Goods> rows;
    for (const OwnedCard& owned : replies.List<OwnedCard>("card/list", "cards")) {
        auto card = Masters::Find<CardMst>(owned.card_cd);
        // Without a master row there is nothing to describe, and a count below 1 means she has
        // none. The check also makes it sound to dereference card in the button below.
        if (!card || owned.count < 1) continue;
        rows.push_back(
            {.reward = {RewardKind::Card, card->card_cd},
             .name = card->name,
             .description = fmt::format("{}{}\n{}{}", Localize("LABEL_RARITY"), card->rarity,
                                        Localize("LABEL_PARAMETER"), card->parameter),
             .button = "ITEM_BOX_DETAIL",
             .onButton = [this, card] { (void)StartRoutine(OnDetailButton(*card)); },
             .subject = Possession{card->chara_cd, owned.opened_at, card->rarity, card->parameter}});
    }
    ShowRows(std::move(rows));
}

Routine<> CardPagingListViewController::OnDetailButton(CardMst card) {
    InputPause pause;
    // The answer decides the way on: the deck scene, the setting of a home card, or simply back to
    // the list.
    int answer = co_await Ask<CardDetailController>(card);
    if (answer == CardDetailController::DeckOrganize) co_return OpenScene("DeckOrganizeScene");
    // SetHomeCard is asked only after the answer CardSetting. If it gives false, nothing is
    // announced or fetched.
    if (answer != CardDetailController::CardSetting || !co_await SetHomeCard(card, _homeCards)) co_return;
    co_await Ask<CardChangeFinishController>(card);
    // The status is fetched along with the cards, so that _homeCards holds the new choice for the
    // next time.
    Show(co_await Send(User("user/status").And("card/list")));
}

// --- frames ---

REGISTER_COMPONENT(MyPageFramePagingListViewController);

// The parameter must stay a value: OnConsumeButton passes _frames itself, and with a reference the
// move would be from _frames into _frames.
void MyPageFramePagingListViewController::Show(std::vector<UserMyPageFrame> frames) {
    _frames = std::move(frames);
    std::vector<Goods> rows;
    for (const UserMyPageFrame& frame : _frames) {
        // Rarity and Parameter of the Possession stay 0, as this tab has no order that reads them.
        // The frame in use can't be chosen again.
        rows.push_back({.reward = {RewardKind::Item, frame.item_cd},
                        .name = frame.name,
                        .description = frame.get_situation,
                        .button = frame.IsInUse() ? "MYPAGE_FRAME_IN_USE" : "MYPAGE_FRAME_CHOOSE",
                        .isDisabled = frame.IsInUse(),
                        .onButton = [this, frame] { (void)StartRoutine(OnConsumeButton(frame)); },
                        .subject = Possession{frame.chara_cd, frame.GetTime}});
    }
    ShowRows(std::move(rows));
}

Routine<> MyPageFramePagingListViewController::OnConsumeButton(UserMyPageFrame frame) {
    // Sends no request for the list. Showing the same frames is enough, because Show asks
    // IsInUse() anew for each.
    if (co_await SetHomeFrame(frame)) Show(_frames);
}

}  // namespace rosarium::items
