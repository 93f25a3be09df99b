/*
 * Turns the files of open packages into sprites, texts, Json and asset packs. A load first goes
 * through Reach, which checks the path, finds the open binder and waits for a file that is still
 * being fetched; reading and decoding then run on the workers. Sprites and asset packs are shared
 * through shelves under the file's name, while texts and Json are read anew for each call.
 */
#include "assets/packages/PackageFiles.h"

#include "assets/InnerPath.h"
#include "assets/packages/ResourceDataManager.h"
#include "core/CoreManager.h"
#include "engine/base/Log.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

// So many bytes of pictures that nobody shows wait for somebody to scroll back.
constexpr size_t roomForRecent = 24 << 20;

// Four bytes a pixel, without the smaller copies of a mipmapped texture: 1000 by 500 counts as
// 2,000,000 bytes.
size_t SizeOf(const SpriteRef& sprite) {
    return size_t(sprite->texture->Width()) * sprite->texture->Height() * 4;
}

Workers& WorkersOfGame() { return *Game::Current().Keep<Platform>().workers; }

}  // namespace

// Found, and on this device. Without a binder there is nothing to read.
struct PackageFiles::File {
    std::shared_ptr<BaseBinder> binder;
    std::string path;
    std::string name;  // with the package: for the log, and to tell one file from all others

    Bytes Read() const { return binder->LoadByte(path); }
    // Empty bytes give no pixels and leave the file alone; only bytes that do not decode are
    // logged and discarded.
    Pixels ReadPixels() const {
        Bytes bytes = Read();
        if (bytes.Empty()) return {};
        DecodedPicture picture = DecodePicture(bytes.View());
        if (picture) return std::move(picture.pixels);
        LOG_ERROR("{} is {}", name, picture.error);
        binder->Discard(path);
        return {};
    }
    SpriteRef ReadSprite(float pixelsPerUnit, PictureSize shown) const {
        Pixels pixels = ReadPixels();
        if (pixels.Empty()) return nullptr;
        // Lists show their small pictures smaller still.
        constexpr int thumbnail = 640;
        // Up to 640 pixels of width a picture gets smaller copies even when it was asked for in
        // its natural size.
        bool isMipmapped = shown == PictureSize::Small || pixels.width <= thumbnail;
        TextureOptions options{.filter = isMipmapped ? TextureFilter::Mipmapped : TextureFilter::Linear};
        // The function lets the texture read its pixels again. It holds a copy of this File and so
        // keeps the binder alive, even after the package has left the pool.
        auto texture =
            Texture::Create(std::move(pixels), options, [file = *this] { return file.ReadPixels(); });
        return std::make_shared<Sprite>(Sprite{
            .texture = texture, .rect = texture->Whole(), .pixelsPerUnit = pixelsPerUnit, .name = path});
    }
};

Routine<PackageFiles::File> PackageFiles::Reach(PackageDataRequest package, std::string name) {
    Option<std::string> path = InnerPath(name);
    if (!path) {
        LOG_WARNING("{} has no \"{}\"", package.Code(), name);
        co_return File{};
    }
    auto binder = CoreManager::Instance().ResourceDataManager().GetBinderCache(package);
    if (!binder) {
        LOG_WARNING("{} is not open, so there is no \"{}\"", package.Code(), name);
        co_return File{};
    }
    // Null means that there is nothing to wait for.
    if (auto coming = binder->Fetch(*path)) {
        co_await Until([&] { return !coming->IsBusy(); });
        // What may lie there is older, or a part of it.
        if (coming->status == Installation::Status::Error) co_return File{};
    }
    co_return File{binder, *path, fmt::format("{}/{}", package.Code(), *path)};
}

Routine<SpriteRef> PackageFiles::LoadSprite(PackageDataRequest package, std::string name, float pixelsPerUnit,
                                            PictureSize shown) {
    File file = co_await Reach(std::move(package), std::move(name));
    if (!file.binder) co_return nullptr;
    // Scale and size belong to the key because they are built into the sprite: the same file at 1
    // and at 2 pixels per unit makes two sprites.
    SpriteRef sprite =
        co_await _sprites.Get(fmt::format("{}*{}*{}", file.name, pixelsPerUnit, int(shown)), WorkersOfGame(),
                              [=] { return file.ReadSprite(pixelsPerUnit, shown); });
    if (sprite) KeepAWhile(sprite);
    co_return sprite;
}

// Moves the sprite to the end, then walks from the newest to the oldest and stops at the first
// that no longer fits. With three sprites of 10 MB and room for 24, the two newest stay. A sprite
// larger than the whole room is not kept at all.
void PackageFiles::KeepAWhile(const SpriteRef& sprite) {
    std::erase(_recent, sprite);
    _recent.push_back(sprite);
    size_t room = roomForRecent;
    auto oldest = std::find_if(_recent.rbegin(), _recent.rend(), [&](auto& kept) {
        size_t size = SizeOf(kept);
        if (size > room) return true;
        room -= size;
        return false;
    });
    // base() lies just behind the sprite that did not fit, so that one goes too, with all older
    // ones. When all fit, it equals begin() and nothing is erased.
    _recent.erase(_recent.begin(), oldest.base());
}

// make is a plain function pointer, so the lambdas passed here cannot capture anything and must
// get all they need from the File.
template <class T>
Routine<T> PackageFiles::Read(PackageDataRequest package, std::string name, T (*make)(const File&)) {
    File file = co_await Reach(std::move(package), std::move(name));
    if (!file.binder) co_return T();
    co_return co_await WorkersOfGame().Run([=] { return make(file); });
}

Routine<std::string> PackageFiles::LoadString(PackageDataRequest package, std::string name) {
    return Read<std::string>(std::move(package), std::move(name),
                             [](const File& file) { return file.Read().Text(); });
}

Routine<Json> PackageFiles::LoadJson(PackageDataRequest package, std::string name) {
    return Read<Json>(std::move(package), std::move(name), [](const File& file) {
        Bytes bytes = file.Read();
        Json json = bytes.Empty() ? Json() : Json::Parse(bytes.View());
        // Empty bytes count as damaged here too, unlike for a picture.
        if (json.IsObject()) return json;
        file.binder->Discard(file.path);
        return Json();
    });
}

Routine<std::shared_ptr<AssetPack>> PackageFiles::LoadAssetPack(PackageDataRequest package,
                                                                std::string name) {
    File file = co_await Reach(std::move(package), name);
    std::shared_ptr<AssetPack> pack;
    if (file.binder) {
        pack = co_await _assetPacks.Get(file.name, WorkersOfGame(), [file] {
            auto pack = AssetPack::Read([file] { return file.Read(); });
            if (!pack) file.binder->Discard(file.path);
            return pack;
        });
    }
    if (!pack) LOG_ERROR("[{}]: File not found.", name);
    co_return pack;
}

// The recent sprites have to go as well, or they would hold on to pictures of the old packages.
void PackageFiles::Forget() {
    _sprites.Clear();
    _assetPacks.Clear();
    _recent.clear();
}

}  // namespace rosarium
