#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/CoreManager.h"
#include "core/store/UserConfig.h"
#include "engine/view/Label.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

TEST(HomeLook, Pictures) {
    for (auto [shape, name] : {std::pair{Play::phone, "phone"}, {Play::tallPhone, "tall"}, {Play::tablet, "tablet"}}) {
        auto journey = Journey::At("MyPageScene", {}, {.shape = shape});
        for (int i = 0; i < 8; ++i) {
            journey.Wait(1);
            if (shape == Play::phone) journey.Picture(fmt::format("home-popup{}", i));
            if (journey.Find("BGButton")) journey.Tap(engine::Vector2{4, 700});
        }
        journey.Picture(std::string("home-") + name);
        journey.Open("ChangePartnerScene");
        journey.Picture(std::string("partner-list-") + name);
        journey.Tap("ライゴ");
        journey.Wait(1);
        journey.Picture(std::string("partner-") + name);
    }
}

}  // namespace
