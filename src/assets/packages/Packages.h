/*
 * Gives each package a constant, built from the code under which its manifest and its open binder
 * are found. Screens put these constants into a PackageSet to load them, and then read files
 * through the same constants. Only the string counts for that, not the name of the constant: a
 * code that no manifest carries is logged and treated as not offered.
 */
#pragma once

#include "assets/packages/PackageDataRequest.h"

// All packages that the content servers offer, a row each.
namespace rosarium {

using Package = PackageDataRequest;

// clang-format off

// Pictures.
inline const Package PackageTextureAvatar{"PackageTextureAvatar"};
// Being inline, each constant is one object for the whole program, however many files include this
// header.
inline const Package PackageTextureBanner{"PackageTextureBanner"};
inline const Package PackageTextureBarterstamp{"PackageTextureBarterstamp"};
inline const Package PackageTextureCard{"PackageTextureCard"};
inline const Package PackageTextureChara{"PackageTextureChara"};
inline const Package PackageTextureCharaSelection{"PackageTextureCharaSelection"};
inline const Package PackageTextureCollectevent{"PackageTextureCollectevent"};  // a folder for each event
// Because the codes are equal, a PackageSet keeps only one of the two, and both read through the
// same open binder.
inline const Package PackageTextureElectEvent{"PackageTextureCollectevent"};    // in the same
inline const Package PackageTextureCollection{"PackageTextureCollection"};
inline const Package PackageTextureGacha{"PackageTextureGacha"};
inline const Package PackageTextureItem{"PackageTextureItem"};
inline const Package PackageTextureLoginstamp{"PackageTextureLoginstamp"};
inline const Package PackageTextureMinigame{"PackageTextureMinigame"};
inline const Package PackageTextureMission{"PackageTextureMission"};
inline const Package PackageTextureMypageFrame{"PackageTextureMypageFrame"};
inline const Package PackageTexturePanelmission{"PackageTexturePanelmission"};
inline const Package PackageTextureScenarioevent{"PackageTextureScenarioevent"};
inline const Package PackageTextureShopCombinedsale{"PackageTextureShopCombinedsale"};
inline const Package PackageTextureShopScenariosale{"PackageTextureShopScenariosale"};
inline const Package PackageTextureStill{"PackageTextureStill"};
inline const Package PackageTextureStoryCutin{"PackageTextureStoryCutin"};
inline const Package PackageTextureStorySpecial{"PackageTextureStorySpecial"};

// Layouts with their pictures.
inline const Package PackageTemplateStoryChara{"PackageTemplateStoryChara"};
inline const Package PackageTemplateStoryEffect{"PackageTemplateStoryEffectForFlip6_2"};
// The code lacks the "_2" of the one above, so these are two packages, and loading one does not
// open the other.
inline const Package PackageTemplateElectEventEffect{"PackageTemplateStoryEffectForFlip6"};

// Sounds. The first two replace what the app has of its own.
inline const Package PackageBGMBuildin{"PackageBGMBuildin"};
// What gets replaced is decided by the folder names inside a package, which TakeCueSheets compares
// with the names in Const, and not by this code.
inline const Package PackageSEBuildin{"PackageSEBuildin"};
// PackageVoiceParametric builds codes of just this form: Package, then two words with one capital
// each. A voice package spelled otherwise could not be found through it.
inline const Package PackageVoiceAvatar{"PackageVoiceAvatar"};
inline const Package PackageVoiceCommon{"PackageVoiceCommon"};
inline const Package PackageVoiceEvent{"PackageVoiceEvent"};
inline const Package PackageVoiceGacha{"PackageVoiceGacha"};
inline const Package PackageVoiceMinigame{"PackageVoiceMinigame"};
inline const Package PackageVoiceMypage{"PackageVoiceMypage"};
inline const Package PackageVoiceStory{"PackageVoiceStory"};
// The one that holds a cue sheet: "VOICE_STORY_4" lies in PackageVoiceStory.
Package PackageVoiceParametric(std::string_view sheetName);

// Single files, each fetched when it is first read.
constexpr auto Hidden = Package::DecryptTypes::OnLoadDecript;
// The decrypt type reaches the binder when BindPackage opens the package. Open binders are found
// by code alone, so the request that opens a package decides for all that read it later; a second
// constant with the same code needs the same type.
inline const Package NotPackageTemplateAvatarRoom{"NotPackageTemplateAvatarRoom4", Hidden};
inline const Package NotPackageTemplateCard{"NotPackageTemplateCard4", Hidden};
inline const Package NotPackageTextureCard{"NotPackageTextureCard", Hidden};
inline const Package NotPackageTextureDownload{"NotPackageTextureDownload", Hidden};
inline const Package NotPackageTextureShopScenariosale{"NotPackageTextureShopScenariosale", Hidden};
inline const Package NotPackageTextureStill{"NotPackageTextureStill", Hidden};
inline const Package NotPackageTextureStoryBg{"NotPackageTextureStoryBg", Hidden};

// clang-format on

}  // namespace rosarium
