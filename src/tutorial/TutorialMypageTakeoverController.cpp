#include "assets/sound/Speak.h"
#include "engine/scene/Description.h"
#include "tutorial/TutorialControllerBase.h"
#include "ui/OpenScene.h"

namespace rosarium {
namespace {

class TutorialMypageTakeoverController : public TutorialControllerBase {
  public:
    static void Describe(Description& d) {
        TutorialControllerBase::Describe(d);
        d.Has(MEMBERS(TutorialMypageTakeoverController, MoveTakeoverSettingScene));
    }

  private:
    // It stays open and goes with the scene, so that no further pop-up begins.
    void MoveTakeoverSettingScene() {
        StartRoutine(Speak({}));
        OpenScene("TakeOverSettingScene");
    }
};
REGISTER_COMPONENT(TutorialMypageTakeoverController);

}  // namespace
}  // namespace rosarium
