#pragma once

#include "avatar/rig/BuyAvatarInfo.h"
#include "purchase/PriceTag.h"
#include "purchase/ValueChanges.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"

namespace rosarium {

// Shows an avatar item with its prices. It answers with the PaymentMethod, or `dismissed`.
class BuyAvatarDialogController : public Modal {
  public:
    static void Describe(Description& d);

    struct Content {
        BuyAvatarInfo info;
        bool isPointOnly = false;
        int userAvatarCount = 0;
    };
    void Fill(const Content& content);
    bool Asks() const override { return true; }  // also when one button is left: gems are all that pays

  private:
    void ShowAvatar(const AvatarMst& avatar, int userAvatarCount);
    void ShowCloset(const BuyAvatarInfo& info);
    void ShowPayment(const BuyAvatarInfo& info, bool isPointOnly);

    Ref<Thumbnail> _thumbnail;
    Ref<Label> _avatarName;
    Ref<Label> _rarity;
    Ref<PriceTag> _pointPrice;
    Ref<PriceTag> _goldPrice;
    Ref<Label> _annotation;
    Ref<ValueChanges> _changes;
    Ref<Node> _closetView;
    Ref<Thumbnail> _closetThumbnail;
    Ref<Label> _closetMessage;
    Ref<PriceTag> _closetPrice;
    Ref<PriceTag> _myPoint;
    Ref<PriceTag> _myGold;
    Ref<Label> _pointCost;
    Ref<Node> _goldButton;
    Ref<Label> _goldCost;
};

}  // namespace rosarium
