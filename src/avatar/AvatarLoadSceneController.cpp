/*
 * Lists the saved outfits, and loads, saves or deletes them, each after a question in the same
 * modal. A tapped cell hands its outfit to ConfirmLoadAvatar on the screen above, from where the
 * player can also go on to delete it. Saving and deleting go to the server first, then fetch the
 * list anew through UpdateOutfitGridView, and report success last. The pictures are found by
 * outfit id, and each fetched list decides which of them remain.
 */
#include "avatar/OutfitList.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/AvatarRoomThumbnailCapture.h"
#include "avatar/rig/BuyCapacity.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/dialogs/DestroyingButton.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::avatar {
namespace {

using Outfit = OutfitList::Outfit;

SpriteRef PictureOfOutfit(const Outfit& outfit) {
    return AvatarRoomThumbnailCapture::LoadTexture(
        AvatarRoomThumbnailCapture::GetSavePath(outfit.userAvatarOutfitID));
}

// Asks or tells something about an outfit, below its picture.
class AvatarLoadConfirmModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(AvatarLoadConfirmModal, _frame, _captureImage, _messageText, _main, _mainText, _other,
                      _otherText, _close));
    }

    // Main also serves as an index into Buttons when a deletion is confirmed, so its value must
    // stay the position of the main button.
    enum Answer { Main, Other };
    bool Asks() const override { return _main->IsActive(); }  // then only the cross says no
    struct Content {
        std::string keys;  // with _TITLE and _MESSAGE
        SpriteRef picture;
        std::string button;  // none: it only tells
        std::string otherButton;
    };
    // The content decides the form: with a button text the modal asks, without one only the close
    // button remains. The keys are completed here, so AVATAR_LOAD_CONFIRM becomes
    // AVATAR_LOAD_CONFIRM_TITLE and AVATAR_LOAD_CONFIRM_MESSAGE.
    void Fill(const Content& content) {
        SetTitle(Localize(content.keys + "_TITLE"));
        _messageText->SetText(Localize(content.keys + "_MESSAGE"));
        // An outfit may have no picture on this device; then the frame is hidden as well and does
        // not stand empty.
        _frame->SetActive(content.picture != nullptr);
        _captureImage->SetSprite(content.picture);
        _close->SetActive(content.button.empty());
        _main->SetActive(!content.button.empty());
        _mainText->SetText(Localize(content.button));
        _other->SetActive(!content.otherButton.empty());
        if (_other->IsActive()) _otherText->SetText(Localize(content.otherButton));
    }

  private:
    Ref<Node> _frame;
    Ref<Image> _captureImage;
    Ref<Label> _messageText;
    Ref<Node> _main;
    Ref<Label> _mainText;
    Ref<Node> _other;
    Ref<Node> _close;
    Ref<Label> _otherText;
};
REGISTER_COMPONENT(AvatarLoadConfirmModal);

