#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "foundations/Record.h"

// What screens are opened with by those who know only their names.
namespace rosarium {

// Where a screen with tabs, or with several subjects, opens. Without one it chooses itself.
struct ScreenPlace {
    int64_t tab = 0;
    std::string code;  // of a gacha, a sale, an event …

    void Read(Fields& fields) { fields.Optional(NAMED(tab, code)); }
};

// A story played by itself (SimpleStoryPlayerScene), and where it leads when it has ended.
struct SimpleStoryParam {
    std::string storyTicketCode;
    std::function<void()> doneCallback;
};

}  // namespace rosarium
