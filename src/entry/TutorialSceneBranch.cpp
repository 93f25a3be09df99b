/*
 * Picks the next scene from the tutorial progress and, for a player at its start, from whether a
 * name is stored.
 */
#include "entry/TutorialSceneBranch.h"

#include "core/Const.h"
#include "core/store/UserConfig.h"
#include "ui/OpenScene.h"

namespace rosarium {

void TutorialSceneBranch::ChangeScene_Title() { OpenScene("DownLoadingScene"); }

void TutorialSceneBranch::ChangeScene_Downloading(const Json& statusMin) {
    int tutorialId = statusMin.GetAsInt("tutorial_id", 0);
    // Tested before the comparison at the end, so the skip id leads here whether or not it exceeds
    // TutorialStoryEndId.
    if (tutorialId == Const::TutorialSkipId || tutorialId == Const::TutorialStoryEndId) {
        return OpenScene("ChangePartnerScene");
    }
    if (tutorialId == Const::TutorialStartId && UserConfig::PlayerName.Get().empty()) {
        return OpenScene("NameEntryScene");
    }
    OpenScene(tutorialId > Const::TutorialStoryEndId ? "MyPageScene" : "PrologueStoryScene");
}

}  // namespace rosarium
