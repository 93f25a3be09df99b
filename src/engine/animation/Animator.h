#pragma once

#include <string_view>

#include "engine/animation/Motions.h"
#include "engine/scene/Component.h"
#include "engine/view/Graphic.h"

namespace engine {

// Plays the motions of its layout, one at a time. A motion begins with everything as it was before the last
// one, whose end stays to be seen until then.
class Animator : public Component {
  public:
    static void Describe(Description& d);

    // From the beginning, so many times; 0: without end. False when there is no such motion.
    bool Play(std::string_view motion, int times = 1);
    bool Play(size_t index, int times = 1);
    // Starts the motion that waits for this number, if there is one.
    void SetNumber(std::string_view name, int value);
    // Puts everything back. Nobody hears of an end.
    void Stop();
    bool IsPlaying() const { return _run.IsRunning(); }

    // Pictures that are known only when it plays. `textures: _front _back` numbers those images from 0; what
    // one is given stays through all motions. A number beyond the list has none, and takes none.
    void SetTexture(size_t number, SpriteRef texture);
    SpriteRef GetTexture(size_t number) const;

    Signal<> onEnd;
    Signal<const std::string&>
        onText;  // a text that stands at this moment of a motion, for instance a sound to play

  private:
    struct Change {
        Ref<Node> node;
        Motion::Property property;
        Motion::Value before;
    };

    Routine<> Run(const Motion& motion, int times);
    void Show(const Motion& motion, float time);

    Motions _motions;
    std::vector<Ref<Image>> _textures;
    std::vector<Change> _changes;
    RoutineHandle _run;
};

}  // namespace engine
