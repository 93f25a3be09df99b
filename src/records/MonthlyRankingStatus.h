#pragma once

#include "foundations/Record.h"

namespace rosarium {

// "monthlyranking/status": where the player stands this month, and stood in the last.
struct MonthlyRankingStatus {
    static constexpr int64_t OUTSIDE = -1;  // as a rank

    struct ThisMonthlyList {
        int64_t this_month = 0;  // below 1: she takes no part
        int64_t rank = OUTSIDE;
        int64_t monthly_point = 0;
        int64_t parameter_updated_date = 0;

        void Read(Fields& fields) {
            fields.Optional(NAMED(this_month, rank, monthly_point, parameter_updated_date));
        }
    };

    struct LastMonthlyList {
        int64_t last_month = 0;
        int64_t rank = OUTSIDE;

        void Read(Fields& fields) { fields.Optional(NAMED(last_month, rank)); }
    };

    ThisMonthlyList this_monthly_list;
    LastMonthlyList last_monthly_list;
    int32_t ranking_tally_flg = 0;  // 0: it is being tallied

    void Read(Fields& fields) {
        fields.Optional(NAMED(this_monthly_list, last_monthly_list, ranking_tally_flg));
    }
};

// How often the ranking is made anew, in the course of a month.
enum class UpdateAttentionMessage { AM5Update, Every10Minutes, BeforeTheEnd, Aggregation };

UpdateAttentionMessage GetDateCategory(int64_t timestamp, const MonthlyRankingStatus& status);

}  // namespace rosarium
