/*
 * Makes particles from the template whose root carries the number asked for, and remembers them by
 * that number until RemoveAll lets them all fade.
 */
#include "story/view/ParticleManager.h"

#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "foundations/Option.h"
#include "story/view/StoryView.h"

namespace rosarium {

REGISTER_COMPONENT(ParticleInfo);
REGISTER_COMPONENT(ParticleManager);

void ParticleInfo::Describe(Description& d) { d.Field("id", &ParticleInfo::Id); }

void ParticleManager::Describe(Description& d) { d.Field("particles", &ParticleManager::_particles); }

void ParticleManager::Add(int particleId) {
    // A number that is already flying isn't started twice. Looking up a new one leaves an empty
    // entry, which doesn't count as running.
    if (_running[particleId]) return;
    auto particle = FirstOption(_particles, [&](const TemplateRef& known) {
        auto* info = known->Root().Get<ParticleInfo>();
        return info && info->Id == particleId;
    });
    if (particle) {
        _running[particleId] = (*particle)->Make(Get<StoryView>()->Effects());
    } else {
        LOG_WARNING("there are no particles {}", particleId);
    }
}

void ParticleManager::RemoveAll() {
    for (auto& [id, node] : _running) FadeAway(node);
    _running.clear();
}

}  // namespace rosarium
