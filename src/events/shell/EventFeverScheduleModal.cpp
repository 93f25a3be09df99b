/*
 * Lists the fevers of an event with their periods in a dialog, and works out the short mark that
 * tells a fever's strength. Fevers that are not for all are left out of the list. The mark is also
 * there for other callers, and an empty one means that the fever has none to show.
 */
#include "events/shell/EventFeverScheduleModal.h"

#include <algorithm>
#include <cmath>

#include "events/state/Formatter.h"
#include "events/state/ItemEvent.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/views/List.h"

namespace rosarium {
namespace {

struct ScheduledFever {
    std::string mark, period;
};

class EventFeverScheduleModalListCell : public ListViewCell<ScheduledFever> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventFeverScheduleModalListCell, _tag, _mark, _period));
    }
    void UpdateContent(const ScheduledFever& fever) override {
        // A fever without a mark still gets its row, with the period alone.
        _tag->SetActive(!fever.mark.empty());
        _mark->SetText(fever.mark);
        _period->SetText(fever.period);
    }

  private:
    Ref<Node> _tag;
    Ref<Label> _mark, _period;
};
REGISTER_COMPONENT(EventFeverScheduleModalListCell);

class EventFeverScheduleModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(EventFeverScheduleModal, _list, _lead, _noteTitle, _note));
    }

    void SetUP(const EventRecord& event) {
        std::vector<ScheduledFever> rows;
        for (const Fever& fever : event.fever_list) {
            if (!fever.IsForAll()) continue;
            rows.push_back(
                {FeverMark(event.family, fever), Formatter::FormatBasicFeverPeriod(event.family, fever)});
        }
        // Half a row at the end shows that there are more.
        Node& list = _list->GetNode();
        // No rows still take the height of one, 124; two take 248, and four or more stop at 3.5
        // times 124, which is 434.
        list.SetSize({list.Size().x, rowHeight * std::clamp(float(rows.size()), 1.0f, 3.5f)});
        _list->Show(rows);
        SetTexts(event);
    }

  private:
    static constexpr float rowHeight = 124;

    void SetTexts(const EventRecord& event) {
        // Indexed by the numeric value of the family, so the rows must keep the order of
        // EventFamily, and a new family needs a row of its own.
        static constexpr const char* keys[][3] = {
            {"SCENARIO_EVENT_FEVER_SCHEDULE_LEAD", "EVENT_FEVER_SCHEDULE_NOTE_TITLE",
             "SCENARIO_EVENT_FEVER_SCHEDULE_NOTE"},
            {"COLLECT_EVENT_MYPAGE_MODAL_FEVER_TEXT_1", "EVENT_FEVER_SCHEDULE_NOTE_TITLE",
             "COLLECT_EVENT_MYPAGE_MODAL_FEVER_TEXT_3"},
            {"ELECT_EVENT_FEVER_SCHEDULE_MODAL_CONTENTS_HEADER",
             "ELECT_EVENT_FEVER_SCHEDULE_MODAL_CONTENTS_TITLE",
             "ELECT_EVENT_FEVER_SCHEDULE_MODAL_CONTENTS_BODY"}};
        auto [lead, noteTitle, note] = keys[static_cast<size_t>(event.family)];
        bool hasItem = event.family != EventFamily::Scenario;
        // A scenario event has no item and must not be cast to ItemEvent, so its texts are given
        // an empty name.
        std::string item = hasItem ? static_cast<const ItemEvent&>(event).collect_item_name : "";
        _lead->SetText(Localize(lead, item));
        _noteTitle->SetText(Localize(noteTitle, item));
        _note->SetText(Localize(note, item));
    }

    Ref<List> _list;
    Ref<Label> _lead, _noteTitle, _note;
};
REGISTER_COMPONENT(EventFeverScheduleModal);

}  // namespace

// Holding the shared pointer by value keeps the record alive while the dialog is open.
Routine<> ShowFeverSchedule(std::shared_ptr<const EventRecord> event) {
    co_await Ask<EventFeverScheduleModal>([&](EventFeverScheduleModal& dialog) { dialog.SetUP(*event); });
}

std::string FeverMark(EventFamily family, const Fever& fever) {
    if (family == EventFamily::Scenario) {
        float times = fever.fever_grant_parameter;
        // Both factors must agree and be exactly 2 or 3: 2 and 2 give a mark, while 2 and 3, or
        // 1.5 and 1.5, give none.
        bool hasMark = times == fever.fever_grant_gold && (times == 2 || times == 3);
        return hasMark ? Localize("EVENT_FEVER_MARK_SCENARIO", times) : "";
    }
    if (fever.type != FeverType::Story && fever.type != FeverType::Minigame) return "";
    // Fractions are cut off, not rounded: 2.5 is shown as 2, and 1.9 becomes 1 and gets no mark.
    float times = std::trunc(fever.Coefficient(fever.type));
    if (times < 2) return "";
    return Localize(fever.type == FeverType::Story ? "EVENT_FEVER_MARK_STORY" : "EVENT_FEVER_MARK_MINIGAME",
                    times);
}

}  // namespace rosarium
