#pragma once

#include "story/driver/NovelContext.h"
#include "story/view/StoryLayers.h"

namespace rosarium {

// All of a story that lies below its windows: background, characters, cut-in, filters and effects. A layout
// nests it as `StoryView { id: _view }`, and a ticket plays on it:
//
//     co_await PackagesOf(*ticket).Need();
//     _view->Get<FlipAnimationLoaderFactory>()->SetEffectMaster(effects);
//     ticket->OnSceneStart = [=, this](const StoryScene& scene) {
//         _view->Get<StoryImageLoaderFactory>()->Prepare(*ticket, scene);
//     };
//     _view->Layers().Add(*_messageWindow);
//     _driver.emplace(_view->MakeStage(windows));
class StoryView : public Component {
  public:
    static void Describe(Description& d);

    // For a driver; the windows are the caller's.
    StoryStage MakeStage(IUiController& windows);
    // "bg"; "screen" with "center", "left", "right" and "cutin"; "intermidiate", "filter" and "effect". Who
    // makes the message window adds it.
    LayerManager& Layers() { return _layers->manager; }
    // Behind the background.
    void SetBackgroundColor(Color color) { _ground->SetColor(color); }
    // Where sprite animations play and particles fly.
    Node& Effects() { return *_effects; }

  protected:
    void Created() override;

  private:
    struct AllLayers {
        explicit AllLayers(StoryView& view);
        void Resized();

        ScalingLayer scaling;
        ScreenLayer screen;
        BackgroundLayer background;
        PictureLayer center, left, right, cutIn;
        ScreenFader fader;
        FilterLayer filter;
        EffectLayer effect;
        LayerManager manager;
    };

    Ref<Fill> _ground;
    Ref<Canvas> _canvas;
    Ref<Node> _background;
    Ref<Node> _screen;
    Ref<Fill> _fader;
    Ref<Fill> _filter;
    Ref<Node> _effects;
    Fresh<std::unique_ptr<AllLayers>> _layers;
};

// Ends what is on the effect layer: petals in the air don't vanish all at once.
void FadeAway(Ref<Node> effect);

}  // namespace rosarium
