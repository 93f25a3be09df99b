#pragma once

#include <string>

#include "engine/view/Camera.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {

// Makes a picture file of what stands in its block and is never seen on the screen: for the share sheet.
//
//     ShareCapture { id: _share  pixels: 1080 1080
//         Image { sprite: ZOR_common_page_bg  stretch: 0 }
//         Label { id: _result  style: screenTitle }
//     }
//
//     if (_share->Capture()) share.Open(text, TemporaryTextureCapture::DefaultTexturePath());
class TemporaryTextureCapture : public Component {
  public:
    static void Describe(Description& d);

    void SetPixels(Vector2 pixels) { _pixels = pixels; }
    // One file for all: each picture takes the place of the last.
    static std::string DefaultTexturePath();
    // False when the file could not be written; the last picture is still there then.
    bool Capture(const std::string& path = DefaultTexturePath());
    // The bytes of such a file, at any size; none where nothing can be drawn.
    std::string CapturePng(int width, int height);

  protected:
    void Created() override;

  private:
    Vector2 _pixels{750, 1334};
    Ref<Camera> _camera;
};

// The same for a picture alone: a second component of a ShareCapture with an Image `_shareImage`.
class SingleImageTextureCapture : public Component {
  public:
    static void Describe(Description& d);

    // The path of the file; empty when it could not be written.
    std::string Capture(SpriteRef picture);

  private:
    Ref<Image> _shareImage;
};

}  // namespace rosarium
