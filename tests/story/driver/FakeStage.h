/*
 * Gives a real StoryDriver fakes for its user interface, layers, pictures, animations, particles
 * and sound, so that a story can be played and its effects read back from plain fields. FakeStage
 * owns all of these and hands them to the driver by Restart; Watch and Tap then move time on in
 * fixed frames. Orders from the driver end up in the fakes, where a test looks at them. The flags
 * isSlow work the other way: a test sets them to hold loading back.
 */
#pragma once

#include <deque>
#include <set>

#include "engine/scene/Game.h"
#include "engine/text/Utf8.h"
#include "story/driver/StoryDriver.h"

// A story screen that is never drawn: its parts only remember what they were told.
namespace rosarium::stage {

// Accepts every movement and is never busy, so whoever waits for one to end may go on at once. The
// names stay in order, repeats included.
struct FakeAnimator : IAnimator {
    bool Play(const std::string& name) override {
        played.push_back(name);
        return true;
    }
    bool IsPlaying() const override { return false; }
    void Stop() override {}

    std::vector<std::string> played;
};

struct FakeImage : Object, ICharacterImage {
    explicit FakeImage(std::string name) : name(std::move(name)) {}

    const std::string& Name() const override { return name; }
    // The same whatever position and scale are set, so that expected places can be worked out by
    // hand: half the width is 100, and 100 lie below the origin.
    engine::Rect Rect() const override { return {0, -100, 200, 200}; }
    Vector3 GetPosition() const override { return position; }
    void SetPosition(Vector3 to) override { position = to; }
    Vector3 GetScale() const override { return scale; }
    void SetScale(Vector3 to) override { scale = to; }
    Vector3 GetRotation() const override { return rotation; }
    void SetRotation(Vector3 to) override { rotation = to; }
    void SetUvScrollVelocity(Vector2 to) override { velocity = to; }
    void SetColorProperty(const ColorProperty& to) override { color = to; }
    IAnimator* GetAnimator() override { return &animator; }
    void Show() override { isShown = true; }
    void Hide() override { isShown = false; }
    void Clear() override { Release(); }
    void SetExpression(const std::string& to) override { expression = to; }
    void SetEyeBlink(bool) override {}

    std::string name, expression;
    Vector3 position, rotation, scale{1, 1, 1};
    Vector2 velocity;
    ColorProperty color;
    FakeAnimator animator;
    bool isShown = false;
};

struct FakeLoader : IImageLoader {
    // Refers to the flag of its factory instead of copying it. Clearing that flag therefore
    // completes loads that have already begun, and the factory has to outlive its loaders.
    FakeLoader(const bool& isSlow, FakeImage* image) : isSlow(isSlow), image(image) {}
    bool IsLoading() const override { return isSlow; }
    INovelImage* Place(Node&) override { return image; }

    const bool& isSlow;
    FakeImage* image;
};

// Knows every picture but those named "missing".
struct FakeImages : AbstractImageLoaderFactory {
    std::unique_ptr<IImageLoader> Create(const std::string& package, const std::string& name,
                                         float) override {
        // Noted before the name is looked at, so requests for missing pictures are listed too, as
        // in "chara:aoi".
        loads.push_back(package + ":" + name);
        // Such a load ends like any other, but Place then returns null.
        if (name.ends_with("missing")) return std::make_unique<FakeLoader>(isSlow, nullptr);
        images.emplace_back(name);
        return std::make_unique<FakeLoader>(isSlow, &images.back());
    }

    bool isSlow = false;
    // A deque, because adding at its end leaves earlier elements where they are; loaders and
    // layers keep pointers to them.
    std::deque<FakeImage> images;
    std::vector<std::string> loads;
};

// On its stage as long as it lives.
struct FakeAnimation : IAnimationEntity {
    using Stage = std::multiset<std::string>;
    // Keeps the iterator of its own entry. When two animations share an id, the destructor then
    // takes away one entry and not both.
    FakeAnimation(const bool& isSlow, Stage& stage, const std::string& id)
        : isSlow(isSlow), stage(stage), self(stage.insert(id)) {}
    ~FakeAnimation() override { stage.erase(self); }
    // The id "endless" goes on loading whatever the flag says.
    bool IsLoading() const override { return isSlow || *self == "endless"; }
    bool IsPlaying() const override { return true; }

    const bool& isSlow;
    Stage& stage;
    Stage::iterator self;
};

struct FakeAnimations : AbstractAnimationLoaderFactory {
    std::unique_ptr<IAnimationEntity> Create(const std::string& id, Vector3) override {
        if (id == "unknown") return nullptr;
        return std::make_unique<FakeAnimation>(isSlow, stage, id);
    }

