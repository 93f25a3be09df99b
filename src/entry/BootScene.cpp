#include "core/AppSceneManager.h"
#include "core/TirelaAppManager.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "entry/DirectStart.h"

namespace rosarium {
namespace {

// Waits until everything stands, and gives way to the title.
class BootScene : public Component {
  protected:
    void Start() override { (void)StartRoutine(GoOn()); }

  private:
    Routine<> GoOn() {
        co_await Until([] { return TirelaAppManager::Isinitialized(); });
        if (auto& direct = GetGame().Keep<DirectStart>(); !direct.scene.empty())
            co_return co_await direct.Run();
        // The title tells by this entry that it is the first one since the start.
        AppSceneManager::Instance().SetSceneHistory("BootScene");
        AppSceneManager::Instance().LoadScene("TitleScene", true);
    }
};
REGISTER_COMPONENT(BootScene);

}  // namespace
}  // namespace rosarium
