#include "engine/graphics/ShownView.h"

#include <cstring>

namespace engine {
namespace {

// Grows when any of the list's textures shows something else.
uint64_t ContentsOf(auto& batches) {
    uint64_t contents = 0;
    for (auto& batch : batches) {
        for (auto& texture : batch.texture) contents += texture ? texture->Contents() : 0;
    }
    return contents;
}

template <class Vertex>
bool IsSameQuad(const Vertex* a, const Vertex* b) {
    return std::memcmp(a, b, 4 * sizeof(Vertex)) == 0;
}

template <class Vertex>
Rect Around(std::span<const Vertex> vertices) {
    if (vertices.empty()) return {};
    auto [left, right] = std::ranges::minmax(vertices, {}, &Vertex::x);
    auto [bottom, top] = std::ranges::minmax(vertices, {}, &Vertex::y);
    return {left.x, bottom.y, right.x - left.x, top.y - bottom.y};
}

// Leaves away the quads that both begin and end with.
template <class Vertex>
void LeaveSame(std::span<const Vertex>& a, std::span<const Vertex>& b) {
    while (!a.empty() && !b.empty() && IsSameQuad(a.data(), b.data())) {
        a = a.subspan(4);
        b = b.subspan(4);
    }
    while (!a.empty() && !b.empty() && IsSameQuad(&a.back() - 3, &b.back() - 3)) {
        a = a.first(a.size() - 4);
        b = b.first(b.size() - 4);
    }
}

}  // namespace

Rect ShownView::Replace(DrawList& list, const View& view) {
    Rect changed = IsAlike(list, view) ? Difference(list) : view.world;
    std::swap(_list, list);
    list.Clear();  // nobody else may need its pictures
    _view = view;
    _contents = ContentsOf(_list._batches);
    return changed;
}

// The same pictures in the same order, so that only their places and colours are left to compare.
bool ShownView::IsAlike(const DrawList& list, const View& view) const {
    auto isSame = [](const DrawList::Batch& a, const DrawList::Batch& b) {
        return a.texture == b.texture && a.withEffect == b.withEffect && a.effects == b.effects;
    };
    return view == _view && std::ranges::equal(list._batches, _list._batches, isSame) &&
           ContentsOf(list._batches) == _contents;
}

Rect ShownView::Difference(const DrawList& list) const {
    Rect changed;
    for (size_t i = 0; i < list._batches.size(); ++i) {
        auto next = list.VerticesOf(i), last = _list.VerticesOf(i);
        auto nextEffects = list.EffectsOf(i), lastEffects = _list.EffectsOf(i);
        if (nextEffects.empty() ||
            std::memcmp(nextEffects.data(), lastEffects.data(), nextEffects.size_bytes()) == 0)
            LeaveSame(next, last);
        changed = changed.Joined(Around(next)).Joined(Around(last));
    }
    return changed;
}

}  // namespace engine
