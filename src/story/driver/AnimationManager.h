#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"
#include "foundations/Using.h"

namespace rosarium {

// A sprite animation over the story, which plays as soon as it is there. Dropping it takes it off the screen,
// or stops its load.
class IAnimationEntity {
  public:
    virtual ~IAnimationEntity() = default;
    virtual bool IsLoading() const = 0;  // ends always, whatever is wrong with the animation
    virtual bool IsPlaying() const = 0;
};

class AbstractAnimationLoaderFactory {
  public:
    virtual ~AbstractAnimationLoaderFactory() = default;
    // Null when there is no animation of that id.
    virtual std::unique_ptr<IAnimationEntity> Create(const std::string& animationId, Vector3 position) = 0;
};

// One animation a channel.
class AnimationManager {
  public:
    explicit AnimationManager(AbstractAnimationLoaderFactory& factory) : _factory(factory) {}

    // An unknown animation leaves the channel as it was.
    void Start(int id, const std::string& animationId, Vector3 position);
    // One that still loads stays, and is shown when it is there.
    void Stop(int id);
    bool IsPlaying(int id) const;
    bool IsLoading(int id) const;

  private:
    AbstractAnimationLoaderFactory& _factory;
    std::map<int, std::unique_ptr<IAnimationEntity>> _runningAnimations;
};

}  // namespace rosarium
