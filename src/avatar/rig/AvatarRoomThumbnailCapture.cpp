/*
 * Draws an avatar room into a PNG and keeps these files in one folder, one per outfit id plus a
 * temporary one. The three captures differ in purpose and path and share Draw, which makes a
 * separate room from a layout, waits for its pictures, renders it and destroys it. The other
 * methods find, copy, read and delete the files through the same path functions, so the names
 * agree everywhere.
 */
#include "avatar/rig/AvatarRoomThumbnailCapture.h"

#include <fmt/format.h>

#include <set>

#include "avatar/rig/AvatarConfig.h"
#include "engine/base/Files.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "platform/Folders.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium {

namespace fs = std::filesystem;

REGISTER_COMPONENT(AvatarRoomThumbnailCapture);

void AvatarRoomThumbnailCapture::Describe(Description& d) {
    d.Has(MEMBERS(AvatarRoomThumbnailCapture, _room, _roomThumbnailCopyright));
}

Routine<bool> AvatarRoomThumbnailCapture::Capture(Ref<Node> screen, const AvatarDataManager& room,
                                                  int outfitId) {
    return Draw(screen, room, Purpose::Outfit, GetSavePath(outfitId));
}

Routine<bool> AvatarRoomThumbnailCapture::CaptureTemp(Ref<Node> screen, const AvatarDataManager& room) {
    return Draw(screen, room, Purpose::Outfit, GetTempSavePath());
}

// Shares its file with CaptureTemp: the one that ran last has its picture there, and
// TempToUserAvatarThumbnail copies that one.
Routine<bool> AvatarRoomThumbnailCapture::CaptureShare(Ref<Node> screen, const AvatarDataManager& room) {
    return Draw(screen, room, Purpose::Sharing, GetTempSavePath());
}

Routine<bool> AvatarRoomThumbnailCapture::Draw(Ref<Node> screen, const AvatarDataManager& room,
                                               Purpose purpose, fs::path path) {
    auto& capture = Game::Current().Keep<Layouts>().Make<AvatarRoomThumbnailCapture>(
        "AvatarRoomThumbnailCapture", *screen);
    capture._roomThumbnailCopyright->SetActive(purpose == Purpose::Sharing);
    // The capture has to wait for this, or layers still loading would be absent from the picture.
    co_await capture._room->LoadAllAvatar(room);
    capture._room->MyAvatar().OpenEyes();
    capture._room->PartnerAvatar().OpenEyes();
    // A panel 1000 wide would give 1000 pixels for sharing and 500 for an outfit.
    float scale = purpose == Purpose::Sharing ? 1 : 0.5f;
    std::string png = capture.Get<TemporaryTextureCapture>()->CapturePng(
        int(AvatarConfig::DrawPanelWidth * scale), int(AvatarConfig::DrawPanelHeight * scale));
    capture.GetNode().Destroy();
    // With an empty png no write is tried, so an earlier file stays as it was.
    co_return !png.empty() && WriteFileSafely(path, png);
}

fs::path AvatarRoomThumbnailCapture::GetSaveDirectory() {
    return Game::Current().Keep<Folders>().persistent / "outfit";
}

fs::path AvatarRoomThumbnailCapture::GetSavePath(int outfitId) {
    return GetSaveDirectory() / fmt::format("outfit_{}.png", outfitId);
}

fs::path AvatarRoomThumbnailCapture::GetTempSavePath() { return GetSaveDirectory() / "outfit_temp.png"; }

bool AvatarRoomThumbnailCapture::Exists(int outfitId) {
    // With an error code the check does not throw; a path that cannot be examined counts as
    // missing.
    std::error_code unreadable;
    return fs::exists(GetSavePath(outfitId), unreadable);
}

void AvatarRoomThumbnailCapture::TempToUserAvatarThumbnail(int outfitId) {
    // Without a temporary picture the outfit keeps the one it had. The temporary file itself
    // stays.
    if (auto png = ReadFile(GetTempSavePath())) WriteFileSafely(GetSavePath(outfitId), *png);
}

SpriteRef AvatarRoomThumbnailCapture::LoadTexture(const fs::path& path) {
    // The texture keeps its pixels: the file may be deleted while the picture is still shown.
    auto png = ReadFile(path);
    if (!png) return nullptr;
    DecodedPicture picture = DecodePicture(*png);
    return picture ? Sprite::Whole(Texture::Create(std::move(picture.pixels))) : nullptr;
}

void AvatarRoomThumbnailCapture::DeleteAllBut(const std::vector<int>& outfitIds) {
    std::set<fs::path> kept{GetTempSavePath()};
    for (int id : outfitIds) kept.insert(GetSavePath(id));
    std::error_code gone;
    // Given an error code, a folder that does not exist yet yields an empty range instead of an
    // exception.
    for (auto& file : fs::directory_iterator(GetSaveDirectory(), gone)) {
        if (!kept.contains(file.path())) fs::remove(file.path(), gone);
    }
}

void AvatarRoomThumbnailCapture::DeleteAll() {
    std::error_code gone;
    // Takes the folder itself and the temporary picture too.
    fs::remove_all(GetSaveDirectory(), gone);
}

}  // namespace rosarium
