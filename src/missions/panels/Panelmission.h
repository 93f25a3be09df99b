#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundations/Flag.h"
#include "foundations/Period.h"
#include "rewards/Reward.h"
#include "ui/actions/ActionRunner.h"

// The boards of panels, and how far the player has come on one.
namespace rosarium::missions {

// Where a task can be done, and the button that leads there.
struct SceneData : ActionRunner::Parameter {
    std::string ButtonName;  // empty: there is none

    void Read(Fields& fields) {
        Parameter::Read(fields);
        fields.Optional("button_name", ButtonName);
    }
};

struct Panel {
    std::string Code;  // also the name of its picture
    std::string Name;
    std::string Description;
    int32_t OrderNo = 0;
    PresentInfo Present;
    SceneData Scene;
    int64_t PanelStart = 0;
    int64_t PanelEnd = 0;

    bool ButtonEnable(int64_t now) const {
        return !Scene.ButtonName.empty() && InPeriod(now, PanelStart, PanelEnd, PeriodEnd::OutsideOrNone);
    }
    void Read(Fields& fields) {
        fields.Optional("panelmission_panel_cd, name, description, order_no", Code, Name, Description,
                        OrderNo);
        fields.Optional("present_info, scene, start, end", Present, Scene, PanelStart, PanelEnd);
    }
};

struct Panelmission {
    static constexpr auto action = "panelmission/mst";
    static constexpr auto TYPE_OF_NEWCOMMER = "nml";
    static constexpr auto TYPE_OF_EVENT = "evt";

    std::string Code;  // also the folder of its pictures
    std::string Type;
    std::string NoticeText;
    int64_t Start = 0;
    int64_t End = 0;
    PresentInfo CompPresent;
    std::vector<Panel> Panels;  // as they lie on the board, whatever their OrderNo

    bool IsForNewcomers() const { return Type == TYPE_OF_NEWCOMMER; }
    // One without an end never runs.
    bool IsRunningEvent(int64_t now) const {
        return Type == TYPE_OF_EVENT && InPeriod(now, Start, End, PeriodEnd::Inside);
    }
    void Read(Fields& fields) {
        fields.Optional("panelmission_cd, type, notice_text, start, end", Code, Type, NoticeText, Start, End);
        fields.Optional("comp_present_info, panels", CompPresent, Panels);
    }
};

// Of a panel, or of a daily task.
struct TaskStatus {
    std::string Code;
    Flag Cleard;
    Flag ReceivedPresent;
};

// "panelmission/get"
struct PanelmissionStatus {
    struct Status : TaskStatus {
        void Read(Fields& fields) {
            fields.Optional("panelmission_panel_cd, clear_flg, receive_flg", Code, Cleard, ReceivedPresent);
        }
    };

    int32_t allCompPresentStatus = 0;
    std::vector<Status> Statuses;

    bool IsFinished() const { return allCompPresentStatus >= 0; }
    void Read(Fields& fields) {
        fields.Optional("all_comp_present_status, panels", allCompPresentStatus, Statuses);
    }
};

}  // namespace rosarium::missions
