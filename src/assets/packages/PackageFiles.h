#pragma once

#include <vector>

#include "assets/packages/AssetPack.h"
#include "assets/packages/Binder.h"
#include "assets/packages/Shelf.h"
#include "foundations/Singleton.h"

namespace rosarium {

// Small: a large picture that is shown at less than half its size, and would flicker without smaller copies.
enum class PictureSize { Natural, Small };

// What has been made of the files of packages, and who reads them.
class PackageFiles : public Singleton<PackageFiles> {
  public:
    Routine<SpriteRef> LoadSprite(PackageDataRequest package, std::string name, float pixelsPerUnit,
                                  PictureSize shown = PictureSize::Natural);
    Routine<std::string> LoadString(PackageDataRequest package, std::string name);
    Routine<Json> LoadJson(PackageDataRequest package, std::string name);
    Routine<std::shared_ptr<AssetPack>> LoadAssetPack(PackageDataRequest package, std::string name);

    // How many pictures have been decoded so far: for whoever measures.
    int DecodedCount() const { return _sprites.MadeCount(); }
    // Lets go of pictures that nobody shows.
    void FreeMemory() { _recent.clear(); }
    // The packages may have changed: whoever asks again gets what they hold now.
    void Forget();

  private:
    struct File;

    Routine<File> Reach(PackageDataRequest package, std::string name);
    template <class T>
    Routine<T> Read(PackageDataRequest package, std::string name, T (*make)(const File&));
    void KeepAWhile(const SpriteRef& sprite);

    Shelf<const Sprite> _sprites;
    Shelf<AssetPack> _assetPacks;
    std::vector<SpriteRef> _recent;  // the latest is the last
};

}  // namespace rosarium
