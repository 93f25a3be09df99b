/*
 * Turns the background of a scene into commands, in two sequences: one sets the base colour and
 * loads the picture, the other fits, places, shows, fades and moves it. The second works on the
 * layer that the first has filled or, for effects that load nothing, on the picture that is there
 * already.
 */
#include "story/driver/commands/FlowCommands.h"
#include "story/driver/commands/ImageCommand.h"
#include "story/driver/commands/LayerCommand.h"
#include "story/driver/effects/ColorEffects.h"
#include "story/driver/effects/MovementEffects.h"
#include "story/driver/ticket/SceneCommands.h"

namespace rosarium {
namespace {

const std::string BgLayerName = "bg";
constexpr float PreferedBackgroundImageHeight = 1334;
constexpr float FadeSeconds = 0.52f;

bool LoadsImage(Scenes::Background::EffectType effect) {
    return effect == Scenes::Background::None || effect == Scenes::Background::Show ||
           effect == Scenes::Background::FadeIn;
}

ImagePosition InitialPosition(const Scenes::Background& background) {
    return background.MovementVector ? background.MovementVector->Start : ImagePosition::Origin;
}

// Full-screen pictures of their own fill the height of the device.
bool FillsHeight(const std::string& imageName) {
    return imageName.starts_with("/to") || imageName.starts_with("/st");
}

}  // namespace

// The coroutine holds only a reference, so `background` must live until the sequence has been read
// to its end.
CommandSequence BackgroundCommandGenerator::GenerateBackgoundCommands(const Scenes::Background& background) {
    if (!background.BaseColor.empty())
        co_yield std::make_unique<BackgroundColorCommand>(background.BaseColor);
    if (!LoadsImage(background.Effect)) co_return;
    ImageParam image{BgLayerName, "bg", background.ImageName, InitialPosition(background)};
    image.preferedHeight = PreferedBackgroundImageHeight;
    co_yield std::make_unique<ImageCommand>(std::vector{image});
}

CommandSequence BackgroundCommandGenerator::GenerateEffects(const Scenes::Background& background) {
    using Kind = LayerCommand::Kind;
    // Set for every scene, also when it is zero, so that a texture set running by an earlier scene
    // does not run on.
    co_yield SyncEffect<UvScrollEffect>(BgLayerName, background.ScrollVelocity);
    if (LoadsImage(background.Effect)) {
        co_yield std::make_unique<LayerCommand>(
            BgLayerName, FillsHeight(background.ImageName) ? Kind::AspectHeightFit : Kind::AspectOptimize);
        co_yield std::make_unique<LayerCommand>(BgLayerName, Kind::SetPosition, InitialPosition(background));
    }
    switch (background.Effect) {
        case Scenes::Background::None:
        case Scenes::Background::Show:
            co_yield std::make_unique<LayerCommand>(BgLayerName, Kind::Show);
            break;
        case Scenes::Background::Hide:
            co_yield std::make_unique<LayerCommand>(BgLayerName, Kind::Hide);
            break;
        case Scenes::Background::FadeIn:
            co_yield AsyncEffect<FadeEffect>(BgLayerName, 0.0f, 1.0f, FadeSeconds);
            break;
        case Scenes::Background::FadeOut:
            co_yield AsyncEffect<FadeEffect>(BgLayerName, 1.0f, 0.0f, FadeSeconds);
            break;
        case Scenes::Background::SlowZoomOut:
            // The scale is left alone: the picture turns white at an even pace and is half way
            // there after 2 of the 4 seconds.
            co_yield AsyncEffect<SaturationEffect>(BgLayerName, Color::White(), 0.0f, 1.0f, 4.0f,
                                                   Easing::Linear);
            break;
    }
    // Moving shows the picture, so it comes after a fade has begun.
    const auto& movement = background.MovementVector;
    // A `MoveEffect` would show the hidden picture again, so hiding rules it out. The move starts
    // from where the layer is: a picture loaded for this scene stands at `Start`, another one
    // moves on from its present place.
    if (movement && background.Effect != Scenes::Background::Hide)
        co_yield AsyncEffect<MoveEffect>(BgLayerName, movement->End, movement->Duration);
}

}  // namespace rosarium
