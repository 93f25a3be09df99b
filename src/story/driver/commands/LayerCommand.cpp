/*
 * Carries out one-off changes to a layer looked up by name; without such a layer nothing happens.
 * LayerCommand finds it as a plain ILayer and casts it to what each kind needs, so a kind that the
 * layer cannot do is passed over.
 */
#include "story/driver/commands/LayerCommand.h"

namespace rosarium {

void LayerCommand::Start(NovelContext& context) {
    auto* layer = context.LayerManager.Find<ILayer>(_layerName);
    if (!layer) return;
    auto* image = dynamic_cast<IImageLayer*>(layer);
    auto* background = dynamic_cast<IBackgroundLayer*>(layer);
    auto* transformable = dynamic_cast<ITransformableLayer*>(layer);
    switch (_kind) {
        case Kind::Show: layer->Show(); break;
        case Kind::Hide: layer->Hide(); break;
        case Kind::Clear: ClearLayerService::Clear(*layer); break;
        case Kind::SetPosition:
            if (image && image->GetImage()) {
                Vector3 position = _position.GetRealPosition(context.LayerManager.MasterLayer().Rect(),
                                                             image->Origin().Flat(), image->Rect());
                // The old z is kept, because ImageCommand stores the picture's zIndex there.
                position.z = image->GetPosition().z;
                image->SetPosition(position);
            }
            break;
        case Kind::AspectOptimize:
            if (background) background->OptimizeAspect();
            break;
        case Kind::AspectHeightFit:
            if (background) background->ExpandAspect();
            break;
        case Kind::ResetScale:
            if (transformable) transformable->SetScale({1, 1, 1});
            break;
    }
}

void ClearCharacterCommand::Start(NovelContext& context) {
    // Asks the layer itself and not ClearLayerService, which would also put it back to where it
    // began.
    if (auto* layer = context.LayerManager.Find<IImageLayer>(_layerName)) layer->Clear();
}

}  // namespace rosarium
