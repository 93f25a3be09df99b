#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/layout/Reading.h"

namespace engine {

// How parts of a layout move, as it is written there:
//
//     Motions {
//         nod  { _head { at: 0 0 0, 0.2 0 -24, 0.5 0 0 } }       // time x y, time x y …
//         spin { loops: true  steady: true  _star { rotation: 0 0, 4 360 }  texts: 2 "half" }
//     }
//
// `_head` and `_star` are ids of the same file. Their `at`, `rotation`, `scale` (x and y) and `alpha` glide
// from key to key: softly, or evenly if the motion is `steady`. `active`, `interactable` and `sprite` change
// at their keys. `next` names the motion that follows, `when: selected 2` a number that starts it.
struct Motion {
    enum class Property { At, Rotation, Scale, Alpha, Active, Interactable, Sprite };
    struct Value {
        Vector2 number;
        SpriteRef sprite;
    };
    struct Key {
        float time = 0;
        Value value;
    };
    struct Track {
        size_t part = 0;  // of Motions::parts
        Property property = Property::At;
        std::vector<Key> keys;

        Value At(float time, bool steady) const;
    };
    struct Text {
        float time = 0;
        std::string text;
    };

    std::string name;
    float length = 0;  // until the last key, if the motion doesn't say more
    bool loops = false;
    bool steady = false;
    std::string next;
    std::string number;
    int numberIs = 0;
    std::vector<Track> tracks;
    std::vector<Text> texts;
};

struct Motions {
    std::shared_ptr<const std::vector<Motion>> all =
        std::make_shared<std::vector<Motion>>();  // copies share them
    std::vector<Ref<Node>> parts;
};

template <>
struct FieldReader<Motions> {
    static bool Read(Reading& reading, Values values, Motions& out);
};

}  // namespace engine
