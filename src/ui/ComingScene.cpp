#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "engine/scene/Description.h"

namespace rosarium {

// 「つづきは準備中です」: for scenes that are known but not there yet.
class ComingScene : public Component {
  public:
    static void Describe(Description& d) { d.Method("OnClickTitle", &ComingScene::OnClickTitle); }

    void OnClickTitle() {
        UIManager::Instance().FadeOut([] { AppSceneManager::Instance().LoadScene("TitleScene", false); });
    }

  protected:
    void Start() override {
        UIManager::Instance().FadeIn([] { UIManager::Instance().InputOK(); });
    }
};
REGISTER_COMPONENT(ComingScene);

}  // namespace rosarium
