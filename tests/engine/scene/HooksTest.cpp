/*
 * Runs small scenes while their components change the tree, or throw, from inside their own hooks,
 * and checks what each component was told. A Meddler writes one letter a hook into its own string
 * in the current Lives, then hands itself to the shared deed, which decides whether to act. The
 * first test tries 17 deeds in 6 hooks by 3 siblings, 306 games, and matches the strings against
 * one pattern; the second compares the log after errors. `lives` must point at a record before a
 * Meddler is made, and that record must outlast the game.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>
#include <regex>

#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

using namespace engine;

namespace {

class Meddler;

// What has happened to each component, a letter a hook, and what one of them does in one of its hooks.
struct Lives {
    // A deque, because each Meddler holds a reference to its string in here, and emplace_back on a
    // deque leaves references to older elements valid. In a vector, a component made later could
    // move the strings of the others.
    std::deque<std::string> all;
    // Must be set before the first hook runs, since calling an empty function throws.
    std::function<void(Meddler&, char hook)> deed;
};
Lives* lives = nullptr;

class Meddler : public Component {
  public:
    Meddler() = default;
    // An implicit copy would bind `_life` to the string of the original, and two components would
    // write into one life. Left out of the list here, the member runs its initializer and opens a
    // new string.
    Meddler(const Meddler& other) : Component(other) {}  // a life of its own

  private:
    void Created() override { Tell('c'); }
    void Enabled() override { Tell('e'); }
    void Start() override { Tell('s'); }
    void Update() override { Tell('u'); }
    void Disabled() override { Tell('d'); }
    void Destroyed() override { Tell('x'); }
    // The letter goes in before the deed runs, so hooks set off by the deed write after it, and a
    // deed that throws still leaves its letter.
    void Tell(char hook) {
        _life += hook;
        lives->deed(*this, hook);
    }
    std::string& _life = lives->all.emplace_back();
};
REGISTER_COMPONENT(Meddler);

// Three siblings with two components each, and a child: whatever one of them does to the tree, in whatever
// hook, each component is told of its life in order and to the end.
TEST(Hooks, MayChangeTheTreeAsTheyLike) {
    using Deed = std::function<void(Node & self)>;
    // Clamps the index to the children there are: with a single one, index 2 becomes 0. The parent
    // needs at least one child, as size() - 1 wraps round on an empty list.
    auto sibling = [](Node& self, size_t index) -> Node& {
        auto siblings = self.Parent()->Children();
        return *siblings[std::min(index, siblings.size() - 1)];
    };
    const std::pair<const char*, Deed> deeds[] = {
        {"destroys itself", [](Node& self) { self.Destroy(); }},
        {"destroys the first", [&](Node& self) { sibling(self, 0).Destroy(); }},
        {"destroys the last", [&](Node& self) { sibling(self, 2).Destroy(); }},
        {"destroys the parent", [](Node& self) { self.Parent()->Destroy(); }},
        {"destroys all siblings", [](Node& self) { self.Parent()->DestroyChildren(); }},
        {"takes a component off", [](Node& self) { self.Components()[0]->Destroy(); }},
        {"hides itself", [](Node& self) { self.SetActive(false); }},
        {"hides the parent", [](Node& self) { self.Parent()->SetActive(false); }},
        {"shows the parent", [](Node& self) { self.Parent()->SetActive(true); }},
        {"moves the first away",
         [&](Node& self) { sibling(self, 0).SetParent(Game::Current().LastingRoot()); }},
        {"comes to the front", [](Node& self) { self.BringToFront(); }},
        {"moves the last below itself",
         [&](Node& self) {
             // When the actor is itself the last, nothing moves, since a node cannot go below
             // itself.
             if (&sibling(self, 2) != &self) sibling(self, 2).SetParent(self);
         }},
        {"moves the parent", [](Node& self) { self.Parent()->SetParent(Game::Current().LastingRoot()); }},
        {"copies the parent",
         [](Node& self) {
             // While the tree is still detached the parent has no parent of its own, and the copy
             // is skipped.
             if (self.Parent()->Parent()) self.Parent()->Copy();
         }},
        {"wants all to be ready", [](Node& self) { Game::Current().MakeReady(); }},
        {"gets company", [](Node& self) { self.Parent()->AddChild().Add<Meddler>(); }},
        {"gets a component", [](Node& self) { self.Add<Meddler>(); }},
    };
    // A component left in peace goes through cesudeudx here: a first frame, hidden, shown again
    // without a second start, destroyed. One never enabled may be just cx.
    const std::regex whole("c(e[su]*d)*x");
    for (auto& [name, deed] : deeds) {
        for (char when : std::string("cesudx")) {
            for (std::string who : {"a", "b", "c"}) {
                Lives told;
                lives = &told;
                bool done = false;
                told.deed = [&](Meddler& one, char hook) {
                    Node& self = one.GetNode();
                    // The exchange stands last, so that calls with another hook, name or no parent
                    // do not use up the one chance. It sets `done` before the deed runs, which
                    // keeps hooks set off by the deed from starting it again.
                    if (hook == when && self.Name() == who && self.Parent() && !std::exchange(done, true))
                        deed(self);
                };
                {
                    // The inner block ends the game before the strings are read, so that whatever
                    // is still alive gets its last letters first.
                    Game game;
                    auto made = std::make_unique<Node>("parent");
                    for (auto name : {"a", "b", "c"}) {
                        Node& node = made->AddChild(name);
                        node.Add<Meddler>();
                        node.Add<Meddler>();
                        node.AddChild().Add<Meddler>();
                    }
                    // A Ref rather than a reference, because the deed may destroy the parent at
                    // any point; the checks below then skip it.
                    Ref<Node> parent = game.SceneRoot().AddChild(std::move(made));
                    game.Frame(0.1);
                    // Hiding and showing again brings every hook about while the tree still
                    // stands, and enables the components a second time.
                    for (bool active : {false, true}) {
                        if (parent) parent->SetActive(active);
                        game.Frame(0.1);
                    }
                    if (parent) parent->Destroy();
                    game.Frame(0.1);
                }
                for (std::string& life : told.all) {
                    // What joins a node in its end never comes to life.
                    EXPECT_TRUE(life.empty() || std::regex_match(life, whole)) << life;
                    // The pattern would let a second s pass, so starts are counted apart.
                    EXPECT_LE(std::ranges::count(life, 's'), 1);
                }
                // Without this, a combination whose hook never came would pass without having
                // tried its deed.
                EXPECT_TRUE(done);
                if (testing::Test::HasFailure()) FAIL() << who << " " << name << " in hook " << when;
            }
        }
    }
}

// Four errors could spread here, yet three are thrown: by an observer, a signal handler and a
// Start. What follows each of them must still run, and each must be logged once.
TEST(Hooks, AnErrorEndsOnlyItsOwnCall) {
    std::vector<std::string> logged;
    LogListener listener([&](LogLevel, auto, std::string_view text) { logged.emplace_back(text); });
    Lives told{.all = {}, .deed = [](Meddler& one, char hook) {
                   if (hook == 's' && one.GetNode().Name() == "bad") throw std::runtime_error("oh");
               }};
    lives = &told;
    // Declared after `told`, so it is destroyed first and the hooks called at its end still find
    // their record.
    Game game;
    Node& bad = game.SceneRoot().AddChild("bad");
    bad.Add<Meddler>();
    game.SceneRoot().AddChild().Add<Meddler>();
    int heard = 0;
    Signal<> signal;
    signal.Subscribe(bad, [] { throw std::runtime_error("dear"); });
    signal.Subscribe(bad, [&] { ++heard; });
    game.At(Game::Phase::Input, [&] { signal(); });
    Observable<int> value = 1;
    // Subscribing calls the handler at once with the present value, 1, which throws "me". The
    // subscription survives that, and Set(10) adds 10 to `heard`.
    value.Subscribe(bad, [&](int now) {
        if (now == 1) throw std::runtime_error("me");
        heard += now;
    });
    value.Set(10);
    game.Frame(0.1);
    EXPECT_THAT(told.all, testing::ElementsAre("cesu", "cesu"));
    // 10 from the observer and 1 from the second signal handler, which runs although the one
    // before it threw.
    EXPECT_EQ(heard, 11);
    // In the order of events: the observer fails before the frame, the signal in its Input phase,
    // the Start after that. The letters cesu above show that the failed Start is still followed by
    // an Update.
    EXPECT_THAT(logged, testing::ElementsAre("a handler failed: me", "a handler failed: dear",
                                             "Meddler on \"bad\" failed: oh"));
}

}  // namespace
