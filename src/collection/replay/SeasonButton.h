#pragma once

#include "assets/packages/Picture.h"
#include "collection/replay/StrategyChara.h"
#include "engine/input/Button.h"
#include "engine/view/Label.h"
#include "ui/views/Rows.h"

namespace rosarium::collection {

// The banner of one season. Only a season that she has chosen can be tapped.
class SeasonButton : public ListViewCell<StrategyChara> {
  public:
    static void Describe(Description& d);
    void UpdateContent(const StrategyChara& chara) override;

  private:
    Ref<Picture> _banner;
    Ref<Label> _name;  // lies beneath the banner, for a season that has none
};

}  // namespace rosarium::collection
