/*
 * Switches the scene between its modes and names the layout of each, leaving the modes it does not
 * know to ReadingModes.
 */
#include "collection/replay/CollectionStrategyScene.h"

#include "engine/scene/Description.h"

namespace rosarium::collection {

REGISTER_COMPONENT(CollectionStrategySceneController);

void CollectionStrategySceneController::ShowChapters(std::string charaCode) {
    // Stored before the mode changes, because the chapter list reads it when it makes its plan.
    _charaCode = std::move(charaCode);
    ChangeMode(StorySceneId::ChapterSelect);
}

std::string CollectionStrategySceneController::LayoutOf(StorySceneId mode) const {
    switch (mode) {
        case StorySceneId::ChapterSelect: return "StrategyStoryListSceneController";
        case StorySceneId::PlayStory: return "StrategyStoryPlaySceneController";
        case StorySceneId::CompleteTicket: return "StrategyTicketCompleteController";
        default: return ReadingModes::LayoutOf(mode);
    }
}

}  // namespace rosarium::collection
