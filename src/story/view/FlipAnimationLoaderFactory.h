#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "foundations/Using.h"
#include "story/driver/AnimationManager.h"
#include "story/driver/ticket/StoryTicket.h"

namespace rosarium {

class AssetPack;

// Plays the sprite animations that the effect master names, on the effect layer of the story. Their package
// has to be open.
class FlipAnimationLoaderFactory : public Component, public AbstractAnimationLoaderFactory {
  public:
    // Of two effects with one code the first stands.
    void SetEffectMaster(std::vector<StoryEffect> effects) { _effects = std::move(effects); }
    std::unique_ptr<IAnimationEntity> Create(const std::string& animationId, Vector3 position) override;

    // For the animations: the pack with all of them, read once and kept.
    Routine<std::shared_ptr<AssetPack>> LoadPack();

  private:
    std::vector<StoryEffect> _effects;
    std::shared_ptr<AssetPack> _pack;
};

}  // namespace rosarium
