/*
 * Turns the characters of a scene into commands for three fixed layers, one for each place on the
 * screen. A table maps the effect number of a character to whether its picture is loaded, where it
 * is put and what moves it. `GenerateLoadCommands` uses the first two and `GenerateEffects` the
 * third, so loading has to come first: a character that slides in starts from the place given with
 * its picture.
 */
#include <algorithm>

#include "story/driver/commands/FlowCommands.h"
#include "story/driver/commands/ImageCommand.h"
#include "story/driver/commands/LayerCommand.h"
#include "story/driver/effects/ColorEffects.h"
#include "story/driver/effects/MovementEffects.h"
#include "story/driver/ticket/SceneCommands.h"

namespace rosarium {
namespace {

using Scenes::Character;
using EffectPtr = std::unique_ptr<IEffect>;
using Layer = const std::string&;

constexpr float CharaFadeSeconds = 0.52f;

EffectPtr Fade(Layer layer, float start, float end, float seconds) {
    return std::make_unique<FadeEffect>(layer, start, end, seconds);
}

EffectPtr Move(Layer layer, ImagePosition target) {
    return std::make_unique<MoveEffect>(layer, target, 1.0f);
}

EffectPtr Zoom(Layer layer, ZoomEffect::Type type, float start, float max) {
    std::vector<EffectPtr> effects;
    // `ZoomEffect` does not show its layer but a fade does, and it stands first so that its first
    // step is done when the zoom begins.
    effects.push_back(Fade(layer, 0, 1, 0));
    effects.push_back(
        std::make_unique<ZoomEffect>(layer, type, Vector3{start, start, 1}, Vector3{max, max, 1}, 1.0f));
    return std::make_unique<MultiEffectContainer>(std::move(effects));
}

EffectPtr ZoomIn(Layer layer) { return Zoom(layer, ZoomEffect::Type::ZoomIn, 1, 1.2f); }
EffectPtr ZoomOut(Layer layer) { return Zoom(layer, ZoomEffect::Type::ZoomOut, 0.8f, 1); }

constexpr auto kLeft = ImagePosition::NormalizedPosition({-0.28125f, 0});
constexpr auto kRight = ImagePosition::NormalizedPosition({0.28125f, 0});
constexpr auto kAbove = ImagePosition::NormalizedPosition({0, 0.1f});

EffectPtr Jump(Layer layer) {
    return std::make_unique<MoveEffect>(layer, kAbove, 0.4f, Easing::EaseSemiCircle);
}

// How a character comes, goes or moves.
struct CharacterEffect {
    bool isShown;         // its picture is brought
    ImagePosition entry;  // where it is put then
    // A function and not a finished effect, since effects carry state and each use needs a new
    // one.
    EffectPtr (*make)(Layer layer);
};

// None for numbers that mean nothing: such a character is neither brought nor moved.
Option<const CharacterEffect&> FindEffect(const Character& character) {
    using P = ImagePosition;
    // `entry` is read only for pictures that are brought, so in the rows with false it changes
    // nothing. Sliding in from the right, for instance, puts the picture at `RightOfOutside` and
    // then moves it to `Origin`.
    static const std::map<int, CharacterEffect> effects{
        {Character::Show, {true, P::Origin, [](Layer l) { return Fade(l, 0, 1, 0); }}},
        {Character::Hide, {false, P::Origin, [](Layer l) { return Fade(l, 1, 0, 0); }}},
        {Character::FadeIn, {true, P::Origin, [](Layer l) { return Fade(l, 0, 1, CharaFadeSeconds); }}},
        {Character::FadeOut, {false, P::Origin, [](Layer l) { return Fade(l, 1, 0, CharaFadeSeconds); }}},
        {Character::RightSlideIn, {true, P::RightOfOutside, [](Layer l) { return Move(l, P::Origin); }}},
        {Character::LeftSlideIn, {true, P::LeftOfOutside, [](Layer l) { return Move(l, P::Origin); }}},
        {Character::TopSlideIn, {true, P::AboveTheCeiling, [](Layer l) { return Move(l, P::Origin); }}},
        {Character::BottomSlideIn, {true, P::BeneathTheBase, [](Layer l) { return Move(l, P::Origin); }}},
        {Character::RightSlideOut, {false, P::Origin, [](Layer l) { return Move(l, P::RightOfOutside); }}},
        {Character::LeftSlideOut, {false, P::Origin, [](Layer l) { return Move(l, P::LeftOfOutside); }}},
        {Character::TopSlideOut, {false, P::Origin, [](Layer l) { return Move(l, P::AboveTheCeiling); }}},
        {Character::BottomSlideOut, {false, P::Origin, [](Layer l) { return Move(l, P::BeneathTheBase); }}},
        {Character::ZoomIn, {true, P::Origin, ZoomIn}},
        {Character::ZoomOut, {true, P::Origin, ZoomOut}},
        {Character::Jump, {true, P::Origin, Jump}},
        {Character::SlideToCenter, {true, P::Origin, [](Layer l) { return Move(l, P::Center); }}},
        {Character::SlideToLeft, {true, P::Origin, [](Layer l) { return Move(l, kLeft); }}},
        {Character::SlideToRight, {true, P::Origin, [](Layer l) { return Move(l, kRight); }}},
    };
    return GetOption(effects, character.Effect);
}

bool IsShown(const Character& character) { return FindEffect(character).Exists(&CharacterEffect::isShown); }

// In the order of the position numbers, which begin at 1: 1 is center, 2 is left, 3 is right.
const std::string kPositions[] = {"center", "left", "right"};

const std::string& LayerOf(const Character& character) {
    // Position 2 gives index 1 and so "left"; 0 or 4 falls outside and gives "center".
    int index = character.PositionId - 1;
    return kPositions[index >= 0 && index < std::ssize(kPositions) ? index : 0];
}

Option<const Character&> CharacterAt(const StoryScene& scene, int positionId) {
    // If two characters share a number, the first in the scene is taken.
    return FirstOption(scene.Characters, [&](auto& character) { return character.PositionId == positionId; });
}

// The character's own movement, as numbered in the tickets from 1 on.
EffectPtr MakeShake(const Character& character) {
    static const std::string types[] = {"Nod", "Surprise", "Collision", "Roll", "Pitching", "Shock", "Shake"};
    int type = character.ShakePattern - 1;
    // The number 1 is "Nod" and 7 is "Shake"; 0 or 8 gives null, which the caller has to test for.
    if (type < 0 || type >= std::ssize(types)) return nullptr;
    return std::make_unique<AnimationEffect>(LayerOf(character), types[type], character.ShakeCount);
}

}  // namespace

CommandSequence CharaCommandGenerator::GenerateLoadCommands(const StoryScene& scene) {
    std::vector<ImageParam> images;
    for (int position = 1; position <= std::ssize(kPositions); ++position) {
        auto character = CharacterAt(scene, position);
        if (!character.Exists(IsShown)) continue;
        ImageParam image{LayerOf(*character), "chara", character->ImageName, FindEffect(*character)->entry};
        // Center, left and right begin at 5, 10 and 15, and a step of `ZOrder` adds 20, so it
        // outweighs the place: center with 1 gets 25, right with 0 only 15.
        image.zIndex = position * 5 + character->ZOrder * 20.0f;
        image.expression = character->ExpressionName;
        image.isEyeBlink = character->Blink;
        images.push_back(std::move(image));
    }
    if (!images.empty()) co_yield std::make_unique<ImageCommand>(std::move(images));
}

CommandSequence CharaCommandGenerator::GenerateEffects(const StoryScene& scene) {
    // A place that no one takes in this scene is emptied of whoever stood there before.
    for (int position = 1; position <= std::ssize(kPositions); ++position)
        if (!CharacterAt(scene, position))
            co_yield std::make_unique<ClearCharacterCommand>(kPositions[position - 1]);

    // Whatever comes is as large as it was drawn.
    if (std::ranges::any_of(scene.Characters, IsShown) ||
        scene.CutIn.Exists(CutinCommandGenerator::WillShow)) {
        // They are zoomed together, so they come back together.
        co_yield std::make_unique<LayerCommand>("screen", LayerCommand::Kind::ResetScale);
        co_yield std::make_unique<LayerCommand>("bg", LayerCommand::Kind::ResetScale);
    }

    std::vector<EffectPtr> effects;
    for (const Character& character : scene.Characters) {
        // The effect goes in before the shake, so the container starts it first. An effect number
        // that is not in the table does not keep the shake from being made.
        if (auto effect = FindEffect(character)) effects.push_back(effect->make(LayerOf(character)));
        if (auto shake = MakeShake(character)) effects.push_back(std::move(shake));
    }
    // All of them run at once as one group, which is simply not busy when it is empty. A single
    // shake among them makes the whole group refuse a flush.
    co_yield AsyncEffect<MultiEffectContainer>(std::move(effects));
}

}  // namespace rosarium