    bool isSlow = false;
    FakeAnimation::Stage stage;
};

struct FakeParticles : IParticleManager {
    void Add(int particleId) override { running.insert(particleId); }
    void RemoveAll() override { running.clear(); }

    // A set, so a particle added twice is listed once.
    std::set<int> running;
};

// Adds a stored name to a kind of layer, for the bases whose fakes need nothing more for it.
template <class Base>
struct Named : Base {
    explicit Named(std::string name) : name(std::move(name)) {}
    const std::string& Name() const override { return name; }

    std::string name;
};

struct FakeImageLayer : Named<ImageLayer> {
    FakeImageLayer(std::string name, Node& node, float origin = 0)
        : Named(std::move(name)), node(node), origin(origin, 0) {}
    Vector3 Origin() const override { return origin; }
    Node& ImageParent() override { return node; }
    // Needs a picture on the layer; ask GetImage first where there may be none, as the pointer is
    // followed unchecked.
    const FakeImage& Image() const { return dynamic_cast<FakeImage&>(*GetImage()); }

    Node& node;
    Vector3 origin;
};

struct FakeBackground : FakeImageLayer, virtual IBackgroundLayer {
    explicit FakeBackground(Node& node) : FakeImageLayer("bg", node) {}
    void OptimizeAspect() override { isExpanded = false; }
    void ExpandAspect() override { isExpanded = true; }
    void Show() override {
        FakeImageLayer::Show();
        // Keeps the highest opacity over all calls, so a background that flashed up too early
        // still shows after it has been dimmed again. Nothing here sets it back.
        clearest = std::max(clearest, Property().Opacity);
    }

    bool isExpanded = false;
    float clearest = 0;  // opacity with which it was shown
};

// A screen centred on zero, with edges at 375 and 667 to either side. It stays in place whatever
// position it is told. Setting rotation and opacity is left to MasterLayer, so tests see how the
// real class passes them on to the pictures, although GetRotation here stays zero.
struct FakeMaster : MasterLayer {
    engine::Rect Rect() const override { return {-375, -667, 750, 1334}; }
    Vector3 GetPosition() const override { return {}; }
    void SetPosition(Vector3) override {}
    Vector3 GetScale() const override { return scale; }
    void SetScale(Vector3 to) override { scale = to; }
    Vector3 GetRotation() const override { return {}; }
    void Show() override {}
    void Hide() override {}

    Vector3 scale{1, 1, 1};
};

// A filter or a fader.
struct FakeCover : Named<ColorLayer> {
    using Named::Named;
    engine::Rect Rect() const override { return {}; }
    Vector3 GetPosition() const override { return {}; }
    void Show() override { isShown = true; }
    void Hide() override { isShown = false; }
    void ApplyColorProperty() override {}

    bool isShown = false;
};

struct FakeWindow : Named<IRelocatableLayer> {
    FakeWindow() : Named("Window") {}
    engine::Rect Rect() const override { return {}; }
    Vector3 GetPosition() const override { return position; }
    void SetPosition(Vector3 to) override { position = to; }
    void Show() override {}
    void Hide() override {}

    Vector3 position{0, -500};
};

struct FakeUi : IUiController {
    // A dialog counts as open exactly as long as its callback is kept.
    bool IsModal() const override { return answer != nullptr; }
    void OpenMessageWindow(bool open) override { isWindowOpen = open; }
    void SetMessageText(const std::string& message) override { text = message; }
    void SetVisibleLetters(int count) override { letters = count; }
    void OpenNameWindow(bool open) override { isNameOpen = open; }
    void SetNameText(const std::string& speaker) override { name = speaker; }
    void OpenPagePrompt(bool open) override { isPromptOpen = open; }
    void ShowVoiceIcon(const std::string& soundName) override { voice = soundName; }
    void HideVoiceIcon() override { voice.clear(); }
    // The slash makes the title non-empty even when both texts are empty, so it counts as visible
    // until it is hidden.
    void ShowTitleText(const std::string& main, const std::string& sub) override { title = main + "/" + sub; }
    void HideTitleText() override { title.clear(); }
    bool IsTitleTextVisible() const override { return !title.empty(); }
    void SetBackgroundColor(Color to) override { color = to; }
    void HideUserInterfaces() override { isHidden = true; }
    void ShowUserInterfaces() override { isHidden = false; }
    bool AreUserInterfacesHidden() const override { return isHidden; }
    bool OpenSelectItemDialog(const DefaultSelectItemData& texts,
                              std::function<void(size_t)> onItemSelected) override {
        choices = texts;
        answer = std::move(onItemSelected);
        return true;
    }
    // The part of the text that the reader can see by now. Line breaks are passed over without
    // being counted: with 3 letters, "ab\ncd" gives "ab\nc", and with 2 it stops before the break.
    // A count beyond the end gives the whole text.
    std::string Seen() const {
        std::string_view rest = text;
        for (int i = 0; i < letters && !rest.empty();) i += TakeCharacter(rest) != '\n';
        return text.substr(0, text.size() - rest.size());
    }
    // Takes the callback out before calling it, so that the dialog is already closed when the
    // story goes on and may open the next one. A dialog has to be open, since an empty function
    // throws.
    void Choose(size_t index) { std::exchange(answer, nullptr)(index); }

