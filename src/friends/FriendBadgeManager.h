#pragma once

#include <map>
#include <string>
#include <vector>

#include "friends/FriendMessage.h"
#include "friends/FriendVariant.h"

namespace rosarium::friends {

// Which friends and messages this device has shown. In each event a friend is new again.
class FriendBadgeManager {
  public:
    explicit FriendBadgeManager(const FriendVariant& variant);

    bool IsNewFriendlist(const Friend& player) const;
    void SaveFriendlist(const std::vector<Friend>& seen);

    // Only the main game keeps these; an event's mark comes from the server.
    static bool ExistNewFriendMessage(const std::vector<FriendMessage>& received);
    static void SetFriendmessage(const std::vector<FriendMessage>& received);

  private:
    const UserConfig::Text& _store;
    std::string _keyPrefix;
    std::map<std::string, int64_t> _friendDates;
};

}  // namespace rosarium::friends
