/*
 * Plays the rehearsal story from the local game's files on a real StoryView, with fakes for the
 * dialogs and the message window. The fixture loads the ticket's packages, then builds the view,
 * and from the view the stage for the driver. Watch moves screen and driver on together until the
 * reader is needed; a test then taps or chooses and watches again. Other tests go straight to the
 * animation manager or to the image and effect factories.
 */
#include <gmock/gmock.h>

#include <set>

#include "story/view/FlipAnimationLoaderFactory.h"
#include "story/view/StoryImageLoaderFactory.h"
#include "story/view/StoryPackages.h"
#include "story/view/StoryView.h"
#include "tests/assets/PackageFixture.h"
#include "tests/story/driver/FakeStage.h"
#include "tests/story/view/Sheet.h"

namespace rosarium {
namespace {

namespace fs = std::filesystem;

// A story of the local game on the real stage, with windows that only remember.
struct Reading : PackageFixture {
    Reading() : PackageFixture(Play::phone * 0.5f) {
        ticket = StoryTicket::Create(ReadGameFile("stories/rehearsal.json"));
        EXPECT_TRUE(Load(PackagesOf(*ticket)));
        view = journey.Show("StoryView {}").Get<StoryView>();
        view->Get<FlipAnimationLoaderFactory>()->SetEffectMaster(
            *ReadStoryEffects(ReadGameFile("masters/story/effect.json")));
        view->Layers().Add(window);
        // The driver is optional because its stage can be made only once the view exists, which is
        // here in the constructor's body.
        driver.emplace(view->MakeStage(ui));
        driver->SetCommandProvider(ticket);
        ticket->ForceToPause = false;
        // Pictures are prepared from the hook at a scene's start, which is what the test of the
        // next scene's pictures relies on.
        ticket->OnSceneStart = [this](auto& scene) {
            view->Get<StoryImageLoaderFactory>()->Prepare(*ticket, scene);
        };
    }
    // Paths start from the running program's own folder, so the working directory doesn't matter.
    static Json ReadGameFile(const std::string& name) {
        fs::path program = fs::read_symlink("/proc/self/exe").parent_path();
        return Json::Parse(ReadFile(program / "localgame" / name).value());
    }
    // Until the reader has to do something, or the story is over.
    void Watch() {
        auto waits = [&] { return ui.isPromptOpen || ui.IsModal() || ticket->IsFinished(); };
        constexpr float step = 0.1f;
        // The first step is taken even if the reader is already needed; otherwise a second Watch
        // could return before the driver has acted on the tap. After 30 seconds in steps of 0.1
        // the loop gives up, and the check below it reports the story as stuck.
        for (float time = 0; time < 30 && (time == 0 || !waits()); time += step) {
            journey.Frame(1, step);
            driver->Update(step);
        }
        EXPECT_TRUE(waits());
    }

    std::shared_ptr<StoryTicket> ticket;
    Ref<StoryView> view;
    stage::FakeUi ui;
    stage::FakeWindow window;
    std::optional<StoryDriver> driver;
};

TEST_F(Reading, GoesThroughEverythingThatAStoryCanDo) {
    Sheet sheet("story-rehearsal");
    std::set<std::string> seen;
    size_t choices = 0, effects = 0;
    // One pass for each stop of the story. Pictures and effects are counted at these stops, so
    // what comes and goes between two of them isn't seen.
    for (Watch(); !ticket->IsFinished(); Watch()) {
        sheet.Add(journey.Screen());
        for (const char* layer : {"bg", "center", "left", "right", "cutin"})
            if (auto* image = view->Layers().Find<IImageLayer>(layer)->GetImage()) seen.insert(image->Name());
        // Keeps the largest number of effects that were on the screen together, not their sum.
        effects = std::max(effects, view->Effects().Children().size());
        // The first choice is answered with 0, and the count afterwards shows that the story asked
        // exactly once.
        if (ui.IsModal()) ui.Choose(choices++);
        driver->OnPointerDown();
    }
    EXPECT_EQ(choices, 1);
    EXPECT_GE(effects, 2);
    EXPECT_THAT(
        seen, testing::IsSupersetOf({"1_sorei_court_front", "2_yorin_court_front", "/ballroom.jpg",
                                     "/st_market_wide.jpg", "/cutin/letter.png", "/cutin/chara_sorei.png"}));
}

TEST_F(Reading, HasThePicturesOfTheNextSceneAtHand) {
    Watch();
    journey.Wait(1);
    auto& images = *view->Get<StoryImageLoaderFactory>();
    EXPECT_FALSE(images.Create("bg", "ballroom.jpg", 0)->IsLoading());
    EXPECT_FALSE(images.Create("chara", "2_yorin_court_front", 0)->IsLoading());
    // This character has not been asked for yet, so he still has to load. That shows the two
    // checks before it aren't true of just any picture.
    EXPECT_TRUE(images.Create("chara", "4_eito_court_front", 0)->IsLoading());
}

TEST_F(Reading, IsSkippedToItsEnd) {
    driver->Context().SkipMode = true;
    Watch();
    // Skipping still stops at a choice; only after the answer does it run on to the end.
    ASSERT_TRUE(ui.IsModal());
    ui.Choose(0);
    Watch();
    EXPECT_TRUE(ticket->IsFinished());
}

TEST_F(Reading, RemovesAnAnimationThatANewerOneHasOvertaken) {
    AnimationManager& animations = driver->Context().AnimationManager;
    animations.Start(1, "petals", {});
    EXPECT_TRUE(animations.IsLoading(1));
    // Both animations have the id 1. The newer one is given x = 5, by which it is recognised below
    // as the one that stayed.
    animations.Start(1, "glimmer", {5, 0});
    journey.Until([&] { return !animations.IsLoading(1); });
    // Leaves the older one a little time to arrive late, which would make two children.
    journey.Wait(0.1);
    auto shown = view->Effects().Children();
    ASSERT_EQ(shown.size(), 1);
    EXPECT_EQ(shown[0]->LocalPosition().x, 5);
}

TEST_F(Reading, GoesOnWithoutEffectsAndPicturesThatAreMissing) {
    auto& animations = *view->Get<FlipAnimationLoaderFactory>();
    for (const char* effect : {"without_asset", "without_template"}) {
        auto entity = animations.Create(effect, {});
        journey.Until([&] { return !entity->IsLoading(); });
        // An effect that is known but lacks its files finishes loading and then doesn't play,
        // while a name that isn't in the master gives no entity at all.
        EXPECT_FALSE(entity->IsPlaying());
    }
    EXPECT_FALSE(animations.Create("unheard_of", {}));

    auto& images = *view->Get<StoryImageLoaderFactory>();
    for (const char* package : {"chara", "bg", "cutin"}) {
        auto loader = images.Create(package, "nobody", 0);
        journey.Until([&] { return !loader->IsLoading(); });
        // A missing picture still gets a loader, and its loading ends; only placing it yields
        // nothing. An unknown package, as below, gives no loader.
        EXPECT_FALSE(loader->Place(view->GetNode())) << package;
    }
    EXPECT_FALSE(images.Create("kitchen", "pan", 0));
    EXPECT_FALSE(journey.TakeErrors().empty());
}

}  // namespace
}  // namespace rosarium