    std::string text, name, title, voice;
    int letters = 0;
    bool isWindowOpen = false, isNameOpen = false, isPromptOpen = false, isHidden = false;
    Color color;
    DefaultSelectItemData choices;
    std::function<void(size_t)> answer;
};

// Remembers one sound for each kind, and a new one replaces the last. Nothing ends by itself: a
// sound plays until its kind is stopped. Where a name is given to Stop or IsPlaying, it is ignored
// and just the kind counts.
struct FakeSound : ISoundSubSystem {
    using Kind = SoundChannelKind;
    SoundVolumeBase& Volume() override { std::abort(); }
    void Play(Kind kind, const std::string& name, bool doLoop, Option<SoundFadeSetting>) override {
        playing[kind] = name + (doLoop ? " again and again" : "");
    }
    void Stop(Kind kind, bool) override { playing.erase(kind); }
    void Stop(Kind kind, const std::string&, bool) override { playing.erase(kind); }
    void StopLoop(Kind kind, bool) override { playing.erase(kind); }
    void Pause(Kind, bool) override {}
    void Mute(bool) override {}
    bool IsPlaying(Kind kind) const override { return playing.contains(kind); }
    bool IsPlaying(Kind kind, const std::string&) const override { return playing.contains(kind); }
    void Prepare(const std::vector<std::string>&) override {}
    bool IsSoundAvailable(const std::string&) const override { return true; }

    std::map<Kind, std::string> playing;
};

struct FakeStage {
    static constexpr float frame = 1 / 60.0f;

    FakeStage() {
        // Layers are registered once, here, because Restart may run many times.
        for (ILayer* layer : std::initializer_list<ILayer*>{&filter, &fader, &window}) layers.Add(*layer);
        for (FakeImageLayer* layer : imageLayers) layers.Add(*layer);
        Restart();
    }
    // An empty stage, and a driver that has played nothing.
    void Restart() {
        // The pictures go before the new driver arrives. The fakes' own records, such as loads or
        // running sounds, are not reset here.
        for (FakeImageLayer* layer : imageLayers) ClearLayerService::Clear(*layer);
        driver.emplace(StoryStage{ui, layers, images, animations, particles, sound});
    }

    void Watch(float seconds) {
        // A begun frame counts in full: even 0.01 seconds make one update of 1/60.
        for (float time = 0; time < seconds; time += frame) driver->Update(frame);
    }
    void Tap() {
        // The touch is followed by one update, so a tap also moves time on by a frame.
        driver->OnPointerDown();
        driver->Update(frame);
    }
    NovelContext& Context() { return driver->Context(); }

    // The order of these members matters. Layers need the game's root node and the master when
    // they are built, and the driver comes last so that it is destroyed first, while everything it
    // was given still exists.
    Game game;
    FakeUi ui;
    FakeImages images;
    FakeAnimations animations;
    FakeParticles particles;
    FakeSound sound;
    FakeMaster master;
    LayerManager layers{master};
    FakeBackground bg{game.SceneRoot()};
    FakeImageLayer center{"center", game.SceneRoot()};
    // A share of the screen's width: 0.140625 * 750 is about 105 to the left of the centre.
    FakeImageLayer left{"left", game.SceneRoot(), -0.140625f};
    FakeImageLayer right{"right", game.SceneRoot(), 0.140625f};
    FakeImageLayer cutin{"cutin", game.SceneRoot()};
    const std::vector<FakeImageLayer*> imageLayers{&bg, &center, &left, &right, &cutin};
    FakeCover filter{"filter"};
    FakeCover fader{"intermidiate"};
    FakeWindow window;
    std::optional<StoryDriver> driver;
};

}  // namespace rosarium::stage
