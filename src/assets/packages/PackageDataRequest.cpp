/*
 * Passes each load on to PackageFiles with a copy of the request, and works out which voice
 * package a cue sheet belongs to.
 */
#include "assets/packages/PackageDataRequest.h"

#include <cctype>

#include "assets/packages/PackageFiles.h"
#include "assets/packages/Packages.h"

namespace rosarium {

PackageDataRequest PackageDataRequest::DownloadOnly() const {
    // A changed copy, since the constants in Packages.h are shared by everyone.
    PackageDataRequest later = *this;
    later._autoBind = false;
    return later;
}

Routine<SpriteRef> PackageDataRequest::LoadSprite(std::string path, float pixelsPerUnit) const {
    return PackageFiles::Instance().LoadSprite(*this, std::move(path), pixelsPerUnit);
}
Routine<std::string> PackageDataRequest::LoadString(std::string path) const {
    return PackageFiles::Instance().LoadString(*this, std::move(path));
}
Routine<Json> PackageDataRequest::LoadJsonAsDictionary(std::string path) const {
    return PackageFiles::Instance().LoadJson(*this, std::move(path));
}
Routine<std::shared_ptr<AssetPack>> PackageDataRequest::LoadAssetPack(std::string path) const {
    return PackageFiles::Instance().LoadAssetPack(*this, std::move(path));
}

Package PackageVoiceParametric(std::string_view sheetName) {
    std::string code = "Package";
    // Two words are enough: VOICE becomes Voice, STORY becomes Story, and the 4 behind them is
    // never looked at.
    for (int part = 0; part < 2 && !sheetName.empty(); ++part) {
        std::string_view word = sheetName.substr(0, sheetName.find('_'));
        // The one more is the underscore. The last word has none behind it, so min keeps the cut
        // within the name.
        sheetName.remove_prefix(std::min(sheetName.size(), word.size() + 1));
        for (size_t i = 0; i < word.size(); ++i) {
            // toupper and tolower are undefined for negative values, which a plain char may have.
            auto c = static_cast<unsigned char>(word[i]);
            code += static_cast<char>(i == 0 ? std::toupper(c) : std::tolower(c));
        }
    }
    return Package(code);
}

}  // namespace rosarium
