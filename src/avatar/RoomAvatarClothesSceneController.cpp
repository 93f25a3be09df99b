/*
 * Lets the player furnish the room: things are chosen in the drawer, then placed, turned, stacked
 * or taken away. The selection is _transController->RoomItem; BeginAvatarTrans sets it from a
 * tile, a tap on the room or a freshly added item, and EndAvatarTrans clears it. ShowPanels
 * derives the visible controls from that selection and _isTouchable, so it has to run after either
 * changes. OnClickFix settles the selected thing, sorts the depths in _avatarDataManager and hands
 * the coordinates back to everything placed.
 */
#include <fmt/format.h>

#include "avatar/AvatarCategoryConfig.h"
#include "avatar/AvatarEditor.h"
#include "avatar/TransformController.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/AvatarView.h"
#include "core/IUIManager.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/shell/FooterController.h"

namespace rosarium::avatar {
namespace {

using namespace AvatarConfig;

// The room's editor. One thing or doll at a time is selected; then the placement panel stands in the drawer's
// place.
class RoomAvatarClothesSceneController : public AvatarEditor {
  public:
    static void Describe(Description& d) {
        AvatarEditor::Describe(d);
        d.Has(MEMBERS(RoomAvatarClothesSceneController, _room, _transController, _mainCanvas,
                      _invisiblePanelBackButton, _transPanelCanvas, _title, _placementNum, _placementNum2,
                      _reverseButton, _removeButton, _toFrontChosen, _toBackChosen))
            .Has(MEMBERS(RoomAvatarClothesSceneController, SetButtonVisible, OnDragging, OnClickRotate,
                         OnClickReverse, OnClickToFront, OnClickToBack, OnClickInitialize, OnClickFix,
                         OnClickRemove, OnClickInitRoomAvatarButton))
            .Field("editArrow", &RoomAvatarClothesSceneController::_editArrowLayout);
    }

  private:
    enum class Stacking { AsItWas, ToFront, ToBack };

    void Created() override {
        _transController->onPress.Subscribe(*this, [this](Vector2 world) { SelectAvatarDirect(world); });
    }

    ScreenPlan Plan() override { return AvatarEditor::Plan().Tutorial(FirstUse::AvatarRoom); }

    RoutineHandle LoadAvatar() override {
        _title->SetText(_avatarDataManager.Nickname + Localize("PLAYER_ROOM"));
        UpdatePlacementText();
        SlideRoom();
        return _room->LoadAllAvatar(_avatarDataManager);
    }

    // The two dolls come first: their tiles select them.
    std::vector<AvatarTile> Categories() const override {
        // Without an equipped body the tile falls back to the category's picture, and its last
        // field is false.
        auto tileOf = [](std::string_view category, const AvatarItemRef& body) {
            return AvatarTile{
                std::string(category), std::string(AvatarCategoryConfig::getCsvKey(category)),
                body ? PictureOf::Avatar(body->AvatarItemCd) : AvatarDrawer::PictureOfCategory(category),
                body != nullptr};
        };
        std::vector<AvatarTile> tiles = AvatarEditor::Categories();
        tiles.insert(tiles.begin(),
                     {tileOf(MyBodyCategory, _avatarDataManager.GetEquipMyAvatarBody()),
                      tileOf(PartnerBodyCategory, _avatarDataManager.GetEquipPartnerAvatarBody())});
        return tiles;
    }

    // --- selecting ---

    void OnSelectCategory(const std::string& itemCategoryCd) override {
        if (itemCategoryCd == MyBodyCategory) return BeginAvatarTrans(_room->MyAvatar());
        if (itemCategoryCd == PartnerBodyCategory) return OnSelectPartnerAvatar();
        AvatarEditor::OnSelectCategory(itemCategoryCd);
    }

    // A partner who was removed stands at removePartnerPos, far outside, so he is first brought
    // back to (-175, 600); otherwise there would be nothing in sight to place.
    void OnSelectPartnerAvatar() {
        AvatarController& partner = _room->PartnerAvatar();
        if (IsPartnerAvatarRemovePosition(partner.GetNode().LocalPosition().Flat())) {
            partner.MoveTo(defaultPartnerPos);
            partner.FixCoordinate();  // undoing a move must not send him away again
        }
        BeginAvatarTrans(partner);
    }

