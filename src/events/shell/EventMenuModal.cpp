/*
 * Turns a list of entries into the state of the layout's buttons, finding each button by the
 * number of its EventMenuItem.
 */
#include "events/shell/EventMenuModal.h"

#include "ui/Badge.h"

namespace rosarium {

REGISTER_COMPONENT(EventMenuModal);

void EventMenuModal::Fill(const Content& entries) {
    // Everything is hidden first, so an item that the family leaves out of its list stays hidden.
    for (const Ref<Button>& button : Buttons) button->GetNode().SetActive(false);
    for (const EventMenuEntry& entry : entries) {
        // The enum's order must match the layout's: Friend is 4 and takes the fifth button.
        Button& button = *Buttons.at(static_cast<size_t>(entry.item));
        Node& tile = button.GetNode();
        tile.SetActive(entry.isShown);
        button.SetInteractable(entry.isEnabled);
        if (!entry.isEnabled) tile.GetOrAdd<Group>().SetAlpha(0.5f);
        if (!entry.text.empty()) tile.Find("label")->Get<Label>()->SetText(entry.text);
        for (Badge* badge : tile.GetAllBelow<Badge>(true)) {
            badge->SetText(entry.badge);
            badge->SetVisibility(!entry.badge.empty());
        }
    }
}

}  // namespace rosarium
