/*
 * Drags and turns a Carousel and checks which page comes to rest in the middle, which pages lie
 * beside it and what it reports. CarouselPlay lays out a carousel 300 wide, fills it with numbers
 * and collects each onRest report in rests. The cells write their number into their node's name,
 * and PageAt finds them again by position.
 */
#include "engine/scene/Description.h"
#include "tests/Furnished.h"
#include "ui/views/Carousel.h"

using namespace rosarium;

namespace {

class CarouselNumberPage : public ListViewCell<int> {
  public:
    void UpdateContent(const int& number) override { GetNode().SetName("page " + std::to_string(number)); }
};
REGISTER_COMPONENT(CarouselNumberPage);

struct CarouselPlay : Furnished {
    explicit CarouselPlay(std::vector<int> pages) {
        PlayUnseen();
        // The carousel is told by id which node belongs to the resting page; it hides _details
        // while it turns.
        carousel = Show(R"(Node { stretch: 0
            Carousel { size: 300 600  page: CarouselNumberPage { }  resting: _details }
            Node { id: _details }
        })")
                       .GetBelow<Carousel>();
        carousel->Show(std::move(pages));
        carousel->onRest.Subscribe(*carousel,
                                   [this](int page, bool turned) { rests.push_back({page, turned}); });
        Frame();
    }
    // The name of the page whose middle is so far right of the carousel's.
    std::string PageAt(float x) {
        // Allows half a unit for rounding. It gives "none" while the pages are between two places,
        // as well as when there are none.
        for (auto* page : carousel->GetNode().GetAllBelow<CarouselNumberPage>()) {
            if (std::abs(page->GetNode().AnchoredPosition().x - x) < 0.5f) return page->GetNode().Name();
        }
        return "none";
    }

    Carousel* carousel = nullptr;
    std::vector<std::pair<int, bool>> rests;
};

TEST(Carousel, TurnsAsManyPagesAsWereBegunAndGoesRound) {
    struct Case {
        int from;
        float drag;
        int to;
    };
    // Pages are 300 wide. A drag of 48 falls back and one of 52 turns. One of 360 has begun a
    // second page and turns two: from 4 over 0 to 1, or from 1 over 0 to 4.
    for (auto [from, drag, to] : {Case{0, -48, 0}, {0, -52, 1}, {0, 52, 4}, {4, -360, 1}, {1, 360, 4}}) {
        SCOPED_TRACE(drag);
        CarouselPlay play({0, 1, 2, 3, 4});
        play.carousel->SetCurrentIndex(from);
        play.Drag(play.carousel->GetNode(), {drag, 0});
        play.Wait(0.5);
        // Exactly one report, even when the page falls back, and then with false. SetCurrentIndex
        // must not have reported anything.
        EXPECT_THAT(play.rests, testing::ElementsAre(std::pair(to, to != from)));
        EXPECT_EQ(play.PageAt(0), "page " + std::to_string(to));
    }
}

TEST(Carousel, OfTwoPagesHasTheOtherOnBothSides) {
    CarouselPlay play({0, 1});
    EXPECT_EQ(play.PageAt(-300), "page 1");
    EXPECT_EQ(play.PageAt(300), "page 1");
}

TEST(Carousel, HidesDetailsOnItsWayAndLandsBeforeTheNextDrag) {
    CarouselPlay play({0, 1, 2, 3, 4, 5, 6, 7, 8, 9});
    play.carousel->Turn(8);
    EXPECT_FALSE(play.Find("_details"));
    // The drag meets the carousel still on its way to page 8. It has to land there first and
    // report that once; 40 units are too few to turn further.
    play.Drag(play.carousel->GetNode(), {-40, 0}, 2);
    play.Wait(0.1);
    EXPECT_THAT(play.rests, testing::ElementsAre(std::pair(8, true)));
    EXPECT_TRUE(play.Find("_details"));
}

TEST(Carousel, StandsStillWithOnePageOrNone) {
    // The second list holds the one number 7, not seven pages.
    for (auto pages : {std::vector<int>{}, {7}}) {
        CarouselPlay play(pages);
        play.Drag(play.carousel->GetNode(), {-200, 0});
        play.carousel->Turn(1);
        play.Wait(0.5);
        EXPECT_THAT(play.rests, testing::IsEmpty());
        EXPECT_EQ(play.PageAt(0), pages.empty() ? "none" : "page 7");
    }
}

}  // namespace
