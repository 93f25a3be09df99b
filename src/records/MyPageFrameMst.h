/*
 * Describes the home screen's frames as the master lists them and as the player owns them; the two
 * are matched by mypageframe_cd.
 */
#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"

namespace rosarium {

// A look for the home screen.
struct MyPageFrameMst {
    static constexpr auto action = "mypageframe/mst";

    std::string mypageframe_cd;
    std::string item_cd;  // names its thumbnail
    std::string name;
    std::string get_situation;
    std::string chara_cd;
    int64_t start = 0;
    int64_t end = 0;

    // Rows are identified by this code and not by item_cd, which serves PictureOf::Item; passing
    // one for the other would miss the row or the picture.
    const std::string& Code() const { return mypageframe_cd; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(mypageframe_cd, item_cd, name, get_situation, chara_cd, start, end));
    }
};

// "mypageframe_list" of "mypageframe/list"
struct OwnedMyPageFrame {
    std::string mypageframe_cd;
    int64_t get_time = 0;
    bool read_flg = false;

    void Read(Fields& fields) { fields.Optional(NAMED(mypageframe_cd, get_time, read_flg)); }
};

}  // namespace rosarium
