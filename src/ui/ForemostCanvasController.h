#pragma once

#include "engine/layout/Template.h"
#include "engine/view/Camera.h"
#include "ui/Modal.h"

namespace rosarium {

// The canvas above the screen where dialogs lie, with a camera of its own. It goes with its scene; the next
// one gets its own when a dialog is first shown there.
class ForemostCanvasController : public Component {
  public:
    static void Describe(Description& d);

    static ForemostCanvasController& Instance();

    // On top of all dialogs that are there.
    Node& AddChild(std::unique_ptr<Node> node);
    Node& InstantiateModal(const TemplateRef& layout);
    void ShowModal(Modal& modal) { modal.Show(); }
    // Whether any dialog is open.
    bool IsActiveChildren() const;
    void DestroyAllChild();

    Ref<Node> Canvas;
    Ref<engine::Camera> Camera;
};

}  // namespace rosarium
