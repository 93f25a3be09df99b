#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "localgame/Player.h"

namespace localgame {

// A random one, for players to read out and type in.
std::string NewCode(size_t length);

// Where a server keeps them, in its folder.
inline constexpr auto playersFile = "players.json";

// All players, by device identifier, in one file.
class Players {
  public:
    // An empty path: they are kept in memory only. A device that is not known begins as `beginner`.
    // Throws when the file cannot be read, or its folder not be written: nobody shall play in vain.
    Players(std::filesystem::path file, const Player& beginner);

    // An empty identifier stands for the beginner.
    Player Get(const std::string& uuid) const;
    // Throws when the file cannot be written; then all is as it was. The device that she has left for this one
    // begins anew.
    void Save(const std::string& uuid, const Player& player, const std::string& leftDevice = {});
    std::vector<std::string> Devices() const;

  private:
    using States = std::map<std::string, std::string>;  // as JSON

    void Read();
    void Write(const States& players) const;

    std::filesystem::path _file;
    Json _beginner;
    States _players;
};

}  // namespace localgame
