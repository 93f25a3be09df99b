/*
 * Draws one row of a friend page and passes its clicks on. UpdateContent fills the cell from a
 * FriendRow, and the button handlers run the routines or the toggle that the current row holds. So
 * the page decides what a button does, and the cell only shows it. FriendRow::Of and RemoveFrom
 * help the pages to build such rows and to shorten their lists.
 */
#include "friends/FriendListCell.h"

#include <algorithm>

#include "foundations/LanguageManager.h"
#include "friends/FriendPage.h"
#include "players/PartnerCard.h"
#include "players/PlayerView.h"
#include "ui/views/Rows.h"

namespace rosarium::friends {
namespace {

class FriendListCell : public ListViewCell<FriendRow> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendListCell, _face, _statusLabel, _statusValue, _anyText, _newMark,
                      _mainFriendRibbon, _mainPartner, _subPartner, _secondary, _primary, _check, _checked,
                      OnClickSecondary, OnClickPrimary, OnClickCheck));
    }

    void UpdateContent(const FriendRow& row) override {
        Get<PlayerView>()->Show(row.player.friend_search_code, row.player.nickname);
        _mainPartner->Show(row.player.partner_card_cd);
        _subPartner->Show(row.player.sub_partner_card_cd);
        _statusLabel->SetText(row.caption);
        _statusValue->SetText(row.value);
        _anyText->SetText(row.line);
        _newMark->SetActive(row.is_new);
        _mainFriendRibbon->SetActive(row.player.main_friend_flg != 0);
        ShowChoice(*_secondary, row.secondary);
        ShowChoice(*_primary, row.primary);
        _check->SetActive(row.toggle != nullptr);
        _checked->SetActive(row.isChecked);
    }

  private:
    void Created() override {
        _face->onClick.Subscribe(*this, [this] {
            Owner().Variant().ShowProfile(Item().player.friend_search_code, Owner().Place());
        });
    }

    // Three cases: an empty label hides the button, a label without a routine shows it but it
    // cannot be pressed, as with "FRIEND_GREETED_BUTTON", and a label with a routine makes it
    // work.
    static void ShowChoice(Button& button, const FriendRow::Choice& choice) {
        button.GetNode().SetActive(!choice.label.empty());
        if (choice.label.empty()) return;
        button.GetNode().GetBelow<Label>()->SetText(Localize(choice.label));
        button.SetInteractable(choice.run != nullptr);
    }

    // Calling an empty run would throw; ShowChoice prevents it by making such a button not
    // interactable.
    void OnClickSecondary() { Owner().Host().RunAlone(Item().secondary.run()); }
    void OnClickPrimary() { Owner().Host().RunAlone(Item().primary.run()); }
    void OnClickCheck() { std::function(Item().toggle)(); }  // a copy: it fills this row anew
    FriendPage& Owner() const { return *GetNode().GetAbove<FriendPage>(); }

    Ref<Button> _face, _secondary, _primary;
    Ref<Label> _statusLabel, _statusValue, _anyText;
    Ref<Node> _newMark, _mainFriendRibbon, _check, _checked;
    Ref<PartnerCard> _mainPartner, _subPartner;
};
REGISTER_COMPONENT(FriendListCell);

}  // namespace

// Leaves is_new, both choices and the toggle at their defaults, so a row has no buttons until the
// page adds them.
FriendRow FriendRow::Of(const Friend& player, const FriendVariant& variant) {
    return {.player = player,
            .caption = Localize("FRIEND_CELL_SELECT_CHARA_LABEL_TEXT"),
            .value = player.FilterdName(),
            .line = variant.LineOf(player)};
}

void RemoveFrom(std::vector<Friend>& list, const std::vector<Friend>& gone) {
    // Players match by search code alone, so one whose other fields have changed is still removed.
    // From A, B, C with B gone, A and C remain in that order.
    std::erase_if(list, [&](const Friend& player) {
        return std::ranges::count(gone, player.friend_search_code, &Friend::friend_search_code) > 0;
    });
}

}  // namespace rosarium::friends
