/*
 * Tells new friends from known ones by comparing a friend's date with the one stored on the device
 * under the same search code. The constructor loads the whole stored object into a map,
 * IsNewFriendlist reads that map, and SaveFriendlist overwrites entries and writes it all back, so
 * a caller has to ask before it saves. For messages one date is enough, that of the latest
 * received.
 */
#include "friends/FriendBadgeManager.h"

#include <algorithm>

namespace rosarium::friends {
namespace {

int64_t LatestOf(const std::vector<FriendMessage>& messages) {
    // The list must not be empty, as std::ranges::max would have nothing to return; both callers
    // check first.
    return std::ranges::max(messages, {}, &FriendMessage::send_date).send_date;
}

}  // namespace

FriendBadgeManager::FriendBadgeManager(const FriendVariant& variant)
    : _store(variant.Event() ? UserConfig::ScenarioEventFriendlist : UserConfig::Friendlist),
      _keyPrefix(variant.Event() ? variant.Event()->EventCode() + "_" : "") {
    for (auto& [key, date] : Json::Parse(_store.Get()).Members())
        _friendDates[key] = date.As<int64_t>().GetOrElse(0);
}

bool FriendBadgeManager::IsNewFriendlist(const Friend& player) const {
    auto known = _friendDates.find(_keyPrefix + player.friend_search_code);
    // A known friend with another date counts as new too: stored 100, now 200.
    return known == _friendDates.end() || known->second != player.friend_date;
}

void FriendBadgeManager::SaveFriendlist(const std::vector<Friend>& seen) {
    for (const Friend& player : seen)
        _friendDates[_keyPrefix + player.friend_search_code] = player.friend_date;
    _store.Set(JsonValue(JsonValue::Object(_friendDates.begin(), _friendDates.end())).Text());
}

bool FriendBadgeManager::ExistNewFriendMessage(const std::vector<FriendMessage>& received) {
    return !received.empty() && LatestOf(received) != UserConfig::LastFriendmessage.Get();
}

void FriendBadgeManager::SetFriendmessage(const std::vector<FriendMessage>& received) {
    if (!received.empty()) UserConfig::LastFriendmessage.Set(LatestOf(received));
}

}  // namespace rosarium::friends
