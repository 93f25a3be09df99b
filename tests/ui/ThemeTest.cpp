/*
 * Checks on a rendered screen that caption letters keep their light rim on a dark ground.
 */
#include "tests/Furnished.h"

using namespace engine;

namespace {

TEST(Theme, CaptionsAreReadableOnPictures) {
    Furnished play;
    play.Show(R"(Node { stretch: 0
        Fill { stretch: 0  color: #2A1838 }
        Label { style: caption  text: "親密度"  size: 300 100 }
    })");
    play.Picture("caption");
    Pixels screen = play.Screen();
    int ivory = 0;
    // The ground's first channel is 0x2A, far below 240.
    for (int x = 300; x < 450; ++x) ivory += screen.At(x, 667)[0] > 240;
    EXPECT_GT(ivory, 10) << "a light rim round dark letters";
}

}  // namespace
