#pragma once

#include <map>
#include <vector>

#include "engine/layout/Template.h"
#include "engine/scene/Component.h"
#include "foundations/Using.h"
#include "story/driver/IParticleManager.h"

namespace rosarium {

// The number under which stories ask for the particles that its layout draws.
class ParticleInfo : public Component {
  public:
    static void Describe(Description& d);

    int Id = 0;
};

// Lets particles fly on the effect layer of its story. Of two with one number the first stands.
//
//     + ParticleManager { particles: StoryPetals StoryLights }
class ParticleManager : public Component, public IParticleManager {
  public:
    static void Describe(Description& d);

    void Add(int particleId) override;
    void RemoveAll() override;

  private:
    std::vector<TemplateRef> _particles;
    Fresh<std::map<int, Ref<Node>>> _running;
};

}  // namespace rosarium
