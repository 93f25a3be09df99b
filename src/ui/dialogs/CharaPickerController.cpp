/*
 * Offers fifteen characters in a grid, with a common entry on request, and keeps one choice: an
 * entry, all, or none yet. Fill builds the entries and starts two routines, for names and for
 * pictures, which may end in either order. Fill, LoadNames and the taps all pass a choice through
 * OnSelectedToggleExclusion, which brings marks, text and button into line with it. AnswerOf gives
 * that choice whichever button was pressed.
 */
#include "ui/dialogs/CharaPickerController.h"

#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "core/net/Masters.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(CharaPickerController);

namespace {

constexpr int charaCount = 15;  // their codes count from 1

// All that this floor knows of a character.
struct CharaPickerName {
    static constexpr auto action = "chara/mst";

    std::string chara_cd;
    std::string chara_name;

    const std::string& Code() const { return chara_cd; }
    void Read(Fields& fields) { fields.Optional(NAMED(chara_cd, chara_name)); }
};

class CharaPickerGridViewCell : public GridViewCell<CharaPickerData> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(CharaPickerGridViewCell, _icomImage, _on)); }
    // Colour, mark and button are set for either case, so nothing stays from what the cell showed
    // before.
    void UpdateContent(const CharaPickerData& chara) override {
        _icomImage->Show(PackageTextureChara, std::to_string(chara.CharaCd) + "/thumbnail/common.png");
        _icomImage->SetColor(chara.IsCharaEnabled ? Color::White() : Color{0.62f, 0.62f, 0.62f});
        _on->SetActive(chara.IsSelected);
        Get<Button>()->SetInteractable(chara.IsCharaEnabled);
    }

  private:
    Ref<Picture> _icomImage;
    Ref<Node> _on;
};
REGISTER_COMPONENT(CharaPickerGridViewCell);

}  // namespace

void CharaPickerController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(CharaPickerController, _grid, _all, _selectText, _select, OnChoose, OnAllButtonClick));
}

void CharaPickerController::Fill(const Content& content) {
    auto add = [&](int code, std::string name) {
        std::string text = std::to_string(code);
        // Codes are compared as texts: 7 is found as "7", but not as "07".
        bool enabled = std::ranges::find(content.enabledCharaCds, text) != content.enabledCharaCds.end();
        _data.push_back({code, std::move(name), enabled});
        // A first choice that is not enabled is passed over. _selectIndex then stays None, and the
        // select button is dead.
        if (enabled && text == content.initSelectCharaCd) _selectIndex = code;
    };
    for (int code = 1; code <= charaCount; ++code) add(code, {});
    // Added last, since LoadNames counts on the characters being the first fifteen. It is enabled
    // like the others, only when "1001" is among the given codes.
    if (content.isEnableCommon) add(Common, Localize("CHARA_PICKER_COMMON"));
    // No entry has the code 0, so the loop above cannot find this one.
    if (content.initSelectCharaCd == "0") _selectIndex = AllIndex;
    OnSelectedToggleExclusion(_selectIndex);
    (void)StartRoutine(LoadNames());
    (void)StartRoutine(LoadPictures());
}

Routine<> CharaPickerController::LoadNames() {
    // On failure the names stay empty, but choosing still works by code.
    if (!co_await Masters::Load<CharaPickerName>()) co_return;
    for (int i = 0; i < charaCount; ++i)
        _data[i].CharaName = Masters::Row<CharaPickerName>(std::to_string(_data[i].CharaCd)).chara_name;
    // Chooses the same again, to bring the new names into the grid and the text.
    OnSelectedToggleExclusion(_selectIndex);
}

Routine<> CharaPickerController::LoadPictures() {
    if (co_await PackageSet{PackageTextureChara}.Load()) _grid->Show(_data);
}

void CharaPickerController::OnSelectedToggleExclusion(int charaCd) {
    _selectIndex = charaCd;
    _all->SetActive(charaCd == AllIndex);
    _select->SetInteractable(charaCd != None);
    // For None, and for a character whose name is not loaded yet, the text stays empty.
    std::string chosen = charaCd == AllIndex ? Localize("ITEM_FILTER_CATEGORY_ALL") : "";
    for (CharaPickerData& chara : _data) {
        chara.IsSelected = chara.CharaCd == charaCd;
        if (chara.IsSelected) chosen = chara.CharaName;
    }
    _selectText->SetText(chosen);
    _grid->Show(_data);
}

}  // namespace rosarium
