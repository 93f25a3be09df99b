#pragma once

#include <string>
#include <vector>

#include "ui/FirstUse.h"

namespace rosarium {

// One of the first-use tutorials. Screens show it with ShowFirstUse, or name it in their plan.
struct Tutorial {
    static const Tutorial& Of(FirstUse type);

    std::string Title() const;
    std::string Text(int page) const;

    // The device remembers which of them the server has recorded.
    bool IsExistPrefs() const;
    void SaveKeyName() const;

    std::string key;                   // as the server knows it
    std::string name;                  // in the keys of its texts
    std::vector<std::string> emblems;  // a drawing for each page
    std::string layout = "TutorialControllerBase";
};

}  // namespace rosarium
