#pragma once

#include "collection/replay/StrategyCast.h"
#include "story/catalogue/ReadingModes.h"

namespace rosarium::collection {

// Looking back on the routes: the characters, one's chapters, and what is read from there.
class CollectionStrategySceneController : public ReadingModes {
  public:
    static CollectionStrategySceneController& Of(const Component& mode) {
        return *mode.GetNode().GetAbove<CollectionStrategySceneController>();
    }

    void ReturnToMain() { Switch("StrategyCharaSelect"); }
    void ShowChapters(std::string charaCode);
    // Whose chapters are listed.
    const std::string& CharaCode() const { return _charaCode; }

    StrategyCast cast;

  private:
    void Start() override { ReturnToMain(); }
    std::string LayoutOf(StorySceneId mode) const override;

    std::string _charaCode;
};

}  // namespace rosarium::collection
