/*
 * Shows a character, an animated card or an avatar item by a typed code. Each of the three
 * controllers reads its text field when the select button is pressed, loads what the code needs
 * and fills its viewer; closing hides the viewer, and the card and avatar tools also clear what
 * they showed. The select handlers hold an InputPause across their awaits, so it ends with the
 * routine, on an early return too.
 */
#include "avatar/rig/AvatarController.h"
#include "avatar/rig/AvatarResourceLoadService.h"
#include "avatar/rig/RoomPicture.h"
#include "cards/CardView.h"
#include "core/net/Masters.h"
#include "engine/input/TextField.h"
#include "engine/scene/Description.h"
#include "story/view/CharacterAssetPackLoader.h"
#include "ui/InputPause.h"
#include "ui/views/List.h"

// The tools that show one thing by its code.
namespace rosarium::devtools {
namespace {

class CharacterViewerModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CharacterViewerModeController, _charaField, _list, _viewer, _assetPackLoader,
                      OnClickSelectButton, OnClickCellButton, OnClickCloseButton));
    }

  private:
    Routine<> OnClickSelectButton() {
        InputPause pause;
        // Kept for OnClickCellButton, since the text field may have been edited by the time a cell
        // is tapped.
        _chara = _charaField->Text();
        if (co_await _assetPackLoader->Prepare()) co_await _assetPackLoader->ShowCharacter(_chara, "no");
        // The names come from the image below the loader, hence the character is shown first. With
        // no image the list is emptied, so no names of an earlier character stay behind.
        auto* image = _assetPackLoader->GetNode().GetBelow<CharacterImage2D>(true);
        _expressions = image ? image->ExpressionNames() : std::vector<std::string>();
        _list->Show(_expressions);
        _list->GoToTop();
    }

    Routine<> OnClickCellButton(int index) {
        _viewer->SetActive(true);
        // The index is the row of the list, which was filled from this same vector; at() throws
        // when it is out of range.
        co_await _assetPackLoader->ShowCharacter(_chara, _expressions.at(index));
    }

    void OnClickCloseButton() { _viewer->SetActive(false); }

    std::string _chara;
    std::vector<std::string> _expressions;
    Ref<TextField> _charaField;
    Ref<List> _list;
    Ref<Node> _viewer;
    Ref<CharacterAssetPackLoader> _assetPackLoader;
};
REGISTER_COMPONENT(CharacterViewerModeController);

class AnimationCardViewerModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AnimationCardViewerModeController, _nameField, _viewer, _card, OnClickSelectButton,
                      OnClickCloseButton));
    }

  private:
    // The master need not know the card yet.
    Routine<> OnClickSelectButton() {
        InputPause pause;
        // A record made by hand from the code and the animation flag; its other fields keep their
        // defaults.
        CardMst card;
        card.card_cd = _nameField->Text();
        card.animation_flg = true;
        _viewer->SetActive(true);
        co_await _card->Show(card);
    }

    void OnClickCloseButton() {
        _card->Clear();
        _viewer->SetActive(false);
    }

    Ref<TextField> _nameField;
    Ref<Node> _viewer;
    Ref<CardView> _card;
};
REGISTER_COMPONENT(AnimationCardViewerModeController);

class AnimationAvatarViewerModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AnimationAvatarViewerModeController, _nameField, _viewer, _doll, _background, _things,
                      OnClickSelectButton, OnClickCloseButton));
    }

  private:
    Routine<> OnClickSelectButton() {
        InputPause pause;
        co_await AvatarResourceLoadService::Packages().Need();
        // LoadAnimAvatar reads the item's master row, so without the masters the viewer stays
        // closed.
        if (!co_await Masters::Load<AvatarMst>()) co_return;
        _viewer->SetActive(true);
        co_await LoadAnimAvatar(_nameField->Text());
    }

    // Picks the stage by the code. "r_bg_1" goes to the background, any other "r_" code becomes a
    // room object, and everything else is tried on the doll: over the "m" parts if it starts with
    // "m_", over the "p" parts if not.
    RoutineHandle LoadAnimAvatar(const std::string& code) {
        AvatarItemRef item = UserAvatarItem::NotOwned(code);
        // An empty code in the master row means that the master doesn't know the item; it is then
        // treated as animated.
        item->AnimationFlg =
            item->Master().animation_flg || item->Master().avatar_item_cd.empty();  // a new one may move
        _doll->GetNode().SetActive(!code.starts_with("r_"));
        if (!code.starts_with("r_"))
            return _doll->TryOn(BaseItems(code.starts_with("m_") ? "m" : "p"), {}, item);
        if (code.find("bg") != code.npos) return _background->Show(item);
        // Each room object gets a child node of its own, and they stay until OnClickCloseButton
        // destroys them.
        return _things->AddChild().Add<RoomObject>().EquipRoomAvatar(item);
    }

    // The parts that the doll wears under the tried item: "m" gives "m_body_0001", "m_hair_0001"
    // and so on.
    static AvatarItems BaseItems(std::string_view doll) {
        AvatarItems items;
        for (const char* part : {"body", "hair", "eyes", "lips"})
            items.push_back(UserAvatarItem::NotOwned(fmt::format("{}_{}_0001", doll, part)));
        return items;
    }

    void OnClickCloseButton() {
        _background->Show(nullptr);
        _things->DestroyChildren();
        _viewer->SetActive(false);
    }

    Ref<TextField> _nameField;
    Ref<Node> _viewer;
    Ref<AvatarController> _doll;
    Ref<RoomPicture> _background;
    Ref<Node> _things;
};
REGISTER_COMPONENT(AnimationAvatarViewerModeController);

}  // namespace
}  // namespace rosarium::devtools
