#pragma once

#include <string>

#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

// A key or a text on a label, or in a ScrollText, that takes no room while it has nothing to say.
template <class Text>
void ShowOrHide(Text& place, const std::string& text) {
    place.GetNode().SetActive(!text.empty());
    place.SetText(LanguageManager::Instance().LocalizeLayout(text));
}

}  // namespace rosarium
