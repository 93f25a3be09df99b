/*
 * Registers layers by name, ties those with pictures to the master's colours, and brings single
 * layers back to their initial state.
 */
#include "story/driver/LayerManager.h"

#include "engine/base/Log.h"

namespace rosarium {

// The master goes in first, so a later layer with its name is refused.
LayerManager::LayerManager(rosarium::MasterLayer& master) : _master(master) { Add(master); }

void LayerManager::Add(ILayer& layer) {
    if (!_layers.emplace(layer.Name(), &layer).second) {
        LOG_ERROR("two story layers are named {}, the first one stays", layer.Name());
        return;
    }
    auto* image = dynamic_cast<ImageLayer*>(&layer);
    if (!image) return;
    image->ApplyMaster(_master.Property());
    // Background layers do not follow: they take in the master's colours only when their own are
    // applied, and do not turn with it.
    if (!dynamic_cast<IBackgroundLayer*>(&layer)) _master.Lead(*image);
}

void ClearLayerService::Clear(ILayer& layer) {
    if (auto* relocatable = dynamic_cast<IRelocatableLayer*>(&layer))
        relocatable->SetPosition(layer.Origin());
    if (auto* transformable = dynamic_cast<ITransformableLayer*>(&layer)) {
        transformable->SetScale({1, 1, 1});
        transformable->SetRotation({});
    }
    if (auto* colored = dynamic_cast<IColorOperationLayer*>(&layer)) colored->ResetColor();
    // The picture goes last, since an ImageLayer without one ignores the position, scale and
    // rotation set above.
    if (auto* image = dynamic_cast<IImageLayer*>(&layer)) image->Clear();
}

}  // namespace rosarium
