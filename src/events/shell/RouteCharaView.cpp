/*
 * Loads partners as figures, places them by layout, and fades them in together. Prepare comes
 * first, then CreateChara, which loads one figure after the other and starts FadeIn. Clear raises
 * _timesCleared, and both routines compare it with the value they started from, so work begun
 * before a Clear does not carry on after it. Paint is the one place where opacity and dodge colour
 * reach a figure.
 */
#include "events/shell/RouteCharaView.h"

#include <algorithm>

#include "engine/scene/Game.h"

namespace rosarium {
namespace {

struct FigurePlace {
    Vector2 offset;
    float scale;
};

// The count matters only for Route: two figures stand at -230 and 230 with scale 0.8, otherwise
// the last line applies.
FigurePlace PlaceOf(ScenarioEventRouteCharaView::Layout layout, size_t index, size_t count) {
    using enum ScenarioEventRouteCharaView::Layout;
    if (layout == CollectMypage) return {{180, -90}, 1};
    if (layout == CollectChangePartner) return {{-184, -134}, 1.2f};
    if (count == 2) return {{index == 0 ? -230.0f : 230.0f, 60}, 0.8f};
    return {{184, 30}, 0.86f};
}

}  // namespace

REGISTER_COMPONENT(ScenarioEventRouteCharaView);

void ScenarioEventRouteCharaView::Describe(Description& d) {
    d.Has(MEMBERS(ScenarioEventRouteCharaView, _imageLoader, _charaParent));
}

Routine<bool> ScenarioEventRouteCharaView::Prepare() {
    SetPositionX(0);
    int timesCleared = _timesCleared;
    // The await binds tighter than the &&, so the counter is compared after the loading, not
    // before it.
    co_return co_await _imageLoader->Prepare() && timesCleared == _timesCleared;
}

Routine<> ScenarioEventRouteCharaView::CreateChara(std::vector<RouteChara> charas, Color colorDodge,
                                                   Layout layout) {
    // Incomplete entries go before places are dealt out: of two partners, one without a face
    // leaves a count of 1, and the other gets the single place.
    std::erase_if(charas,
                  [](const RouteChara& chara) { return chara.baseNo.empty() || chara.faceType.empty(); });
    int timesCleared = _timesCleared;
    _colorDodge = colorDodge;
    std::vector<Ref<CharacterImage2D>> figures;
    for (size_t i = 0; i < charas.size(); ++i) {
        auto loader = _imageLoader->CreateCharacter(charas[i].baseNo);
        co_await Until([&] { return !loader->IsLoading(); });
        // Checked after each wait, so that no figure is placed in a view cleared meanwhile.
        if (timesCleared != _timesCleared) co_return;
        auto* figure = dynamic_cast<CharacterImage2D*>(loader->Place(_imageLoader->charaLayer()));
        if (!figure) continue;
        _imageLoader->SetupCharacter(figure, charas[i].faceType);
        auto [offset, scale] = PlaceOf(layout, i, charas.size());
        Vector3 position = figure->GetPosition();
        figure->SetPosition({position.Flat() + offset, position.z});
        figure->SetScale({scale, scale, 1});
        // Invisible until the last one has loaded.
        Paint(*figure, 0);
        figures.emplace_back(*figure);
    }
    _imageLoader->FlushAssetPack();
    // Not awaited: CreateChara ends while the figures are still fading in.
    StartRoutine(FadeIn(std::move(figures)));
}

Routine<> ScenarioEventRouteCharaView::FadeIn(std::vector<Ref<CharacterImage2D>> figures) {
    constexpr float seconds = 0.25f;
    for (float elapsed = 0; elapsed < seconds;) {
        co_await NextFrame();
        elapsed += GetGame().Time().Delta();
        for (const Ref<CharacterImage2D>& figure : figures) {
            // A figure may vanish during the fade, and its Ref is then empty. The min caps the
            // last frame, where 0.26 of 0.25 seconds would give 1.04.
            if (figure) Paint(*figure, std::min(elapsed / seconds, 1.0f));
        }
    }
}

void ScenarioEventRouteCharaView::Paint(CharacterImage2D& figure, float opacity) const {
    ColorProperty colors;
    colors.Opacity = opacity;
    colors.Dodge = _colorDodge.WithAlpha(1);
    figure.SetColorProperty(colors);
}

bool ScenarioEventRouteCharaView::IsLoaded(const std::vector<RouteChara>& charas) const {
    std::vector<CharacterImage2D*> shown = _imageLoader->GetCharacterImage2D();
    return std::ranges::all_of(charas, [&](const RouteChara& chara) {
        // Compares the name only, not the face; an empty list counts as loaded.
        return std::ranges::find(shown, chara.baseNo, &CharacterImage2D::Name) != shown.end();
    });
}

void ScenarioEventRouteCharaView::Clear() {
    ++_timesCleared;
    _imageLoader->Clear();
}

void ScenarioEventRouteCharaView::SetColorDodge(Color colorDodge) {
    _colorDodge = colorDodge;
    for (CharacterImage2D* figure : _imageLoader->GetCharacterImage2D()) Paint(*figure, 1);
}

void ScenarioEventRouteCharaView::SetPositionX(float x) {
    Vector3 position = _charaParent->LocalPosition();
    _charaParent->SetLocalPosition({x, position.y, position.z});
}

void ScenarioEventRouteCharaView::SetupCollectEventChangePartner() {
    // With the pivot at the middle of the lower edge, scaling in Update keeps the feet in place.
    _charaParent->SetPivot({0.5f, 0});
    _fitsSize = true;
}

void ScenarioEventRouteCharaView::Update() {
    constexpr float standardShape = 750.0f / 1334;
    Vector2 room = GetNode().Size();
    // A node without height yet would mean a division by zero.
    if (!_fitsSize || room.y <= 0) return;
    // A room of 600 by 1334 gives 600 / 750 = 0.8; wider shapes stay at 1.
    _charaParent->SetScale(std::min(room.x / room.y / standardShape, 1.0f));
}

}  // namespace rosarium
