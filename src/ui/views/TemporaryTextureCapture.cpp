/*
 * Draws a camera's view into a texture of its own and turns it into PNG bytes or a file. The
 * camera stays disabled except while CapturePng draws. SingleImageTextureCapture puts a sprite
 * into its image and leaves the rest to the TemporaryTextureCapture on the same node.
 */
#include "ui/views/TemporaryTextureCapture.h"

#include "engine/base/Files.h"
#include "engine/scene/Description.h"
#include "engine/view/Stage.h"
#include "platform/Folders.h"

namespace rosarium {

REGISTER_COMPONENT(TemporaryTextureCapture);
REGISTER_COMPONENT(SingleImageTextureCapture);

void TemporaryTextureCapture::Describe(Description& d) {
    d.Field("pixels", &TemporaryTextureCapture::_pixels).Has(MEMBERS(TemporaryTextureCapture, _camera));
}

std::string TemporaryTextureCapture::DefaultTexturePath() {
    return Game::Current().Keep<Folders>().cache / "temp_capture.png";
}

void TemporaryTextureCapture::Created() {
    _camera->SetEnabled(false);
    _camera->SetTarget(Texture::Target(int(_pixels.x), int(_pixels.y)));
}

bool TemporaryTextureCapture::Capture(const std::string& path) {
    std::string png = CapturePng(int(_pixels.x), int(_pixels.y));
    // Without bytes nothing is written, so a file from before is left as it was.
    return !png.empty() && WriteFileSafely(path, png);
}

std::string TemporaryTextureCapture::CapturePng(int width, int height) {
    Stage& stage = GetGame().Keep<Stage>();
    if (!stage.GetRenderer()) return {};
    // A new target for each capture, since the size may differ from the one set in Created.
    _camera->SetTarget(Texture::Target(width, height));
    _camera->SetEnabled(true);
    _camera->DrawNow();
    _camera->SetEnabled(false);
    return EncodePng(stage.GetRenderer()->Read(_camera->Target()));
}

void SingleImageTextureCapture::Describe(Description& d) {
    d.Has(MEMBERS(SingleImageTextureCapture, _shareImage));
}

std::string SingleImageTextureCapture::Capture(SpriteRef picture) {
    // The sprite must be in place before the capture, which draws at once.
    _shareImage->SetSprite(std::move(picture));
    std::string path = TemporaryTextureCapture::DefaultTexturePath();
    return Get<TemporaryTextureCapture>()->Capture(path) ? path : "";
}

}  // namespace rosarium