    // The first thing in the order of Placed() that covers the point is taken, and the search ends
    // there, so one tap selects one thing.
    void SelectAvatarDirect(Vector2 world) {
        if (_isTouchable) return;
        for (PlacedAvatar* placed : _room->Placed()) {
            if (placed->OverlapPoint(world)) return BeginAvatarTrans(*placed);
        }
    }

    // Tapping the equipped background takes it off. The test for an equipped item stands before
    // the one for a full room, so that things already placed can still be selected when the count
    // has reached 50.
    Routine<> Choose(AvatarItemRef item) override {
        if (item->IsOfCategory(BgCategory)) {
            co_await ChangeBackground(item->EquipFlg ? nullptr : item);
        } else if (item->EquipFlg) {
            for (PlacedAvatar* placed : _room->Placed()) {
                // Compared by reference and not by item code, so two pieces of the same kind are
                // told apart.
                if (placed->Item() == item) BeginAvatarTrans(*placed);
            }
        } else if (_avatarDataManager.GetPlacementNum() >= PlacementNumMax) {
            co_await Ask<MessageDialog>(
                {.title = "AVATAR_PLACEMENT_MAX_TITLE",
                 .message = Localize("AVATAR_PLACEMENT_MAX_MESSAGE", PlacementNumMax)});
        } else {
            co_await PutIn(item);
        }
    }

    // Null means the default background. What is shown is therefore read back from the data and
    // not taken from the argument.
    RoutineHandle ChangeBackground(AvatarItemRef background) {
        _avatarDataManager.EquipBgAvatar(std::move(background));
        MarkChanged();
        return _room->ShowBackground(_avatarDataManager.GetEquipBgAvatar());
    }

    Routine<> PutIn(AvatarItemRef item) {
        // Lives in the coroutine's frame, so it lasts across the load until the new object is
        // selected.
        InputPause pause;
        // The middle of the panel, (0, 667). Depth 30 is less than the 50 that SortAvatarByZ gives
        // to the nearest thing, so a new item starts in front. Fields not named here return to
        // their defaults.
        item->Coordinate = {.X = 0, .Y = DrawPanelHeight / 2, .Z = MinZ};
        RoomObject& object = _room->AddObject();
        co_await object.EquipRoomAvatar(item);
        BeginAvatarTrans(object);
    }

    // --- placing ---

    PlacedAvatar& Selected() const { return *_transController->RoomItem; }

    // EndAvatarTrans must come before the next call, because the reference to the old arrow is
    // overwritten here. Dolls are no RoomObject and get no reverse button; her own doll cannot be
    // removed either.
    void BeginAvatarTrans(PlacedAvatar& placed) {
        _transController->RoomItem = placed;
        placed.Lift();
        _editArrow = _editArrowLayout->Make(placed.GetNode());
        Offer(*_reverseButton, placed.Get<RoomObject>() != nullptr);
        Offer(*_removeButton, &placed != &_room->MyAvatar());
        OnFrontBackImageControll(Stacking::AsItWas);
        UpdatePlacementText();
        ShowPanels();
    }

    // Only notes and marks the choice. No depth changes until OnClickFix.
    void OnFrontBackImageControll(Stacking stacking) {
        _stacking = stacking;
        _toFrontChosen->SetActive(stacking == Stacking::ToFront);
        _toBackChosen->SetActive(stacking == Stacking::ToBack);
    }

    // This handler and those below reach the selection through Selected(), which needs a RoomItem,
    // so they belong between BeginAvatarTrans and EndAvatarTrans.
    void OnClickRotate() { Selected().RotateAvatar(); }
    void OnClickReverse() { Selected().ReverseAvatar(); }
    void OnClickToFront() { OnFrontBackImageControll(Stacking::ToFront); }
    void OnClickToBack() { OnFrontBackImageControll(Stacking::ToBack); }

    void OnClickInitialize() {
        // The stacking choice is dropped too, or the next OnClickFix would still write its depth.
        OnFrontBackImageControll(Stacking::AsItWas);
        Selected().InitAvatarCoordinateBeforeMoving();
    }

    // Z is written after FixCoordinate, so the stacking choice has the last word before the sort.
    // With depths 50, 100 and 150, sending the first to the back makes it 10000; sorting then
    // yields 50 and 100 for the other two and 150 for it.
    void OnClickFix() {
        Selected().FixCoordinate();
        if (_stacking != Stacking::AsItWas)
            Selected().Item()->Coordinate.Z = _stacking == Stacking::ToFront ? MinZ : MaxZ;
        _avatarDataManager.SortAvatarByZ();
        // The sort may have renumbered any of them, so all take their coordinates anew, not just
        // the selected one.
        for (PlacedAvatar* placed : _room->Placed()) placed->SetAvatarCoordinate(placed->Item());
        EndAvatarTrans();
    }

