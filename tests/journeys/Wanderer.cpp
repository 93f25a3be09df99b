/*
 * Gets a simulated player to a node or scene without being told the way. Go and GetTo hand their
 * goal to FindWay, which looks for it again and again and, once patience runs out, closes a
 * dialog, reads on or scrolls. What is in reach is decided by what a tap at its place would hit:
 * Called finds candidates by name or text, and TakesTaps tests them. The direction of scrolling is
 * kept from one call to the next.
 */
#include "tests/journeys/Wanderer.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include "engine/input/ScrollView.h"
#include "engine/input/Toggle.h"
#include "story/player/DefaultSelectItemController.h"
#include "story/player/StoryPlayer.h"
#include "ui/ForemostCanvasController.h"

using namespace engine;

namespace {

constexpr double patienceSeconds = 2;  // before she takes something to be in her way
constexpr double longestWaySeconds = 300;

std::string InOneLine(std::string text) {
    std::erase(text, '\n');
    return text;
}

void CollectCalled(Node& node, std::string_view nameOrText, std::vector<Node*>& found) {
    if (!node.IsActive()) return;
    auto* label = node.Get<Label>();
    if (node.Name() == nameOrText || (label && InOneLine(label->Text()) == nameOrText))
        found.push_back(&node);
    for (auto& child : node.Children()) CollectCalled(*child, nameOrText, found);
}

Component* TouchedAbove(Node* node) {
    for (; node; node = node->Parent()) {
        for (auto& component : node->Components())
            if (component->IsActive() && dynamic_cast<Touched*>(component.get())) return component.get();
    }
    return nullptr;
}

// As a row's plate lies behind what is written on the row.
bool LiesBehind(const Node& plate, const Node& node) {
    bool isPastPlate = false;
    for (auto& sibling : plate.Parent()->Children()) {
        if (node.IsBelow(*sibling)) return isPastPlate;
        isPastPlate |= sibling.get() == &plate;
    }
    return false;
}

}  // namespace

bool Wanderer::Go(std::span<const std::string_view> steps) {
    for (std::string_view step : steps) {
        Node* node = GetTo(step);
        if (!node) return false;
        Tap(*node);
        Wait(0.5);
    }
    return true;
}

Node* Wanderer::GetTo(std::string_view step) {
    auto staysInReach = [&] {
        if (!InReach(step)) return false;
        Wait(0.6);  // it may still be sliding in, or a notice may be about to cover it
        return InReach(step) != nullptr;
    };
    return FindWay(step, staysInReach) ? InReach(step) : nullptr;
}

bool Wanderer::GetToScene(const std::string& scene) {
    return FindWay(scene, [&] { return Scene() == scene; }) && Settle();
}

bool Wanderer::FindWay(std::string_view goal, const std::function<bool()>& isThere) {
    double start = game.Time().Now();
    for (double waited = 0; waited < longestWaySeconds; waited = game.Time().Now() - start) {
        if (isThere()) return true;
        // One kind of help per round: a dialog comes before the story, and the list moves if there
        // was neither to deal with.
        if (waited > patienceSeconds && !CloseDialog() && !ReadOn()) Scroll();
        Wait(0.2);
    }
    ADD_FAILURE() << fmt::format("{} is out of reach in {}: {}", goal, Scene(),
                                 fmt::join(VisibleTexts(), " | "));
    return false;
}

Node* Wanderer::InReach(std::string_view step) {
    for (Node* node : Called(step))
        if (TakesTaps(*node)) return node;
    return nullptr;
}

std::vector<Node*> Wanderer::Called(std::string_view step) {
    size_t slash = step.find('/');
    std::vector<Node*> found;
    for (Node* root : game.Roots()) CollectCalled(*root, step.substr(0, slash), found);
    if (slash == step.npos || found.empty()) return found;

    std::vector<Node*> near;
    // Climbs from the last text found, one parent at a time. For "物語チケット/_button" the first
    // ancestor that has a _button in it decides, so the button of a row further off is not taken.
    for (Node* around = found.back(); around && near.empty(); around = around->Parent())
        CollectCalled(*around, step.substr(slash + 1), near);
    return near;
}

bool Wanderer::TakesTaps(Node& node) {
    // The topmost hit decides. It counts if it leads to the same touchable component as the node,
    // if that component lies inside the node, as when the step names a whole row, or if it belongs
    // to a plate behind the node.
    auto hits = stage.Under(WhereIs(node));
    if (hits.empty() || !input.IsReached(hits[0].graphic->GetNode())) return false;
    Component* touched = TouchedAbove(&hits[0].graphic->GetNode());
    if (!touched) return false;
    if (auto* button = dynamic_cast<Selectable*>(touched); button && !button->Works()) return false;
    return touched == TouchedAbove(&node) || touched->GetNode().IsBelow(node) ||
           LiesBehind(touched->GetNode(), node);
}

bool Wanderer::TapAnyOf(std::initializer_list<std::string_view> steps) {
    for (std::string_view step : steps) {
        if (Node* node = InReach(step)) {
            Tap(*node);
            Wait(1);
            return true;
        }
    }
    return false;
}

// Through a story and the pages of news after it. At a choice she takes the first answer.
bool Wanderer::ReadOn() {
    if (!game.SceneRoot().GetBelow<rosarium::StoryPlayer>()) return TapAnyOf({"次へ"});
    auto* choice = game.SceneRoot().GetBelow<rosarium::DefaultSelectItemController>();
    // Tried before the answers: as soon as the confirming button takes taps, she presses it
    // instead of choosing again.
    if (TapAnyOf({"決める"})) return true;
    if (auto* answer = choice ? choice->GetNode().GetBelow<Toggle>() : nullptr)
        Tap(answer->GetNode());
    else
        Tap(Vector2{375, 700});
    return true;
}

bool Wanderer::CloseDialog() {
    if (!rosarium::ForemostCanvasController::Instance().IsActiveChildren()) return false;
    if (!TapAnyOf({"_nextButton", "_next", "次へ", "閉じる", "OK", "はじめる"})) {
        // None of these buttons is in reach, so she taps near the left edge. The result is still
        // true, which keeps FindWay from reading on or scrolling while the dialog is there.
        Tap(Vector2{4, 700});
        Wait(1);
    }
    return true;
}

// A little further in the first list that is longer than its window; back again from its end.
void Wanderer::Scroll() {
    for (ScrollView* view : game.SceneRoot().GetAllBelow<ScrollView>()) {
        Node* content = view->Content();
        if (!content || content->Size().y <= view->GetNode().Size().y) continue;
        float place = view->NormalisedPosition().y;
        // Turns round near the ends and otherwise keeps its direction: at 0.995 it is set to
        // scroll down, at 0.005 up, and at 0.4 it stays as it was.
        if (place <= 0.01f || place >= 0.99f) _scrollsDown = place > 0.5f;
        Drag(view->GetNode(), {0, _scrollsDown ? 150.f : -150.f}, 15);
        return;
    }
}
