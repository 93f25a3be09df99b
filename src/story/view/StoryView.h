#pragma once

#include "story/view/StoryLayers.h"

namespace rosarium {

// All of a story that lies below its windows: background, characters, cut-in, filters and effects. A layout
// nests it as `StoryView { id: _story }`.
class StoryView : public Component {
  public:
    static void Describe(Description& d);

    // "bg"; "screen" with "center", "left", "right" and "cutin"; "intermidiate", "filter" and "effect". Who
    // makes the message window adds it.
    LayerManager& Layers() { return _layers->manager; }
    // Behind the background.
    void SetBackgroundColor(Color color) { _ground->SetColor(color); }
    // Where sprite animations play.
    Node& Effects() { return *_effects; }

  protected:
    void Created() override;

  private:
    struct AllLayers {
        explicit AllLayers(StoryView& view);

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

}  // namespace rosarium
