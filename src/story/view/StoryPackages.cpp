/*
 * Collects the packages for a ticket scene by scene, so that what an early scene needs is added
 * before what only later ones need.
 */
#include "story/view/StoryPackages.h"

#include "assets/packages/Packages.h"
#include "story/driver/ticket/StoryResources.h"

namespace rosarium {

PackageSet PackagesOf(const StoryTicket& ticket) {
    PackageSet packages;
    for (const StoryScene& scene : ticket.Scenes) {
        StoryResources needed;
        needed.Add(scene);
        if (!needed.Backgrounds.empty()) packages.Add(NotPackageTextureStoryBg);
        if (!needed.Characters.empty()) packages.Add(PackageTemplateStoryChara);
        // The part before the first slash names the package: "a/b" gives "a". Without a slash,
        // substr takes the whole string.
        for (const std::string& voice : needed.Voices)
            packages.Add(PackageVoiceParametric(voice.substr(0, voice.find('/'))));
        if (needed.NeedsEffects) packages.Add(PackageTemplateStoryEffect);
        if (!needed.CutIns.empty()) packages.Add(PackageTextureStoryCutin);
    }
    return packages;
}

}  // namespace rosarium
