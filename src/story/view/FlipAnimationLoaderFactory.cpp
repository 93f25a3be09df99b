/*
 * Plays sprite animations by their code. Create looks the code up in the effect master and gives
 * out an entity, which loads the template and starts its motion in a routine of the factory. The
 * pack stays with the factory, so later effects find it there. An animation lasts no longer than
 * its entity, so the caller has to hold on to it.
 */
#include "story/view/FlipAnimationLoaderFactory.h"

#include <algorithm>

#include "assets/packages/AssetPack.h"
#include "assets/packages/Packages.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "story/view/StoryView.h"

namespace rosarium {

REGISTER_COMPONENT(FlipAnimationLoaderFactory);

namespace {

class FlipAnimationEntity : public IAnimationEntity {
  public:
    FlipAnimationEntity(FlipAnimationLoaderFactory& factory, const StoryEffect& effect, Vector3 position) {
        _loading = factory.StartRoutine(Load(factory, effect, position));
    }
    ~FlipAnimationEntity() override {
        // The routine writes to this entity and must not go on without it.
        _loading.Stop();
        FadeAway(_node);
    }
    bool IsLoading() const override { return _loading.IsRunning(); }
    bool IsPlaying() const override { return _node && _node->Get<Animator>()->IsPlaying(); }

  private:
    // The effect is taken by value, since the routine outlasts the constructor's reference into
    // the master.
    Routine<> Load(FlipAnimationLoaderFactory& factory, StoryEffect effect, Vector3 position) {
        auto pack = co_await factory.LoadPack();
        TemplateRef control = pack ? pack->FindTemplate(effect.template_name + "_Control") : nullptr;
        if (!control) co_return;
        Node& node = control->Make(factory.Get<StoryView>()->Effects());
        auto* animator = node.Get<Animator>();
        // The first run counts too: a loop_count of 0 gives 1, and 2 gives 3.
        if (!animator || !animator->Play(effect.animation_name, effect.loop_count + 1)) {
            LOG_ERROR("the effect {} has no motion \"{}\"", effect.template_name, effect.animation_name);
            node.Destroy();
            co_return;
        }
        node.SetLocalPosition(position);
        // Set only once the motion has started, so IsPlaying can rely on the Animator.
        _node = node;
    }

    RoutineHandle _loading;
    Ref<Node> _node;
};

}  // namespace

std::unique_ptr<IAnimationEntity> FlipAnimationLoaderFactory::Create(const std::string& animationId,
                                                                     Vector3 position) {
    auto effect = std::ranges::find(_effects, animationId, &StoryEffect::flip_cd);
    if (effect == _effects.end()) return nullptr;
    return std::make_unique<FlipAnimationEntity>(*this, *effect, position);
}

Routine<std::shared_ptr<AssetPack>> FlipAnimationLoaderFactory::LoadPack() {
    // A load that failed leaves _pack empty, and the next animation tries again.
    if (!_pack) _pack = co_await PackageTemplateStoryEffect.LoadAssetPack("/story_effect");
    co_return _pack;
}

}  // namespace rosarium
