#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "story/view/CharacterImage2D.h"
#include "story/view/RawImage2D.h"

namespace rosarium {

class StoryImageLoaderFactory;

// A place of the stories with characters in it, outside of any story: on cards, in touch games, at home.
//
//     TouchGameImageLoader { id: _imageLoader }
//
//     if (!co_await _imageLoader->Prepare()) co_return;
//     co_await _imageLoader->ShowBackgroundAndCharacter("ballroom", "1_sorei_court_front", "smile");
//
// That layout fills its parent as a story fills the screen. One of your own needs `_bgLayer` and
// `_charaLayer`. A picture that is missing counts as loaded; callbacks get null for it.
class TouchGameImageLoader : public Component {
  public:
    template <class Picture>
    using OnShown = std::function<void(Picture*)>;

    static void Describe(Description& d);

    // Before anything else. False when the packages cannot be had.
    Routine<bool> Prepare();

    // Those before him are hidden, and at hand when they are asked for again.
    Routine<> ShowCharacter(std::string chara, std::string expression,
                            OnShown<CharacterImage2D> callback = {});
    // The one before stays until this one is there. For the one that is shown nothing happens, nor is called.
    Routine<> ShowBackground(std::string background, OnShown<RawImage2D> callback = {});
    // Both appear in the same frame.
    Routine<> ShowBackgroundAndCharacter(std::string background, std::string chara, std::string expression);

    // For several characters at once: wait for the loader, then SetupCharacter(loader->Place(charaLayer()),
    // …).
    std::unique_ptr<IImageLoader> CreateCharacter(const std::string& chara);
    void SetupCharacter(INovelImage* image, const std::string& expression);
    void SetExpression(INovelImage* image, const std::string& expression);
    // Stands it on the ground again, after the room for it has changed.
    void OptimizeAspect(INovelImage* image);

    Node& charaLayer() const { return *_charaLayer; }
    // Those that are shown.
    std::vector<CharacterImage2D*> GetCharacterImage2D() const;
    // Also what is still on its way does not appear.
    void Clear();
    void FlushAssetPack();

  private:
    StoryImageLoaderFactory& Factory();
    RawImage2D* Background() const;
    void FitScalingLayer();

    Ref<Node> _bgLayer;
    Ref<Node> _charaLayer;
    Ref<Node> _scalingLayer;
    std::string _wantedBackground;  // the newest call counts
    int _timesCleared = 0;
};

}  // namespace rosarium
