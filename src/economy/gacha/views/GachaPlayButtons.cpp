/*
 * Shows the draw buttons of one gacha and starts the draw when one is pressed. Bind keeps the
 * gacha and status, asks FaceOf for the look of each play count and hands it to a GachaPlayButton,
 * which only displays it. A press then passes the kept values to Draw, so Bind must come before
 * any press.
 */
#include "economy/gacha/views/GachaPlayButtons.h"

#include "economy/gacha/Draw.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "ui/Screen.h"

namespace rosarium::gacha {
namespace {

// Show sets all parts of the button each time, so nothing of an earlier face is left when the
// button is bound again.
class GachaPlayButton : public Component {
  public:
    static void Describe(Description& d) {
        d.Field("icons", &GachaPlayButton::_icons);
        d.Has(MEMBERS(GachaPlayButton, label, cost, icon, tag, _limited, _buttonLightAnim));
    }

    void Show(const PlayButtonFace& face, float width) {
        GetNode().SetActive(face.isShown);
        GetNode().SetSizeDelta({width, GetNode().SizeDelta().y});
        Get<Button>()->SetInteractable(face.isInteractable);
        label->SetText(face.action);
        cost->SetText(face.cost);
        // Indexed by the enum's number, so the scene must list the icons in that order; at()
        // throws if one is lacking.
        icon->SetSprite(_icons.at(size_t(face.icon)));
        // A button that cannot be pressed shows no tag, even when the face has a text for it.
        tag->SetActive(!face.tag.empty() && face.isInteractable);
        tag->GetBelow<Label>(true)->SetText(face.tag);
        _limited->SetActive(face.isLimitedMedal);
        _buttonLightAnim->SetActive(face.shines);
    }

  private:
    std::vector<SpriteRef> _icons;  // by PlayButtonFace::Icon
    Ref<Label> label;
    Ref<Label> cost;
    Ref<Image> icon;
    Ref<Node> tag;
    Ref<Node> _limited;
    Ref<Node> _buttonLightAnim;
};
REGISTER_COMPONENT(GachaPlayButton);

}  // namespace

REGISTER_COMPONENT(GachaPlayButtons);

void GachaPlayButtons::Describe(Description& d) {
    d.Has(MEMBERS(GachaPlayButtons, _playDiscountButton, _playOneButton, _playTenButton,
                  _playPurchasedTenButton, OnPressConfirmBtn));
}

void GachaPlayButtons::Bind(const Gacha& gacha, const UserStatus& status) {
    constexpr float widthOfThree = 228, widthOfFewer = 320;
    // Copied, since the press comes long after this call has returned.
    _gacha = gacha;
    _status = status;

    // Worked out first, because it decides the width of all the buttons: with the discount three
    // share the row, 3 * 228 = 684, and without it two do, 2 * 320 = 640.
    PlayButtonFace discount = FaceOf(gacha, status, PlayCount::Discount);
    auto show = [&](Node& button, const PlayButtonFace& face) {
        button.Get<GachaPlayButton>()->Show(face, discount.isShown ? widthOfThree : widthOfFewer);
    };
    show(*_playDiscountButton, discount);
    show(*_playOneButton, FaceOf(gacha, status, PlayCount::One));
    // Two nodes can stand for the draw of ten. The flag picks the one to fill, and the other is
    // switched off, so both are never seen together.
    show(gacha.PurchasedTenFlg ? *_playPurchasedTenButton : *_playTenButton,
         FaceOf(gacha, status, PlayCount::Ten));
    (gacha.PurchasedTenFlg ? _playTenButton : _playPurchasedTenButton)->SetActive(false);
}

// The draw belongs to the screen: a list may put these buttons away meanwhile.
void GachaPlayButtons::OnPressConfirmBtn(PlayCount type) {
    GetNode().GetAbove<Screen>()->StartRoutine(Draw(_gacha, _status, type));
}

}  // namespace rosarium::gacha
