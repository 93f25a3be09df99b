/*
 * Builds the story's layers over the nodes of the layout and hands them to a driver as a stage.
 * Created makes the layers, so it must have run before MakeStage or Layers is used. From then on
 * each resize refits the canvas and moves the pictures along with the ground.
 */
#include "story/view/StoryView.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Stage.h"
#include "story/view/FlipAnimationLoaderFactory.h"
#include "story/view/ParticleManager.h"
#include "story/view/StoryImageLoaderFactory.h"

namespace rosarium {

REGISTER_COMPONENT(StoryView);

void StoryView::Describe(Description& d) {
    d.Has(MEMBERS(StoryView, _ground, _canvas, _background, _screen, _fader, _filter, _effects));
}

// The scaling comes first because the screen and background layers keep references to it; the
// manager is built over the finished screen layer.
StoryView::AllLayers::AllLayers(StoryView& view)
    : scaling(*view._canvas),
      screen(*view._screen, scaling),
      background(*view._background, scaling),
      center("center", 0, *view._screen),
      left("left", -0.140625f, *view._screen),
      right("right", 0.140625f, *view._screen),
      cutIn("cutin", 0, *view._screen),
      fader("intermidiate", *view._fader),
      filter("filter", *view._filter),
      effect("effect", *view._effects),
      manager(screen) {
    for (ILayer* layer : std::initializer_list<ILayer*>{&background, &center, &left, &right, &cutIn, &fader,
                                                        &filter, &effect})
        manager.Add(*layer);
}

void StoryView::Created() {
    _layers = std::make_unique<AllLayers>(*this);
    GetGame().Keep<Stage>().onResized.Subscribe(*this, [this] { _layers->Resized(); });
}

// What a scene has placed stays on the ground.
void StoryView::AllLayers::Resized() {
    // Refit is called once, before the loop, because it overwrites the stored ground: a second
    // call would return 0. If the ground goes from -700 to -660, each picture moves up by 40.
    Vector3 up{0, scaling.Refit()};
    for (ImageLayer* layer : std::initializer_list<ImageLayer*>{&background, &center, &left, &right, &cutIn})
        layer->SetPosition(layer->GetPosition() + up);
}

// The view must carry the three components fetched here, as each result is dereferenced.
StoryStage StoryView::MakeStage(IUiController& windows) {
    return {windows,
            Layers(),
            *Get<StoryImageLoaderFactory>(),
            *Get<FlipAnimationLoaderFactory>(),
            *Get<ParticleManager>(),
            CoreManager::Instance().Sound()};
}

void FadeAway(Ref<Node> effect) {
    // The lambda holds its own copy of the reference, since the tween ends long after this
    // function has returned.
    if (effect) Tween(*effect).Fade(0, 0.3f).Call([effect] { effect->Destroy(); }).Play();
}

}  // namespace rosarium
