#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "localgame/Player.h"

namespace localgame {

// A random one, for players to read out and type in.
std::string NewCode(size_t length);

// All players, by device identifier, in one file.
class Players {
  public:
    // An empty path: they are kept in memory only. A device that is not known begins as `beginner`.
    Players(std::filesystem::path file, const Player& beginner);

    // An empty identifier stands for the beginner.
    Player Get(const std::string& uuid) const;
    void Save(const std::string& uuid, const Player& player);
    // That device begins anew. The file follows with the next Save.
    void Forget(const std::string& uuid) { _players.erase(uuid); }
    std::vector<std::string> Devices() const;

  private:
    std::filesystem::path _file;
    Json _beginner;
    std::map<std::string, Json> _players;
};

}  // namespace localgame
