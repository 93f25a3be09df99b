/*
 * Counts frames in Update and plays "blink" whenever the count has run out.
 */
#include "avatar/rig/AvatarAnimeContoroller.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Description.h"
#include "foundations/Random.h"

namespace rosarium {

REGISTER_COMPONENT(AvatarAnimeContoroller);

void AvatarAnimeContoroller::StopAnimation() {
    _isStopping = true;
    Get<Animator>()->Stop();
}

void AvatarAnimeContoroller::Update() {
    constexpr int animeFrequency = 300;  // frames
    if (_isStopping || --_remainNextAnimFrame >= 0 || Get<Animator>()->IsPlaying()) return;
    // The count starts at 0, so the first Update may blink at once; afterwards it waits 280 to 319
    // frames.
    _remainNextAnimFrame = animeFrequency + std::uniform_int_distribution(-20, 19)(Random());
    Get<Animator>()->Play("blink");
}

}  // namespace rosarium
