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

// Leaves away the quads that both end with, so that one more or less before them moves none of these.
template <class Vertex>
void LeaveSameEnd(std::span<const Vertex>& a, std::span<const Vertex>& b) {
    while (!a.empty() && !b.empty() && IsSameQuad(&a.back() - 3, &b.back() - 3)) {
        a = a.first(a.size() - 4);
        b = b.first(b.size() - 4);
    }
}

float AreaOf(Rect rect) { return rect.width * rect.height; }

}  // namespace

void AddPart(std::vector<Rect>& parts, Rect part, int quads) {
    if (part.Empty()) return;
    constexpr float room = 0.5f;  // for each quad and part: what may lie between neighbours
    for (size_t i = 0; i < parts.size();) {
        Rect joined = parts[i].Joined(part);
        if (joined == parts[i]) return;
        float more = AreaOf(joined) - AreaOf(parts[i]) - AreaOf(part);
        if (parts[i].Cut(part).Empty() && more > room * quads * parts.size()) {
            ++i;
            continue;
        }
        // It may reach those now that it didn't before.
        part = joined;
        parts[i] = parts.back();
        parts.pop_back();
        i = 0;
    }
    parts.push_back(part);
}

std::vector<Rect> ShownView::Replace(DrawList& list, const View& view) {
    std::vector<Rect> changed = IsAlike(list, view) ? Difference(list) : std::vector{view.world};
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

// Where only quads lie that have kept their place in the order, the picture is the same.
std::vector<Rect> ShownView::Difference(const DrawList& list) const {
    std::vector<Rect> changed;
    for (size_t i = 0; i < list._batches.size(); ++i) {
        auto next = list.VerticesOf(i), last = _list.VerticesOf(i);
        auto nextEffects = list.EffectsOf(i), lastEffects = _list.EffectsOf(i);
        bool sameEffects = nextEffects.empty() ||
                           std::memcmp(nextEffects.data(), lastEffects.data(), nextEffects.size_bytes()) == 0;
        if (sameEffects) LeaveSameEnd(next, last);
        for (size_t quad = 0; quad < std::max(next.size(), last.size()); quad += 4) {
            bool inBoth = quad < std::min(next.size(), last.size());
            if (inBoth && sameEffects && IsSameQuad(&next[quad], &last[quad])) continue;
            for (auto vertices : {next, last})
                if (quad < vertices.size()) AddPart(changed, Around(vertices.subspan(quad, 4)), list.Quads());
        }
    }
    return changed;
}

}  // namespace engine
