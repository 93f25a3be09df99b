/*
 * Reads daily groups and their panels from the server's fields, and works out where the button of
 * a panel leads. A panel for an event login takes its target from the player's status, and a panel
 * of another type keeps the scene that it was sent with.
 */
#include "missions/panels/Dailymission.h"

#include <algorithm>

namespace rosarium::missions {
namespace {

ActionRunner::Parameter ToScenarioEvent(const std::vector<UserStatus::Scenario>& events) {
    auto event = std::ranges::find_if(events, &UserStatus::Scenario::limited_event_flg);
    // With no flagged event the first one stands in. An empty list leaves `event` at its end, so
    // it must not be read, and the code sent along is empty.
    if (event == events.end()) event = events.begin();
    return ActionRunner::Parameter("scenarioevent_mypage", {{"code", events.empty() ? "" : event->event_cd}});
}

ActionRunner::Parameter ToCollectEvent(const std::vector<UserStatus::Collect>& events) {
    // Page and code come from this one copy, and an empty list gives a default record.
    UserStatus::Collect event = events.empty() ? UserStatus::Collect() : events.front();
    return ActionRunner::Parameter(event.vote_event_flg ? "electevent_mypage" : "collectevent_mypage",
                                   {{"code", event.event_cd}});
}

}  // namespace

ActionRunner::Parameter DailyPanel::Action(const UserStatus& status) const {
    if (DailyMissionType == ScenarioEventLogin) return ToScenarioEvent(status.scenarioStatus);
    if (DailyMissionType == CollectEventLogin) return ToCollectEvent(status.collectStatus);
    return Scene;
}

void DailyPanel::Read(Fields& fields) {
    fields.Optional("dailymission_cd, name, description", Code, Name, Description);
    fields.Optional("dailymission_type, need_count, order_no", DailyMissionType, NeedCount, OrderNo);
    fields.Optional("comp_mission_flg, present_info, scene", CompMissionFlg, Present, Scene);
}

void Dailymission::Read(Fields& fields) {
    fields.Optional("dailymission_group_cd, base_no, face_type", Code, BaseNo, FaceType);
    fields.Optional("background_image, notice_text", BgImage, NoticeText);
    fields.Optional("start, end, panels", Start, End, Panels);
}

}  // namespace rosarium::missions
