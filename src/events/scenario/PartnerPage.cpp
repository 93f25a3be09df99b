/*
 * Decides whether a carousel page carries a picture, and draws that page in its cell.
 */
#include "events/scenario/PartnerPage.h"

#include "ui/views/List.h"

namespace rosarium::scenario {
namespace {

class ScenarioPartnerPageCell : public ListViewCell<PartnerPage> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(ScenarioPartnerPageCell, _picture)); }

    void UpdateContent(const PartnerPage& page) override {
        // Clearing keeps a picture shown earlier in this cell from staying on a page that has
        // none.
        page.picture ? _picture->Show(*page.picture) : _picture->Clear();
    }

  private:
    Ref<Picture> _picture;
};
REGISTER_COMPONENT(ScenarioPartnerPageCell);

}  // namespace

PartnerPage PartnerPage::Of(const EventScreen& screen, const std::string& path) {
    // The style may be absent; the page then gets its picture, just as when use_chara is off.
    if (screen.Style() && screen.Style()->chara.use_chara) return {};
    return {screen.Files().File(path)};
}

}  // namespace rosarium::scenario
