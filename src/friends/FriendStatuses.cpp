/*
 * Holds one table of what a refused status means for each deed, and hands out the part that
 * applies. RulesOf builds the table afresh on every call, then strikes out the rows of other deeds
 * and, outside the event, the rows marked inEvent. A row groups statuses that share an effect, a
 * title and a text; rows with the effect Done leave both texts empty. No state is kept between
 * calls, and the caller owns the result.
 */
#include "friends/FriendStatuses.h"

#include "core/net/Statuses.h"

namespace rosarium::friends {

// For Withdraw in the main game two rows remain: FriendSearchCodeError and NotFriendApplyError
// count as Done, and CancelErrorByFriendAlready is Moot. In the event the row for
// NotMatchFriendStatusError joins them, which makes three.
std::vector<StatusRule> RulesOf(Deed deed, bool isInEvent) {
    using namespace Statuses;
    using enum StatusRule::Effect;
    // Names the last field of a row, so that the table reads as words. A row without it holds in
    // the main game and in the event alike.
    constexpr bool inEvent = true;
    // The names are local, but they point to string literals, so the rules can carry the pointers
    // out of the function.
    constexpr auto error = "ERROR_TITLE", notApplied = "NOT_RECOMMAND_TITLE",
                   notAccepted = "FRIEND_APPLOVAL_PENDING_ERROR_TITLE",
                   notWithdrawn = "FRIEND_APPLICATE_CANCEL_ERROR_TITLE";
    // Shared by Request and Write, the deeds that send a typed message; a status added here
    // becomes Reworded for both.
    const std::vector<const char*> badWords{TextContainsEmailAddr, TextContainsPhoneNumber, TextContainsEmoji,
                                            TextContainsNgWord, TextContainsURL};
    // Shared by Request, Accept and Write, each with its own text. A status added here must not
    // stand in another row of these deeds, or two rules would match it.
    const std::vector<const char*> outOfReach{FriendSearchCodeError, BlacklistUserError, UserFriendDataError,
                                              NotTutorialComp};

    // clang-format off
    std::vector<StatusRule> rules{
        {Deed::Search,   {UserFriendDataError},              Failed, error, "FRIEND_ID_SEARCH7"},
        {Deed::Search,   {FriendSearchCodeError, BlacklistUserError, ScenarioEventFriendSearchCodeError,
                          ScenarioEventFriendSearchNoError}, Failed, error, "FRIEND_ID_SEARCH7", inEvent},

        {Deed::Request,  badWords,                           Reworded, error, "FRIEND_WARNING_NGWORD"},
        {Deed::Request,  {TextLengthIsOutOfRange},           Reworded, error, "FRIEND_WARNING_STRING_OVER"},
        {Deed::Request,  {UsesrFriendMaxError},              Failed, notApplied, "FRIEND_WARNING_FRIEND_MAX"},
        {Deed::Request,  {ApplyErrorByMaxFriendUserFriend},  Failed, notApplied, "FRIEND_WARNING_FRIEND_MAX", inEvent},
        {Deed::Request,  {UsesrFriendMaxMeError},            Failed, notApplied, "FRIEND_WARNING_FRIEND_MAX_ME"},
        {Deed::Request,  {ApplyErrorByMaxUserFriend},        Failed, notApplied, "FRIEND_WARNING_FRIEND_MAX_ME", inEvent},
        {Deed::Request,  {UsesrFriendInviteMaxError},        Failed, notApplied, "FRIEND_WARNING_FRIEND_APPIEL_MAX"},
        {Deed::Request,  {UsesrFriendApplyMaxError},         Failed, notApplied, "FRIEND_WARNING_FRIEND_APPIEL_MAX_ME"},
        {Deed::Request,  outOfReach,                         Failed, notApplied, "FRIEND_WARNING_OTHER"},

        {Deed::Withdraw, {FriendSearchCodeError, NotFriendApplyError}, Done},
        {Deed::Withdraw, {CancelErrorByFriendAlready},       Moot, notWithdrawn, "FRIEND_APPLICATE_ABANDON_ERROR"},
        {Deed::Withdraw, {NotMatchFriendStatusError},        Moot, notWithdrawn, "FRIEND_APPLICATE_ABANDON_ERROR", inEvent},

        {Deed::Accept,   {UsesrFriendMaxError},              Failed, notAccepted, "FRIEND_APPLOVAL_PENDING_ERROR2"},
        {Deed::Accept,   {UsesrFriendMaxMeAllError, UsesrFriendMaxMeSingleError},
                                                             Failed, notAccepted, "FRIEND_APPLOVAL_PENDING_ERROR1"},
        {Deed::Accept,   outOfReach,                         Failed, notAccepted, "FRIEND_APPLOVAL_PENDING_ERROR_DEFAULT"},
        {Deed::Accept,   {NotFriendInviteError, NotFriendApplyError},
                                                             Failed, notAccepted, "FRIEND_APPLOVAL_PENDING_ERROR_DEFAULT"},
        {Deed::Accept,   {ApplyErrorByFriendAlready},        Failed, notAccepted, "FRIEND_APPLOVAL_PENDING_ERROR_DEFAULT", inEvent},

        {Deed::Refuse,   {FriendSearchCodeError, NotFriendInviteError, NotFriendApplyError, UserFriendDataError}, Done},
        {Deed::Release,  {NotFriendError}, Done},
        {Deed::Block,    {BlacklistUserError, BlacklistMaxCountError}, Failed, error, "BLACKLIST_ADD_ERROR"},
        {Deed::Unblock,  {FriendSearchCodeError, NotMatchFriendStatusError}, Done},

        {Deed::Greet,    {FriendSearchCodeError, NotFriendError, TodaySocialError, BlacklistUserError, UserFriendDataError},
                                                             Failed, "FRIEND_LIST_GREET_ERROR_TITLE", "FRIEND_LIST_GREET_ERROR_MESSAGE"},

        {Deed::Write,    badWords,                           Reworded, error, "FRIEND_WARNING_NGWORD"},
        {Deed::Write,    {TextLengthIsOutOfRange},           Reworded, error, "FRIEND_WARNING_STRING_OVER"},
        {Deed::Write,    outOfReach,                         Failed, error, "FRIEND_MESSAGE_SEND_ERROR_MESSAGE"},
        {Deed::Write,    {UsesrFriendMaxError, UsesrFriendMaxMeError, UsesrFriendApplyMaxError, UsesrFriendInviteMaxError},
                                                             Failed, error, "FRIEND_MESSAGE_SEND_ERROR_MESSAGE"},
        {Deed::Delete,   {NotMessageIdError}, Done},
    };
    // clang-format on
    std::erase_if(rules, [&](auto& rule) { return rule.deed != deed || (rule.isOnlyInEvent && !isInEvent); });
    // The remaining rows keep the order of the table. Each deed has at least one row without
    // inEvent, so the result is never empty.
    return rules;
}

}  // namespace rosarium::friends
