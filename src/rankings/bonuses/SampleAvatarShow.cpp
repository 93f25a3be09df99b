/*
 * Shows numbered sample pictures in turn: Load puts up the first and, if there are more, starts
 * Turn, which then runs on by itself.
 */
#include "rankings/bonuses/SampleAvatarShow.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Tween.h"

namespace rosarium::rankings {
namespace {

std::string SamplePath(int number) { return "common/sample_avatars/" + std::to_string(number) + ".png"; }

}  // namespace

REGISTER_COMPONENT(SampleAvatarShow);

void SampleAvatarShow::Describe(Description& d) { d.Has(MEMBERS(SampleAvatarShow, _picture)); }

Routine<> SampleAvatarShow::Load(EventFiles files) {
    Json meta = co_await files.LoadSampleAvatarMetaData();
    std::string first = SamplePath(1);
    _picture->SetSprite(co_await files.LoadSprite(first));
    // A missing image_count reads as 0 and leaves the first picture standing.
    if (int count = meta.GetAsInt("image_count", 0); count > 1) StartRoutine(Turn(files, count));
}

Routine<> SampleAvatarShow::Turn(EventFiles files, int count) {
    constexpr float shown = 4, fadeIn = 0.75f, fadeOut = 0.5f;
    // Wraps around after count: with 3 pictures the numbers run 2, 3, 1, 2.
    for (int number = 2;; number = number % count + 1) {
        // The fade-in counts towards the time shown, so 3.25 seconds remain.
        co_await Seconds(shown - fadeIn);
        std::string path = SamplePath(number);
        // Loaded before the fade-out, so a slow load keeps the old picture up and leaves no gap.
        SpriteRef next = co_await files.LoadSprite(path);
        co_await Played(Tween(_picture->GetNode()).Fade(0, fadeOut).Play());
        _picture->SetSprite(next);
        co_await Played(Tween(_picture->GetNode()).Fade(1, fadeIn).Play());
    }
}

}  // namespace rosarium::rankings
