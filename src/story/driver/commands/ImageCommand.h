#pragma once

#include "story/driver/INovelCommand.h"
#include "story/driver/ImagePosition.h"

namespace rosarium {

struct ImageParam {
    std::string layerName;
    std::string packageName;
    std::string imageName;
    ImagePosition position;
    float zIndex = 0;
    float preferedHeight = 0;
    bool enableColorConversion = true;
    std::string expression;  // this and the next for characters only
    bool isEyeBlink = false;
};

// Brings pictures onto their layers, all in the same frame and as they were drawn. A layer that holds its
// picture already keeps it, one whose picture is missing stays as it was.
class ImageCommand : public INovelCommand {
  public:
    explicit ImageCommand(std::vector<ImageParam> pictures);

    bool IsBusy() const override { return _isBusy; }
    bool IsFlushable() const override { return false; }
    void Start(NovelContext& context) override;
    void Update(NovelContext& context) override;

  private:
    struct Picture {
        ImageParam param;
        IImageLayer* layer = nullptr;
        std::unique_ptr<IImageLoader> loader;
    };
    static void Put(const Picture& picture, Rect screen);

    std::vector<Picture> _pictures;
    bool _isBusy = true;
};

}  // namespace rosarium
