/*
 * Turns an archive into layouts, textures and sprites. Read unpacks all files first and gives up
 * the whole pack when one is damaged or the sum grows too large; the constructor then sorts them
 * by name and content. Layouts stay text until FindTemplate is first asked for them, and the
 * pictures they name are looked up through FindSprite.
 */
#include "assets/packages/AssetPack.h"

#include "engine/base/Log.h"
#include "engine/scene/Game.h"

namespace rosarium {
namespace {

// Unpacked, the largest that the game has is less than a tenth of this.
constexpr size_t mostBytes = 256 << 20;

size_t BytesUnpacked(const Bytes& file) {
    // Only measures the picture, so that its decoded size counts towards the limit before anything
    // is decoded.
    const Pixels picture = MeasurePicture(file.View()).pixels;
    return file.Size() + picture.RowSize() * picture.height;
}

// A package comes from outside, so its layouts only show something: they open no pages and press no buttons.
bool IsHarmless(const markup::Block& block) {
    constexpr std::string_view harmless[] = {"Node",      "Camera",   "Canvas",          "Image",
                                             "Fill",      "Label",    "Group",           "Clip",
                                             "Particles", "Animator", "CharacterImage2D"};
    // One block that is not in the list, however deep among components or children, refuses the
    // whole layout.
    return std::ranges::find(harmless, block.name) != std::end(harmless) &&
           std::ranges::all_of(block.components, IsHarmless) &&
           std::ranges::all_of(block.children, IsHarmless);
}

}  // namespace

std::shared_ptr<AssetPack> AssetPack::Read(const Source& source) {
    auto archive = Archive::Open(source());
    if (!archive) return nullptr;
    std::map<std::string, Bytes> files;
    size_t size = 0;
    for (const std::string& file : archive->Files()) {
        Option<Bytes> bytes = archive->Read(file);
        if (!bytes) return nullptr;
        size += BytesUnpacked(*bytes);
        // Checked after each file, so that unpacking stops at the first one that takes the sum
        // past 268435456 bytes.
        if (size > mostBytes) {
            LOG_ERROR("an asset pack is refused: it would take more than {} MB", mostBytes >> 20);
            return nullptr;
        }
        files[file] = *bytes;
    }
    return std::shared_ptr<AssetPack>(new AssetPack(files, source));
}

AssetPack::AssetPack(const std::map<std::string, Bytes>& files, const Source& source) {
    std::string index;
    for (auto& [file, bytes] : files) {
        if (file.ends_with(".ui")) {
            // "menu.ui" is found as "menu".
            _layouts[file.substr(0, file.size() - 3)] = bytes.Text();
        } else if (file == "sprites.txt") {
            index = bytes.Text();
        } else if (DecodedPicture picture = DecodePicture(bytes.View())) {
            // Holds its own copies of the source and the file name, not the pack, so the picture
            // can be decoded again after the pack has gone. If the archive no longer opens, there
            // are no pixels.
            _pictures[file] = Texture::Create(std::move(picture.pixels), {}, [source, file = file] {
                auto archive = Archive::Open(source());
                return archive ? DecodePicture(archive->Read(file).GetOrElse(Bytes()).View()).pixels
                               : Pixels();
            });
        } else {
            LOG_ERROR("{} in an asset pack is {}", file, picture.error);
        }
    }
    _sprites =
        std::make_unique<SpriteFile>(index, [this](const std::string& file) { return _pictures[file]; });
}

SpriteRef AssetPack::FindSprite(std::string_view name) {
    // The index goes before a file of the same name, and a .png before a .jpg.
    if (SpriteRef sprite = _sprites->Find(name)) return sprite;
    auto found = _pictures.find(fmt::format("{}.png", name));
    if (found == _pictures.end()) found = _pictures.find(fmt::format("{}.jpg", name));
    return found == _pictures.end() ? nullptr : Sprite::Whole(found->second, std::string(name));
}

TemplateRef AssetPack::FindTemplate(const std::string& assetName) {
    // A layout that was refused leaves an empty entry here, so the next request examines it and
    // logs the refusal again. One that was made is returned without parsing it a second time.
    TemplateRef& made = _templates[assetName];
    auto layout = _layouts.find(assetName);
    if (layout == _layouts.end()) {
        LOG_ERROR("[{}]: not included in AssetPack.", assetName);
    } else if (!made && !IsHarmless(markup::Parse(layout->second).root)) {
        LOG_ERROR("the layout {} of a package holds more than pictures", assetName);
    } else if (!made) {
        made = Game::Current().Keep<Layouts>().Read(
            layout->second, assetName, [this](std::string_view name) { return FindSprite(name); });
    }
    return made;
}

}  // namespace rosarium
