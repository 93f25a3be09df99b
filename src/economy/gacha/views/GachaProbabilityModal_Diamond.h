#pragma once

#include "economy/gacha/Gacha.h"
#include "ui/Modal.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::gacha {

// The chance of every prize: in any draw, and in those that promise four or five stars.
class GachaProbabilityModal_Diamond : public Modal {
  public:
    using Content = Gacha;

    static void Describe(Description& d);
    void Fill(const Gacha& gacha);

  private:
    void OnSelectView(int index);

    Gacha _gacha;
    Ref<Tabs> _views;
    Ref<Label> _textTitle;
    Ref<List> _table;
    Ref<Label> _attention;
};

}  // namespace rosarium::gacha
