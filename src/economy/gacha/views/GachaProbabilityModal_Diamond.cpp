/*
 * Shows the odds of a gacha in a modal, one view for each tab. Fill keeps the gacha, writes the
 * attention text and goes to the first tab; OnSelectView then works out the table for the picked
 * view from the kept gacha. Each cell of the table shows one rarity with its prizes and their
 * chances.
 */
#include "economy/gacha/views/GachaProbabilityModal_Diamond.h"

#include "economy/gacha/Probabilities.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"

namespace rosarium::gacha {
namespace {

// The last two fields go straight to CalcProbability and decide which prizes a view counts.
struct OddsView {
    const char* title;
    int64_t rarityLowerLimit;
    bool isCardOnly;
};
// The order is that of the tabs, since OnSelectView takes the tab's index as the index here.
constexpr OddsView oddsViews[] = {{"GACHA_PROBABILITY_MODAL_CATEGORY_DIAMOND_NORMAL_TITLE", 0, false},
                                  {"GACHA_PROBABILITY_MODAL_CATEGORY_DIAMOND_RARE4_TITLE", 4, true},
                                  {"GACHA_PROBABILITY_MODAL_CATEGORY_DIAMOND_RARE5_TITLE", 5, true}};
// The place of the RARE4 entry in oddsViews; it must move along with that entry.
constexpr int rare4View = 1;

class GachaProbabirityModalListCell : public ListViewCell<Probability> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(GachaProbabirityModalListCell, _rarity, _itemsNameText, _itemsProbabirityText));
    }

    void UpdateContent(const Probability& group) override {
        _rarity->SetText(RarityText(group.Rarity));
        _itemsNameText->SetText(group.Names());
        _itemsProbabirityText->SetText(group.Probabilities());
    }

    float WantedHeight(const Probability& group) override {
        constexpr float heading = 68, line = 40;
        // Counts one line for each item: three items want 68 + 40 * 3 = 188. A name that wrapped
        // would need more.
        return heading + line * float(group.Items.size());
    }

  private:
    Ref<Label> _rarity;
    Ref<Label> _itemsNameText;
    Ref<Label> _itemsProbabirityText;
};
REGISTER_COMPONENT(GachaProbabirityModalListCell);

}  // namespace

REGISTER_COMPONENT(GachaProbabilityModal_Diamond);

void GachaProbabilityModal_Diamond::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(GachaProbabilityModal_Diamond, _views, _textTitle, _table, _attention, OnSelectView));
}

void GachaProbabilityModal_Diamond::Fill(const Gacha& gacha) {
    // Kept before the tab is switched, because OnSelectView reads the copy.
    _gacha = gacha;
    const char* promises =
        gacha.EventFlg ? "GACHA_PROBABILITY_ATTENTION_EVENT" : "GACHA_PROBABILITY_ATTENTION_NORMAL";
    // Comes last so that it wins over the event text when both flags are set.
    if (gacha.PurchasedTenFlg) promises = "GACHA_PROBABILITY_ATTENTION_PURCHASED_TEN";
    _attention->SetText(Localize(promises) + Localize("GACHA_PROBABILITY_ATTENTION_ROUNDING"));
    _views->Tab(rare4View)->GetNode().SetActive(!gacha.PurchasedTenFlg);
    // The first view is there for every gacha, while the RARE4 tab may just have been hidden.
    _views->SwitchTab(0);
}

void GachaProbabilityModal_Diamond::OnSelectView(int index) {
    const OddsView& view = oddsViews[index];
    _textTitle->SetText(Localize(view.title));
    _table->Show(CalcProbability(_gacha.RarityProbabilities, LineupOf(_gacha), view.rarityLowerLimit,
                                 view.isCardOnly));
    // The rows are new, so the place scrolled to in the last view means nothing here.
    _table->GoToTop();
}

}  // namespace rosarium::gacha
