#pragma once

#include <functional>
#include <string>

#include "events/shell/FamilyScreens.h"
#include "players/Friend.h"
#include "players/PlayerDialog.h"

namespace rosarium::friends {

enum class Page { Top, FriendList, Search, Applicate, ApplovalPending, History, Blacklist, Profile };

// The "friend_key" of the lists.
enum class FriendKey { Friends = 1, Received, Sent, Recommended };

// All that differs between the friends of the main game and those of the scenario event. Actions and text
// keys are given as the main game has them.
class FriendVariant {
  public:
    static constexpr int MaxFriendCount = 50;

    FriendVariant() = default;
    explicit FriendVariant(ScenarioEventScene& event) : _event(event) {}

    // None in the main game.
    ScenarioEventScene* Event() const { return _event.Get(); }

    // --- screens ---
    std::string TitleOf(Page page) const;
    std::function<void()> WayTo(Page page) const;
    void ShowProfile(const std::string& code, Page backPage) const;

    // --- the server ---
    std::string Action(const std::string& action) const { return Event() ? "event/" + action : action; }
    User Request(const std::string& action, JsonValue::Object parameters = {}) const;
    void AddTo(ScreenPlan& plan, const std::string& action, JsonValue::Object parameters = {}) const;
    // For what a plan or a tap cannot ask beside the rest. After a refusal the waiting routine ends.
    Routine<Json> Fetch(std::string action, JsonValue::Object parameters) const;
    StatusHandlers Errors() const { return Event() ? Event()->Errors() : StatusHandlers(); }

    void AddListTo(ScreenPlan& plan, FriendKey key) const;
    std::vector<Friend> ListOf(const Replies& replies) const;
    // The most friends that she can have.
    void AddLimitTo(ScreenPlan& plan) const;
    int LimitOf(const Replies& replies) const;
    // The parameters that ask for one player; the main game tells a profile from a search.
    JsonValue::Object StatusOf(const std::string& code, bool isProfile) const;

    // --- texts ---
    // For a text that the event has a wording of its own for.
    std::string Key(const std::string& key) const { return Event() ? "SCENARIO_EVENT_" + key : key; }
    // A player in a dialog: with her figures, or with her partner and a line.
    PlayerDialog::Who WithFigures(const Friend& player) const;
    PlayerDialog::Who WithLine(const Friend& player) const;
    // What stands below her name in a row.
    std::string LineOf(const Friend& player) const;

  private:
    JsonValue::Object WithEventCode(JsonValue::Object parameters) const;

    Ref<ScenarioEventScene> _event;
};

// As most actions name their players.
JsonValue FriendListOf(const std::vector<Friend>& players);
std::string DateTimeFormat(int64_t timestamp);

}  // namespace rosarium::friends
