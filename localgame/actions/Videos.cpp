/*
 * Offers a reward for a video and pays it out once the video is reported as watched. Both requests
 * go through OpenVideoReward, which holds the daily limit; the offer counts nothing, so the limit
 * is checked again before paying. The counts live with the player and start afresh on a new day.
 */
#include "localgame/Actions.h"

// What watching a video earns, a few times a day.
namespace localgame {
namespace {

struct VideoReward {
    const char* type;  // serves as its code too
    int64_t tickets;
    int64_t stamina;
};
constexpr VideoReward videoRewards[] = {{"story", 1, 0}, {"minigame", 0, 20}};
constexpr int64_t videosADay = 3;  // of each type

struct VideosWatched {
    static constexpr auto key = "videos";

    int64_t day = 0;
    std::map<std::string, int64_t> today;

    void List(FieldList& fields) { fields(NAMED(day, today)); }
};

int64_t& WatchedToday(Visit& visit, const std::string& type) {
    VideosWatched& watched = visit.player.Part<VideosWatched>();
    // A new day replaces the whole record, which empties the counts of both types. A type not yet
    // watched today starts at 0.
    if (watched.day != DayNumber(visit.now)) watched = {.day = DayNumber(visit.now)};
    return watched.today[type];
}

// Null when today's are used up.
const VideoReward* OpenVideoReward(Visit& visit, const std::string& type) {
    for (const VideoReward& reward : videoRewards) {
        // The type is compared first, so an unknown one never gets an entry in the player's
        // counts. Counts of 0, 1 and 2 pass; at 3 the reward is closed.
        if (reward.type == type && WatchedToday(visit, type) < videosADay) return &reward;
    }
    return nullptr;
}

JsonValue OfferVideo(Visit& visit) {
    const VideoReward* open = OpenVideoReward(visit, visit.asked.GetAsString("ads_type"));
    // A closed or unknown type is answered with an empty code and zeros, not with an error.
    VideoReward reward = open ? *open : VideoReward{"", 0, 0};
    return {{"ads_cd", reward.type},
            {"add_tickets", reward.tickets},
            {"add_stamina_p", reward.stamina},
            {"present_item_cd", ""}};
}

JsonValue RewardVideo(Visit& visit) {
    const VideoReward* reward = OpenVideoReward(visit, visit.asked.GetAsString("ads_cd"));
    if (!reward) throw Refusal{"0101", "ParametersError", "No video earns that now."};
    ++WatchedToday(visit, reward->type);
    visit.Grant({Reward::Balance("ticket", reward->tickets), Reward::Balance("stamina_p", reward->stamina)});
    // Built after the grant, so that the balances reported include the reward.
    JsonValue result{{"add_tickets", reward->tickets},
                     {"remain_tickets", visit.StoryTickets()},
                     {"add_stamina_p", reward->stamina},
                     {"stamina_p", visit.player.stamina.value},
                     {"present_item_cd", ""}};
    return {{"result", result}};
}

const UserActions videoActions{{"rewardads/get", OfferVideo}, {"rewardads/save", RewardVideo}};

}  // namespace
}  // namespace localgame
