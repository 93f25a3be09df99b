#pragma once

#include <string>
#include <vector>

#include "engine/view/Label.h"
#include "foundations/Record.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"

namespace rosarium {

// Something that the player gets on top of what he did: an item, a piece of clothing, or a card.
struct CommonBonusInfo {
    std::string BonusDescription;
    std::string ItemCd;
    int ItemCount = 0;
    std::string ItemDescription;
    std::string Type;  // "item", "avatar" or "card"
    std::string CardCd;
    std::string AvatarItemCd;
    std::string GrantMessage;

    Reward ToReward() const;
    void Read(Fields& fields);
};

class CommonBonusGetModal : public Modal {
  public:
    static void Describe(Description& d);

    using Content = CommonBonusInfo;
    void Fill(const CommonBonusInfo& bonus);

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Label> _bonusNameText;
    Ref<Label> _contentsText;
    Ref<Label> _grantText;
};

// Shows them one after the other. Their packages have to be loaded: items, avatars and cards.
Routine<> ShowCommonBonusGetModal(std::vector<CommonBonusInfo> bonuses);

}  // namespace rosarium
