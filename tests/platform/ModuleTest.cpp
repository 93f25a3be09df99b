/*
 * Looks up functions in shared libraries and checks that a failed lookup says why in its error
 * text.
 */
#include <gtest/gtest.h>

#include "platform/Module.h"

namespace engine {

TEST(Module, TellsWhatIsMissing) {
    EXPECT_NE(FindInModule<int()>("movie.so", "MakeMoviePlayer").call, nullptr);
    EXPECT_NE(FindInModule<int()>("movie.so", "MakeTea").error, "");
    EXPECT_NE(FindInModule<int()>("tea.so", "MakeTea").error, "");
}

}  // namespace engine
