#pragma once

#include "engine/base/Generator.h"
#include "story/driver/ICommandProvider.h"
#include "story/driver/ticket/StoryScene.h"

// Turns the scenes of a ticket into commands. Each is made when the driver asks for it.
namespace rosarium {

using CommandSequence = Generator<std::unique_ptr<INovelCommand>>;

// The whole scene. `forcePause` is read when its turn comes: behind the pictures, before the first sound and
// letter.
CommandSequence GetCommands(const StoryScene& scene, Option<int> reservedSelectionId, const bool& forcePause,
                            bool isLastScene);

// What outlives a scene, and is brought back when a reading is resumed.
CommandSequence GenerateAnimations(const std::vector<Scenes::AnimationEffect>& effects);
CommandSequence GenerateBgm(const Option<Scenes::Bgm>& bgm);
CommandSequence GenerateSe(const Option<Scenes::Se>& se);
CommandSequence GenerateCutIn(const Option<Scenes::CutIn>& cutIn);
bool WillShow(const Scenes::CutIn& cutIn);

CommandSequence GenerateBackgroundImage(const Scenes::Background& background);
CommandSequence GenerateBackgroundEffects(const Scenes::Background& background);
CommandSequence GenerateCharacterImages(const StoryScene& scene);
CommandSequence GenerateCharacterEffects(const StoryScene& scene);
CommandSequence GenerateScreenEffects(const Scenes::ScreenEffect& effect);
CommandSequence GenerateChoices(const StoryScene& scene, Option<int> reservedSelectionId);

}  // namespace rosarium
