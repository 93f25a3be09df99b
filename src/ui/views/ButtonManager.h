#pragma once

#include <vector>

#include "engine/input/Button.h"
#include "foundations/Using.h"

namespace rosarium {

// Lets only one of several buttons be pressed within a second, whichever it is. For buttons that act at once:
// behind one that sends something, input is off until the answer is there.
//
//     Node { + ButtonManager { buttons: _buy _sell } … }
class ButtonManager : public Component {
  public:
    static void Describe(Description& d);

    void AddButton(Button& button);
    void RemoveButton(const Button& button);

  protected:
    void Start() override;

  private:
    std::vector<Ref<Button>> _buttons;
};

}  // namespace rosarium
