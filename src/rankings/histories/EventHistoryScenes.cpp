/*
 * Shows the history of an event's items or parameters as rows with a date, the amounts before and
 * after, and the change. HistoryScreen holds what the screens share: Prepare finds out by the
 * server's clock whether the event is running, HistoryPlan uses that for the header and the way
 * back, and Show fills the list. Prepare has to finish before the plan is made, or the event would
 * count as not running. The screens themselves name the action to call and turn the entries of its
 * reply into HistoryLine.
 */
#include <cstdlib>

#include "engine/layout/Layouts.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "events/state/FamilyRow.h"
#include "events/state/Formatter.h"
#include "events/state/Lookup.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "rankings/OutlastingScreen.h"
#include "records/CharaMst.h"
#include "ui/views/List.h"

namespace rosarium::rankings {
namespace {

// One row with its texts already chosen. The replies differ by family, and bringing them into this
// form lets EventHistoryRow do without knowing any of them. The change carries its sign here.
struct HistoryLine {
    std::string title, timeLabel, statusLabel;
    int64_t date = 0;
    int64_t from = 0, to = 0, change = 0;
};

// For the histories whose changes may come without a sign.
int64_t SignedChange(int64_t change, int64_t from, int64_t to) {
    // The sign follows the two amounts, whatever sign the change came with: from 100 to 70, both
    // 30 and -30 become -30. Equal amounts leave it positive.
    return std::abs(change) * (to < from ? -1 : 1);
}

class EventHistoryRow : public ListViewCell<HistoryLine> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventHistoryRow, _titleRibbon, _timeLabel, _timeValue, _statusLabel, _statusValue));
    }

    void UpdateContent(const HistoryLine& line) override {
        // Only the plus has to be written out, as a negative number brings its own minus: 1500
        // becomes +1,500 and -1500 becomes -1,500. A change of 0 leaves its place in the text
        // empty.
        std::string change =
            line.change == 0 ? "" : Format(line.change > 0 ? "+{0:#,0}" : "{0:#,0}", line.change);
        _titleRibbon->SetText(line.title);
        _timeLabel->SetText(line.timeLabel);
        _timeValue->SetText(Formatter::FormatCollectItemHistoryDateTime(line.date));
        _statusLabel->SetText(line.statusLabel);
        _statusValue->SetText(Localize("COLLECT_EVENT_COLLECT_HISTORY_TAB_TEXT_STATUS_FONRMAT",
                                       WithCommas(line.from), WithCommas(line.to), change));
    }

  private:
    Ref<Label> _titleRibbon, _timeLabel, _timeValue, _statusLabel, _statusValue;
};
REGISTER_COMPONENT(EventHistoryRow);

template <class FamilyScene>
class HistoryScreen : public OutlastingScreen<FamilyScene> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(HistoryScreen, _ground, _list, _noRecordMessage)); }

  protected:
    // Which header it gets depends on the server's clock.
    Routine<> Prepare() override {
        co_await FamilyScene::Prepare();
        Replies clock = co_await Call(User("user/statusmin"));
        // Without a reply there is no timestamp to judge by, so the routine ends before _isRunning
        // is set.
        if (!clock) co_await EndRoutine();
        _isRunning = this->Record().isActive(clock.Timestamp());
    }

    ScreenPlan HistoryPlan(const char* action, std::string title, bool leadsToMypage) {
        // The way back leads to the family's own page only while the event is running and the
        // caller allows it. Otherwise it stays Back::Through.
        Back back = Back::Through();
        if (_isRunning && leadsToMypage) back = Back::To(RowOf(this->Record().family).mypageScene);
        return this->HeadedPlan(_isRunning, std::move(title), std::move(back))
            .User(action, {{"event_cd", this->EventCode()}})
            .Footer();
    }

    // The caller decides about the message for an empty list, because the replies tell it
    // differently: the item history goes by the count in the reply, the parameter history by the
    // list itself.
    void Show(std::vector<HistoryLine> lines, bool saysEmpty) {
        this->Files().Show(*_ground, "common/bg_pattern.png");
        _list->Show(std::move(lines));
        _noRecordMessage->SetActive(saysEmpty);
    }

  private:
    Ref<Picture> _ground;
    Ref<List> _list;
    Ref<Node> _noRecordMessage;
    bool _isRunning = false;
};

// The item histories of two families come in the same reply type, so one template serves both. The
// family matters only for the sign of the change.
template <class FamilyScene>
class ItemHistoryScreen : public HistoryScreen<FamilyScene> {
    using History = collect::ItemHistory;

