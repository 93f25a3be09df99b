/*
 * Checks which component Instance gives when two nodes add the same singleton. The first one holds
 * the place and the second does not stay on its node, though the node lives on. Once the first
 * node is destroyed, the place is free for a component added later.
 */
#include <gtest/gtest.h>

#include "engine/scene/Description.h"
#include "foundations/Singleton.h"

namespace rosarium {

class SingletonOfATest : public SingletonComponent<SingletonOfATest> {};
REGISTER_COMPONENT(SingletonOfATest);

namespace {

TEST(SingletonComponent, LeavesTheFirstAndFindsTheNextWhenThatHasGone) {
    Game game;
    EXPECT_EQ(SingletonOfATest::Instance(), nullptr);

    Node& first = game.SceneRoot().AddChild();
    Node& second = game.SceneRoot().AddChild();
    auto& component = first.Add<SingletonOfATest>();
    // The reference returned here is not kept, because the node has no such component afterwards.
    second.Add<SingletonOfATest>();
    EXPECT_EQ(SingletonOfATest::Instance(), &component);
    EXPECT_EQ(second.Get<SingletonOfATest>(), nullptr);
    EXPECT_TRUE(second.IsAlive());

    first.Destroy();
    EXPECT_EQ(SingletonOfATest::Instance(), nullptr);
    auto& next = second.Add<SingletonOfATest>();
    EXPECT_EQ(SingletonOfATest::Instance(), &next);
}

}  // namespace
}  // namespace rosarium
