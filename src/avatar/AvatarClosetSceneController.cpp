/*
 * Shows the player's items on one tab for each avatar type, sorted and filtered, with their number
 * against the limit. Created wires the sort button and the filters; Build takes the replies,
 * collects a list for each tab and lets ExecReSort put them on the screen. One index links
 * typeOfTab, _gridDataSource, the tabs and the pages, so all four must keep the same order.
 */
#include "avatar/AvatarClosetSceneController.h"

#include "avatar/AvatarCategoryConfig.h"
#include "avatar/AvatarDetailModalController.h"
#include "avatar/AvatarThumbnailSortService.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/BuyCapacity.h"
#include "foundations/LanguageManager.h"

namespace rosarium::avatar {
namespace {

constexpr std::string_view typeOfTab[] = {AvatarConfig::MyAvatarType, AvatarConfig::PartnerAvatarType,
                                          AvatarConfig::RoomAvatarType};

}  // namespace

REGISTER_COMPONENT(AvatarClosetSceneController);

void AvatarClosetSceneController::Describe(Description& d) {
    d.Has(MEMBERS(AvatarClosetSceneController, _tabs, _pages, _sortButton, _roomAvatarCount,
                  OnClickShowBuyModal));
}

void AvatarClosetSceneController::Created() {
    using namespace AvatarThumbnailSortService;
    _sortButton->Offer(Captions(AvatarSortCategory_Closet));
    _sortButton->onChoose.Subscribe(*this, [this](int) {
        ExecReSort();
        // Only a sort order chosen by hand leads back to the top; ExecReSort alone, as after a
        // changed favourite, does not turn the pages.
        for (auto* list : _pages->GetAllBelow<PagedCollection>(true)) list->ShowFromTop();
    });
    for (size_t tab = 0; tab < std::size(typeOfTab); ++tab)
        InitFilter(*_pages->Children()[tab], typeOfTab[tab]);
}

void AvatarClosetSceneController::InitFilter(Node& tab, std::string_view avatarType) {
    std::vector<FilterChoice<AvatarItemRef>> choices{{"FILTER_ALL"}};
    for (ItemCategory category : AvatarCategoryConfig::Of(avatarType)) {
        // The name is localized once, when the filter is made, and kept in the closure. Items are
        // matched by the category name of their master row and not by code, so that name and the
        // caption must be spelled alike.
        auto isOfIt = [name = Localize(category.csvKey)](const AvatarItemRef& item) {
            return item->Master().item_category_name == name;
        };
        choices.push_back({std::string(category.csvKey), isOfIt});
    }
    tab.GetBelow<PagedCollection>(true)->FilterBy(*tab.GetBelow<ChoiceButton>(true), std::move(choices));
}

ScreenPlan AvatarClosetSceneController::Plan() {
    return AvatarApiLoadService::Plan()
        .Masters(CapacityMasters())
        .Header("AVATAR_CLOSET_SCENE_TITLE")
        .Footer()
        .Tutorial(FirstUse::AvatarCloset);
}

void AvatarClosetSceneController::Build(const Replies& replies) {
    _avatarDataManager = AvatarDataManager(replies);
    _avatarDataManager.resetTempAvatarList();
    _userStatus = UserStatus(replies);
    // A second Build would otherwise add its lists behind the old ones, and ExecReSort would reach
    // for tabs that do not exist.
    _gridDataSource.clear();
    for (std::string_view type : typeOfTab)
        _gridDataSource.push_back(_avatarDataManager.GetAvatarListByAvatarType(type));
    ExecReSort();
    ShowCapacity();
}

void AvatarClosetSceneController::ExecReSort() {
    using namespace AvatarThumbnailSortService;
    for (int tab = 0; tab < std::ssize(_gridDataSource); ++tab) {
        AvatarItems& items = _gridDataSource[tab];
        items = SortAvatarItem(std::move(items), AvatarSortCategory_Closet[_sortButton->Chosen()]);
        _tabs->Tab(tab)->SetBadgeText(std::to_string(items.size()));
        _tabs->Tab(tab)->VisibilityBadge(true);
        _pages->Children()[tab]->GetBelow<PagedCollection>(true)->Show(items);
    }
}

void AvatarClosetSceneController::ShowCapacity() {
    _roomAvatarCount->SetText(CapacityText(_userStatus.avatar_count, _userStatus.room_avatar_max));
}

Routine<> AvatarClosetSceneController::OnClickThumbnail(AvatarItemRef item) {
    // The modal writes into this very item, so comparing the flag before and after shows whether
    // the order may have changed. Marking and unmarking in one visit sorts nothing.
    bool wasFavourite = item->FavoriteFlg;
    co_await Ask<AvatarDetailModalController>(item);
    if (item->FavoriteFlg != wasFavourite) ExecReSort();
}

Routine<> AvatarClosetSceneController::OnClickShowBuyModal() {
    if (!co_await BuyCapacity(AvatarConfig::ClosetItemCd, _userStatus)) co_return;
    // The new limit is known to the server, so the status is fetched again. The items are the same
    // as before, and the lists stay untouched.
    _userStatus = UserStatus(co_await Send(User("user/status")));
    ShowCapacity();
}

}  // namespace rosarium::avatar
