#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/sound/MotionText.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "economy/gacha/Routes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "foundations/Random.h"
#include "rewards/Thumbnail.h"
#include "ui/Screen.h"

namespace rosarium::gacha {
namespace {

// The motions of the three roots, in the order of their layouts.
enum class Animation01 { Start, Avatar, Card };
enum class Animation02 { Normal, Rare1, Rare2, Special };
enum class Animation03 { One, OneRepeat, OneNoRepeat, Ten, TenRepeat };

// The textures of the third root: the rose, then these for the hit that is revealed, then for each of the
// ten.
enum PrizeTexture { Halo, Face, Frame, TexturesAPrize };
constexpr size_t roseTexture = 0, revealedTextures = 1;
constexpr size_t TexturesOfHit(size_t hit) { return revealedTextures + (hit + 1) * TexturesAPrize; }

// The draw: an opening, then for each hit its kind, a rose in the colour of its rarity and the prize, and a
// closing display that waits for a tap. A step ends by itself or at a tap, and starting the next one stops
// it.
class GachaAnimationController : public Screen {
  public:
    static void Describe(Description& d) {
        using Self = GachaAnimationController;
        d.Field("roses", &Self::_roses).Field("frames", &Self::_frames).Field("halo", &Self::_halo);
        d.Field("sounds", &Self::_sounds);
        d.Has(MEMBERS(Self, _animationController01, _animationController02, _animationController03, _bursts,
                      _tapAnnounce, End01, Process03, End03, PlaySe, Tap, Skip));
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan().Packages(PackageTextureCard, PackageTextureAvatar).Masters(GachaMasters());
    }

    // All pictures and sounds are there before the curtain opens: no step waits for a file.
    Routine<> BuildRoutine(const Replies&) override {
        _hits = Given(AnimationRoute).Presents;
        if (!Given(AnimationRoute).CanBeAnimated()) {
            LOG_WARNING("a draw of {} hits has no animation", _hits.size());
            co_return NextEngineScene();
        }
        CoreManager::Instance().Sound().Prepare(_sounds);
        for (size_t i = 0; i < _hits.size(); ++i) {
            PictureFile face = ThumbnailFileOf(_hits[i].Prize()).Get();
            AttachHit(i, co_await face.Load());
        }
        AttachRevealed(0);
    }

    void Opening() override { Play(*_animationController01, Animation01::Start); }

    void AttachHit(size_t hit, SpriteRef face) {
        size_t stars = std::clamp<int64_t>(_hits[hit].Rarity, 1, std::ssize(_frames));
        _animationController03->SetTexture(TexturesOfHit(hit) + Halo,
                                           ToRarity(_hits[hit]) == Rarity::Normal ? nullptr : _halo);
        _animationController03->SetTexture(TexturesOfHit(hit) + Face, std::move(face));
        _animationController03->SetTexture(TexturesOfHit(hit) + Frame, _frames[stars - 1]);
    }

    void AttachRevealed(size_t hit) {
        _animationController03->SetTexture(roseTexture, _roses.at(size_t(ToRarity(_hits[hit]))));
        for (size_t part : {Halo, Face, Frame})
            _animationController03->SetTexture(revealedTextures + part,
                                               _animationController03->GetTexture(TexturesOfHit(hit) + part));
    }

    // --- the steps ---

    void Process01() {
        ++_loopCount;
        Play(*_animationController01,
             Current().Prize().kind == RewardKind::Card ? Animation01::Card : Animation01::Avatar);
    }

    void End01() { _loopCount == 0 ? Process01() : Process02(); }

    void Process02() {
        Rarity rarity = ToRarity(Current());
        if (rarity == Rarity::Normal) return Play(*_animationController02, Animation02::Normal);
        if (rarity == Rarity::Rare1) return Play(*_animationController02, Animation02::Rare1);
        bool isSpecial = std::uniform_int_distribution(1, 99)(Random()) <= 30;
        Play(*_animationController02, isSpecial ? Animation02::Special : Animation02::Rare2);
    }

    void Process03() {
        AttachRevealed(_loopCount - 1);
        Play(*_animationController03, IsLastHit() ? Animation03::One : Animation03::OneNoRepeat);
    }

    void End03() {
        if (_isFinish) return WaitForTap(Animation03::TenRepeat);
        IsLastHit() ? Finish() : Process01();
    }

    void Finish() {
        _isFinish = true;
        _hits.size() == 1 ? WaitForTap(Animation03::OneRepeat)
                          : Play(*_animationController03, Animation03::Ten);
    }

    void WaitForTap(Animation03 closing) {
        _tapAnnounce->SetActive(true);
        Play(*_animationController03, closing, 0);
    }

    void Play(Animator& root, auto animation, int times = 1) {
        for (Animator* each :
             {_animationController01.Get(), _animationController02.Get(), _animationController03.Get()}) {
            each->Stop();
            each->GetNode().SetActive(each == &root);
        }
        _activeController = root;
        root.Play(size_t(animation), times);
    }

    // What a motion says at its marked moments: {"se": cue, "burst": the name of some particles, "count": how
    // many}.
    void PlaySe(std::string text) {
        Json data = ParseMotionText(std::move(text));
        if (std::string cue = data.GetAsString("se"); !cue.empty())
            CoreManager::Instance().Sound().Play(SoundChannelKind::Se, "BUILDIN_SE/" + cue, false);
        for (Particles* particles : _bursts->GetAllBelow<Particles>())
            if (particles->GetNode().Name() == data.GetAsString("burst"))
                particles->Burst(data.GetAsInt("count", 0));
    }

    // --- the player ---

    void Tap() { _isFinish || !_activeController ? NextEngineScene() : _activeController->onEnd(); }
    void Skip() { _isFinish || !_activeController ? NextEngineScene() : Finish(); }
    void NextEngineScene() { OpenScene(ResultRoute, Given(AnimationRoute)); }

    const GachaResult::Present& Current() const { return _hits[_loopCount - 1]; }
    bool IsLastHit() const { return _loopCount == _hits.size(); }

    std::vector<GachaResult::Present> _hits;
    size_t _loopCount = 0;  // hits that have begun
    bool _isFinish = false;
    Ref<Animator> _activeController;

    std::vector<SpriteRef> _roses;   // by Rarity
    std::vector<SpriteRef> _frames;  // from one star on
    SpriteRef _halo;
    std::vector<std::string> _sounds;      // all that the motions play
    Ref<Animator> _animationController01;  // the opening, and a hit's kind
    Ref<Animator> _animationController02;  // its rarity
    Ref<Animator> _animationController03;  // its reveal, and the closing display
    Ref<Node> _bursts;
    Ref<Node> _tapAnnounce;
};
REGISTER_COMPONENT(GachaAnimationController);

}  // namespace
}  // namespace rosarium::gacha
