#pragma once

#include <string>
#include <vector>

#include "core/net/Call.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium {

// What the events look up in "banner/list": which picture leads where.
struct BannerLink {
    std::string banner_cd;
    int64_t order = 0, start = 0, end = 0;
    ActionRunner::Parameter scene;

    // The list is "mypage_upper" or "event_top".
    static std::vector<BannerLink> ListOf(const Replies& replies, std::string_view list) {
        return replies["banner/list"]["banner_list"].GetAsArray<BannerLink>(list);
    }
    void Read(Fields& fields) { fields.Optional(NAMED(banner_cd, order, start, end, scene)); }
};

}  // namespace rosarium
