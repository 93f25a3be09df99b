/*
 * Draws real backgrounds and characters on a StoryView and checks the result by positions or by
 * comparing pixels. StoryScreen reads the pictures from the program's folder and hands them to the
 * layers through loaders that are ready at once, so nothing has to be waited for. The effect and
 * particle tests put a StoryDriver on top, with fakes for the parts that aren't looked at, and
 * compare the screen with a still taken beforehand. PlainScreen uses backgrounds of one colour on
 * a tiny screen, where the mixtures can be worked out by hand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/base/Files.h"
#include "engine/view/SpriteFile.h"
#include "story/driver/ImagePosition.h"
#include "story/driver/commands/FlowCommands.h"
#include "story/driver/effects/ColorEffects.h"
#include "story/driver/effects/MovementEffects.h"
#include "story/view/CharacterImage2D.h"
#include "story/view/ParticleManager.h"
#include "story/view/RawImage2D.h"
#include "story/view/StoryView.h"
#include "tests/Play.h"
#include "tests/story/driver/FakeStage.h"
#include "tests/story/view/Sheet.h"

namespace rosarium {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

const fs::path program = fs::read_symlink("/proc/self/exe").parent_path();

// Decodes the file anew on each call; nothing is cached here.
std::shared_ptr<Texture> ReadTexture(const fs::path& file) {
    std::string bytes = ReadFile(file).value();
    return Texture::Create(DecodePicture(bytes).pixels);
}

struct StoryScreen : Play {
    explicit StoryScreen(Vector2 shape = phone) : Play(shape) {
        auto drawings = std::make_shared<SpriteFile>(program / "content/ui/atlas.txt");
        // The lookup holds its own share of the atlas, which therefore lives as long as the
        // lookup, beyond this constructor.
        layouts.AddSprites([drawings](std::string_view name) { return drawings->Find(name); });
        layouts.AddFolder(program / "content/layouts");
        view = Show("StoryView {}").Get<StoryView>();
    }

    // A loader that never loads: placing the image is just a call of the given function.
    struct Ready : IImageLoader {
        explicit Ready(std::function<INovelImage*(Node&)> place) : place(std::move(place)) {}
        bool IsLoading() const override { return false; }
        INovelImage* Place(Node& parent) override { return place(parent); }
        std::function<INovelImage*(Node&)> place;
    };

    void Background(const std::string& name) {
        // The function refers to name by reference, so SetImage has to place the image before this
        // method returns.
        Ready loader([&](Node& parent) {
            return &RawImage2D::Make(
                parent, name, Sprite::Whole(ReadTexture(program / "content/backgrounds" / name)), 1334);
        });
        Put("bg", loader, ImagePosition::Origin);
    }
    void Character(const std::string& layer, const std::string& name) {
        fs::path folder = program / "localgame/figures" / name;
        auto sprites = std::make_shared<SpriteFile>(folder / "sprites.txt");
        // The figure's layout finds its sprites in its own file, not in the atlas of the screen.
        auto figure = layouts.Read(ReadFile(folder / (name + ".ui")).value(), name,
                                   [sprites](std::string_view sprite) { return sprites->Find(sprite); });
        Ready loader([&](Node& parent) {
            auto& character = figure->Make<CharacterImage2D>(parent);
            character.GetNode().SetName(name);
            return &character;
        });
        Put(layer, loader, ImagePosition::Origin);
    }
    // The position is worked out from the rectangles of the master layer and of this layer as they
    // are now, so it holds for the present screen size. Show comes last, when image and position
    // are set.
    void Put(const std::string& name, IImageLoader& loader, ImagePosition position) {
        auto* layer = view->Layers().Find<IImageLayer>(name);
        layer->SetImage(loader);
        layer->SetPosition(position.GetRealPosition(view->Layers().MasterLayer().Rect(),
                                                    layer->Origin().Flat(), layer->Rect()));
        layer->Show();
    }

    Ref<StoryView> view;
};

// Heads stay on the screen and feet below it, whatever its shape; two characters don't hide each other's
// faces.
TEST(StoryView, PlacesCharactersOnEveryScreen) {
    for (auto [name, shape] : Play::shapes) {
        SCOPED_TRACE(name);
        StoryScreen screen(shape);
        screen.Background("palace_garden_moonlight.jpg");
        screen.Character("left", "2_yorin_court_front");
        screen.Character("right", "4_eito_court_front");
        screen.Frame(2);
        screen.Picture(std::string("story-") + name);

        Camera& camera = screen.stage.ScreenCamera();
        // Corner 0 is the bottom left, 1 the top left and 2 the top right, in screen coordinates
        // whose y grows upwards.
        auto corner = [&](const char* layer, const char* part, int index) {
            auto* image =
                dynamic_cast<Component*>(screen.view->Layers().Find<IImageLayer>(layer)->GetImage());
            return camera.ToScreen(image->GetNode().Find(part)->WorldCorners()[index]);
        };
        for (const char* layer : {"left", "right"}) {
            // The bottom of the body is below the screen, and its top lies between 75 and 95
            // percent of the height.
            EXPECT_LT(corner(layer, "_body", 0).y, 0);
            EXPECT_LT(corner(layer, "_body", 1).y, shape.y * 0.95f);
            EXPECT_GT(corner(layer, "_body", 1).y, shape.y * 0.75f);
            // The whole width of each face is on the screen.
            EXPECT_GT(corner(layer, "_face", 0).x, 0);
            EXPECT_LT(corner(layer, "_face", 2).x, shape.x);
        }
        // The left face ends before the right one begins.
        EXPECT_LT(corner("left", "_face", 2).x, corner("right", "_face", 0).x);
    }
}

TEST(StoryView, CutInsAreSmallerOnOneShapeOnly) {
    // The picture is 50 by 100. On 1125 by 2436 it comes out 90 high, nine tenths of its size; the
    // two narrower shapes keep the full 100.
    for (auto [screen, height] :
         {std::pair(Vector2(1125, 2436), 90.0f), {{1080, 2400}, 100}, {{1080, 2640}, 100}}) {
        Play play(screen);
        auto& image = RawImage2D::Make(play.Canvas(), "", Sprite::Whole(Texture::Create(Pixels(50, 100))), 0);
        EXPECT_FLOAT_EQ(image.Rect().height, height) << screen.y;
    }
}

// As if the scene had begun on the screen as it is now.
TEST(StoryView, StaysOnTheGroundWhenTheScreenIsResized) {
    for (auto [first, next] :
         {std::pair(Play::phone, Play::tablet), std::pair(Play::tablet, Play::tallPhone)}) {
        StoryScreen screen(first);
        auto places = [&] {
            std::vector<float> heights;
            for (const char* layer : {"bg", "center"})
                heights.push_back(screen.view->Layers().Find<IImageLayer>(layer)->GetPosition().y);
            return heights;
        };
        // Run once before the resize and once after it. The second run sets the scene up afresh
        // and so gives the places to be expected on the new screen.
        auto begin = [&] {
            screen.Background("palace_garden_moonlight.jpg");
            screen.Character("center", "1_sorei_court_front");
            return places();
        };
        auto before = begin();
        screen.Frame();
        screen.stage.SetScreenSize(next);
        // Read without a frame in between, so the layers must have moved as soon as the size was
        // set.
        auto after = places();
        // Without this the test would also pass if the two shapes happened to give the same
        // heights.
        EXPECT_NE(after, before);
        EXPECT_EQ(after, begin());
    }
}

// What each effect looks like on its way, and that it leaves the screen as it was where it should.
TEST(StoryView, ShowsEachEffectAndGoesBackToStillness) {
    StoryScreen screen(Play::phone * 0.5f);
    screen.Background("palace_garden_moonlight.jpg");
    screen.Character("center", "1_sorei_court_front");
    stage::FakeUi ui;
    stage::FakeImages images;
    stage::FakeAnimations animations;
    stage::FakeParticles particles;
    stage::FakeSound sound;
    // The layers are the real ones, since the effects are judged by what they draw; the rest of
    // the stage is fake.
    StoryDriver driver({ui, screen.view->Layers(), images, animations, particles, sound});
    NovelContext& context = driver.Context();
    auto* character = screen.view->Layers().Find<IImageLayer>("center");
    // A blink would change pixels on its own and spoil the comparisons with the still picture.
    dynamic_cast<ICharacterImage*>(character->GetImage())->SetEyeBlink(false);

    using Effect = std::unique_ptr<IEffect>;
    struct Case {
        const char* name;
        Effect effect;
        float seconds;  // to the moment that is looked at
        // False where the effect is meant to end with a screen unlike the still one, or where that
        // isn't checked.
        bool isBack = true;
    };
    std::vector<Case> cases;
    // Takes an effect of whatever type by value and moves it to the heap, so that different
    // effects fit in one list.
    auto add = [&]<class E>(const char* name, float seconds, E effect, bool isBack = true) {
        cases.push_back({name, std::make_unique<E>(std::move(effect)), seconds, isBack});
    };
    constexpr Vector3 one{1, 1, 1};
    add("fade in", 0.2f, FadeEffect("center", 0, 1, 0.52f));
    add("flash", 0.2f, FlashEffect("intermidiate", 0.6f));
    add("white-out", 0.25f, SaturationEffect("bg", Color::White(), 0.7f, 0, 0.5f));
    // The cases run in this order on the same screen: sepia is left standing, and the next case
    // leads back from it. Only the return on "bg" is compared, but as that compares the whole
    // screen, the colours of "screen" must be back by then too.
    for (const char* layer : {"screen", "bg"}) {
        add("to sepia", 0.25f, MonochromeEffect(layer, Color::Hex(0x2D1D12), Color::Hex(0xD69B74), 0.5f),
            false);
        // Compares the text; two bare char pointers would be compared by address.
        add("to colours", 0.25f, MonochromeEffect(layer, 0.5f), layer == std::string("bg"));
    }
    add("turn", 0.04f, RotateShakeEffect("bg", 2, 2, 0.05f));
    add("pulse", 0.13f, ZoomInOutEffect("screen", one, {1.3f, 1.3f, 1}, 13 / 23.0f, 0.23f));
    // Ends outside the screen, and the next case starts from there and brings the character back.
    add("slide", 0.5f, MoveEffect("center", ImagePosition::RightOfOutside, 1), false);
    add("slide back", 0.5f, MoveEffect("center", ImagePosition::Origin, 1));
    // The semicircle goes out and returns, so this move ends where it began and counts as back.
    add("jump", 0.2f,
        MoveEffect("center", ImagePosition::NormalizedPosition({0, 0.1f}), 0.4f, Easing::EaseSemiCircle));
    add("throw", 0.1f, TranslateShakeEffect("center", 40, 40, 0.3f, 0.016f));
    // The first pair is written out so that the type of the list can be deduced; the others can
    // then be plain braces.
    for (auto [gesture, seconds] : {std::pair("Nod", 0.16f),
                                    {"Surprise", 0.08f},
                                    {"Collision", 0.06f},
                                    {"Roll", 0.3f},
                                    {"Pitching", 0.25f},
                                    {"Shock", 0.4f},
                                    {"Shake", 0.05f}})
        add(gesture, seconds, AnimationEffect("center", gesture, 1));

    // Taken before any effect has started; both the moment on the way and the end are measured
    // against it.
    Pixels still = screen.Screen();
    Sheet sheet("story-effects");
    constexpr float pace = 1 / 20.0f;
    // The effect and the screen advance by the same 0.05 seconds. DeltaTime has to be set before
    // Update, which gets its time from the context.
    auto step = [&](IEffect& effect) {
        context.DeltaTime = pace;
        effect.Update(context);
        screen.Frame(1, pace);
    };
    for (auto& [name, effect, seconds, isBack] : cases) {
        SCOPED_TRACE(name);
        effect->Start(context);
        float time = 0;
        // Goes on to the first step at or past the moment: 0.04 takes one step, 0.13 takes three.
        for (; time < seconds; time += pace) step(*effect);
        Pixels moment = screen.Screen();
        sheet.Add(moment);
        // An effect that does nothing would fail here, even though it leaves the screen as it was.
        EXPECT_NE(moment.bytes, still.bytes);
        // The limit of 10 seconds ends the loop for an effect that stays busy, and the check below
        // then fails instead of the test hanging.
        for (; effect->IsBusy() && time < 10; time += pace) step(*effect);
        EXPECT_LT(time, 3);
        if (isBack) EXPECT_EQ(screen.Screen().bytes, still.bytes);
    }
}

TEST(StoryView, LetsParticlesFlyUntilTheyAreTakenAway) {
    StoryScreen screen(Play::phone * 0.5f);
    screen.Background("palace_garden_moonlight.jpg");
    stage::FakeUi ui;
    stage::FakeImages images;
    stage::FakeAnimations animations;
    stage::FakeSound sound;
    StoryDriver driver(
        {ui, screen.view->Layers(), images, animations, *screen.view->Get<ParticleManager>(), sound});
    // Starts the command, draws one frame and returns how many effects then hang in the view.
    auto run = [&](ParticleCommand command) {
        command.Start(driver.Context());
        screen.Frame(1);
        return screen.view->Effects().Children().size();
    };
    Pixels still = screen.Screen();
    // An unknown id adds nothing.
    EXPECT_EQ(run(ParticleCommand(99)), 0);
    for (int id : {1, 2}) {
        EXPECT_EQ(run(ParticleCommand(id)), 1);
        // Starting the same particles again doesn't add a second set.
        EXPECT_EQ(run(ParticleCommand(id)), 1);
        screen.Picture("story-particles-" + std::to_string(id));
        EXPECT_NE(screen.Screen().bytes, still.bytes);
        // A command without an id takes the particles away. They get 0.4 seconds to vanish before
        // the screen must equal the still one to the last byte.
        run(ParticleCommand());
        screen.Wait(0.4);
        EXPECT_EQ(screen.Screen().bytes, still.bytes);
    }
}

// Backgrounds of one colour, whose mixtures can be told in numbers.
struct PlainScreen : StoryScreen {
    PlainScreen() : StoryScreen({75, 133}) {}

    // Sets the picture without showing it, so a test can look at the state in between. It hides
    // the Put of StoryScreen for callers of PlainScreen.
    void Put(const char* name, uint32_t color) {
        Pixels plain(1, 1);
        // Splits 0xRRGGBB into bytes: for 0xFF0000 the shifts of 16, 8 and 0 give 255, 0, 0.
        for (int i = 0; i < 3; ++i) plain.bytes[size_t(i)] = uint8_t(color >> 8 * (2 - i));
        plain.bytes[3] = 255;
        // The pixels are moved into the texture, so this loader can place its picture only once.
        Ready loader([&](Node& parent) {
            return &RawImage2D::Make(parent, name, Sprite::Whole(Texture::Create(std::move(plain))), 1334);
        });
        background.SetImage(loader);
    }
    std::vector<int> Middle() {
        Pixels seen = Screen();
        // The middle of 75 by 133, halves dropped: 37 and 66.
        const uint8_t* pixel = seen.At(37, 66);
        return {pixel[0], pixel[1], pixel[2]};
    }

    IImageLayer& background = *view->Layers().Find<IImageLayer>("bg");
};

TEST(StoryView, DissolvesOneBackgroundIntoTheNext) {
    PlainScreen screen;
    screen.Put("red", 0xFF0000);
    screen.background.Show();
    screen.Put("blue", 0x0000FF);
    // Blue is set but not shown yet, so red still stands alone.
    EXPECT_THAT(screen.Middle(), ElementsAre(255, 0, 0));
    screen.background.SetOpacity(0.4f);
    screen.background.Show();
    // Blue at 0.4 over red: 255 * 0.6 = 153 and 255 * 0.4 = 102.
    EXPECT_THAT(screen.Middle(), ElementsAre(153, 0, 102));
    // At full opacity the old background is let go. Going back to 0.4 therefore doesn't bring red
    // back: 102 of blue is left over black.
    screen.background.SetOpacity(1);
    screen.background.SetOpacity(0.4f);
    EXPECT_THAT(screen.Middle(), ElementsAre(0, 0, 102));
}

TEST(StoryView, DarkensAndLightensByHalf) {
    PlainScreen screen;
    screen.Put("red", 0xFF0000);
    screen.background.Show();
    auto& filter = *screen.view->Layers().Find<IColorOperationLayer>("filter");
    filter.SetBrightness(0.5f);
    screen.Wait(0.15);
    EXPECT_GT(screen.Middle()[0], 140);  // not all at once
    screen.Wait(0.3);
    // Half of 255, with the fraction dropped.
    EXPECT_THAT(screen.Middle(), ElementsAre(127, 0, 0));
    filter.SetSaturation(Color::White(), 0.2f);
    screen.Wait(0.4);
    // Red mixed half with white: red stays at 255, and the other two rise from 0 to 128.
    EXPECT_THAT(screen.Middle(), ElementsAre(255, 128, 128));
    filter.Hide();
    screen.Wait(0.4);
    EXPECT_THAT(screen.Middle(), ElementsAre(255, 0, 0));
    filter.Show();
    filter.SetOpacity(0.3f);  // it has none of its own
    screen.Wait(0.4);
    // The filter kept its colour while it was hidden, and the opacity of 0.3 changes nothing.
    EXPECT_THAT(screen.Middle(), ElementsAre(255, 128, 128));
}

TEST(StoryView, ScalesACharacterByWhatHisTemplateSays) {
    StoryScreen screen;
    auto& character = *screen
                           .Show(
                               "CharacterImage2D { originalScale: 0.5 0.8  "
                               "Node { id: _place  Image { id: _body  Image { id: _face } } } }")
                           .Get<CharacterImage2D>();
    // The template's scale applies before anyone sets one.
    EXPECT_EQ(character.GetNode().Scale(), Vector3(0.5f, 0.8f, 1));
    character.SetScale({2, 2, 1});
    // The scale that is set is multiplied by the template's: 2 * 0.5 = 1 and 2 * 0.8 = 1.6.
    EXPECT_EQ(character.GetNode().Scale(), Vector3(1, 1.6f, 1));
}

TEST(StoryView, CharactersShowTheirFacesAndBlink) {
    StoryScreen screen(Play::phone * 0.5f);
    Sheet sheet("story-faces");
    // Holds whole screens, so two faces count as one only if they are drawn exactly alike.
    std::set<std::vector<uint8_t>> faces;
    auto look = [&] {
        screen.Frame(2, 0.1);
        return screen.Screen();
    };
    CharacterImage2D* character = nullptr;
    for (const char* name :
         {"1_sorei_court_front", "2_yorin_court_front", "3_raigo_court_front", "4_eito_court_front"}) {
        screen.Character("center", name);
        character =
            dynamic_cast<CharacterImage2D*>(screen.view->Layers().Find<IImageLayer>("center")->GetImage());
        for (const char* face : {"smile", "smile_big", "surprised", "sad", "angry", "shy", "sulky", "no"}) {
            character->SetExpression(face);
            sheet.Add(look());
            faces.insert(screen.Screen().bytes);
        }
    }
    // Four characters with eight expressions make 32 screens; an expression that fell back to
    // another one would leave fewer.
    EXPECT_EQ(faces.size(), 4 * 8);

    // Watches the last character for 5.5 seconds. A screen that isn't among the 32 known ones can
    // only be a blink, as nothing else is changed meanwhile.
    auto blinks = [&] {
        for (double time = 0; time < 5.5; time += 0.1) {
            screen.Frame(1, 0.1);
            if (!faces.contains(screen.Screen().bytes)) return true;
        }
        return false;
    };
    EXPECT_TRUE(blinks());
    // Switching it off must also open the eyes again if they are just closing, so the next look
    // has to be a known face.
    character->SetEyeBlink(false);
    EXPECT_TRUE(faces.contains(look().bytes));
    EXPECT_FALSE(blinks());
}

}  // namespace
}  // namespace rosarium
