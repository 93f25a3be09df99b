#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "avatar/rig/UserAvatarItem.h"
#include "engine/input/Button.h"
#include "ui/views/List.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::avatar {

// A category or a character, to be chosen.
struct AvatarTile {
    std::string code;
    std::string caption;  // a key or a text
    PictureFile picture;
    bool isOpen = true;
    bool isChecked = false;
};

// The sheet at the foot of the editors and shops. It shows the categories, the items of one, or the
// characters.
class AvatarDrawer : public Component {
  public:
    static void Describe(Description& d);

    // A category looks like the first item that the master has of it.
    static PictureFile PictureOfCategory(std::string_view code);
    // The tiles of those categories that the type has; only the ones with any of these items can be opened.
    static std::vector<AvatarTile> CategoryTiles(std::string_view avatarType, const AvatarItems& items);

    // Whatever is open stays open.
    void ShowCategories(std::vector<AvatarTile> categories);
    void OnClickBackButton();
    // Under the heading of the category that was chosen last. The player stays on her page, unless she comes
    // from the categories.
    void ShowItems(AvatarItems items);
    void GoToFirstPage();
    void ShowCharacters(std::vector<AvatarTile> characters);
    bool ShowsItems() const { return _itemPanel->IsActive(); }
    bool ShowsCharacters() const { return _characterList->GetNode().IsActive(); }

    Signal<const std::string&> onCategory;
    Signal<const std::string&> onCharacter;

  private:
    void OnChooseCategory(int index);
    void OnChooseCharacter(int index) { onCharacter(std::string(_characters.at(index).code)); }
    void ShowOnly(Node& panel);

    std::vector<AvatarTile> _categories;
    int _openCategory = 0;
    std::vector<AvatarTile> _characters;
    Ref<Node> _categoryPanel;
    Ref<List> _categoryList;
    Ref<List> _characterList;
    Ref<Node> _itemPanel;
    Ref<PagedCollection> _itemList;
    Ref<Node> _header;
    Ref<Picture> _headerImage;
    Ref<Label> _headerText;
};

}  // namespace rosarium::avatar
