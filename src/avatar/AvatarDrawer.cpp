/*
 * Switches between the panels for categories, items and characters, and reports what was chosen by
 * signal. A tap on a category does not open its items by itself: the drawer sets the heading and
 * fires onCategory, and the items appear once ShowItems is called. Panels change in ShowOnly
 * alone, which also decides about the heading.
 */
#include "avatar/AvatarDrawer.h"

#include <set>
#include <utility>

#include "avatar/AvatarCategoryConfig.h"
#include "engine/scene/Description.h"
#include "engine/view/Group.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"

namespace rosarium::avatar {
namespace {

class AvatarTileCell : public ListViewCell<AvatarTile> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(AvatarTileCell, _picture, _caption, _isCheck)); }

    void UpdateContent(const AvatarTile& tile) override {
        constexpr float closedAlpha = 0.4f;
        // The exchange stores the new path and returns the old one, so the picture is loaded only
        // when they differ. A first tile with an empty path equals the empty start and loads
        // nothing.
        if (std::exchange(_shownPath, tile.picture.path) != tile.picture.path) _picture->Show(tile.picture);
        GetNode().SetName(tile.code);
        _caption->SetText(LanguageManager::Instance().LocalizeLayout(tile.caption));
        _isCheck->SetActive(tile.isChecked);
        Get<Button>()->SetInteractable(tile.isOpen);
        Get<Group>()->SetAlpha(tile.isOpen ? 1 : closedAlpha);
    }

  private:
    std::string _shownPath;  // so that a new check mark does not load it again
    Ref<Picture> _picture;
    Ref<Label> _caption;
    Ref<Node> _isCheck;
};
REGISTER_COMPONENT(AvatarTileCell);

}  // namespace

REGISTER_COMPONENT(AvatarDrawer);

void AvatarDrawer::Describe(Description& d) {
    d.Has(MEMBERS(AvatarDrawer, _categoryPanel, _categoryList, _characterList, _itemPanel, _itemList, _header,
                  _headerImage, _headerText, OnClickBackButton, OnChooseCategory, OnChooseCharacter))
        .Event("category", &AvatarDrawer::onCategory)
        .Event("character", &AvatarDrawer::onCharacter);
}

PictureFile AvatarDrawer::PictureOfCategory(std::string_view code) {
    // The order of the master decides which item stands for the category. If it has none, the
    // picture is asked for with an empty item code.
    auto first =
        FirstOption(Masters::All<AvatarMst>(), [&](auto& row) { return row.item_category_cd == code; });
    return PictureOf::Avatar(first ? first->avatar_item_cd : "");
}

std::vector<AvatarTile> AvatarDrawer::CategoryTiles(std::string_view avatarType, const AvatarItems& items) {
    std::set<std::string_view> filled;
    // Gathered once, so that each tile needs a lookup and not another walk over the items. With
    // items in mav_04 and mav_06 alone, those two tiles are open and the rest are closed.
    for (auto& item : items) filled.insert(item->Master().item_category_cd);
    std::vector<AvatarTile> tiles;
    for (auto [code, csvKey] : AvatarCategoryConfig::Of(avatarType))
        tiles.push_back(
            {std::string(code), std::string(csvKey), PictureOfCategory(code), filled.contains(code)});
    return tiles;
}

void AvatarDrawer::ShowCategories(std::vector<AvatarTile> categories) {
    _categories = std::move(categories);
    _categoryList->Show(_categories);
    // The heading takes its picture from the new list, which must therefore still reach the index
    // that was opened last.
    if (_header->IsActive()) _headerImage->Show(_categories.at(_openCategory).picture);
}

void AvatarDrawer::OnClickBackButton() { ShowOnly(*_categoryPanel); }

void AvatarDrawer::OnChooseCategory(int index) {
    _openCategory = index;
    // A copy, because a listener of onCategory may call ShowCategories and replace the list while
    // the code is still in use.
    AvatarTile category = _categories.at(index);
    _headerImage->Show(category.picture);
    _headerText->SetText(Localize(category.caption));
    onCategory(category.code);
}

void AvatarDrawer::ShowItems(AvatarItems items) {
    // Has to be asked before ShowOnly, which makes the panel active: afterwards it would seem to
    // have been open already, and the list would not start from the top.
    bool isOpened = !ShowsItems();
    ShowOnly(*_itemPanel);
    _itemList->Show(std::move(items));
    if (isOpened) _itemList->ShowFromTop();
}

void AvatarDrawer::GoToFirstPage() { _itemList->SetCurrentIndex(0); }

void AvatarDrawer::ShowCharacters(std::vector<AvatarTile> characters) {
    _characters = std::move(characters);
    _characterList->Show(_characters);
    ShowOnly(_characterList->GetNode());
}

// Panels are compared by address, so the argument must be one of the three; any other node would
// hide them all.
void AvatarDrawer::ShowOnly(Node& panel) {
    for (Node* each : {_categoryPanel.Get(), _itemPanel.Get(), &_characterList->GetNode()})
        each->SetActive(each == &panel);
    _header->SetActive(&panel != _categoryPanel.Get());
}

}  // namespace rosarium::avatar
