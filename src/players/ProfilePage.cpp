/*
 * Fills the partner cards of a profile, and hides or shows the page with its header and footer.
 * _hidden is both the list of hidden nodes and the state of the toggle: while it is empty
 * everything is shown, and the next toggle hides. RankBadge stands apart and picks a sprite by
 * rank.
 */
#include "players/ProfilePage.h"

#include "assets/packages/Packages.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarResourceLoadService.h"
#include "core/IUIManager.h"
#include "records/CardMst.h"
#include "ui/Screen.h"
#include "ui/shell/FooterController.h"

namespace rosarium {

REGISTER_COMPONENT(ProfilePage);
REGISTER_COMPONENT(RankBadge);

void ProfilePage::Describe(Description& d) {
    d.Has(MEMBERS(ProfilePage, _room, _topPage, _mainPlace, _subPlace, _mainPartner, _subPartner,
                  ToggleWholeRoom));
}

void ProfilePage::AddTo(ScreenPlan& plan) {
    plan.Packages(AvatarResourceLoadService::Packages(), PackageTextureCard)
        .Masters<CardMst>(AvatarApiLoadService::AvatarMasters());
}

void ProfilePage::ShowCards(const std::string& mainCode, const std::string& subCode) {
    _mainPartner->Show(mainCode);
    _subPartner->Show(subCode);
    _mainPlace->SetActive(!_mainPartner->IsEmpty());
    _subPlace->SetActive(!_subPartner->IsEmpty());
}

void ProfilePage::ToggleWholeRoom() { AvatarDisplayFullOnOff(!_hidden.empty()); }

// The bars outlive the screen, which the device's back key can end at any time.
void ProfilePage::Destroyed() { AvatarDisplayFullOnOff(true); }

void ProfilePage::AvatarDisplayFullOnOff(bool isInfoShown) {
    if (!isInfoShown) {
        // The page goes in first and without a condition, so the list is not empty even where
        // there is no header or footer. The next toggle relies on that to know that it has to show
        // things again.
        _hidden = {_topPage};
        if (auto* header = GetNode().GetAbove<Screen>()->Header()) _hidden.emplace_back(header->GetNode());
        if (auto* footer = UIManager::Instance().Footer()) _hidden.emplace_back(footer->GetNode());
    }
    for (const Ref<Node>& node : _hidden) {
        if (node) node->SetActive(isInfoShown);
    }
    if (isInfoShown) _hidden.clear();
}

void RankBadge::Show(int64_t rank) {
    // Ranks start at 1 and the sprites at 0: with three crowns, rank 3 takes _crowns[2], while 0
    // and 4 hide the badge.
    bool isRankIn = rank >= 1 && rank <= std::ssize(_crowns);
    GetNode().SetActive(isRankIn);
    if (isRankIn) Get<Image>()->SetSprite(_crowns[rank - 1]);
}

}  // namespace rosarium
