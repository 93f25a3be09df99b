#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"
#include "records/UserStatus.h"
#include "ui/Screen.h"

namespace rosarium::shop {
namespace {

// Where shortages of gems lead. Nothing is sold for money, so it can only say that.
class GemShopScene : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(GemShopScene, _all, _purchased, GoBack)); }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan().User("user/statusmin").Header("GEM_SHOP_TITLE").Footer();
    }

    void Build(const Replies& replies) override {
        UserStatus status(replies);
        _all->SetText(Localize("NUM_MAGICKSTONE_WITH_UNIT", status.point));
        _purchased->SetText(Localize("NUM_MAGICKSTONE_WITH_UNIT", status.point_purchased));
    }

    void GoBack() { Header()->OnClickBackButton(); }

    Ref<Label> _all;
    Ref<Label> _purchased;
};
REGISTER_COMPONENT(GemShopScene);

}  // namespace
}  // namespace rosarium::shop
