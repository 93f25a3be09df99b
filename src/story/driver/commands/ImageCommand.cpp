/*
 * Brings pictures onto layers in two steps. Start finds the layers and begins the loads that are
 * needed; Update waits until none is loading, then puts all pictures in one frame. The layer
 * pointers are kept in between, so the layers must live until then.
 */
#include "story/driver/commands/ImageCommand.h"

#include <algorithm>

namespace rosarium {

ImageCommand::ImageCommand(std::vector<ImageParam> pictures) {
    for (ImageParam& param : pictures) _pictures.push_back({std::move(param)});
}

void ImageCommand::Start(NovelContext& context) {
    for (Picture& picture : _pictures) {
        const ImageParam& param = picture.param;
        picture.layer = context.LayerManager.Find<IImageLayer>(param.layerName);
        // Without a loader Put skips the swap, but still sets colours, expression and position
        // anew on a picture already held.
        if (!picture.layer || picture.layer->HasImage(param.imageName)) continue;
        picture.loader =
            context.ImageLoaderFactory.Create(param.packageName, param.imageName, param.preferedHeight);
    }
}

void ImageCommand::Update(NovelContext& context) {
    if (std::ranges::any_of(_pictures, [](auto& p) { return p.loader && p.loader->IsLoading(); })) return;
    Rect screen = context.LayerManager.MasterLayer().Rect();
    for (const Picture& picture : _pictures) Put(picture, screen);
    _isBusy = false;
}

void ImageCommand::Put(const Picture& picture, Rect screen) {
    const auto& [param, layer, loader] = picture;
    if (loader) layer->SetImage(*loader);
    // After a failed load the layer still lacks the wanted picture, so its old one keeps its place
    // and colours too.
    if (!layer || !layer->HasImage(param.imageName)) return;

    INovelImage& image = *layer->GetImage();
    if (auto* character = dynamic_cast<ICharacterImage*>(&image)) {
        character->SetExpression(param.expression);
        character->SetEyeBlink(param.isEyeBlink);
    }
    layer->EnableColorConversion(param.enableColorConversion);
    layer->SetOpacity(1);
    layer->UnsetSaturation();
    layer->SetUvScrollVelocity({});
    // Must follow SetImage, since the layer's Rect goes into the reckoning.
    Vector3 position = param.position.GetRealPosition(screen, layer->Origin().Flat(), layer->Rect());
    position.z = param.zIndex;
    layer->SetPosition(position);
}

}  // namespace rosarium
