/*
 * Carries one change to the friend list from question to report. RunErrand asks and, on a yes,
 * hands over to DoErrand, which sends through SendDeed, runs the errand's change and tells the
 * outcome. A refusal travels as a StatusRule in Sent: its effect decides whether the list still
 * changes, and its texts replace the report.
 */
#include "friends/Errand.h"

#include "foundations/LanguageManager.h"

namespace rosarium::friends {
namespace {

void AddGold(PlayerDialog::Content& report, const Json& reply) {
    PlayerDialog::GoldChange gold{reply.GetAsLong("before_gold", 0), reply.GetAsLong("after_gold", 0)};
    if (gold.before == gold.after)
        report.note = Localize("FRIEND_NO_GOLD_GET");
    else
        report.gold = gold;
}

}  // namespace

Routine<Sent> SendDeed(FriendVariant variant, Deed deed, std::string action, JsonValue::Object parameters) {
    Option<StatusRule> refusal;
    StatusHandlers handlers = variant.Errors();
    // The deed's rules go over the variant's own handlers, so a status in both is settled by the
    // rule. Each handler copies its rule, since it runs after the loop.
    for (const StatusRule& rule : RulesOf(deed, variant.Event())) {
        for (const char* status : rule.statuses)
            handlers[status] = [&refusal, rule](auto&) { refusal = rule; };
    }
    Replies replies = co_await Send(variant.Request(action, std::move(parameters)), OnStatus(handlers));
    if (!replies && !refusal) co_await EndRoutine();
    co_return Sent{replies[variant.Action(action)], refusal};
}

Routine<StatusRule::Effect> DoErrand(FriendVariant variant, Errand errand) {
    using enum StatusRule::Effect;
    Sent sent = co_await SendDeed(variant, errand.deed, errand.action, errand.parameters);
    StatusRule::Effect effect = sent.refusal ? sent.refusal->effect : Done;
    // Moot changes the list as well, though she reads the refusal instead of the report.
    if ((effect == Done || effect == Moot) && errand.change) errand.change();
    if (effect != Done) {
        co_await Tell({.title = sent.refusal->title, .sentence = Localize(sent.refusal->text)});
        co_return effect;
    }
    // An event passes an empty Json, so both sums are 0 and the note appears.
    if (errand.tellsGold) AddGold(errand.report, variant.Event() ? Json() : sent.reply);
    co_await Tell(errand.report);
    co_return Done;
}

Routine<bool> RunErrand(FriendVariant variant, Errand errand) {
    do {
        if (errand.question && !co_await Agrees(*errand.question)) co_return false;
        if (co_await DoErrand(variant, errand) == StatusRule::Effect::Done) co_return true;
    } while (errand.asksAgain);
    co_return false;
}

}  // namespace rosarium::friends