    // An object is put off and its slot in the room ends there. The partner is only moved outside,
    // and OnClickFix makes that place his settled one.
    void OnClickRemove() {
        if (auto* object = Selected().Get<RoomObject>()) {
            object->PutOffRoomAvatar();
            return EndAvatarTrans();
        }
        Selected().MoveTo(removePartnerPos);
        OnClickFix();
    }

    // Clears the objects and brings back the default background; the dolls are skipped and stay
    // where they are.
    void OnClickInitRoomAvatarButton() {
        for (PlacedAvatar* placed : _room->Placed()) {
            if (auto* object = placed->Get<RoomObject>()) object->PutOffRoomAvatar();
        }
        ChangeBackground(nullptr);
        EndAvatarTrans();
    }

    void EndAvatarTrans() {
        _transController->RoomItem = {};
        // OnClickInitRoomAvatarButton comes here without a BeginAvatarTrans of its own, so there
        // may be no arrow.
        if (_editArrow) _editArrow->Destroy();
        UpdatePlacementText();
        _drawer->OnClickBackButton();
        ShowPanels();
        MarkChanged();
    }

    // --- what is seen of the controls ---

    void UpdatePlacementText() {
        std::string text = fmt::format("{}/{}", _avatarDataManager.GetPlacementNum(), PlacementNumMax);
        _placementNum->SetText(text);
        _placementNum2->SetText(text);
    }

    // Switches between the drawer and the bare room, where taps select.
    void SetButtonVisible() {
        _isTouchable = !_isTouchable;
        ShowPanels();
    }

    // Three states: while placing, the placement panel and the footer; otherwise the drawer and
    // the footer; or, with the drawer hidden, just the button that brings it back. _isTouchable
    // survives a placement, so the player returns to the view he came from.
    void ShowPanels() {
        bool isPlacing = bool(_transController->RoomItem);
        _transPanelCanvas->SetActive(isPlacing);
        _mainCanvas->SetActive(!isPlacing && _isTouchable);
        _invisiblePanelBackButton->SetActive(!isPlacing && !_isTouchable);
        ShowFooter(isPlacing || _isTouchable);
        SlideRoom();
    }

    // The room rises out of the drawer's way, so that its floor stays in sight.
    void SlideRoom() {
        constexpr float raised = 330;
        // The target depends on whether _mainCanvas is active, so callers switch the canvas first.
        // The old slide is stopped, or two tweens would move the room at once.
        _sliding.Stop();
        _sliding = Tween(_room->Room())
                       .Move({0, _mainCanvas->IsActive() ? raised : 0}, 0.22f, Ease::OutCubic)
                       .Play();
    }

    // Assumes that something is selected: when the drag ends, the placement panel comes back
    // without a look at RoomItem.
    void OnDragging(bool isDragging) {
        _transPanelCanvas->SetActive(!isDragging);
        ShowFooter(!isDragging);
    }

    void HideControls() override {
        _mainCanvas->SetActive(false);
        SlideRoom();
    }

    static void ShowFooter(bool isShown) {
        if (FooterController* footer = UIManager::Instance().Footer()) footer->SetActive(isShown);
    }

    Ref<AvatarView> _room;
    Ref<TransformController> _transController;
    Ref<Node> _mainCanvas;
    Ref<Node> _invisiblePanelBackButton;
    Ref<Node> _transPanelCanvas;
    Ref<Label> _title;
    Ref<Label> _placementNum;
    Ref<Label> _placementNum2;
    Ref<Button> _reverseButton;
    Ref<Button> _removeButton;
    Ref<Node> _toFrontChosen;
    Ref<Node> _toBackChosen;
    TemplateRef _editArrowLayout;
    // Exists from BeginAvatarTrans to EndAvatarTrans.
    Ref<Node> _editArrow;
    Tween::Handle _sliding;
    Stacking _stacking = Stacking::AsItWas;
    bool _isTouchable = true;  // the drawer and its buttons are shown; otherwise a tap on the room selects
};
REGISTER_COMPONENT(RoomAvatarClothesSceneController);

}  // namespace
}  // namespace rosarium::avatar
