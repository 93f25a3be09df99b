/*
 * Finds out whether a player can get out of a scene by tapping about. ComesToRest runs the game
 * until it waits for her; WhereSheIsStuck then lets Guesses pick a place, taps it and repeats. A
 * marker node in the scene tells when the scene has been replaced, which ends the search with an
 * empty string. If the game does not come to rest, or 150 taps are used up, the string tells where
 * she is, what she tapped and what she sees.
 */
#include "tests/journeys/WayOn.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <map>
#include <vector>

#include "core/net/WWWClient.h"
#include "engine/input/Button.h"
#include "engine/layout/Scenes.h"
#include "ui/shell/LoadingDisplayControl.h"

using namespace engine;

namespace wayon {
namespace {

// The longest frames that the clock allows: waiting costs least so.
void Step(Journey& journey, int frames = 1) { journey.Frame(frames, Clock::longestFrame); }

std::string PathOf(const Node& node) {
    return node.Parent() ? PathOf(*node.Parent()) + "/" + node.Name() : node.Name();
}

// As the dispatcher would choose it.
Touched* TouchedAt(Journey& journey, Vector2 place) {
    auto hits = journey.stage.Under(place);
    for (Node* node = hits.empty() ? nullptr : &hits[0].graphic->GetNode(); node; node = node->Parent()) {
        if (!journey.input.IsReached(*node)) break;
        for (auto& component : node->Components()) {
            auto* touched = dynamic_cast<Touched*>(component.get());
            if (touched && component->IsActive()) return touched;
        }
    }
    return nullptr;
}

std::vector<Component*> AllTouched(Journey& journey) {
    std::vector<Component*> all;
    for (Node* root : journey.game.Roots()) {
        for (Component* component : root->GetAllBelow<Component>()) {
            auto* button = dynamic_cast<Selectable*>(component);
            if (button ? button->Works() : dynamic_cast<Touched*>(component) != nullptr)
                all.push_back(component);
        }
    }
    return all;
}

// Its place has to be on the screen, and a tap there has to end at this very component and not at
// one that covers it.
bool Reaches(Journey& journey, Component& component) {
    Vector2 place = journey.WhereIs(component.GetNode()), screen = journey.stage.ScreenSize();
    return Rect{0, 0, screen.x, screen.y}.Contains(place) &&
           TouchedAt(journey, place) == dynamic_cast<Touched*>(&component);
}

// What she has tried least, and of those what most looks like a way out.
class Guesses {
  public:
    Vector2 Next(Journey& journey) {
        std::vector<Component*> all = AllTouched(journey);
        std::vector<std::pair<std::pair<int, size_t>, Component*>> ranked;
        for (Component* one : all) ranked.push_back({{_tried[KeyOf(*one)], Promise(*one)}, one});
        // Tries weigh more than looks: {0, 5} comes before {1, 0}. Equals stay in the order in
        // which they were found.
        std::ranges::stable_sort(ranked, {}, [](auto& one) { return one.first; });
        for (auto& [rank, one] : ranked) {
            if (!Reaches(journey, *one)) continue;
            ++_tried[KeyOf(*one)];
            taps.push_back(one->GetNode().Name());
            return journey.WhereIs(one->GetNode());
        }
        // Goes on the list too, so that WhereSheIsStuck comes to its limit even where nothing can
        // be tapped.
        taps.push_back("(anywhere)");
        return journey.stage.ScreenSize() * 0.5f;
    }

    std::vector<std::string> taps;

  private:
    // Made of names and not of the node's address, so that the count still holds when the node is
    // built anew. The index is the node's own, so buttons in rows of the same name can share one
    // count.
    static std::string KeyOf(Component& one) {
        return fmt::format("{} {}", PathOf(one.GetNode()), one.GetNode().SiblingIndex());
    }
    // The place of the first sign that the path contains, so less is better: a path with
    // _backButton gives 0, one whose only sign is Footer gives 2, and one without a sign gives 5.
    static size_t Promise(Component& one) {
        constexpr std::string_view signs[] = {"_backButton", "close", "Footer", "skip", "Skip"};
        std::string path = PathOf(one.GetNode());
        auto found = std::ranges::find_if(signs, [&](auto sign) { return path.find(sign) != path.npos; });
        return found - std::begin(signs);
    }

    std::map<std::string, int> _tried;
};

}  // namespace

bool ComesToRest(Journey& journey) {
    Game& game = journey.game;
    auto* curtain = game.LastingRoot().GetBelow<rosarium::LoadingDisplayControl>();
    auto isAsking = [&] {
        return std::ranges::any_of(game.SceneRoot().Children(), [](auto& node) {
            return node->template Get<rosarium::WWWClient>() != nullptr;
        });
    };
    for (double end = game.Time().Now() + 2 * rosarium::WWWClient::TimeoutSec; game.Time().Now() < end;) {
        if (journey.input.Only()) return true;
        bool isStill = curtain->IsOpen() && journey.input.IsOn() && !game.Keep<Scenes>().IsChanging();
        // A reply that is held back disturbs the rest just while a WWWClient hangs in the scene;
        // without one, the line may go on holding.
        if (isStill && !(journey.Line().IsHolding() && isAsking())) return true;
        Step(journey);
    }
    return false;
}

std::string WhereSheIsStuck(Journey& journey) {
    constexpr size_t patience = 150;
    Ref<Node> witness = journey.game.SceneRoot().AddChild("Witness");
    Guesses guesses;
    while (ComesToRest(journey) && guesses.taps.size() < patience) {
        if (!witness && !journey.input.Only()) return {};
        Vector2 place = guesses.Next(journey);
        journey.LookAt(place);
        journey.input.Move(place);
        // Down and up come within one frame, as in a quick tap. The five frames after them let the
        // game react before ComesToRest looks at it.
        for (bool down : {true, false}) journey.input.SetDown(down);
        Step(journey, 5);
    }
    return fmt::format("in {}, with input {}, after these taps: {}\nshe sees: {}", journey.Scene(),
                       journey.input.IsOn() ? "on" : "off", fmt::join(guesses.taps, " "),
                       fmt::join(journey.VisibleTexts(), " | "));
}

}  // namespace wayon
