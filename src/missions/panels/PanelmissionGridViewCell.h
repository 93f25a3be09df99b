#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "ui/views/List.h"

namespace rosarium::missions {

enum class PanelState { NotActive, Open, Waiting, Received };

struct PanelmissionGridViewModel {
    std::string folder;
    std::string picture;  // empty: a place without a task
    PanelState state = PanelState::Open;
    bool coversPicture = false;  // it goes once its reward is received
};

// A panel of a board, or a daily task.
class PanelmissionGridViewCell : public ListViewCell<PanelmissionGridViewModel> {
  public:
    static void Describe(Description& d);
    void UpdateContent(const PanelmissionGridViewModel& vm) override;

  protected:
    void Start() override;

  private:
    void LoadPictures(const PanelmissionGridViewModel& vm);

    std::string _shownPicture;
    Tween::Handle _uncovering;
    Ref<Picture> _image;
    Ref<Picture> _blink;
    Ref<Picture> _complete;
    Ref<Node> _notActiveTextObject;
};

}  // namespace rosarium::missions
