/*
 * Adds to the tutorial base a present with its name, picture and the amount before and after.
 * ShowPresent fills in the texts and amounts at once from the Present and the item's row. The
 * picture follows in a routine of its own, so the rest is not held up while its package is
 * fetched.
 */
#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "records/ItemMst.h"
#include "rewards/Thumbnail.h"
#include "tutorial/TutorialControllerBase.h"
#include "ui/dialogs/ValueChangeViewerManager.h"

namespace rosarium {
namespace {

// The tutorials of the avatar mission and of his story: the last page shows what she got to try them with.
class TutorialPresentController : public TutorialControllerBase {
  public:
    static void Describe(Description& d) {
        TutorialControllerBase::Describe(d);
        d.Has(MEMBERS(TutorialPresentController, _present, _thumbnail, _itemNameText, _amount));
    }

  private:
    void ShowPresent(const Present& present) override {
        _present->SetActive(true);
        _itemNameText->SetText(Masters::Row<ItemMst>(present.item_cd).item_name);
        _amount->SetTitle(Localize("TUTORIAL_PRESENT_HELD"));
        _amount->SetBeforeValueInt(present.BeforeAmount);
        _amount->SetAfterValueInt(present.AfterAmount);
        StartRoutine(ShowPicture(present.item_cd));
    }

    // The code is taken by value, because the routine may still be waiting when the Present it
    // came from is gone.
    Routine<> ShowPicture(std::string itemCode) {
        co_await PackageSet{PackageTextureItem}.Need();
        _thumbnail->Show(Reward{RewardKind::Item, itemCode});
    }

    Ref<Node> _present;
    Ref<Thumbnail> _thumbnail;
    Ref<Label> _itemNameText;
    Ref<ValueChangeViewerManager> _amount;
};
REGISTER_COMPONENT(TutorialPresentController);

}  // namespace
}  // namespace rosarium
