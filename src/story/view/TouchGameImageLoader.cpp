/*
 * Shows one background and its characters outside a story, loading pictures on demand and fitting
 * them to the room. Each load can be overtaken while it waits, so the routines check on waking
 * whether this component still exists and whether their result is still wanted. Clear raises a
 * counter that outdates pending characters, and the name of the wanted background outdates pending
 * places. Characters stay below their layer when hidden, for reuse; a background is replaced.
 */
#include "story/view/TouchGameImageLoader.h"

#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "story/driver/ImagePosition.h"
#include "story/view/StoryImageLoaderFactory.h"

namespace rosarium {

REGISTER_COMPONENT(TouchGameImageLoader);

namespace {

constexpr Vector2 storyScreen{750, 1334};  // what characters and places are drawn for

void StandIn(const Node& layer, INovelImage& image) {
    // Depends on the present rectangles of both layer and image, so the layer has to be fitted
    // before this is called.
    image.SetPosition(ImagePosition::Center.GetRealPosition(layer.LocalRect(), {}, image.Rect()));
}

}  // namespace

void TouchGameImageLoader::Describe(Description& d) {
    // Without the optional scaling layer, FitScalingLayer and OptimizeAspect do nothing.
    d.OptionalPart("_scalingLayer", &TouchGameImageLoader::_scalingLayer)
        .Has(MEMBERS(TouchGameImageLoader, _bgLayer, _charaLayer));
}

Routine<bool> TouchGameImageLoader::Prepare() {
    return PackageSet{PackageTemplateStoryChara, NotPackageTextureStoryBg}.Load();
}

Routine<> TouchGameImageLoader::ShowCharacter(std::string chara, std::string expression,
                                              OnShown<CharacterImage2D> callback) {
    std::vector<CharacterImage2D*> kept = _charaLayer->GetAllBelow<CharacterImage2D>(true);
    // References instead of plain pointers, because images may be destroyed while the new one
    // loads.
    std::vector<Ref<CharacterImage2D>> before(kept.begin(), kept.end());
    auto found = std::ranges::find(kept, chara, &CharacterImage2D::Name);
    CharacterImage2D* image = found == kept.end() ? nullptr : *found;
    if (!image) {
        Ref<TouchGameImageLoader> self = this;
        int timesCleared = _timesCleared;
        std::unique_ptr<IImageLoader> loader = CreateCharacter(chara);
        co_await Until([&] { return !loader->IsLoading(); });
        // Drops the result if this component is gone or Clear was called during the wait; the
        // callback is then not called either.
        if (!self || timesCleared != _timesCleared) co_return;
        image = dynamic_cast<CharacterImage2D*>(loader->Place(*_charaLayer));
        SetupCharacter(image, expression);
    } else {
        image->SetExpression(expression);
    }
    for (const Ref<CharacterImage2D>& other : before) {
        // A character that was found is in this list too and is switched on again here. If the new
        // picture is missing, image is null and all earlier ones are hidden.
        if (other) other->GetNode().SetActive(other.Get() == image);
    }
    if (callback) callback(image);
}

Routine<> TouchGameImageLoader::ShowBackground(std::string background, OnShown<RawImage2D> callback) {
    std::string name = "/" + background + ".jpg";
    // Set before the early return below, so that asking for the present background also outdates
    // an older load of another one.
    _wantedBackground = name;
    // A call that was stopped may have left it hidden.
    if (Background() && Background()->Name() == name) co_return Background()->Show();
    Ref<TouchGameImageLoader> self = this;
    SpriteRef picture = co_await NotPackageTextureStoryBg.LoadSprite(name);
    if (!self || _wantedBackground != name) co_return;

    // Cleared only now that loading has ended, so the old place bridges the wait. It goes even if
    // the new picture is missing.
    if (RawImage2D* before = Background()) before->Clear();
    RawImage2D* image = nullptr;
    if (picture) {
        FitScalingLayer();
        Vector2 room = _bgLayer->Size(), drawn = picture->Size();
        // The smallest height that fills the room both ways at the picture's proportions: for a
        // room of 900 by 1334 and a picture of 750 by 1334 it is 900 * 1334 / 750, about 1601.
        image = &RawImage2D::Make(*_bgLayer, name, picture, std::max(room.y, room.x * drawn.y / drawn.x));
        StandIn(*_bgLayer, *image);
        image->Show();
    }
    if (callback) callback(image);
}

Routine<> TouchGameImageLoader::ShowBackgroundAndCharacter(std::string background, std::string chara,
                                                           std::string expression) {
    Ref<TouchGameImageLoader> self = this;
    int timesCleared = _timesCleared;
    Ref<RawImage2D> place;
    // The new place is hidden as soon as it is made and waits for the character. If that
    // background was already there, this is not called and place stays null.
    co_await ShowBackground(std::move(background), [&](RawImage2D* image) {
        place = image;
        if (image) image->Hide();
    });
    // Checked here as well, because ShowCharacter notes the counter only when it starts and would
    // miss an earlier Clear.
    if (!self || timesCleared != _timesCleared) co_return;
    co_await ShowCharacter(std::move(chara), std::move(expression),
                           [&](auto* image) { OptimizeAspect(image); });
    // Nothing to reveal if the background was there before, is missing or has been destroyed
    // meanwhile.
    if (!place) co_return;
    place->Show();
    OptimizeAspect(place.Get());
}

std::unique_ptr<IImageLoader> TouchGameImageLoader::CreateCharacter(const std::string& chara) {
    return Factory().Create("chara", chara, 0);
}

void TouchGameImageLoader::SetupCharacter(INovelImage* image, const std::string& expression) {
    auto* character = dynamic_cast<CharacterImage2D*>(image);
    if (!character) return;
    // Fit the room and set the expression first, as the position is worked out from both
    // rectangles; show him last, when he stands in place.
    FitScalingLayer();
    character->SetExpression(expression);
    StandIn(*_charaLayer, *character);
    character->Show();
}

void TouchGameImageLoader::SetExpression(INovelImage* image, const std::string& expression) {
    if (auto* character = dynamic_cast<CharacterImage2D*>(image)) character->SetExpression(expression);
}

void TouchGameImageLoader::OptimizeAspect(INovelImage* image) {
    if (!_scalingLayer || !image) return;
    FitScalingLayer();
    StandIn(*_scalingLayer, *image);
}

// As high as its room, and in a short one as wide. There the feet are cut off, not the heads.
void TouchGameImageLoader::FitScalingLayer() {
    Vector2 room = GetNode().Size();
    // A node that has no size yet would give a scale of zero, by which the width is divided below.
    if (!_scalingLayer || room.x <= 0 || room.y <= 0) return;
    float scale = std::max(room.x / storyScreen.x, room.y / storyScreen.y);
    _scalingLayer->SetScale({scale, scale, 1});
    _scalingLayer->SetSize({room.x / scale, storyScreen.y});
    // A room of 900 by 1200 gives a scale of 1.2 and a height of 1600.8, so 400.8 is too much.
    // Shifting the centre down by a quarter of that, 100.2, cuts 300.6 below and 100.2 above. In a
    // tall room the excess is 0 and the layer stays centred.
    float cutOff = storyScreen.y * scale - room.y;
    constexpr float partCutBelow = 0.75f;
    _scalingLayer->SetLocalPosition(GetNode().LocalRect().Centre() +
                                    Vector2(0, cutOff * (0.5f - partCutBelow)));
}

std::vector<CharacterImage2D*> TouchGameImageLoader::GetCharacterImage2D() const {
    std::vector<CharacterImage2D*> shown = _charaLayer->GetAllBelow<CharacterImage2D>(true);
    // The search also returns hidden characters that are kept for reuse.
    std::erase_if(shown, [](CharacterImage2D* image) { return !image->GetNode().IsActive(); });
    return shown;
}

void TouchGameImageLoader::Clear() {
    // Both marks make routines that are still waiting give up; clearing the images alone would let
    // theirs appear later.
    ++_timesCleared;
    _wantedBackground.clear();
    for (CharacterImage2D* image : _charaLayer->GetAllBelow<CharacterImage2D>(true)) image->Clear();
    if (RawImage2D* image = Background()) image->Clear();
}

void TouchGameImageLoader::FlushAssetPack() { Factory().Flush(); }

StoryImageLoaderFactory& TouchGameImageLoader::Factory() {
    return GetNode().GetOrAdd<StoryImageLoaderFactory>();
}

RawImage2D* TouchGameImageLoader::Background() const {
    std::vector<RawImage2D*> images = _bgLayer->GetAllBelow<RawImage2D>(true);
    return images.empty() ? nullptr : images.front();
}

}  // namespace rosarium
