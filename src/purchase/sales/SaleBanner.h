#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium {

// A row of "banner/list", as the sales read it.
struct SaleBanner {
    std::string banner_cd;
    std::string description;
    int64_t order = 0;
    int64_t start = 0;
    int64_t end = 0;
    int64_t limit = 0;  // the day that it names as its last …
    std::string text;   // … unless it has words for that
    bool important_flg = false;
    ActionRunner::Parameter scene;

    // Those above the set sales that are shown at that time, in their order. Both take the data of
    // "banner/list".
    static std::vector<SaleBanner> Make(const Json& banners, int64_t now);
    // The first one of the events' list that leads to that sale, whatever its period.
    static Option<SaleBanner> OfSale(const Json& banners, const std::string& saleCd);

    // It says that it is running, and not until when.
    bool InDefilePeriod() const { return limit == 0 && text.empty(); }
    std::string ToLimitFormat() const;
    PictureFile File() const;

    void Read(Fields& fields) {
        fields.Optional(NAMED(banner_cd, description, order, start, end, limit, text, important_flg, scene));
    }
};

}  // namespace rosarium
