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

struct UserCard {
    std::string CharaCd;
    int32_t Rarity = 0;
    int32_t Parameter = 0;
    int64_t OpenedAt = 0;
};

template <class Subject, class Key, class Order>
SortChoice<Goods> SortedBy(const char* text, Key Subject::*key, Order isBefore) {
    return {text, [=](const Goods& a, const Goods& b) {
                return isBefore(a.Subject<Subject>().*key, b.Subject<Subject>().*key);
            }};
}

FilterChoice<Goods> ItemsOf(const char* text, ItemFilter filter) {
    return {text, [filter](const Goods& row) { return row.Subject<ItemFilter>() == filter; }};
}

}  // namespace

// --- items ---

REGISTER_COMPONENT(ItemPagingListViewController);

void ItemPagingListViewController::Describe(Description& d) {
    d.Has(MEMBERS(ItemPagingListViewController, _pages, _filter));
}

void ItemPagingListViewController::Created() {
    _pages->FilterBy<Goods>(*_filter, {{"ITEM_FILTER_CATEGORY_ALL"},
                                       ItemsOf("ITEM_FILTER_CATEGORY_STORY", ItemFilter::story),
                                       ItemsOf("ITEM_FILTER_CATEGORY_MINIGAME", ItemFilter::minigame),
                                       ItemsOf("ITEM_FILTER_CATEGORY_GACHA", ItemFilter::gacha),
                                       ItemsOf("ITEM_FILTER_CATEGORY_OTHER", ItemFilter::other)});
}

void ItemPagingListViewController::Show(const Replies& replies) {
    _status = UserStatus(replies);
    std::vector<Goods> rows;
    for (const UserItem& item :
         UserItem::ListOf(replies.List<OwnedItem>("item/list", "item_list"), _status)) {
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
    InputPause pause;
    if (item.IsTransition()) co_return co_await OfferTransition(item);
    if (co_await ConsumeItem(item, _status))
        Show(co_await Send(User("user/status").And("user/eventstatus").And("item/list")));
}

// --- cards ---

REGISTER_COMPONENT(CardPagingListViewController);

void CardPagingListViewController::Describe(Description& d) {
    d.Has(MEMBERS(CardPagingListViewController, _pages, _chara, _sort, Filter));
}

void CardPagingListViewController::Created() {
    _pages->SortBy<Goods>(
        *_sort, {SortedBy("CARD_SORT_CATEGORY_OPENED_AT_DESC", &UserCard::OpenedAt, std::greater()),
                 SortedBy("CARD_SORT_CATEGORY_OPENED_AT_ASC", &UserCard::OpenedAt, std::less()),
                 SortedBy("CARD_SORT_CATEGORY_RARITY_DESC", &UserCard::Rarity, std::greater()),
                 SortedBy("CARD_SORT_CATEGORY_RARITY_ASC", &UserCard::Rarity, std::less()),
                 SortedBy("CARD_SORT_CATEGORY_PARAMETER_DESC", &UserCard::Parameter, std::greater()),
                 SortedBy("CARD_SORT_CATEGORY_PARAMETER_ASC", &UserCard::Parameter, std::less())});
}

void CardPagingListViewController::Show(const Replies& replies) {
    _homeCards = UserStatus(replies).CardCdList();
    std::vector<Goods> rows;
    for (const OwnedCard& owned : replies.List<OwnedCard>("card/list", "cards")) {
        auto card = Masters::Find<CardMst>(owned.card_cd);
        if (!card || owned.count < 1) continue;
        rows.push_back({.reward = {RewardKind::Card, card->card_cd},
                        .name = card->name,
                        .description = fmt::format("{}{}\n{}{}", Localize("LABEL_RARITY"), card->rarity,
                                                   Localize("LABEL_PARAMETER"), card->parameter),
                        .button = "ITEM_BOX_DETAIL",
                        .onButton = [this, card] { (void)StartRoutine(OnDetailButton(*card)); },
                        .subject = UserCard{card->chara_cd, card->rarity, card->parameter, owned.opened_at}});
    }
    auto charaOf = [](const Goods& row) { return row.Subject<UserCard>().CharaCd; };
    _chara->Offer(CharaFilter::CodesOf(rows, charaOf), _chara->Chosen());
    _pages->Show(std::move(rows));
}

void CardPagingListViewController::Filter() {
    _pages->Filter<Goods>(
        "chara", [this](const Goods& row) { return _chara->Keeps(row.Subject<UserCard>().CharaCd); });
}

Routine<> CardPagingListViewController::OnDetailButton(CardMst card) {
    InputPause pause;
    int answer = co_await Ask<CardDetailController>(card);
    if (answer == CardDetailController::DeckOrganize) co_return OpenScene("DeckOrganizeScene");
    if (answer != CardDetailController::CardSetting || !co_await SetHomeCard(card, _homeCards)) co_return;
    co_await Ask<CardChangeFinishController>(card);
    Show(co_await Send(User("user/status").And("card/list")));
}

// --- frames ---

REGISTER_COMPONENT(MyPageFramePagingListViewController);

void MyPageFramePagingListViewController::Describe(Description& d) {
    d.Has(MEMBERS(MyPageFramePagingListViewController, _pages, _chara, _sort, Filter));
}

void MyPageFramePagingListViewController::Created() {
    auto time = &UserMyPageFrame::GetTime;
    _pages->SortBy<Goods>(*_sort, {SortedBy("CARD_SORT_CATEGORY_OPENED_AT_DESC", time, std::greater()),
                                   SortedBy("CARD_SORT_CATEGORY_OPENED_AT_ASC", time, std::less())});
}

void MyPageFramePagingListViewController::Show(std::vector<UserMyPageFrame> frames) {
    _frames = std::move(frames);
    std::vector<Goods> rows;
    for (const UserMyPageFrame& frame : _frames) {
        rows.push_back({.reward = {RewardKind::Item, frame.item_cd},
                        .name = frame.name,
                        .description = frame.get_situation,
                        .button = frame.IsInUse() ? "MYPAGE_FRAME_IN_USE" : "MYPAGE_FRAME_CHOOSE",
                        .isDisabled = frame.IsInUse(),
                        .onButton = [this, frame] { (void)StartRoutine(OnConsumeButton(frame)); },
                        .subject = frame});
    }
    _chara->Offer(CharaFilter::CodesOf(_frames, &UserMyPageFrame::chara_cd), _chara->Chosen());
    _pages->Show(std::move(rows));
}

void MyPageFramePagingListViewController::Filter() {
    _pages->Filter<Goods>(
        "chara", [this](const Goods& row) { return _chara->Keeps(row.Subject<UserMyPageFrame>().chara_cd); });
}

Routine<> MyPageFramePagingListViewController::OnConsumeButton(UserMyPageFrame frame) {
    if (co_await SetHomeFrame(frame)) Show(_frames);
}

}  // namespace rosarium::items
