#pragma once

#include "economy/gacha/GachaResult.h"
#include "engine/view/Label.h"
#include "rewards/Thumbnail.h"

namespace rosarium::gacha {

// One hit of the result. What she had already turns over, and shows what she got for it.
class GachaHitItem : public Component {
  public:
    static void Describe(Description& d);

    void Bind(const Gacha& gacha, const GachaResult::Present& hit);
    void ShowTradeImage();
    // Its name and its stars; empty for what is neither card nor avatar.
    const std::string& DetailText() const { return _detailText; }

  private:
    bool IsOver3Card() const;
    void PlayVoice();
    Routine<> OnPressImage();

    GachaResult::Present _hit;
    std::string _detailText;
    Color _rare1Glow;
    Color _rare2Glow;
    Ref<Image> _glow;
    Ref<Node> _front;
    Ref<Thumbnail> _itemImage;
    Ref<Node> _newMark;
    Ref<Node> _voiceMark;
    Ref<Node> _gainScenarioImage;
    Ref<Node> _gainCollectImage;
    Ref<Node> _back;
    Ref<Thumbnail> _tradeImage;
    Ref<Label> _tradeText;
};

}  // namespace rosarium::gacha
