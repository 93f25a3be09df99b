#pragma once

#include <string>

#include "avatar/rig/ThumbnailLoader.h"
#include "engine/view/Label.h"

namespace rosarium {

// Face and name of a PlayerRow. The row's cell says `Get<PlayerView>()->Show(code, nickname)`.
class PlayerView : public Component {
  public:
    static void Describe(Description& d);

    void Show(const std::string& friendSearchCode, const std::string& nickname);

  private:
    Ref<PlayerThumbnail> _avatar;
    Ref<Label> _name;
    std::string _shownCode;
};

}  // namespace rosarium
