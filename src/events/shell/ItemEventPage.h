#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "events/shell/EventBand.h"
#include "events/shell/EventScreen.h"
#include "events/state/ItemEvent.h"
#include "records/UserStatus.h"
#include "rewards/Thumbnail.h"

namespace rosarium {

// What the first pages of the collect event and the vote event have in front of their partner: period,
// banners, the player's figures, the next reward, and the buttons.
//
//     ItemEventPage { + YourScreen { }  _goToTouchGameButton.on.click: OnClickGo  … }
//
// The screen's plan has Reward::Masters() and Reward::Packages().
class ItemEventPage : public Component {
  public:
    // What each family words and pictures in its own way.
    struct Look {
        std::string heldLabel, nextLabel, partnerText, goText;
        std::string goPicture;  // in the event's folder
    };
    struct Standing {
        std::string rank;
        int64_t itemsHeld = 0;
        int64_t uses = 0, usesToNextBonus = 0;  // touches or votes
        std::string collect_bonus_cd;           // of that bonus
    };

    static void Describe(Description& d);

    // Her status holds "user/eventstatus".
    void Init(const Look& look, const UserStatus& player);
    Routine<> InitBanners() { return Shell().InitBanners(_banners); }
    void ShowStanding(const Standing& standing);

  private:
    EventScreen& Shell() const { return *Get<EventScreen>(); }
    const ItemEvent& Event() const { return static_cast<const ItemEvent&>(Shell().Record()); }
    void SetNextBonusItemToCome(const std::string& collectBonusCode);

    void OnClickRankingButton();
    void OnClickShopButton();
    void OnClickMenuButton() { Shell().ShowMenuModal(); }

    Ref<EventBand> _band;
    Ref<BannerRow> _banners;
    Ref<Picture> _collectItemImage, _collectItemButtonImage, _goToTouchGameButtonImage;
    Ref<Label> _selfRankingText, _changePartnerButton, _goText;
    Ref<Label> _haveCollectItemCountLabel, _haveCollectItemCount;
    Ref<Label> _totalTouchCountLabel, _totalTouchCount;
    Ref<Label> _nextTouchCountLabel, _nextTouchCount;
    Ref<Thumbnail> _nextCollectionBonusImage;
    Ref<Node> _noNextBonus, _newIcon, _feverRibbon;
    Ref<Button> _goToTouchGameButton;
};

using ElectEventRouteStatusController = ItemEventPage;

}  // namespace rosarium
