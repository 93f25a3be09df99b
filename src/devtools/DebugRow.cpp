#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"
#include "ui/views/Rows.h"

namespace rosarium::devtools {
namespace {

class DebugRow : public ListViewCell<std::string> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(DebugRow, _text)); }
    void UpdateContent(const std::string& text) override { _text->SetText(text); }

  private:
    Ref<Label> _text;
};
REGISTER_COMPONENT(DebugRow);

}  // namespace
}  // namespace rosarium::devtools
