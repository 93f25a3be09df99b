#pragma once

#include <string>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "foundations/LanguageManager.h"
#include "rewards/RewardLine.h"

// How boards and daily tasks name their rewards, and where their pictures lie.
namespace rosarium::missions::PanelmissionDatabase {

inline Reward RewardOf(const PresentInfo& present) { return present.ToReward(/*countOfUnknownPresent=*/0); }

inline std::string GetDisplayPresentName(const PresentInfo& present) {
    const std::string times = " " + Localize("PLUS_STRING") + " ";
    return RewardLine(RewardOf(present), {.times = times}).GetDisplayPresentName();
}

// The folder is the code of a board, or of a group of daily tasks.
inline PictureFile PictureIn(const std::string& folder, const std::string& name) {
    return {PackageTexturePanelmission, folder + "/" + name + ".png"};
}

}  // namespace rosarium::missions::PanelmissionDatabase