// The saved outfits: whole rooms, which the server keeps as lists and this device as pictures.
class AvatarLoadSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AvatarLoadSceneController, _outfits, _itemCounter, _saveButton, ConfirmSaveAvatar,
                      CoordinateBuyModal));
    }

    // Outfit and picture are taken by value, since the cell that gave them may show another outfit
    // while this routine waits.
    Routine<> ConfirmLoadAvatar(Outfit outfit, SpriteRef picture) {
        int answer = co_await Ask<AvatarLoadConfirmModal>(
            {"AVATAR_LOAD_CONFIRM", picture, "AVATAR_LOAD_CONFIRM_BUTTON", "AVATAR_DELETE_CONFIRM_BUTTON"});
        if (answer == AvatarLoadConfirmModal::Other)
            co_await ConfirmDeleteAvatar(outfit.userAvatarOutfitID, picture);
        // Also ends the routine after a deletion, or after one that was called off, as the answer
        // is still Other then.
        if (answer != AvatarLoadConfirmModal::Main) co_return;
        co_await ExecLoadAvatar(outfit);
        co_await Ask<AvatarLoadConfirmModal>({"AVATAR_LOAD_COMPLETE", picture});
        OpenScene("AvatarTopScene");
    }

  private:
    ScreenPlan Plan() override {
        return AvatarApiLoadService::Plan()
            .User("outfit/list")
            .Masters(CapacityMasters())
            .Header("AVATAR_SAVE_HEADER_TITLE", Back::To("AvatarTopScene"))
            .FooterAsItWas();
    }

    void Build(const Replies& replies) override {
        _avatarDataManager = AvatarDataManager(replies);
        _userStatus = UserStatus(replies);
        ShowOutfits(replies);
    }

    void ShowOutfits(const Replies& replies) {
        _outfitList = replies.As<OutfitList>("outfit/list");
        std::vector<int> ids;
        for (const Outfit& outfit : _outfitList.outfitList) ids.push_back(outfit.userAvatarOutfitID);
        // The ids are those of the list just received: if it holds outfits 3 and 7, the pictures
        // of these two are kept. The list must be complete, because an outfit missing from it
        // would lose its picture.
        AvatarRoomThumbnailCapture::DeleteAllBut(ids);
        _outfits->Show(_outfitList.outfitList);
        _outfits->ShowFromTop();
        ShowCount(_outfitList.outfitMax);
    }

    // Saving closes when the limit is reached: 10 outfits of 10 disable the button, and a limit
    // raised to 15 enables it again.
    void ShowCount(int64_t outfitMax) {
        int64_t count = std::ssize(_outfitList.outfitList);
        _itemCounter->SetText(CapacityText(count, outfitMax));
        _saveButton->SetInteractable(count < outfitMax);
    }

    Routine<> UpdateOutfitGridView() { ShowOutfits(co_await Send(User("outfit/list"))); }

    Routine<> ExecLoadAvatar(Outfit outfit) {
        InputPause pause;
        // The outfit is laid over the player's data as a room of its own, and the snapshot is
        // taken from that room, because the save request carries both picture and items.
        AvatarDataManager room = outfit.Room(_avatarDataManager);
        AvatarSnapshot snapshot = co_await ThumbnailCapture::Take(GetNode(), room);
        // An outfit without a list of items is sent as an empty array, so that the request has the
        // same form either way.
        JsonValue items =
            outfit.equipAvatarDictList.IsArray() ? JsonValue(outfit.equipAvatarDictList) : JsonValue::Array();
        co_await Send(AvatarApiLoadService::SaveRequest(outfit.selectedChara, snapshot, items,
                                                        AvatarConfig::RoomAvatarType));
    }

    Routine<> ConfirmDeleteAvatar(int id, SpriteRef picture) {
        // Filled by a function and not by plain content, because the main button must also be
        // marked as destroying once the modal exists.
        int answer = co_await Ask<AvatarLoadConfirmModal>([picture](AvatarLoadConfirmModal& modal) {
            modal.Fill({"AVATAR_DELETE_CONFIRM", picture, "AVATAR_DELETE_CONFIRM_BUTTON"});
            ShowAsDestroying(*modal.Buttons[AvatarLoadConfirmModal::Main]);
        });
        if (answer != AvatarLoadConfirmModal::Main) co_return;
        InputPause pause;
        co_await Send(User("outfit/delete", {{"user_avatar_outfit_id", id}}));
        // Fetching the list also drops the picture of the deleted outfit from the device. The
        // reference held here lets the last modal show it all the same.
        co_await UpdateOutfitGridView();
        co_await Ask<AvatarLoadConfirmModal>({"AVATAR_DELETE_COMPLETE", picture});
    }

    Routine<> ConfirmSaveAvatar() {
        SpriteRef picture =
            AvatarRoomThumbnailCapture::LoadTexture(AvatarRoomThumbnailCapture::GetTempSavePath());
        int answer = co_await Ask<AvatarLoadConfirmModal>(
            {"AVATAR_SAVE_CONFIRM", picture, "AVATAR_SAVE_CONFIRM_BUTTON"});
        if (answer != AvatarLoadConfirmModal::Main) co_return;
        InputPause pause;
        Replies saved = co_await Send(User("outfit/save"));
        // The id of the new outfit is known only from the reply. The picture must be filed under
        // it before the list is fetched, since the cells look for their pictures by id and the new
        // one would find none.
        AvatarRoomThumbnailCapture::TempToUserAvatarThumbnail(
            saved["outfit/save"].GetAsInt("user_avatar_outfit_id", 0));
        co_await UpdateOutfitGridView();
        co_await Ask<AvatarLoadConfirmModal>({"AVATAR_SAVE_COMPLETE", picture});
    }

    Routine<> CoordinateBuyModal() {
        if (!co_await BuyCapacity(AvatarConfig::CoordinateItemCd, _userStatus)) co_return;
        _userStatus = UserStatus(co_await Send(User("user/status")));
        // The limit comes from the fresh status, as the outfit list at hand still has the one from
        // before the purchase. The outfits are the same, so they are not shown again.
        ShowCount(_userStatus.room_coordinate_max);
    }

    AvatarDataManager _avatarDataManager;
    UserStatus _userStatus;
    OutfitList _outfitList;
    Ref<PagedCollection> _outfits;
    Ref<Label> _itemCounter;
    Ref<Button> _saveButton;
};
REGISTER_COMPONENT(AvatarLoadSceneController);

class AvatarLoadPagingViewCell : public ListViewCell<Outfit> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(AvatarLoadPagingViewCell, _captureImage, OnClick)); }
    void UpdateContent(const Outfit& outfit) override { _captureImage->SetSprite(PictureOfOutfit(outfit)); }

  private:
    void OnClick() {
        auto* screen = GetNode().GetAbove<AvatarLoadSceneController>();
        // Started on the screen and not on the cell, so that the routine does not hang on a cell
        // that a refreshed list may fill anew or remove. The picture already shown is passed
        // along, which spares a second load.
        screen->StartRoutine(screen->ConfirmLoadAvatar(Item(), _captureImage->GetSprite()));
    }

    Ref<Image> _captureImage;
};
REGISTER_COMPONENT(AvatarLoadPagingViewCell);

}  // namespace
}  // namespace rosarium::avatar
