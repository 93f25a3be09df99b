/*
 * Turns the cut-in of a scene into commands for its picture layer. A table says for each effect
 * whether a picture is brought, where it starts and how the closing command is made. Generate
 * looks the effect up, yields the picture if one is to be brought, then the closing command.
 * WillShow asks the same table, so a resumed reading keeps just the cut-ins that bring a picture.
 */
#include "story/driver/commands/FlowCommands.h"
#include "story/driver/commands/ImageCommand.h"
#include "story/driver/commands/LayerCommand.h"
#include "story/driver/effects/ColorEffects.h"
#include "story/driver/effects/MovementEffects.h"
#include "story/driver/ticket/SceneCommands.h"

namespace rosarium {
namespace {

using Scenes::CutIn;
using CommandPtr = std::unique_ptr<INovelCommand>;

const std::string LayerName = "cutin";
constexpr float CutInSeconds = 0.4f;

CommandPtr SlideTo(ImagePosition target, float yPosition) {
    return AsyncEffect<MoveEffect>(LayerName, target.OverrideYPosition(yPosition), CutInSeconds);
}

CommandPtr Fade(float start, float end, float seconds, bool isAsync) {
    return std::make_unique<EffectCommand>(std::make_unique<FadeEffect>(LayerName, start, end, seconds),
                                           isAsync);
}

// How a cut-in comes or goes.
struct CutInEffect {
    bool willShow;        // its picture is brought
    ImagePosition entry;  // where it is put then
    CommandPtr (*make)(float yPosition);
};

// Gives the table's entry by reference, which stays valid because the table is static, or nothing
// for an effect that has no entry.
Option<const CutInEffect&> FindEffect(CutIn::EffectType type) {
    using P = ImagePosition;
    auto show = [](float) -> CommandPtr {
        return std::make_unique<LayerCommand>(LayerName, LayerCommand::Kind::Show);
    };
    auto slideIn = [](float y) { return SlideTo(P::Origin, y); };
    // The lambdas capture nothing, so they convert to the plain function pointer in make. Entries
    // with willShow false act on what the layer already holds, and their entry position is not
    // read.
    static const std::map<int, CutInEffect> effects{
        {CutIn::None, {true, P::Origin, show}},
        {CutIn::Show, {true, P::Origin, show}},
        {CutIn::Hide, {false, P::Origin, [](float) { return Fade(1, 0, 0.2f, false); }}},
        {CutIn::FadeIn, {true, P::Origin, [](float) { return Fade(0, 1, CutInSeconds, true); }}},
        {CutIn::FadeOut, {false, P::Origin, [](float) { return Fade(1, 0, CutInSeconds, false); }}},
        {CutIn::SlideInFromRight, {true, P::RightOfOutside, slideIn}},
        {CutIn::SlideInFromLeft, {true, P::LeftOfOutside, slideIn}},
        {CutIn::SlideInFromTop, {true, P::AboveTheCeiling, slideIn}},
        {CutIn::SlideInFromBottom, {true, P::BeneathTheBase, slideIn}},
        {CutIn::SlideOutToRight, {false, P::Origin, [](float y) { return SlideTo(P::RightOfOutside, y); }}},
        {CutIn::SlideOutToLeft, {false, P::Origin, [](float y) { return SlideTo(P::LeftOfOutside, y); }}},
        {CutIn::SlideOutToTop, {false, P::Origin, [](float y) { return SlideTo(P::AboveTheCeiling, y); }}},
        {CutIn::SlideOutToBottom, {false, P::Origin, [](float y) { return SlideTo(P::BeneathTheBase, y); }}},
    };
    return GetOption(effects, type);
}

}  // namespace

CommandSequence CutinCommandGenerator::Generate(const Option<CutIn>& cutIn) {
    // Without a cut-in the layer is cleared, whereas an effect outside the table yields nothing
    // and leaves the layer as it was.
    if (!cutIn) {
        co_yield std::make_unique<LayerCommand>(LayerName, LayerCommand::Kind::Clear);
        co_return;
    }
    auto effect = FindEffect(cutIn->Effect);
    if (!effect) co_return;
    // "chara_a" gives 0.2 and "town" gives 0.5. The picture's entry and the effect get the same
    // value.
    float yPosition = cutIn->ImageName.starts_with("chara") ? 0.2f : 0.5f;
    // The picture goes first, since the command after it shows, fades or moves this layer.
    if (effect->willShow) {
        ImageParam image{LayerName, "cutin", "/cutin/" + cutIn->ImageName,
                         effect->entry.OverrideYPosition(yPosition)};
        image.enableColorConversion = false;
        co_yield std::make_unique<ImageCommand>(std::vector{image});
    }
    co_yield effect->make(yPosition);
}

bool CutinCommandGenerator::WillShow(const CutIn& cutIn) {
    return FindEffect(cutIn.Effect).Exists(&CutInEffect::willShow);
}

}  // namespace rosarium
