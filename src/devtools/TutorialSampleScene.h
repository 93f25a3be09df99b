#pragma once

// Opens any first-use tutorial on demand.
namespace rosarium::devtools::TutorialSampleScene {

void ChangeScene();

}  // namespace rosarium::devtools::TutorialSampleScene
