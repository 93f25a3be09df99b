/*
 * Repaints the existing texture while the picture's size stays the same; a first picture or a new
 * size gets a new texture and sprite.
 */
#include "platform/LiveImage.h"

namespace engine {

void LiveImage::Show(const Pixels& picture) {
    if (_texture && _texture->Width() == picture.width && _texture->Height() == picture.height) {
        _texture->Update(0, 0, picture);
        Changed();
    } else {
        _texture = Texture::Create(picture);
        SetSprite(Sprite::Whole(_texture));
    }
}

}  // namespace engine
