#pragma once

#include "story/driver/INovelCommand.h"
#include "story/driver/ImagePosition.h"

namespace rosarium {

// Does one thing to a layer that can do it.
class LayerCommand : public INovelCommand {
  public:
    enum class Kind {
        Show,
        Hide,
        Clear,  // the whole layer, as it began
        SetPosition,
        AspectOptimize,
        AspectHeightFit,
        ResetScale,
    };

    LayerCommand(std::string layerName, Kind kind, ImagePosition position = ImagePosition::Origin)
        : _layerName(std::move(layerName)), _kind(kind), _position(position) {}
    void Start(NovelContext& context) override;

  private:
    std::string _layerName;
    Kind _kind;
    ImagePosition _position;
};

// Takes only the picture off its layer.
class ClearCharacterCommand : public INovelCommand {
  public:
    explicit ClearCharacterCommand(std::string layerName) : _layerName(std::move(layerName)) {}
    void Start(NovelContext& context) override;

  private:
    std::string _layerName;
};

}  // namespace rosarium
