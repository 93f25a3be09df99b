/*
 * Draws the rows of the bonus lists. BonusCell handles the headline and the mark for what is
 * earned; BonusGroupRow adds a description, a countdown and any number of lines,
 * CollectionBonusRow a count and exactly one line. Both show their rewards through BonusLineView
 * and call the base's UpdateContent first. As cells can be given another row, each update sets
 * every part, including those to be hidden.
 */
#include "engine/layout/Layouts.h"
#include "events/shell/EventScreen.h"
#include "events/state/EventRewards.h"
#include "rankings/bonuses/BonusRows.h"
#include "rewards/Thumbnail.h"
#include "ui/views/Rows.h"

namespace rosarium::rankings {
namespace {

class BonusLineView : public Component {
  public:
    static constexpr float Height = 172;

    static void Describe(Description& d) {
        d.Has(MEMBERS(BonusLineView, _thumbnail, _newIcon, _title, _description));
    }

    void Show(const BonusLine& line) {
        // Inside an event the thumbnail is drawn with the event's record; elsewhere the reward
        // alone has to do.
        if (auto* screen = GetNode().GetAbove<EventScreen>())
            EventRewards::ShowThumbnail(*_thumbnail, screen->Record(), line.reward);
        else
            _thumbnail->Show(line.reward);
        _newIcon->SetActive(line.isNew);
        _title->SetText(line.title);
        _description->SetText(line.description);
        _description->GetNode().SetActive(!line.description.empty());
    }

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Node> _newIcon;
    Ref<Label> _title, _description;
};
REGISTER_COMPONENT(BonusLineView);

// What both kinds of row have: a headline, and for what is earned a stamp or the way into its story.
class BonusCell : public ListViewCell<BonusRow> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(BonusCell, _headline, _earnedIcon, _storyButton, OnClickBonusListStoryButton));
    }

    void UpdateContent(const BonusRow& row) override {
        _headline->SetText(row.headline);
        // Stamp and story button exclude each other, and a row not yet earned has neither.
        _earnedIcon->SetActive(row.isEarned && !row.isStory);
        _storyButton->SetActive(row.isEarned && row.isStory);
    }

  private:
    void OnClickBonusListStoryButton() {
        std::string ticket = Item().FindSpecialStoryTicketCode();
        auto* screen = GetNode().GetAbove<EventScreen>();
        // Started on the screen and not on the cell, which may be given another row meanwhile.
        // Without an event screen or a ticket the button does nothing.
        if (screen && !ticket.empty()) screen->StartRoutine(screen->PlayDigestStory(ticket));
    }

    Ref<Label> _headline;
    Ref<Node> _earnedIcon, _storyButton;
};

class BonusGroupRow : public BonusCell {
  public:
    static void Describe(Description& d) {
        BonusCell::Describe(d);
        d.Has(MEMBERS(BonusGroupRow, _description, _countDown, _countDownText, _lines));
    }

    // Has to agree with what UpdateContent shows. A row with a countdown, no description and two
    // lines takes 100 + 50 + 60 + 2 * 172 = 554; with one line and neither text nor status it
    // takes 272.
    float WantedHeight(const BonusRow& row) override {
        constexpr float headline = 100, description = 50, status = 60;
        // The stamp needs no status space; only a countdown or the story button does.
        bool hasStatus = !row.countdown.empty() || (row.isEarned && row.isStory);
        return headline + (row.description.empty() && !hasStatus ? 0 : description) +
               (hasStatus ? status : 0) + BonusLineView::Height * float(row.lines.size());
    }

    void UpdateContent(const BonusRow& row) override {
        BonusCell::UpdateContent(row);
        _description->SetText(row.description);
        _countDown->SetActive(!row.countdown.empty());
        _countDownText->SetText(row.countdown);

        // Views are made when a row needs more than any before it, and then kept. After a row of
        // three lines, a row of one hides the other two.
        while (_views.size() < row.lines.size())
            _views.push_back(GetGame().Keep<Layouts>().Make<BonusLineView>("BonusLineView", *_lines));
        for (size_t i = 0; i < _views.size(); ++i) {
            _views[i]->GetNode().SetActive(i < row.lines.size());
            if (i < row.lines.size()) _views[i]->Show(row.lines[i]);
        }
    }

  private:
    Ref<Label> _description, _countDownText;
    Ref<Node> _countDown, _lines;
    std::vector<Ref<BonusLineView>> _views;
};
REGISTER_COMPONENT(BonusGroupRow);

class CollectionBonusRow : public BonusCell {
  public:
    static void Describe(Description& d) {
        BonusCell::Describe(d);
        d.Has(MEMBERS(CollectionBonusRow, _count, _overflowCount, _line));
    }

    void UpdateContent(const BonusRow& row) override {
        BonusCell::UpdateContent(row);
        // Past the regular bonuses the headline's text moves to the overflow label, and the usual
        // count is hidden.
        _count->SetActive(!row.isOverflow);
        _overflowCount->SetText(row.isOverflow ? row.headline : "");
        // Relies on the row having at least one line, as front() on an empty vector is undefined.
        _line->Show(row.lines.front());
    }

  private:
    Ref<Node> _count;
    Ref<Label> _overflowCount;
    Ref<BonusLineView> _line;
};
REGISTER_COMPONENT(CollectionBonusRow);

}  // namespace
}  // namespace rosarium::rankings
