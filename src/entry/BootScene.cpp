#include "core/AppSceneManager.h"
#include "core/TirelaAppManager.h"
#include "engine/scene/Description.h"

namespace rosarium {

// Waits until everything stands, and gives way to the title.
class BootScene : public Component {
  protected:
    void Start() override { (void)StartRoutine(GoOn()); }

  private:
    Routine<> GoOn() {
        co_await Until([] { return TirelaAppManager::Isinitialized(); });
        // The title tells by this entry that it is the first one since the start.
        AppSceneManager::Instance().SetSceneHistory("BootScene");
        AppSceneManager::Instance().LoadScene("TitleScene", true);
    }
};
REGISTER_COMPONENT(BootScene);

}  // namespace rosarium
