#pragma once

#include "economy/gacha/views/GachaPlayButtons.h"
#include "engine/view/Label.h"
#include "ui/views/Rows.h"

namespace rosarium::gacha {

// A gacha as the top screen offers it to this player.
struct OfferedGacha {
    Gacha gacha;
    UserStatus status;
    SpriteRef banner;
    bool isNew = false;
};

class GachaTopCell : public ListViewCell<OfferedGacha> {
  public:
    static void Describe(Description& d);
    void UpdateContent(const OfferedGacha& offered) override;
    float WantedHeight(const OfferedGacha& offered) override;

  private:
    void OnPressItemBtn();
    void OnPressAnnounceBtn();

    Ref<Node> _banner;
    Ref<Image> _image;
    Ref<Label> _gachaPeriod;
    Ref<Node> _gachaNew;
    Ref<Node> _gachaRevival;
    Ref<Node> _pickup;
    Ref<Label> _pickupText;
    Ref<Node> _countRarityObj;
    Ref<Label> _countRarityText;
    Ref<GachaPlayButtons> _playButtons;
};

// What a player should know of all gachas.
Routine<> ShowAnnouncement();

}  // namespace rosarium::gacha
