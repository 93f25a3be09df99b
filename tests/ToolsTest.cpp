#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/Folders.h"

namespace {

// In a folder that anybody may write to, somebody could have laid a link for it to follow.
TEST(ToolsTest, TheCompilersQueueIsTheUsersOwn) {
    engine::TemporaryFolder home;
    std::string call = "env -u XDG_CACHE_HOME HOME=" + home.Path().string() + " tools/in-turn.sh true";
    EXPECT_EQ(std::system(call.c_str()), 0);
    EXPECT_TRUE(exists(home.Path() / ".cache/rosarium-compilers/queue"));
}

}  // namespace
