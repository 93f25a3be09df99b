/*
 * Leads the player through writing a friend request or a message. The text lives in a shared
 * string held by both the dialog's content and the routine, so when a loop comes round again the
 * field opens with what was typed last. AskForMessage lets a text through once MessageProblem
 * finds nothing wrong with it, and then an errand sends it. ApplyTo tells its caller whether the
 * request went out, so that lists can be changed; WriteTo puts a confirmation in between and
 * returns nothing.
 */
#include "friends/Writing.h"

#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "foundations/Random.h"
#include "friends/Errand.h"
#include "players/TypedText.h"

namespace rosarium::friends {
namespace {

// Asks until the field holds a message that may be sent; false when she gives up.
Routine<bool> AskForMessage(PlayerDialog::Content input) {
    // The dialog writes into the string behind input.input, so the check reads the new text
    // although input itself is passed by value.
    while (co_await Agrees(input)) {
        std::string_view problem = MessageProblem(*input.input);
        if (problem.empty()) co_return true;
        co_await Tell({.title = "ERROR_TITLE", .sentence = Localize(problem)});
    }
    co_return false;
}

JsonValue::Object Letter(const Friend& player, const std::string& message) {
    return {{"friend_search_code", player.friend_search_code}, {"message", message}};
}

std::string DefaultMessage(const FriendVariant& variant) {
    if (!UserConfig::FixedPhraseMessageDispFlg.Get()) return "";
    std::string stem =
        variant.Event() ? "SCENARIO_EVENT_FRIEND_LIST_MESSAGE_DEFAULT_" : "FRIEND_MESSAGE_DEFAULT_";
    // Both ends of the range can be drawn, so each stem needs texts ending in 1, 2 and 3.
    return Localize(stem + std::to_string(std::uniform_int_distribution(1, 3)(Random())));
}

}  // namespace

Routine<bool> ApplyTo(FriendVariant variant, Friend player, Page from) {
    auto message = std::make_shared<std::string>(Localize("FRIEND_MESSAGE_DEFAULT"));
    PlayerDialog::Content input{.title = "APPLICATE_CONFIRM_TITLE",
                                .who = variant.WithFigures(player),
                                .sentence = Localize("TO_RECOMMAND_ANNOUNCE", player.nickname),
                                .input = message,
                                .yes = "APPLY_BUTTON"};
    Errand errand{.deed = Deed::Request,
                  .action = "friend/request",
                  .report = {.title = "APPLICATE_FINISH_TITLE",
                             .who = input.who,
                             .sentence = Localize(variant.Key("FRIEND_RECOMMAND_FINISH"), player.nickname)}};
    while (co_await AskForMessage(input)) {
        // Built anew in each round, since the text may have been changed after a refusal.
        errand.parameters = Letter(player, *message);
        // The main game expects a list of letters even for a single player; the event takes the
        // letter's fields directly.
        if (!variant.Event()) errand.parameters = {{"friend_list", JsonValue::Array{errand.parameters}}};
        StatusRule::Effect end = co_await DoErrand(variant, errand);
        if (end == StatusRule::Effect::Done) co_return true;
        // Reached for every end but Done. After Failed, a profile leaves the loop and returns
        // false, while a list page opens the field again.
        if (from == Page::Profile && end != StatusRule::Effect::Reworded) break;
    }
    co_return false;
}

Routine<> WriteTo(FriendVariant variant, Friend player) {
    auto message = std::make_shared<std::string>(DefaultMessage(variant));
    PlayerDialog::Content input{.title = "FRIEND_LIST_MESSAGE_MODAL_TITLE",
                                .who = variant.WithLine(player),
                                .input = message,
                                .note = Localize("NAME_ENTRY_NOTICE_3"),
                                .yes = "FRIEND_MESSAGE_CONFIRM"};
    while (co_await AskForMessage(input)) {
        int answer = co_await Ask<PlayerDialog>({.title = "FRIEND_LIST_MESSAGE_MODAL_CONFIRM_TITLE",
                                                 .who = input.who,
                                                 .sentence = Localize("FRIEND_LIST_SEND_MESSAGE_ANNOUNCE2"),
                                                 .quote = *message,
                                                 .yes = "FRIEND_MESSAGE_SEND",
                                                 .no = "PROFILE_REWRITE"});
        // Closing the confirmation drops the message, while No goes back to the field with the
        // text still in it.
        if (answer == dismissed) co_return;
        if (answer == PlayerDialog::No) continue;

        Errand errand{.deed = Deed::Write,
                      .action = "friendmessage/send",
                      .parameters = Letter(player, *message),
                      .report = {.title = "FRIEND_MESSAGE_SENT_TITLE",
                                 .who = input.who,
                                 .sentence = Localize("FRIEND_LIST_SEND_MESSAGE_ANNOUNCE3"),
                                 .quote = *message},
                      .tellsGold = true};
        // When the errand returns false, the loop opens the field again with the same message.
        if (co_await RunErrand(variant, errand)) co_return;
    }
}

}  // namespace rosarium::friends
