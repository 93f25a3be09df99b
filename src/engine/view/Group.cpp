/*
 * Passes fading and clipping on to everything below a node while it is painted. Draw changes the
 * painter before the children and AfterChildren puts it back, so the two must come in pairs,
 * nested as the nodes are.
 */
#include "engine/view/Group.h"

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace engine {

REGISTER_COMPONENT(Group);
REGISTER_COMPONENT(Clip);

void Visual::Changed() { GetGame().MarkChanged(); }

void Group::Describe(Description& d) {
    d.Field("alpha", &Group::SetAlpha)
        .Field("takesTaps", &Group::SetTakesTaps)
        .Field("blocksTaps", &Group::SetBlocksTaps);
}

void Group::SetAlpha(float alpha) {
    if (alpha == _alpha) return;
    _alpha = alpha;
    Changed();
}

void Group::Draw(Painter& painter) {
    // Stored, not divided out again later, since an alpha of 0 could not be undone that way.
    // Groups multiply: 0.5 within 0.5 shows 0.25.
    _alphaAbove = painter.alpha;
    painter.alpha *= _alpha;
}

void Group::AfterChildren(Painter& painter) { painter.alpha = _alphaAbove; }

Fading& FadingOf(Node& node) {
    // A group fades what is below it, too.
    if (Group* group = node.Get<Group>()) return *group;
    Fading* found = node.Get<Fading>();
    return found ? *found : node.Add<Group>();
}

void Clip::Draw(Painter& painter) { painter.list.PushClip(GetNode().World(), GetNode().LocalRect()); }

void Clip::AfterChildren(Painter& painter) { painter.list.PopClip(); }

bool Clip::Admits(Vector2 worldPoint) const {
    return GetNode().LocalRect().Contains(GetNode().ToLocal(worldPoint));
}

}  // namespace engine
