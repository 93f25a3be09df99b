#pragma once

#include <functional>
#include <vector>

#include "engine/input/Toggle.h"
#include "engine/layout/Template.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "story/driver/IUiController.h"

namespace rosarium {

// A question of the story with its answers. The reader picks one, and settles on it or picks again.
class DefaultSelectItemController : public Component {
  public:
    static void Describe(Description& d);

    // Calls back once with the place of the answer, and is gone.
    void SetSelectItemData(const DefaultSelectItemData& texts, std::function<void(size_t)> onItemSelected);

    void CancelSelection();
    void ConfirmSelection();

  private:
    void AddItem(const std::string& text);
    Routine<> Appear();
    void OnBecomeAvaiable() { _items->SetTakesTaps(true); }
    void OnSelected(size_t index);
    void ShowSelection();
    Routine<> Leave();

    Ref<Image> _icon;
    Ref<Label> _message;
    Ref<Group> _items;
    TemplateRef _item;
    Ref<Group> _confirmation;
    std::vector<Ref<Toggle>> _selectItems;
    Option<size_t> _selectedIndex;
    std::function<void(size_t)> _onItemSelected;
};

}  // namespace rosarium
