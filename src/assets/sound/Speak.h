#pragma once

#include "assets/sound/Voice.h"
#include "engine/scene/Routine.h"
#include "engine/view/Label.h"

namespace rosarium {

// Says a line: whoever still speaks stops, the text is shown, and the voice is played.
//
//     (void)StartRoutine(Speak(voice, _serif));
//
// Ends when it has been said, or somebody else begins. The package of the voice is opened when it has to be.
// Without a line there is silence, and no text.
Routine<> Speak(Option<Voice> line, Ref<Label> text = {}, Option<SoundFadeSetting> fade = {});

}  // namespace rosarium
