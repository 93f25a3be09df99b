#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "assets/packages/Archive.h"
#include "engine/layout/Layouts.h"
#include "engine/view/SpriteFile.h"

namespace rosarium {

// Layouts with the pictures that they show, in one file: an archive in its package. The pictures have an
// index "sprites.txt", or are called like their files. All that is made of a pack goes on when the pack
// itself has gone.
class AssetPack {
  public:
    using Source = std::function<Bytes()>;

    // On any thread. None when the source gives no pack. It is asked again if a picture is needed once more.
    static std::shared_ptr<AssetPack> Read(const Source& source);

    // None, with a line in the log, when the pack does not have it.
    TemplateRef FindTemplate(const std::string& assetName);
    SpriteRef FindSprite(std::string_view name);

  private:
    AssetPack(const std::map<std::string, Bytes>& files, const Source& source);

    std::map<std::string, std::string, std::less<>> _layouts;
    std::map<std::string, TemplateRef> _templates;
    std::map<std::string, std::shared_ptr<Texture>, std::less<>> _pictures;
    std::unique_ptr<SpriteFile> _sprites;
};

}  // namespace rosarium
