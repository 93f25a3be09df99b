/*
 * Changes one button in place: it gets another sprite, and its label the "danger" colour where the
 * layouts have one.
 */
#include "ui/dialogs/DestroyingButton.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

void ShowAsDestroying(Button& button) {
    auto& layouts = button.GetGame().Keep<Layouts>();
    button.Get<Image>()->SetSprite(layouts.FindSprite("ZOR_common_btn_secondary"));
    // The button must have a label below it, as this is not checked.
    Label& label = *button.GetNode().GetBelow<Label>(true);
    // Changes a copy of the present style, so that size and spacing stay.
    TextStyle style = label.Style();
    if (const Color* danger = layouts.FindColor("danger")) style.color = *danger;
    label.SetStyle(style);
}

}  // namespace rosarium
