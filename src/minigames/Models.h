#pragma once

#include <string>

#include "core/net/Call.h"
#include "foundations/Json.h"
#include "minigames/MinigameRules.h"
#include "records/UserStatus.h"

namespace rosarium::minigames {

// A place in a deck. One that is free, or holds a card that the master lacks, has no code.
struct Card {
    std::string CardCode;
    std::string CharaCode;
    bool IsGain = false;  // it earns more in the running event

    // The card that the deck has under this key; CardMst has to be loaded.
    static Card Of(const Json& deck, const char* key);
    bool IsEmptyCard() const { return CardCode.empty(); }
};

// One side of a lesson.
struct Player {
    std::string FriendSearchCode;
    std::string Nickname;
    int64_t TotalParameter = 0;  // the charm of her clothes and her deck
    int64_t MinigamePoint = 0;
    Card PartnerCard;
    Card SubPartnerCard;

    static Player Of(const Venue& venue, const Json& profile, const Json& deck);
};

// What a top screen knows of the player. In the event all of it comes with her deck.
struct Entrant {
    UserStatus status;
    Player player;
    bool IsInFever = false;

    static Entrant Of(const Venue& venue, const Replies& replies, const char* statusAction);
};

// A balance after a play, and what the play added to it.
struct Gain {
    int64_t add = 0;
    int64_t after = 0;

    static Gain Of(const Json& data, const char* addKey, const char* afterKey);
    int64_t Before() const;
};

struct Result {
    bool IsDraw = false;
    int64_t ExcellentCount = 0;
    Gain Gold;
    Gain Point;
    std::string PresentItemCode;

    static Result Of(const MinigameRules& rules, const Json& data);
};

struct History {
    int64_t Timestamp = 0;
    std::string ResultCategory;
    std::string ResultStatus;
    Gain Gold;
    Gain Point;
    Gain Stamina;
    bool IsOfEvent = false;  // only then are the next two told
    int64_t FriendAddEventP = 0;
    int64_t GainAddEventP = 0;

    static History Of(const Venue& venue, const Json& row);
    std::string DispDateTime() const;
};

}  // namespace rosarium::minigames
