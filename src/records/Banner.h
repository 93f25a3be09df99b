#pragma once

#include "assets/packages/Picture.h"
#include "foundations/Record.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium {

// A row of one of the lists of "banner/list".
struct Banner {
    static constexpr auto HomeList = "mypage_upper";
    static constexpr auto EventList = "event_top";
    static constexpr auto SaleList = "combinedsale";

    std::string Code;
    std::string Description;
    int64_t OrderNo = 0;
    int64_t Start = 0;
    int64_t End = 0;  // 0: none
    int64_t ImportantFlg = 0;
    int64_t RevivalFlg = 0;
    std::string FilterType;  // "event", "gacha" or empty
    ActionRunner::Parameter Scene;
    int64_t Limit = 0;    // the day that it names as its last …
    std::string DispTxt;  // … unless it has words for that

    // These take the data of "banner/list". All of one list, as the server has them …
    static std::vector<Banner> All(const Json& apiresult, std::string_view list);
    // … and those that are shown at that time, in their order.
    static std::vector<Banner> Make(const Json& apiresult, std::string_view list, int64_t now);
    // The first one of the events' list that leads to that sale, whatever its period.
    static Option<Banner> OfSale(const Json& apiresult, const std::string& saleCd);

    // It says that it is running, and not until when.
    bool InDefilePeriod() const { return Limit == 0 && DispTxt.empty(); }
    std::string ToLimitFormat() const;
    PictureFile File() const;

    void Read(Fields& fields);
};

// Where banners of other games are asked for; none while "banner/list" has that switched off.
Option<std::string> RoundURL(const Json& apiresult);

}  // namespace rosarium
