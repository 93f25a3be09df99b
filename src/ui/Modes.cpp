/*
 * Swaps the screen shown inside a scene while the curtain is closed. Switch turns input off and
 * fades out, then Replace removes the old mode with its dialogs and makes the new one under this
 * node.
 */
#include "ui/Modes.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "ui/ForemostCanvasController.h"

namespace rosarium {

void Modes::Switch(std::string layout, SceneArgument argument) {
    UIManager::Instance().InputNG();
    // The scene may be gone when the curtain has closed, so the callback holds a Ref and checks
    // it.
    UIManager::Instance().FadeOut([=, self = Ref<Modes>(*this)] {
        if (self) self->Replace(layout, argument);
    });
}

void Modes::Replace(const std::string& layout, SceneArgument argument) {
    Layouts& layouts = GetGame().Keep<Layouts>();
    if (!layouts.Has(layout)) {
        LOG_ERROR("there is no mode {}", layout);
        return AppSceneManager::Instance().LoadScene("TitleScene", false);
    }
    LOG_INFO("{}", layouts.WhereIs(layout));
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    if (_mode) {
        _mode->Destroy();
        // Dialogs lie on a canvas outside the mode's node and would otherwise stay behind.
        ForemostCanvasController::Instance().DestroyAllChild();
    }
    UIManager::Instance().InputNG();
    // Set before the layout is made, so that the new mode already finds its own argument in
    // ModeArgument.
    _argument = std::move(argument);
    _mode = layouts.Make(layout, GetNode());
    _mode->Stretch();
}

}  // namespace rosarium
