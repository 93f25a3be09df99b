/*
 * Draws a player's doll before her background into two PNG images. A temporary layout is made,
 * filled, captured twice and destroyed again.
 */
#include "avatar/rig/ThumbnailCapture.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/Crypt.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium {

REGISTER_COMPONENT(ThumbnailCapture);

void ThumbnailCapture::Describe(Description& d) {
    d.Has(MEMBERS(ThumbnailCapture, _captureBg, _captureMyAvatar));
}

Routine<AvatarSnapshot> ThumbnailCapture::Take(Ref<Node> screen, const AvatarDataManager& data) {
    auto& capture = Game::Current().Keep<Layouts>().Make<ThumbnailCapture>("ThumbnailCapture", *screen);
    // Started first but awaited last, so background and doll load side by side.
    RoutineHandle background = capture._captureBg->Show(data.GetEquipBgAvatar());
    co_await capture._captureMyAvatar->LoadMyAvatar(data);
    co_await background;
    // Has to come after loading and before the captures, which record the doll as it stands.
    capture._captureMyAvatar->OpenEyes();
    // 360 by 360 pixels, then 180 by 180.
    AvatarSnapshot snapshot{capture.CreateImageBySize(Width, Height),
                            capture.CreateImageBySize(Width / 2, Height / 2)};
    capture.GetNode().Destroy();
    co_return snapshot;
}

std::string ThumbnailCapture::CreateImageBySize(int width, int height) {
    return Crypt::ToBase64(Get<TemporaryTextureCapture>()->CapturePng(width, height));
}

}  // namespace rosarium
