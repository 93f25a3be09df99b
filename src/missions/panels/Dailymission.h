#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "missions/panels/Panelmission.h"
#include "records/UserStatus.h"

// The tasks that begin anew every day.
namespace rosarium::missions {

struct DailyPanel {
    // The other kinds make no difference to the client.
    static constexpr auto ScenarioEventLogin = "scenario_event_login";
    static constexpr auto CollectEventLogin = "collect_event_login";

    std::string Code;
    std::string Name;
    std::string Description;
    std::string DailyMissionType;
    int64_t NeedCount = 0;
    int32_t OrderNo = 0;  // its place from 1, and the name of its picture
    Flag CompMissionFlg;  // its task is to clear all others
    PresentInfo Present;
    SceneData Scene;

    bool ButtonEnable() const { return !Scene.ButtonName.empty(); }
    // Visits to an event lead to the one that her status names.
    ActionRunner::Parameter Action(const UserStatus& status) const;
    void Read(Fields& fields);
};

struct Dailymission {
    static constexpr auto action = "dailymission/mst";

    std::string Code;  // also the folder of its pictures
    std::string BaseNo;
    std::string FaceType;
    std::string BgImage;
    std::string NoticeText;
    int64_t Start = 0;
    int64_t End = 0;
    std::vector<DailyPanel> Panels;

    bool IsRunning(int64_t now) const { return InPeriod(now, Start, End, PeriodEnd::InsideOrNone); }
    void Read(Fields& fields);
};

// "dailymission/get"
struct DailymissionStatus {
    struct DailyStatus : TaskStatus {
        int64_t Count = 0;

        void Read(Fields& fields) {
            fields.Optional("dailymission_cd, count, clear_flg, receive_flg", Code, Count, Cleard,
                            ReceivedPresent);
        }
    };

    int64_t DailymissionYMD = 0;  // the server's day
    std::vector<DailyStatus> Statuses;

    void Read(Fields& fields) {
        fields.Optional("dailymission_ymd, user_dailymission", DailymissionYMD, Statuses);
    }
};

}  // namespace rosarium::missions
