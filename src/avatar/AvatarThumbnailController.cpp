/*
 * Draws one cell of an avatar list and passes its taps to the AvatarListScreen above it. The
 * screen decides the marks through MarksOf; the cell shows them and loads the picture when its
 * item code changes.
 */
#include "assets/packages/Picture.h"
#include "avatar/AvatarListScreen.h"
#include "engine/input/Button.h"
#include "records/PictureOf.h"
#include "ui/services/ExpireDateThumbnail.h"
#include "ui/views/Rows.h"

namespace rosarium::avatar {
namespace {

// One item in any list of the avatar screens.
class AvatarThumbnailController : public ListViewCell<AvatarItemRef> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AvatarThumbnailController, _thumbnailImg, _isCheck, _wearingImage, _favoriteImage,
                      _isGrayOut, OnClickCell));
    }

    void UpdateContent(const AvatarItemRef& item) override {
        AvatarListScreen::Marks marks = Owner().MarksOf(*item);
        _isCheck->SetActive(marks.isChecked);
        _wearingImage->SetActive(marks.isWorn);
        _isGrayOut->SetActive(marks.isGrayedOut);
        _favoriteImage->SetActive(item->FavoriteFlg);
        Get<Button>()->SetEnabled(marks.takesTaps);
        _thumbnailImg->SetAlpha(marks.takesTaps ? 1 : 0.45f);
        // The node's name records which code the cell already shows. A redraw with the same code
        // renews the marks above and spares the picture a reload.
        if (GetNode().Name() == item->AvatarItemCd) return;
        GetNode().SetName(item->AvatarItemCd);
        // A cell can be given another item while its picture still loads. Without this the old
        // routine would go on and work on the new item's picture.
        StopRoutines();
        StartRoutine(LoadThumbnail(item->AvatarItemCd));
    }

  private:
    AvatarListScreen& Owner() const { return *GetNode().GetAbove<AvatarListScreen>(); }

    Routine<> LoadThumbnail(std::string code) {
        ExpireDateThumbnailFactory::RemoveExistingThumbnail(_thumbnailImg->GetNode());
        _thumbnailImg->Show(PictureOf::Avatar(code));
        co_await _thumbnailImg->Loading();
        Owner().KeepThumbnail(_thumbnailImg->GetSprite());
        co_await ExpireDateThumbnailFactory::Compose(code, _thumbnailImg->GetNode());
    }

    // Runs on the screen, not on the cell, so the StopRoutines above cannot cut a tap's work short
    // when the cell gets another item.
    void OnClickCell() { Owner().StartRoutine(Owner().OnClickThumbnail(Item())); }

    Ref<Picture> _thumbnailImg;
    Ref<Node> _isCheck;
    Ref<Node> _wearingImage;
    Ref<Node> _favoriteImage;
    Ref<Node> _isGrayOut;
};
REGISTER_COMPONENT(AvatarThumbnailController);

}  // namespace
}  // namespace rosarium::avatar
