/*
 * Draws the cells from which a ranking is chosen: one for a single character in a grid, one for a
 * group of characters in a list. Each gets its data through UpdateContent. The group cell also
 * reports the height it wants, which has to agree with the lines its faces are laid out in, so
 * both go by LinesOf.
 */
#include <algorithm>

#include "engine/layout/Layouts.h"
#include "events/shell/EventScreen.h"
#include "foundations/Format.h"
#include "rankings/events/EventRankingPresenter.h"

namespace rosarium::rankings {
namespace {

class ElectEventRankingRouteSelectGridCell : public GridViewCell<EventRankingPresenter::VoteChara> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ElectEventRankingRouteSelectGridCell, _thumbnail, _paramLabel, _paramValue, _rankLabel,
                      _rankValue, _rankIcon));
    }

    void UpdateContent(const EventRankingPresenter::VoteChara& voteChara) override {
        _thumbnail->Show(voteChara.picture);
        _paramLabel->SetText(voteChara.voteLabel);
        _paramValue->SetText(voteChara.voteNum);
        _rankLabel->SetText(voteChara.rankLabel);
        _rankValue->SetText(voteChara.rank);
        _rankIcon->SetActive(voteChara.isRanking);
    }

  private:
    Ref<Picture> _thumbnail;
    Ref<Label> _paramLabel, _paramValue, _rankLabel, _rankValue;
    Ref<Node> _rankIcon;
};
REGISTER_COMPONENT(ElectEventRankingRouteSelectGridCell);

// Its members stand in lines of equal length, five at most.
class ElectEventRankingGroupSelectCell : public ListViewCell<VoteGroup> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ElectEventRankingGroupSelectCell, _groupNameText, _paramLabel, _paramValue, _members));
    }

    // Seven members take two lines, which gives 176 + 2 * 130 = 436. An empty group still counts
    // as one line and gets 306.
    float WantedHeight(const VoteGroup& group) override { return 176 + float(LinesOf(group)) * Pitch; }

    void UpdateContent(const VoteGroup& group) override {
        _groupNameText->SetText(group.voteGroupName);
        _paramLabel->SetText(group.voteLabel);
        _paramValue->SetText(WithCommas(group.voteNum));

        // The cell may be filled again with another group, so the faces made for the last one have
        // to go first.
        for (const Ref<Node>& face : std::exchange(_faces, {})) face->Destroy();
        // Rounded up, so that the lines are as even as they can be: seven members in two lines
        // give (7 + 2 - 1) / 2 = 4 columns, hence four faces and three, not five and two.
        int count = int(group.charaCdList.size()), columns = (count + LinesOf(group) - 1) / LinesOf(group);
        for (int i = 0; i < count; ++i) {
            // The columns are centred on the middle of _members: four of them stand at -195, -65,
            // 65 and 195. The second line lies 130 lower, and a shorter last line starts at the
            // left.
            AddFace(group.charaCdList[i],
                    {(float(i % columns) - float(columns - 1) / 2) * Pitch, -float(i / columns) * Pitch});
        }
    }

  private:
    static constexpr int COLUMN_MAX = 5;
    static constexpr float Pitch = 130;

    static int LinesOf(const VoteGroup& group) {
        // At least one line, because UpdateContent divides by this number even when the group is
        // empty.
        return std::max(1, (int(group.charaCdList.size()) + COLUMN_MAX - 1) / COLUMN_MAX);
    }

    void AddFace(const std::string& charaCode, Vector2 place) {
        Node& face = GetGame().Keep<Layouts>().Make("VotedGroupFace", *_members);
        face.SetAnchoredPosition(place);
        GetNode().GetAbove<EventScreen>()->Files().Show(*face.GetBelow<Picture>(),
                                                        "election/vote_chara/" + charaCode + ".png");
        _faces.push_back(face);
    }

    Ref<Label> _groupNameText, _paramLabel, _paramValue;
    Ref<Node> _members;
    std::vector<Ref<Node>> _faces;
};
REGISTER_COMPONENT(ElectEventRankingGroupSelectCell);

}  // namespace
}  // namespace rosarium::rankings
