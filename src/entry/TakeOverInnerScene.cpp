#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// In a take-over screen: takes the footer away, and shows whose records are on this device.
//
//     Label { id: _code  + TakeOverInnerScene { friendSearchCodeText: _code } }
class TakeOverInnerScene : public Component {
  public:
    static void Describe(Description& d) {
        d.Field("friendSearchCodeText", &TakeOverInnerScene::FriendSearchCodeText);
    }

  private:
    void Start() override {
        (void)StartRoutine(UIManager::Instance().DeleteFooter());
        if (!FriendSearchCodeText) return;
        std::string code = UserConfig::FriendSearchCode.Get();
        FriendSearchCodeText->SetText(code.empty() ? "123456789" : code);
    }

    Ref<Label> FriendSearchCodeText;
};
REGISTER_COMPONENT(TakeOverInnerScene);

}  // namespace
}  // namespace rosarium
