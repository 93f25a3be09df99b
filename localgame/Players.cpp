/*
 * Keeps saved players as JSON text in a map by device identifier, and mirrors that map in one
 * file. The constructor sets the beginner first, because reading the file lays each saved state
 * over it. Get parses a player out of the text; Save makes text of her, writes the whole file and
 * only then changes the map. Nothing here locks, so threads that share an object need a lock of
 * their caller's.
 */
#include "localgame/Players.h"

#include <unistd.h>

#include <random>
#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace localgame {

// There are 32 signs, which divide the random numbers' range evenly, so each is equally likely.
// Whether a code is taken already is not looked at.
std::string NewCode(size_t length) {
    constexpr std::string_view signs = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";  // none that look alike
    std::random_device random;
    std::string code;
    while (code.size() < length) code += signs[random() % signs.size()];
    return code;
}

Players::Players(std::filesystem::path file, const Player& beginner) : _file(std::move(file)) {
    Save("", beginner);
    if (!_file.empty()) Read();
}

void Players::Read() {
    std::filesystem::path folder = _file.parent_path();
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // Errors in making the folder show here. A bare file name has an empty parent and is refused
    // too.
    if (!std::filesystem::is_directory(folder, ignored) || access(folder.c_str(), W_OK) != 0)
        throw std::runtime_error(fmt::format("nothing can be kept in {}", folder.string()));
    auto text = engine::ReadKeptFile(_file);
    if (!text) return;
    Json saved = Json::Parse(*text);
    if (!saved.IsObject()) {
        // Kept for whoever wants to mend it; the next save would write over it.
        std::filesystem::path damaged = engine::NameForDamaged(_file);
        // This overload throws when it fails, so the constructor ends before a save could write
        // over the file.
        std::filesystem::rename(_file, damaged);
        LOG_ERROR("the players' file is damaged, and kept as {}: all start anew", damaged.string());
    }
    for (auto& [uuid, state] : saved.Members()) {
        // What the game has gained since she was saved, she finds as a beginner would.
        JsonValue whole(_beginner);
        // A saved value replaces the beginner's whole, without merging deeper: {a:5} over
        // {a:1,b:2} gives {a:5,b:2}.
        for (auto& [key, value] : state.Members()) whole[key] = value;
        _players[uuid] = whole.Text();
    }
}

// Stores nothing: until Save, an unknown device may get a different new code at each call.
Player Players::Get(const std::string& uuid) const {
    if (auto known = _players.find(uuid); known != _players.end()) return Player(Json::Parse(known->second));
    Player player(_beginner);
    if (!uuid.empty() && player.friend_search_code.empty()) player.friend_search_code = NewCode(9);
    return player;
}

void Players::Save(const std::string& uuid, const Player& player, const std::string& leftDevice) {
    std::string text = player.Stored().Text();
    if (uuid.empty()) {
        _beginner = Json::Parse(text);
        return;
    }
    // Changes go into a copy, so that a Write that throws leaves _players untouched.
    States players = _players;
    players.erase(leftDevice);
    std::string& kept = players[uuid];
    if (kept == text) return;
    kept = std::move(text);
    Write(players);
    _players = std::move(players);
}

void Players::Write(const States& players) const {
    if (_file.empty()) return;
    std::string all = "{";
    for (auto& [uuid, state] : players) {
        if (all.size() > 1) all += ',';
        // The states are JSON already and go in as they are; only the identifier needs quoting.
        all += JsonValue(uuid).Text() + ':' + state;
    }
    if (!engine::WriteFileSafely(_file, all + '}')) throw std::runtime_error("the players cannot be saved");
}

// Sorted, as the map is, and without devices that were never saved.
std::vector<std::string> Players::Devices() const {
    std::vector<std::string> devices;
    for (auto& [uuid, state] : _players) devices.push_back(uuid);
    return devices;
}

}  // namespace localgame
