#pragma once

#include <string>

#include "engine/layout/Template.h"
#include "engine/view/Camera.h"
#include "foundations/Using.h"

namespace rosarium {

// Places the template of an animated card on a layer. Its first motion plays without end.
class CardAnimationUtil {
  public:
    // Cameras that the template brings end up just beneath `cam`. `modalContents` is hidden while it loads;
    // none keeps the one given before. With `expandBgFlg` its canvases fill the height of a tall phone.
    void Init(Node& animation, Camera& cam, Node* modalContents, bool expandBgFlg);
    // Takes no taps meanwhile. A card without a template leaves the layer as it is.
    Routine<> SetCardTemplate(std::string code);
    void SetTemplate(const Template& card);
    void destroyAnimationObject();

  private:
    void PutCamerasBeneath(Node& copy) const;

    Ref<Node> _animationCardLayer;
    Ref<Camera> _cam;
    Ref<Node> _modalObject;
    bool _expandBgFlg = false;
};

}  // namespace rosarium
