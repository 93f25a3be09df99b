/*
 * Sends the use of an item to the server and, when that succeeds, writes the totals from the reply
 * into the caller's status. The event status can be asked for in the same request.
 */
#include "purchase/UseItem.h"

#include "purchase/Balances.h"
#include "ui/InputPause.h"

namespace rosarium {
namespace {

constexpr const char* useAction = "item/use";

void UpdateUserStatusByItemUse(const Json& reply, const std::string& eventCd, UserStatus& status) {
    // The reply names some totals otherwise than the status: clothes_max goes to room_avatar_max,
    // remaining_ticket_count to remain_tickets.
    TakeBalances(reply, status,
                 {{"stamina_point", &UserStatus::stamina_point},
                  {"love_p_a", &UserStatus::love_p_a},
                  {"love_p_b", &UserStatus::love_p_b},
                  {"clothes_max", &UserStatus::room_avatar_max},
                  {"minigame_point", &UserStatus::minigame_point},
                  {"gacha_point", &UserStatus::gacha_point},
                  {"remaining_ticket_count", &UserStatus::remain_tickets}});
    // A reply without this parameter counts as 0.
    status.UpdateScenarioEventParameter(eventCd, reply["scenario_event_parameter"].As<double>().GetOrElse(0));
}

}  // namespace

Routine<Replies> UseItem(ItemUse use, UserStatus& status) {
    JsonValue::Object asked{{"item_cd", use.item_cd}, {"item_count", use.count}};
    if (!use.event_cd.empty()) asked.emplace_back("event_cd", use.event_cd);
    User request(useAction, std::move(asked));
    if (use.asksEventStatus) request.And("user/eventstatus");

    // The pause lives in the routine's frame, so it spans the wait for the server and ends with
    // the routine.
    InputPause pause;
    Replies replies = co_await Call(request, OnStatus(use.onStatus));
    // A failed call returns before the totals are touched.
    if (!replies) co_return replies;
    UpdateUserStatusByItemUse(replies[useAction], use.event_cd, status);
    status.UpdateEventData(replies["user/eventstatus"]);
    co_return replies;
}

}  // namespace rosarium
