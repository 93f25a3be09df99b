/*
 * Builds the dialogs around a round of touching. Three of them pack localized words and two
 * figures into a Content and hand it to AskWithFigures, which shows one shared modal; the scratch
 * game uses the plain confirm dialog. Counts and items are read here and not changed, so acting on
 * the answer is left to the caller.
 */
#include "events/collect/TouchGameDialogs.h"

#include "events/state/EventFiles.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::collect {
namespace {

// The event's item over two figures. Without a word for "yes" it only tells. It is the
// BulkTouchModalController, the ConfirmQuitModalController and the TouchGameResultModalController.
class TouchFiguresModal : public Modal {
  public:
    enum { No, Yes };
    struct Figure {
        std::string label, value;
        std::string before;  // the value until now, if it has changed
    };
    // The strings are its own but the event is held by reference, so the event has to stay alive
    // as long as the dialog does.
    struct Content {
        const CollectEvent& event;
        std::string title, message;
        Figure first, second;
        std::string yes;
        bool hasItemIcon = false;  // before the first figure
    };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(TouchFiguresModal, _thumbnail, _leadText, _collectItemIcon, _firstLabel, _firstValue,
                      _secondLabel, _secondValue, _firstBefore, _firstArrow, _noText, _yes, _yesText));
    }

    void Fill(const Content& content) {
        SetTitle(content.title);
        _thumbnail->Show(Reward{RewardKind::Item, content.event.item_cd});
        _leadText->SetText(content.message);
        _leadText->GetNode().SetActive(!content.message.empty());
        _collectItemIcon->GetNode().SetActive(content.hasItemIcon);
        if (content.hasItemIcon)
            EventFiles(content.event).Show(*_collectItemIcon, "common/collect_item_icon.png");
        _firstLabel->SetText(content.first.label);
        _firstValue->SetText(content.first.value);
        _firstBefore->SetText(content.first.before);
        // Without an earlier value the label is merely blank, but the arrow would still point at
        // nothing.
        _firstArrow->SetActive(!content.first.before.empty());
        _secondLabel->SetText(content.second.label);
        _secondValue->SetText(content.second.value);
        // An empty "yes" turns the dialog into a notice: the remaining button reads as close
        // instead of back, and the other one is hidden.
        _noText->SetText(Localize(content.yes.empty() ? "CLOSE" : "COLLECT_EVENT_TOUCH_GAME_BACK"));
        _yes->SetActive(!content.yes.empty());
        _yesText->SetText(content.yes);
    }

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Picture> _collectItemIcon;
    Ref<Label> _leadText, _firstLabel, _firstBefore, _firstValue, _secondLabel, _secondValue, _noText,
        _yesText;
    Ref<Node> _firstArrow, _yes;
};
REGISTER_COMPONENT(TouchFiguresModal);

std::string FormatTouchTimes(int64_t count, const CollectEvent& event) {
    return Localize("COLLECT_EVENT_TOUCH_GAME_TOUCH_COUNT_FORMAT_WITH_UNIT", count, event.use_unit);
}

// Content is taken by value so that it lives in the routine's own frame: ConfirmBulkTouch and
// ConfirmQuit build it as a temporary and return the routine without waiting. Any answer but Yes
// counts as false.
Routine<bool> AskWithFigures(TouchFiguresModal::Content content) {
    co_return co_await Ask<TouchFiguresModal>(content) == TouchFiguresModal::Yes;
}

}  // namespace

// The second figure is the number of touches times the price of one: 10 touches at 150 items each
// show as "1,500" before the unit. It stands beside what the player holds, and nothing is consumed
// here.
Routine<bool> ConfirmBulkTouch(const CollectEvent& event, const TouchGameCollectItemData& items,
                               int touches) {
    const std::string& name = event.collect_item_name;
    return AskWithFigures(
        {.event = event,
         .title = Localize("COLLECT_EVENT_TOUCH_GAME_CONFIRM_BULK_TOUCH_TITLE", event.use_action),
         .message = Localize("COLLECT_EVENT_TOUCH_GAME_CONFIRM_BULK_TOUCH_MESSAGE", event.use_action, name),
         .first = {name, Localize("COLLECT_EVENT_OWN_COLLECT_ITEM", items.Qt, event.unit)},
         .second = {Localize("COLLECT_EVENT_TOUCH_GAME_CONFIRM", name),
                    Format("{0:#,0}{1}", items.GetRequiredForTouch(touches), event.unit)},
         .yes = Localize("COLLECT_EVENT_TOUCH_GAME_BULK_TOUCH_BUTTON", event.use_action),
         .hasItemIcon = true});
}

// AddCount raises both counts together, so 12 touches after an earlier 100 read as 12 and 112. No
// message is given, which hides the lead line.
Routine<bool> ConfirmQuit(const CollectEvent& event, const TouchCountInfo& counts) {
    const std::string& action = event.use_action;
    return AskWithFigures(
        {.event = event,
         .title = Localize("COLLECT_EVENT_TOUCH_GAME_CONFIRM_QUIT_TITLE", action),
         .first = {Localize("COLLECT_EVENT_TOUCH_GAME_TOUCH_GOUNT_OF_THIS_STAGE_LABEL", action),
                   FormatTouchTimes(counts.NumTouchesThisPlay, event)},
         .second = {Localize("COLLECT_EVENT_TOUCH_GAME_TOTAL_TOUCH_GOUNT", action),
                    FormatTouchTimes(counts.TotalTouchCount, event)},
         .yes = Localize("COLLECT_EVENT_TOUCH_GAME_QUIT_BUTTON", action)});
}

// The code is taken by value so that it stays valid across the wait. Only the message goes through
// Localize here, because the name has to be put into it.
Routine<bool> ConfirmScratchGame(std::string charaCd) {
    std::string name = Masters::Row<CharaMst>(charaCd).chara_name;
    int answer = co_await Ask<ConfirmDialog>(
        {.title = "COLLECT_EVENT_SCRATCH_GAME",
         .message = Localize("COLLECT_EVENT_TOUCH_GAME_CONFIRM_SCRATCH_TEXT", name),
         .yes = "COLLECT_EVENT_SCRATCH_GAME_PLAY",
         .no = "COLLECT_EVENT_SCRATCH_GAME_SKIP"});
    co_return answer == ConfirmDialog::Yes;
}

Routine<> ShowTouchResult(const CollectEvent& event, const TouchGameCollectItemData& items,
                          const TouchCountInfo& counts) {
    // With no "yes" word there is nothing to choose, so the answer is dropped. The earlier amount
    // is found by adding the consumed items back: 70 left and 30 consumed show 100 turning into
    // 70.
    co_await AskWithFigures(
        {.event = event,
         .title = Localize("COLLECT_EVENT_TOUCH_GAME_RESULT_TITLE_NO_ITEMS", event.collect_item_name),
         .first = {Localize("COLLECT_EVENT_TOUCH_GAME_RESULT_ITEM_LABEL", event.collect_item_name),
                   std::to_string(items.Qt), std::to_string(items.Qt + items.ConsumeQt)},
         .second = {Localize("COLLECT_EVENT_TOUCH_GAME_OVERALL_TOUCH_COUNT_LABEL", event.use_action),
                    FormatTouchTimes(counts.TotalTouchCount, event)}});
}

}  // namespace rosarium::collect
