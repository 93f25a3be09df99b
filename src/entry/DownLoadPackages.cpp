/*
 * Builds the set of packages that the download scene first measures, to tell the player the size,
 * and then brings onto the device. The listed packages go in through DownloadOnly(), the two sound
 * packages at the end as they are. The set is built anew on each call, so size and download agree
 * because both come from this one list.
 */
#include "entry/DownLoadPackages.h"

#include "assets/packages/Packages.h"

namespace rosarium {

PackageSet DownLoadPackages::AllDownloadPackages() {
    PackageSet all;
    // A package left out here is neither counted in the size shown to the player nor fetched by
    // the download scene.
    for (const Package& stored : {PackageTextureAvatar,
                                  PackageTextureBanner,
                                  PackageTextureCard,
                                  PackageTextureChara,
                                  PackageTextureCharaSelection,
                                  PackageTextureGacha,
                                  PackageTextureItem,
                                  PackageTextureLoginstamp,
                                  PackageTextureMinigame,
                                  PackageTexturePanelmission,
                                  PackageTextureShopCombinedsale,
                                  PackageTextureStill,
                                  PackageTextureScenarioevent,
                                  PackageTextureCollectevent,
                                  PackageTextureMypageFrame,
                                  PackageVoiceAvatar,
                                  PackageVoiceCommon,
                                  PackageVoiceGacha,
                                  PackageVoiceMinigame,
                                  PackageVoiceMypage,
                                  PackageVoiceStory,
                                  PackageVoiceEvent,
                                  PackageTemplateStoryChara}) {
        all.Add(stored.DownloadOnly());
    }
    // These take the place of the app's own.
    return all.Add(PackageBGMBuildin).Add(PackageSEBuildin);
}

}  // namespace rosarium
