#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "story/view/CharacterImage2D.h"

namespace rosarium {

// Shows one of the stories' characters in its node, outside of any story.
//
//     co_await _partner->Prepare();
//     co_await _partner->ShowCharacter("1_sorei_court_front", "smile");
class CharacterAssetPackLoader : public Component {
  public:
    // False when there are no characters to be had.
    Routine<bool> Prepare();
    // The one before stays until this one is there; who is there already only changes his face.
    Routine<> ShowCharacter(std::string chara, std::string expression);

  private:
    Ref<CharacterImage2D> _shown;
    std::string _wanted;  // the newest call counts
};

}  // namespace rosarium
