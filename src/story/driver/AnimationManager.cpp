/*
 * Owns the running animations by channel, so that erasing or replacing an entry destroys its
 * entity.
 */
#include "story/driver/AnimationManager.h"

namespace rosarium {

void AnimationManager::Start(int id, const std::string& animationId, Vector3 position) {
    if (auto entity = _factory.Create(animationId, position)) _runningAnimations[id] = std::move(entity);
}

void AnimationManager::Stop(int id) {
    if (!IsLoading(id)) _runningAnimations.erase(id);
}

bool AnimationManager::IsPlaying(int id) const {
    auto found = _runningAnimations.find(id);
    // An entity that has finished stays in the map until Stop or another Start, so finding it does
    // not mean that it plays.
    return found != _runningAnimations.end() && (found->second->IsLoading() || found->second->IsPlaying());
}

bool AnimationManager::IsLoading(int id) const {
    auto found = _runningAnimations.find(id);
    return found != _runningAnimations.end() && found->second->IsLoading();
}

}  // namespace rosarium
