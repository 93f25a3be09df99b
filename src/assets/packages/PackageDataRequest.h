#pragma once

#include <memory>
#include <string>

#include "engine/scene/Routine.h"
#include "engine/view/Graphic.h"
#include "foundations/Json.h"

namespace rosarium {

class AssetPack;

// A package of the content servers: pictures, texts, sounds and layouts by path. Packages.h lists them all.
// They are loaded first, together with all others that a screen needs; then their files can be read:
//
//     co_await PackageSet{PackageTextureItem, PackageTextureCard}.Need();
//     SpriteRef gem = co_await PackageTextureItem.LoadSprite("thumbnail/gem.png");
//
// What is not there reads as none, and so does everything in a package that could not be loaded. To show a
// picture, Picture.h has something shorter.
class PackageDataRequest {
  public:
    // OnLoadDecript: a block of bytes stands before each file's own.
    enum class DecryptTypes { None, OnLoadDecript };

    explicit PackageDataRequest(std::string code, DecryptTypes decryptType = DecryptTypes::None)
        : _code(std::move(code)), _decryptType(decryptType) {}

    const std::string& Code() const { return _code; }
    DecryptTypes DecryptType() const { return _decryptType; }

    // The same package, to be brought to this device for later, and not opened yet.
    PackageDataRequest DownloadOnly() const;
    bool AutoBind() const { return _autoBind; }

    // The whole picture; whoever asks for one that is shown already gets it at once.
    Routine<SpriteRef> LoadSprite(std::string path, float pixelsPerUnit = 1) const;
    // Also for bytes that are no text.
    Routine<std::string> LoadString(std::string path) const;
    // Null when the file holds no object.
    Routine<Json> LoadJsonAsDictionary(std::string path) const;
    // Layouts with their pictures, in one file: AssetPack.h. It stays in memory for as long as somebody holds
    // it.
    Routine<std::shared_ptr<AssetPack>> LoadAssetPack(std::string path) const;

  private:
    std::string _code;
    DecryptTypes _decryptType;
    bool _autoBind = true;
};

}  // namespace rosarium
