#pragma once

namespace rosarium {

// Petals, sparks and the like that fly over the story, by number.
class IParticleManager {
  public:
    virtual ~IParticleManager() = default;
    // Those that fly already stay as they are. An unknown number changes nothing.
    virtual void Add(int particleId) = 0;
    virtual void RemoveAll() = 0;
};

}  // namespace rosarium
