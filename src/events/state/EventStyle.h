#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "foundations/Record.h"
#include "foundations/Using.h"

namespace rosarium {

// The colours and places that an event brings along for its screens.
struct EventStyle {
    struct BandBase {
        Color background_color, font_color;
    };
    struct Banner {
        Color font_color;
    };
    struct Chara {
        bool use_chara = false;  // the partner stands before the background, and is not drawn into it
        Color color_dodge;
    };
    struct Logo {
        struct Trans {
            Vector2 pos, size;
        };
        Trans normal, epilog;
    };
    struct MypageEffect {
        std::string name;
        Color color;
    };

    // What the file leaves out is 0: such a colour is clear black.
    explicit EventStyle(const Json& file);

    bool isResourceOpt = false;  // background and logo are pictures of their own
    BandBase band_base;
    Banner banner;
    Chara chara;
    Logo logo;
    std::string hashTag;
    std::vector<MypageEffect> mypageEffect;
};

}  // namespace rosarium
