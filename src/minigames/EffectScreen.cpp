/*
 * Dresses the animated show between a play and its result, then lets EffectSteps run it. The slot
 * functions turn the MinigameContainer handed to the scene into a list of pictures, each with the
 * root and texture it belongs to. BuildRoutine loads them all, Opened starts the steps with the
 * two voice cues, and the end of the steps opens the result scene with the same container. One
 * template serves four scenes, which differ by their rules alone.
 */
#include <vector>

#include "assets/packages/PackageFiles.h"
#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "engine/scene/Description.h"
#include "minigames/EffectSteps.h"
#include "minigames/MinigameContainer.h"
#include "minigames/Shells.h"

namespace rosarium::minigames {
namespace {

// One of the numbered textures of a root, and the picture that goes there.
struct TextureSlot {
    // Index of the animator among the roots of EffectSteps, from 0.
    size_t root;
    size_t texture;
    // Without a file the slot is passed over, and its texture stays as the scene has it.
    Option<PictureFile> file;
    PictureSize shown = PictureSize::Natural;
};

// None for an empty name.
Option<PictureFile> Named(const PackageDataRequest& package, const char* folder, const std::string& name,
                          const char* ending = ".png") {
    // Without this test an empty name would ask for a file such as "cutin/.png".
    if (name.empty()) return {};
    return PictureFile{package, folder + name + ending};
}

Option<PictureFile> LargeCard(const Card& card) {
    return Named(NotPackageTextureCard, "", card.CardCode, ".jpg");
}

Option<PictureFile> Background(const Effect& effect) {
    // The name is used as it stands, with no ending added, unlike those of the other pictures
    // here.
    return Named(NotPackageTextureStoryBg, "", effect.BackgroundImageName, "");
}

// As LessonEffect.ui numbers them.
std::vector<TextureSlot> LessonSlots(const MinigameContainer& play) {
    const Player& player = play.match.entrant.player;
    const Effect& effect = play.effect;
    return {{0, 0, LargeCard(player.PartnerCard), PictureSize::Small},
            {0, 1, LargeCard(player.SubPartnerCard), PictureSize::Small},
            {0, 2, LargeCard(play.match.rival.PartnerCard), PictureSize::Small},
            {0, 3, LargeCard(play.match.rival.SubPartnerCard), PictureSize::Small},
            {1, 0, Background(effect)},
            {1, 1, Named(PackageTextureMinigame, "cutin/", effect.MainCutinFilename)},
            {1, 2, Named(PackageTextureMinigame, "cutin/", effect.SubCutinFilename)},
            {1, 3, Named(PackageTextureMinigame, "message/cutin/", effect.MainCutinVoicename)},
            {1, 4, Named(PackageTextureMinigame, "message/cutin/", effect.SubCutinVoicename)}};
}

// As BonusEffect.ui numbers them.
std::vector<TextureSlot> BonusSlots(const MinigameContainer& play) {
    const Effect& effect = play.effect;
    // Root 0 gets no picture from here. The background is listed twice because roots 1 and 2 each
    // have a texture of their own for it.
    return {{1, 0, Background(effect)},
            {1, 1, Named(PackageTextureMinigame, "chara/", effect.MainCutinFilename)},
            {1, 2, Named(PackageTextureMinigame, "message/action/", effect.MainCutinVoicename)},
            {2, 0, Background(effect)},
            {2, 1, LargeCard(play.match.entrant.player.PartnerCard)},
            {2, 2, Named(PackageTextureMinigame, "message/action/", effect.SubCutinVoicename)}};
}

// The show between a play and its result. It is the same whatever the outcome.
template <const MinigameRules& rules>
class EffectScreen : public ShellOf<rules> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(EffectScreen, _steps)); }

  private:
    const MinigameContainer& Shown() { return this->template Given<MinigameContainer>(); }

    ScreenPlan Plan() override {
        // A package that a slot names has to be listed here too; the voice package is for the cues
        // that the motions call.
        return this->BarePlan().Packages(PackageTextureMinigame, PackageVoiceMinigame, NotPackageTextureCard,
                                         NotPackageTextureStoryBg);
    }

    // All pictures are there before the curtain opens: no step waits for a file.
    Routine<> BuildRoutine(const Replies&) override {
        // Every load is started before the first is awaited, so they overlap and the wait is about
        // that of the slowest, not the sum.
        std::vector<RoutineHandle> loads;
        for (const TextureSlot& slot : rules.isBonus ? BonusSlots(Shown()) : LessonSlots(Shown()))
            if (slot.file) loads.push_back(this->StartRoutine(Load(slot)));
        for (const RoutineHandle& load : loads) co_await load;
    }

    // The slot is taken by value: the list it comes from is gone when the first loop of
    // BuildRoutine ends, while this load may still be waiting.
    Routine<> Load(TextureSlot slot) {
        SpriteRef picture =
            co_await PackageFiles::Instance().LoadSprite(slot.file->package, slot.file->path, 1, slot.shown);
        _steps->Root(slot.root).SetTexture(slot.texture, std::move(picture));
    }

    void Opened() override {
        // Subscribed before Begin, so that the end is heard even if there are no steps at all.
        _steps->onEnd.Subscribe(*this, [this] { OpenScene(rules.resultScene, Shown()); });
        _steps->Begin(Shown().effect.MainCutinVoicename, Shown().effect.SubCutinVoicename);
    }

    void Destroyed() override { StopSeAndVoice(); }

    Ref<EffectSteps> _steps;
};

// The macro takes a plain class name, so each set of rules gets a class of its own.
class MinigameEffectSceneController : public EffectScreen<Lesson> {};
class BonusMinigameEffectController : public EffectScreen<Bonus> {};
class ScenarioEventMinigameEffectController : public EffectScreen<EventLesson> {};
class ScenarioEventBonusMinigameEffectController : public EffectScreen<EventBonus> {};
REGISTER_COMPONENT(MinigameEffectSceneController);
REGISTER_COMPONENT(BonusMinigameEffectController);
REGISTER_COMPONENT(ScenarioEventMinigameEffectController);
REGISTER_COMPONENT(ScenarioEventBonusMinigameEffectController);

}  // namespace
}  // namespace rosarium::minigames
