#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "foundations/Json.h"

namespace localgame {

// What the server knows of one player: a JSON object whose keys are mostly those that the client reads.
// A copy is a snapshot: whoever changes it leaves the original as it was.
class Player {
  public:
    explicit Player(rosarium::Json state) : _state(std::move(state)) {}

    const rosarium::Json& State() const { return _state; }
    int64_t Number(std::string_view key) const { return _state.GetAsLong(key, 0); }
    std::string Text(std::string_view key) const { return _state.GetAsString(key); }
    void Set(std::string_view key, rosarium::JsonValue value);
    // A part of the state as it goes to the client.
    rosarium::JsonValue Pick(std::initializer_list<std::string_view> keys) const;

  private:
    rosarium::Json _state;
};

// All players, by device identifier, in one file.
class Players {
  public:
    // An empty path: they are kept in memory only. `newcomer` is the state that a new player starts with.
    Players(std::filesystem::path file, rosarium::Json newcomer);

    Player Get(std::string_view uuid) const;
    void Save(std::string_view uuid, const Player& player);

  private:
    std::filesystem::path _file;
    rosarium::Json _newcomer;
    std::map<std::string, rosarium::Json, std::less<>> _players;
};

}  // namespace localgame
