#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "engine/view/RubMask.h"
#include "story/view/CharacterImage2D.h"
#include "story/view/TouchGameImageLoader.h"

namespace rosarium::collect {

// The partner on one side of the scratch game's mask. A picture whose name ends in a number is drawn in two
// poses, "…_1" and "…_2"; any other has to do for both.
class ScratchFigure {
  public:
    enum class Pose { AtRest = 1, Startled };

    static std::string BaseNoOf(const std::string& baseNo, Pose pose);

    Routine<> Load(Ref<TouchGameImageLoader> loader, std::string baseNo, std::string face);
    void PutOn(engine::RubMask& mask, engine::MaskedImage::Shown side);
    // Not every drawing has the blushing faces: it makes the other then.
    void Show(Pose pose, const std::string& face, const std::string& otherwise);

  private:
    Ref<CharacterImage2D> _atRest, _startled;  // none where the picture is missing
};

}  // namespace rosarium::collect
