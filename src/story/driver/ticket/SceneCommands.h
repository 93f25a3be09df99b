#pragma once

#include "engine/base/Generator.h"
#include "story/driver/ICommandProvider.h"
#include "story/driver/ticket/StoryScene.h"

// Turns the scenes of a ticket into commands. Each is made when the driver asks for it.
namespace rosarium {

using CommandSequence = Generator<std::unique_ptr<INovelCommand>>;

namespace GenerateDriverCommandService {

// The whole scene. `forcePause` is read when its turn comes: behind the pictures, before the first sound and
// letter.
CommandSequence GetCommands(const StoryScene& scene, Option<int> reservedSelectionId, const bool& forcePause,
                            bool isLastScene);

}  // namespace GenerateDriverCommandService

// --- what outlives a scene, and is brought back when a reading is resumed ---

namespace AnimationCommandGenerator {
CommandSequence Generate(const std::vector<Scenes::AnimationEffect>& effects);
}
namespace SoundCommandGenerator {
CommandSequence GenerateBgm(const Option<Scenes::Bgm>& bgm);
CommandSequence GenerateSe(const Option<Scenes::Se>& se);
}  // namespace SoundCommandGenerator
namespace CutinCommandGenerator {
CommandSequence Generate(const Option<Scenes::CutIn>& cutIn);
bool WillShow(const Scenes::CutIn& cutIn);
}  // namespace CutinCommandGenerator

// --- what each scene says anew ---

namespace BackgroundCommandGenerator {
CommandSequence GenerateBackgoundCommands(const Scenes::Background& background);
CommandSequence GenerateEffects(const Scenes::Background& background);
}  // namespace BackgroundCommandGenerator
namespace CharaCommandGenerator {
CommandSequence GenerateLoadCommands(const StoryScene& scene);
CommandSequence GenerateEffects(const StoryScene& scene);
}  // namespace CharaCommandGenerator
namespace ScreenEffectCommandGenerator {
CommandSequence Generate(const Scenes::ScreenEffect& effect);
}
namespace TitleCommandGenerator {
CommandSequence Generate(const StoryScene& scene);
}
namespace TextCommandGenerator {
CommandSequence Generate(const StoryScene& scene);
}
namespace SelectCommandGenerator {
CommandSequence Generate(const StoryScene& scene, Option<int> reservedSelectionId);
}

}  // namespace rosarium
