/*
 * Opens the dialog with names filled in, then passes the answer on. The callback only notes the
 * index; Update offers that item until the provider accepts it.
 */
#include "story/driver/commands/SelectCommands.h"

namespace rosarium {

void SelectCommand::Start(NovelContext& context) {
    auto plain = [&](const std::string& text) { return NovelString(text, context.BlackBoard); };
    DefaultSelectItemData texts{_charaCode, plain(_message), {}};
    for (const SelectItemValue& item : _items) texts.Items.push_back(plain(item.Text));

    IUiController& ui = context.UiController;
    _isBusy = ui.OpenSelectItemDialog(texts, [this, &ui](size_t index) {
        // StoryDriver updates no command while the windows are hidden, so the answer waits until
        // they are back.
        ui.ShowUserInterfaces();
        _selected = index;
    });
    // Without a dialog the command ends unanswered, and the windows stay.
    if (!_isBusy) return;
    context.OnSelectionDialogOpen();
    ui.HideUserInterfaces();
}

void SelectCommand::Update(NovelContext& context) {
    if (!_selected || !context.CommandProvider->OnSelectChoices(_items.at(*_selected))) return;
    _isBusy = false;
    _onAccepted(_items.at(*_selected));
}

}  // namespace rosarium