    ScreenPlan Plan() override {
        std::string title = Localize("COLLECT_EVENT_COLLECT_HISTORY_TITLE", this->Event().collect_item_name);
        // An event with election_flg set does not lead back to the family's page, even while it is
        // running.
        return this->HistoryPlan(ActionNames::CollectItemHistory, title, this->Event().election_flg == 0);
    }

    void Build(const Replies& replies) override {
        auto history = replies.As<History>(ActionNames::CollectItemHistory);
        std::vector<HistoryLine> lines;
        for (const History::HistoryInfo& entry : history.history) lines.push_back(LineOf(entry));
        this->Show(std::move(lines), history.history_count == 0);
    }

    HistoryLine LineOf(const History::HistoryInfo& entry) const {
        // In the collect family history_count is shown with the sign it came with. Elsewhere the
        // sign is worked out from the amounts before and after.
        bool comesSigned = this->Record().family == EventFamily::Collect;
        return {
            .title = entry.history_text,
            .timeLabel = TimeLabel(entry.history_type),
            .statusLabel =
                Localize("COLLECT_EVENT_COLLECT_HISTORY_TAB_TEXT_STATUS", this->Event().collect_item_name),
            .date = entry.history_date,
            .from = entry.history_from,
            .to = entry.history_to,
            .change = comesSigned ? entry.history_count
                                  : SignedChange(entry.history_count, entry.history_from, entry.history_to)};
    }

    static std::string TimeLabel(History::HistoryType type) {
        if (type == History::HistoryType::Get)
            return Localize("COLLECT_EVENT_COLLECT_HISTORY_TAB_TEXT_DATE_GET");
        if (type == History::HistoryType::Use)
            return Localize("COLLECT_EVENT_COLLECT_HISTORY_TAB_TEXT_DATE_USE");
        // An entry that is neither Get nor Use still gets its row and its date, but no label
        // beside the date.
        return {};
    }
};

// The template does all the work; this class and the next give its two forms names of their own to
// register.
class CollectEventCollectItemHistoryController : public ItemHistoryScreen<CollectEventScene> {};
REGISTER_COMPONENT(CollectEventCollectItemHistoryController);

class ElectEventCollectItemHistoryController : public ItemHistoryScreen<ElectEventScene> {};
REGISTER_COMPONENT(ElectEventCollectItemHistoryController);

// Lists the changes of a parameter, each under the name of the character it belongs to. The sign
// is always worked out from the amounts, and the way back leads to the family's page only for
// events with vote_flg set.
class ScenarioEventParameterHistoryController : public HistoryScreen<ScenarioEventScene> {
    // CharaMst has to be part of the plan, because NameOf looks names up in it while the rows are
    // built.
    ScreenPlan Plan() override {
        return HistoryPlan(ActionNames::EventParameterHistory, "SCENARIO_EVENT_MENU_MODAL_BUTTON_HISTORY",
                           Event().vote_flg)
            .Masters<CharaMst>();
    }

    void Build(const Replies& replies) override {
        auto history = replies.As<scenario::ParameterHistory>(ActionNames::EventParameterHistory);
        std::vector<HistoryLine> lines;
        for (const auto& entry : history.history) {
            lines.push_back(
                {.title =
                     Localize("SCENARIO_EVENT_PARAMETER_HISTORY_TAB_TEXT_TITLE", NameOf(entry.vote_chara_cd)),
                 .timeLabel = Localize("SCENARIO_EVENT_PARAMETER_HISTORY_TAB_TEXT_DATE"),
                 .statusLabel = Localize("SCENARIO_EVENT_PARAMETER_HISTORY_TAB_TEXT_STATUS"),
                 .date = entry.history_date,
                 .from = entry.history_from,
                 .to = entry.history_to,
                 .change = SignedChange(entry.history_param, entry.history_from, entry.history_to)});
        }
        Show(std::move(lines), history.history.empty());
    }

    // The name takes two steps: the vote code finds the character in the event's own list, and the
    // chara_cd found there finds the row in CharaMst. A code that is not in the list gives an
    // empty name, and the row is shown all the same.
    std::string NameOf(const std::string& voteCharaCode) const {
        auto chara =
            FirstWith(Event().vote_chara_list, &ScenarioEvent::VoteChara::vote_chara_cd, voteCharaCode);
        return chara ? Masters::Row<CharaMst>(chara->chara_cd).chara_name : "";
    }
};
REGISTER_COMPONENT(ScenarioEventParameterHistoryController);

}  // namespace
}  // namespace rosarium::rankings
