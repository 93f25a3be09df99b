/*
 * Holds two amounts as numbers beside their labels, so that they can be read back without parsing
 * text.
 */
#pragma once

#include <cstdint>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// The player's gold and gems.
class MyPageStatusControl : public Component {
  public:
    static void Describe(Description& d);

    int64_t Money() const { return _money; }
    void SetMoney(int64_t money);
    int64_t MagicStone() const { return _magicStone; }
    void SetMagicStone(int64_t magicStone);

  protected:
    void Created() override;

  private:
    // Changed through SetMoney, which writes the label too; set alone, it would differ from what
    // is seen.
    int64_t _money = 0;
    int64_t _magicStone = 0;
    Ref<Label> _moneyText;
    Ref<Label> _magicStoneText;
};

}  // namespace rosarium
