#pragma once

#include <string>

#include "engine/scene/Description.h"
#include "rewards/Thumbnail.h"
#include "ui/Modal.h"

namespace rosarium {

// One reward of a bonus that the player has just won.
class ScenarioEventSimpleBonusGetModal : public Modal {
  public:
    struct Content {
        Reward reward;
        std::string bonusName;
        std::string contents;  // what it is
        std::string announce;  // where it has gone
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Label> _bonusName, _contents, _announce;
};

}  // namespace rosarium
