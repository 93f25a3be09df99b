/*
 * Hands requests to the picture held, if there is one. A colour change is stored by ColorLayer,
 * merged with the master's in ApplyColorProperty and then given to the picture; a change of the
 * master runs that same method on its followers.
 */
#include "story/driver/ImageLayer.h"

namespace rosarium {

void ImageLayer::SetPosition(Vector3 position) {
    if (_image) _image->SetPosition(position);
}

void ImageLayer::SetScale(Vector3 scale) {
    if (_image) _image->SetScale(scale);
}

void ImageLayer::SetRotation(Vector3 rotation) {
    if (_image) _image->SetRotation(rotation);
}

void ImageLayer::SetUvScrollVelocity(Vector2 velocity) {
    if (_image) _image->SetUvScrollVelocity(velocity);
}

void ImageLayer::Show() {
    if (_image) _image->Show();
}

void ImageLayer::Hide() {
    if (_image) _image->Hide();
}

void ImageLayer::SetImage(IImageLoader& loader) {
    // The new picture is placed before the old one is cleared, so a null result leaves the old one
    // standing.
    INovelImage* image = loader.Place(ImageParent());
    if (!image) return;
    Clear();
    _image = image;
    // Colours set while the layer was empty reach a picture only here.
    ApplyColorProperty();
}

void ImageLayer::Clear() {
    if (_image) _image->Clear();
    _image = nullptr;
}

void ImageLayer::ApplyColorProperty() {
    if (!_image) return;
    ColorProperty property = _masterColorProperty ? Property().Compose(*_masterColorProperty) : Property();
    // Only the merged copy loses these effects. The layer's stored values stay, and opacity and
    // brightness still apply.
    if (!_convertsColors) {
        property.MonochromeRatio = 0;
        property.SaturationFlag = false;
    }
    _image->SetColorProperty(property);
}

const std::string& MasterLayer::Name() const {
    static const std::string name = "screen";
    return name;
}

void MasterLayer::SetRotation(Vector3 rotation) {
    for (ImageLayer* layer : _followers) layer->SetRotation(rotation);
}

void MasterLayer::ApplyColorProperty() {
    for (ImageLayer* layer : _followers) layer->ApplyColorProperty();
}

}  // namespace rosarium
