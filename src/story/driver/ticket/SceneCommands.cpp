/*
 * Makes the commands of a scene, one small generator for each part of it. GetCommands fixes their
 * order: pictures and effects, then an optional pause, sound, text, the waits and at last the
 * choices. The generators are coroutines that keep references to their arguments, so the scene has
 * to outlive the sequence. Those for animations, sound and the cut-in also run on their own when a
 * reading is resumed, with the remembered values in place of a scene's.
 */
#include "story/driver/ticket/SceneCommands.h"

#include "story/driver/commands/FlowCommands.h"
#include "story/driver/commands/LayerCommand.h"
#include "story/driver/commands/SelectCommands.h"
#include "story/driver/commands/SoundCommand.h"
#include "story/driver/commands/TextCommands.h"
#include "story/driver/effects/ColorEffects.h"
#include "story/driver/effects/MovementEffects.h"

namespace rosarium {
namespace {

// Gives the two colours for a MonochromeEffect; whatever is not Monochrome gets the sepia pair.
MonochromeColorSet TonesOf(Scenes::ChangeColorType type) {
    if (type == Scenes::ChangeColorType::Monochrome) return ToColorSet(MonochromeColorType::Grayscale);
    return {Color::Hex(0x2D1D12), Color::Hex(0xD69B74)};
}

}  // namespace

CommandSequence GenerateDriverCommandService::GetCommands(const StoryScene& scene,
                                                          Option<int> reservedSelectionId,
                                                          const bool& forcePause, bool isLastScene) {
    // Only the hiding is done up front. A window that is needed is shown by TextCommandGenerator,
    // after the pictures.
    if (!scene.Speech.NeedsWindow()) co_yield std::make_unique<WindowCommand>(false);
    co_yield TitleCommandGenerator::Generate(scene);
    co_yield AnimationCommandGenerator::Generate(scene.AnimationEffects);
    co_yield SoundCommandGenerator::GenerateBgm(scene.Bgm);
    co_yield BackgroundCommandGenerator::GenerateBackgoundCommands(scene.Background);
    // Characters are loaded before their effects are made, as is the background, so that the
    // effects find their pictures.
    co_yield CharaCommandGenerator::GenerateLoadCommands(scene);
    co_yield BackgroundCommandGenerator::GenerateEffects(scene.Background);
    co_yield CharaCommandGenerator::GenerateEffects(scene);
    co_yield CutinCommandGenerator::Generate(scene.CutIn);
    co_yield ScreenEffectCommandGenerator::Generate(scene.Effect);
    // The parameter is a reference, so a change made while the earlier commands run still counts
    // here. A copy would hold the value from the start.
    if (forcePause) co_yield std::make_unique<PauseCommand>();
    co_yield SoundCommandGenerator::GenerateSe(scene.Se);
    co_yield TextCommandGenerator::Generate(scene);
    // Effects started without waiting have to end before the reader's tap is awaited.
    co_yield std::make_unique<WaitAsyncCommand>();
    // A last scene that still has choices is not reported as the end, because the selection
    // follows.
    co_yield std::make_unique<WaitUserInteractionCommand>(scene.AutoPlayWaitSeconds,
                                                          isLastScene && scene.Choices.empty());
    co_yield SelectCommandGenerator::Generate(scene, reservedSelectionId);
}

CommandSequence AnimationCommandGenerator::Generate(const std::vector<Scenes::AnimationEffect>& effects) {
    for (const Scenes::AnimationEffect& effect : effects) {
        co_yield std::make_unique<AnimationCommand>(effect.Channel, effect.Effect, effect.Position);
        // One that still loads could not be stopped.
        co_yield std::make_unique<WaitAsyncCommand>();
    }
}

CommandSequence SoundCommandGenerator::GenerateBgm(const Option<Scenes::Bgm>& bgm) {
    // No Bgm yields nothing, so the music that is running goes on.
    if (!bgm) co_return;
    auto play = [&](SoundCommand::Fade fade) {
        return SoundCommand::Play(SoundChannelKind::Bgm, bgm->SoundSourceName, fade, bgm->DelaySecondsToStart,
                                  true);
    };
    // ReadBgm drops effects outside Play to Stop, so no default is needed here.
    switch (bgm->Effect) {
        case Scenes::Bgm::Play: co_yield play(SoundCommand::FadeOut(1)); break;
        case Scenes::Bgm::FadeIn: co_yield play(SoundCommand::FadeInOut(1, 1)); break;
        case Scenes::Bgm::FadeOut:
            co_yield SoundCommand::Stop(SoundChannelKind::Bgm, "", SoundCommand::FadeOut(2));
            break;
        case Scenes::Bgm::Stop: co_yield SoundCommand::Stop(SoundChannelKind::Bgm, ""); break;
    }
}

CommandSequence SoundCommandGenerator::GenerateSe(const Option<Scenes::Se>& se) {
    if (!se) co_return;
    // A stop is passed on even with an empty name, but nothing is played without one. Play and
    // Loop differ only in the last argument.
    if (se->Effect == Scenes::Se::Stop) {
        co_yield SoundCommand::Stop(SoundChannelKind::Se, se->SoundSourceName);
    } else if (!se->SoundSourceName.empty()) {
        co_yield SoundCommand::Play(SoundChannelKind::Se, se->SoundSourceName, std::nullopt, 0,
                                    se->Effect == Scenes::Se::Loop);
    }
}

CommandSequence TitleCommandGenerator::Generate(const StoryScene& scene) {
    // A scene without a title yields a command as well, one that carries no text.
    if (scene.Title) {
        co_yield std::make_unique<TitleCommand>(scene.Title->Main, scene.Title->Sub);
    } else {
        co_yield std::make_unique<TitleCommand>();
    }
}

CommandSequence TextCommandGenerator::Generate(const StoryScene& scene) {
    const Scenes::Speech& speech = scene.Speech;
    if (speech.NeedsWindow()) {
        co_yield std::make_unique<WindowCommand>(true);
        co_yield std::make_unique<TextCommand>(TextIdentity{scene.Code}, speech.Speaker,
                                               speech.Text.GetOrElse(""), speech.Voice);
    }
    // The shake does not depend on the speech: a scene without a window can ask for it too.
    if (const auto& shake = scene.TextWindowShake)
        co_yield AsyncEffect<TranslateShakeEffect>("Window", shake->MaxWidth, shake->MaxHeight,
                                                   shake->Duration, 0.016f);
}

CommandSequence ScreenEffectCommandGenerator::Generate(const Scenes::ScreenEffect& effect) {
    using namespace Scenes;
    const std::string layers[] = {"screen", "bg"};

    for (const std::string& layer : layers) {
        constexpr float kAtOnce = 0.01f;
        // Both layers get a command in every scene, with the tones if a colour is set and without
        // them if not.
        if (effect.ChangeColor) {
            auto [back, shade] = TonesOf(*effect.ChangeColor);
            co_yield AsyncEffect<MonochromeEffect>(layer, back, shade, kAtOnce);
        } else {
            co_yield SyncEffect<MonochromeEffect>(layer, kAtOnce);
        }
    }

    // The filter layer is likewise set anew each time: hidden without a filter, otherwise given
    // one of two effects.
    if (!effect.Filter) {
        co_yield std::make_unique<LayerCommand>("filter", LayerCommand::Kind::Hide);
    } else if (*effect.Filter == FilterType::Whiteness) {
        co_yield AsyncEffect<SaturationEffect>("filter", Color::White(), 1.0f, 1.0f, 0.0f);
    } else {
        co_yield AsyncEffect<BrightnessEffect>("filter", 0.5f);
    }

    if (effect.WillFlash) co_yield AsyncEffect<FlashEffect>("intermidiate", 0.6f);

    if (!effect.Shake) co_return;
    constexpr Vector3 kNatural{1, 1, 1};
    for (const std::string& layer : layers) {
        // A shake number that matches none of these cases yields nothing, since ReadScreenEffect
        // casts whatever number it finds.
        switch (*effect.Shake) {
            case ShakeType::Rotation: co_yield AsyncEffect<RotateShakeEffect>(layer, 2.0f, 2, 0.05f); break;
            case ShakeType::ZoomUpDown:
                // The 23.0f makes this a float division, about 0.565; between integers 13 / 23
                // would be 0.
                co_yield AsyncEffect<ZoomInOutEffect>(layer, kNatural, Vector3{1.3f, 1.3f, 1}, 13 / 23.0f,
                                                      0.23f);
                break;
            case ShakeType::SlowZoomOut:
                co_yield AsyncEffect<ZoomEffect>(layer, kNatural, Vector3{3, 3, 1}, 4.0f, Easing::Linear);
                break;
        }
    }
}

CommandSequence SelectCommandGenerator::Generate(const StoryScene& scene, Option<int> reservedSelectionId) {
    if (scene.Choices.empty()) co_return;
    std::vector<SelectItemValue> items;
    for (const Scenes::SelectOption& option : scene.Choices) {
        SelectItemValue item{option.Text, {option.Id, scene.Code, option.NextScene}};
        // The reserved answer is taken without asking, and the items gathered so far are dropped.
        // If no option has that id, the loop runs through and the reader is asked as usual.
        if (reservedSelectionId == option.Id) {
            co_yield std::make_unique<ForceSelectCommand>(item);
            co_return;
        }
        items.push_back(std::move(item));
    }
    // Of several people the first place asks: the middle, then the left.
    Option<std::string> face;
    // With the positions 3, 1 and 2 the character at 1 is taken; of equal positions the first in
    // the list wins. Without characters the face stays empty.
    auto asks = std::ranges::min_element(scene.Characters, {}, &Scenes::Character::PositionId);
    if (asks != scene.Characters.end()) face = asks->Code;
    co_yield std::make_unique<SelectCommand>(face, scene.Speech.Text.GetOrElse(""), std::move(items));
}

}  // namespace rosarium
