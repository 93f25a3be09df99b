/*
 * Moves the nodes of a layout by writing track values into them frame by frame. Play puts back
 * what the last motion changed, notes the present value of whatever the new one will touch, shows
 * time 0 and starts the routine Run, which calls Show once a frame. _changes keeps the noted
 * values until the next Play or Stop, so an ended motion stays visible. Run clears _run before it
 * starts a following motion or raises onEnd.
 */
#include "engine/animation/Animator.h"

#include <algorithm>

#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Group.h"

namespace engine {

REGISTER_COMPONENT(Animator);

namespace {

using Property = Motion::Property;

// Flags become 1 or 0 in number.x, the form in which Motions.cpp stores their keys, so SetValue
// can write back noted values and track values alike.
Motion::Value ValueOf(Node& node, Property property) {
    switch (property) {
        case Property::At: return {node.AnchoredPosition()};
        case Property::Rotation: return {{node.Rotation().z}};
        case Property::Scale: return {node.Scale().Flat()};
        case Property::Alpha: return {{FadingOf(node).Alpha()}};
        case Property::Active: return {{node.IsActive() ? 1.0f : 0.0f}};
        case Property::Interactable: {
            auto* selectable = node.Get<Selectable>();
            return {{selectable && selectable->IsInteractable() ? 1.0f : 0.0f}};
        }
        case Property::Sprite: break;
    }
    auto* image = node.Get<Image>();
    return {{}, image ? image->GetSprite() : nullptr};
}

void SetValue(Node& node, Property property, const Motion::Value& value) {
    const Vector2& number = value.number;
    switch (property) {
        case Property::At: return node.SetAnchoredPosition(number);
        case Property::Rotation: return node.SetRotation(number.x);
        case Property::Scale: return node.SetScale({number, node.Scale().z});
        case Property::Alpha: return FadingOf(node).SetAlpha(number.x);
        case Property::Active: return node.SetActive(number.x != 0);
        case Property::Interactable:
            if (auto* selectable = node.Get<Selectable>()) selectable->SetInteractable(number.x != 0);
            return;
        case Property::Sprite:
            if (auto* image = node.Get<Image>()) image->SetSprite(value.sprite);
    }
}

}  // namespace

void Animator::Describe(Description& d) {
    d.Field("motions", &Animator::_motions).Field("textures", &Animator::_textures);
    d.Event("end", &Animator::onEnd).Event("text", &Animator::onText);
}

bool Animator::Play(std::string_view name, int times) {
    // An unknown name gives the index one past the last motion, which the other Play refuses
    // before it stops anything.
    return Play(std::ranges::find(*_motions.all, name, &Motion::name) - _motions.all->begin(), times);
}

bool Animator::Play(size_t index, int times) {
    if (index >= _motions.all->size()) return false;
    Stop();
    const Motion& motion = (*_motions.all)[index];
    for (const Motion::Track& track : motion.tracks) {
        Ref<Node> node = _motions.parts[track.part];
        // Noted after Stop has restored the old state and before Show writes anything; in another
        // order a moved value would be taken for the original one.
        if (node) _changes.push_back({node, track.property, ValueOf(*node, track.property)});
    }
    // Run waits a frame before its own first Show, so the beginning has to be put up here.
    Show(motion, 0);
    // With 0 the countdown in Run goes to -1 at the end of the first round and so misses the 0
    // that would end it.
    _run = StartRoutine(Run(motion, motion.loops ? 0 : times));
    return true;
}

void Animator::SetNumber(std::string_view name, int value) {
    auto waits = [&](const Motion& motion) { return motion.number == name && motion.numberIs == value; };
    (void)Play(std::ranges::find_if(*_motions.all, waits) - _motions.all->begin());
}

void Animator::Stop() {
    _run.Stop();
    for (Change& change : std::exchange(_changes, {}))
        if (change.node) SetValue(*change.node, change.property, change.before);
}

void Animator::SetTexture(size_t number, SpriteRef texture) {
    if (number < _textures.size() && _textures[number]) _textures[number]->SetSprite(std::move(texture));
}

SpriteRef Animator::GetTexture(size_t number) const {
    return number < _textures.size() && _textures[number] ? _textures[number]->GetSprite() : nullptr;
}

Routine<> Animator::Run(const Motion& motion, int times) {
    float time = 0;
    for (size_t said = 0;;) {
        // Whoever hears a text may stop this motion or play another one, so nothing may come after the texts.
        co_await NextFrame();
        if (time >= motion.length) {
            if (--times == 0) break;
            // The surplus goes into the next round: with a length of 2, a time of 2.03 goes on
            // from 0.03, so rounds don't drift.
            time -= motion.length;
            said = 0;
        }
        time += GetGame().Time().Delta();
        Show(motion, std::min(time, motion.length));
        // A listener that plays another motion puts a new, running handle into _run. The copy
        // still tells whether this routine goes on.
        for (RoutineHandle self = _run;
             self.IsRunning() && said < motion.texts.size() && motion.texts[said].time <= time;)
            onText(motion.texts[said++].text);
    }
    // Play calls Stop, which would otherwise stop this very routine. It also makes IsPlaying false
    // by the time onEnd is heard.
    _run = RoutineHandle();
    if (motion.next.empty() || !Play(motion.next)) onEnd();
}

void Animator::Show(const Motion& motion, float time) {
    for (const Motion::Track& track : motion.tracks)
        if (Node* node = _motions.parts[track.part].Get())
            SetValue(*node, track.property, track.At(time, motion.steady));
}

}  // namespace engine
