/*
 * Keeps two amounts and writes each to its label, with commas, as it is set.
 */
#include "ui/views/MyPageStatusControl.h"

#include "engine/scene/Description.h"
#include "foundations/Format.h"

namespace rosarium {

REGISTER_COMPONENT(MyPageStatusControl);

void MyPageStatusControl::Describe(Description& d) {
    d.Part("moneyText", &MyPageStatusControl::_moneyText)
        .Part("magicStoneText", &MyPageStatusControl::_magicStoneText);
}

// Writes the amounts held so far, at first 0, so that the labels don't keep the layout's text
// until a setter is called.
void MyPageStatusControl::Created() {
    SetMoney(_money);
    SetMagicStone(_magicStone);
}

void MyPageStatusControl::SetMoney(int64_t money) {
    _money = money;
    _moneyText->SetText(WithCommas(money));
}

void MyPageStatusControl::SetMagicStone(int64_t magicStone) {
    _magicStone = magicStone;
    _magicStoneText->SetText(WithCommas(magicStone));
}

}  // namespace rosarium
