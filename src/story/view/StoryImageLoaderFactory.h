#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "foundations/Using.h"
#include "story/driver/NovelImage.h"
#include "story/driver/ticket/StoryResources.h"

namespace rosarium {

class AssetPack;

// Brings the pictures of a story out of their packages, which have to be open: "chara", "bg" and "cutin".
class StoryImageLoaderFactory : public Component, public AbstractImageLoaderFactory {
  public:
    std::unique_ptr<IImageLoader> Create(const std::string& packageName, const std::string& imageName,
                                         float preferedHeight) override;

    // Reads what may be shown next, one after the other and beside the game, so that no scene waits for its
    // pictures. What an earlier call has not come to yet is left out.
    void Prepare(const StoryTicket& ticket, const StoryScene& present);

    // For loaders: a character who comes again is at hand.
    Routine<std::shared_ptr<AssetPack>> LoadCharacter(std::string imageName);
    void Flush() { _characters.clear(); }

  private:
    Routine<> Prepare(std::vector<StoryResources> next);

    std::vector<std::shared_ptr<AssetPack>> _characters;  // the latest is the last
    RoutineHandle _preparing;
};

}  // namespace rosarium
