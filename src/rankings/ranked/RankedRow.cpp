/*
 * Fills the cells of a ranking list from a RankedPlayer, in a plain form and in one that adds an
 * introduction and two partner cards. The larger cell lets the plain one do its part first, both
 * in Describe and in UpdateContent.
 */
#include "engine/layout/Layouts.h"
#include "foundations/Format.h"
#include "foundations/UnixTime.h"
#include "players/PartnerCard.h"
#include "players/PlayerView.h"
#include "rankings/ranked/RankMark.h"
#include "rankings/ranked/RankedList.h"

namespace rosarium::rankings {
namespace {

class RankedRow : public ListViewCell<RankedPlayer> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(RankedRow, _badge, _caption, _value, _date, _charm));
    }

    void UpdateContent(const RankedPlayer& player) override {
        // Got by its type and not listed in Describe, so a PlayerView must be there for the cell
        // to fill.
        Get<PlayerView>()->Show(player.friendSearchCode, player.nickname);
        _badge->Show(player.rank, player.groupsRank);
        _caption->SetText(player.caption);
        _value->SetText(WithCommas(player.score));
        // A ranking that sets no date leaves this at 0, which is passed on as it is.
        _date->SetText(UnixTime::GetParameterUpdatedDate(player.updatedAt));
        _charm->SetText(player.charm);
    }

  private:
    Ref<RankMark> _badge;
    Ref<Label> _caption, _value, _date, _charm;
};
REGISTER_COMPONENT(RankedRow);

// With what she says of herself, and her deck.
class RankingListViewCell : public RankedRow {
  public:
    static void Describe(Description& d) {
        RankedRow::Describe(d);
        d.Has(MEMBERS(RankingListViewCell, _line, _mainPartner, _subPartner));
    }

    void UpdateContent(const RankedPlayer& player) override {
        RankedRow::UpdateContent(player);
        _line->SetText(player.introduction);
        _mainPartner->Show(player.partnerCard);
        _subPartner->Show(player.subPartnerCard);
    }

  private:
    Ref<Label> _line;
    Ref<PartnerCard> _mainPartner, _subPartner;
};
REGISTER_COMPONENT(RankingListViewCell);

}  // namespace
}  // namespace rosarium::rankings
