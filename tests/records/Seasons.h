/*
 * Fills the character master for tests of seasons; Play is a member, so it exists before the
 * constructor body sets the table.
 */
#pragma once

#include <gtest/gtest.h>

#include "records/CharaMst.h"
#include "tests/Play.h"

// A character whose second season comes out later.
class Seasons : public testing::Test {
  protected:
    // Has to equal the story_start of 21 below, which the raw string can't take from here.
    static constexpr int64_t secondSeason = 5'000'000'000;  // beyond 32 bits

    Seasons() {
        // The second season stands before its original, and 1002 names an original that has no
        // row.
        rosarium::Masters::Set<rosarium::CharaMst>(rosarium::Json::Parse(R"([
            {"chara_cd": "21", "original_chara_cd": "1", "season": 2, "story_start": 5000000000},
            {"chara_cd": "1", "original_chara_cd": "1", "season": 1, "select": {"voice_list": [{"voice_cd": "v"}]}},
            {"chara_cd": "1002", "original_chara_cd": "1001", "season": 2}])"));
    }
    static const rosarium::CharaMst& Row(const char* code) {
        return rosarium::Masters::Row<rosarium::CharaMst>(code);
    }

    Play play;
};
