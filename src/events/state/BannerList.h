#pragma once

#include <string>
#include <vector>

#include "events/state/EventFamily.h"
#include "foundations/Flag.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium {

// The banners inside an event that are to be shown now, in the server's order.
struct BannerList {
    struct Banner {
        std::string event_banner_cd, title, banner_type;
        int32_t order = 0;
        int64_t start = 0, end = 0;
        bool important_flg = false, revival_flg = false;
        ActionRunner::Parameter scene;

        // The bonus that it advertises, and how long that can still be won.
        std::string bonus_cd;
        Flag get_flg, is_limit_flg, is_bonus_expired;
        int64_t limit_time = 0;

        // Empty when there is nothing to say.
        std::string LimitText(EventFamily family) const;
        void Read(Fields& fields);
    };

    BannerList(const Json& data, int64_t now);

    std::vector<Banner> banner_list;
};

}  // namespace rosarium
