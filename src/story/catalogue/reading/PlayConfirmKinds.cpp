/*
 * Turns a checked price into the kind of question to ask, and a kind into the look of its dialog.
 * The result of VerifyStoryCostService goes through PlayConfirmKindOf, the kind through
 * PlayConfirmLook::Of, and the okResult of that look later tells the reading flow how she pays.
 * Kinds for bonus stories, resuming and missions come from no price, so PlayConfirmKindOf does not
 * give them.
 */
#include "story/catalogue/reading/PlayConfirmKinds.h"

#include <algorithm>

namespace rosarium {

PlayConfirmKind PlayConfirmKindOf(VerifyStoryCostService::Result price) {
    using enum VerifyStoryCostService::Result;
    switch (price) {
        case FreeTicket: return PlayConfirmKind::Play;
        case LimitedTicket: return PlayConfirmKind::PlayByLimitedTicketItem;
        case Ticket: return PlayConfirmKind::PlayByTicketItem;
        case Point: return PlayConfirmKind::PlayByPoint;
        case Key: return PlayConfirmKind::PlayByKey;
        // Kept apart from Point because the dialog then shows the price of the keys in gems. Ok
        // gives PlayByPoint for both, so the caller has to know which story it asked about.
        case PointSubstitutionForKey: return PlayConfirmKind::PlayByPointPov;
        case NotEnoughPointForPov: return PlayConfirmKind::ByPurchasingPov;
        case ReplayPov: return PlayConfirmKind::ReplayPov;
        // Leaves the switch for ByPurchasing, whose Ok leads to the shop. As there is no default,
        // a compiler can warn of a new Result without a case; until it has one, it would be asked
        // as ByPurchasing too.
        case NotEnough: break;
    }
    return PlayConfirmKind::ByPurchasing;
}

// Searches the rows by kind, so their order does not matter, but each PlayConfirmKind needs one:
// the iterator is dereferenced without a check for the end. Fields that a row leaves out keep the
// defaults of the struct; Play, for instance, gets Result::Play for Ok and Result::Cancel for the
// cancel button. The table is static, so AskToPlay may hold the reference while it waits. In a
// row, plain Tickets, Gems and Keys are Balance bits, which can be joined with |, while a price is
// written with Price::.
const PlayConfirmLook& PlayConfirmLook::Of(PlayConfirmKind kind) {
    using Kind = PlayConfirmKind;
    using Result = ConfirmDialogResult;
    // clang-format off
    static constexpr PlayConfirmLook looks[] = {
        {.kind = Kind::Play, .title = "STORY_CONFIRM_TITLE", .price = Price::Tickets},
        {.kind = Kind::PlayByLimitedTicketItem, .title = "STORY_CONFIRM_TITLE", .price = Price::Tickets,
         .ok = "PLAY_BY_TICKET", .videoOffer = "PLAY_MOVIE_MESSAGE_STORY_TICKET"},
        {.kind = Kind::PlayByTicketItem, .title = "STORY_CONFIRM_TITLE", .price = Price::Tickets, .red = Tickets,
         .ok = "PLAY_BY_TICKET", .videoOffer = "PLAY_MOVIE_MESSAGE_STORY_TICKET"},
        {.kind = Kind::PlayByPoint, .title = "STORY_CONFIRM_TITLE", .message = "TICKET_CONFIRM_POINT",
         .price = Price::Gems, .red = Gems,
         .ok = "PLAY_BY_POINT", .okResult = Result::PlayByPoint, .videoOffer = "PLAY_MOVIE_MESSAGE_MAGICSTONE"},
        {.kind = Kind::ByPurchasing, .title = "STORY_CONFIRM_TITLE", .message = "TICKET_CONFIRM_PURCHASE",
         .price = Price::Gems,
         .ok = "STORY_CONFIRM_SHOP", .okResult = Result::Purchase, .videoOffer = "PLAY_MOVIE_MESSAGE_NOTHING"},

        {.kind = Kind::PlayByKey, .title = "STORY_CONFIRM_POV_TITLE", .message = "TICKET_CONFIRM_KEY",
         .price = Price::Keys, .red = Keys, .ok = "PLAY_BY_KEY", .okResult = Result::PlayByKey},
        {.kind = Kind::PlayByPointPov, .title = "STORY_CONFIRM_POV_TITLE", .message = "TICKET_CONFIRM_POINT_POV",
         .price = Price::GemsForKeys, .red = Gems, .ok = "PLAY_BY_POINT", .okResult = Result::PlayByPoint},
        {.kind = Kind::ByPurchasingPov, .title = "STORY_CONFIRM_POV_TITLE", .message = "TICKET_CONFIRM_PURCHASE_KEY",
         .price = Price::GemsForKeys, .red = Gems | Keys, .ok = "STORY_CONFIRM_SHOP", .okResult = Result::Purchase},
        {.kind = Kind::ReplayPov, .title = "STORY_CONFIRM_POV_TITLE", .message = "TICKET_CONFIRM_REPLAY_POV"},

        {.kind = Kind::PlayPremium, .title = "PREMIUM_END_TITLE", .message = "STORY_LIST_READ_PREMIUM",
         .ok = "STORY_LIST_BUTTON_READ_PREMIUM"},
        {.kind = Kind::PlaySecret, .title = "SECRET_END_TITLE", .message = "STORY_LIST_READ_SECRET",
         .ok = "STORY_LIST_BUTTON_READ_SECRET"},

        {.kind = Kind::Resume, .title = "STORY_RESUME_TITLE", .message = "STORY_RESUME_MESSAGE",
         .ok = "STORY_RESUME", .okResult = Result::Resume,
         .cancel = "STORY_RESUME_FROM_TOP", .cancelResult = Result::ResumeFromTop, .showsPosition = true},
        {.kind = Kind::ResumePremium, .title = "STORY_RESUME_TITLE", .message = "STORY_RESUME_PREMIUM_MESSAGE",
         .ok = "STORY_RESUME", .okResult = Result::Resume,
         .cancel = "STORY_RESUME_FROM_TOP", .cancelResult = Result::ResumeFromTop},

        {.kind = Kind::AvatarMission, .title = "STORY_MISSION_TITLE", .message = "AVATAR_MISSION_OCCURRED",
         .ok = "STORY_GO_TO_MISSION", .okResult = Result::ConfirmMission, .showsPosition = true},
        {.kind = Kind::ParameterMission, .title = "STORY_MISSION_TITLE", .message = "PARAMETER_MISSION_OCCURRED",
         .ok = "STORY_GO_TO_MISSION", .okResult = Result::ConfirmMission, .showsPosition = true},
    };
    // clang-format on
    return *std::ranges::find(looks, kind, &PlayConfirmLook::kind);
}

}  // namespace rosarium
