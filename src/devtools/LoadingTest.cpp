#include "engine/input/Input.h"
#include "engine/scene/Game.h"
#include "ui/Screen.h"
#include "ui/shell/LoadingDisplayControl.h"

namespace rosarium::devtools {
namespace {

// A closed curtain of its own, which a tap opens.
class LoadingTest : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(LoadingTest, _loadingDisplay)); }

  private:
    ScreenPlan Plan() override { return ScreenPlan().Header("ローディング", Back::To("DebugScene"), false); }
    void Build(const Replies&) override { _loadingDisplay->Show({}, true, true); }

    void Update() override {
        if (GetGame().Keep<Input>().Now().pressed) _loadingDisplay->Close({}, false);
    }

    Ref<LoadingDisplayControl> _loadingDisplay;
};
REGISTER_COMPONENT(LoadingTest);

}  // namespace
}  // namespace rosarium::devtools
