#include "localgame/Players.h"

#include <random>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace localgame {

std::string NewCode(size_t length) {
    constexpr std::string_view signs = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";  // none that look alike
    std::random_device random;
    std::string code;
    while (code.size() < length) code += signs[random() % signs.size()];
    return code;
}

Players::Players(std::filesystem::path file, const Player& beginner) : _file(std::move(file)) {
    Save("", beginner);
    auto text = engine::ReadFile(_file);
    if (!text) return;
    Json saved = Json::Parse(*text);
    if (saved.IsNull()) {
        // Kept for whoever wants to mend it; the next save would write over it.
        std::filesystem::rename(_file, _file.string() + ".damaged");
        LOG_ERROR("the players' file is damaged: all start anew");
    }
    for (auto& [uuid, state] : saved.Members()) _players[uuid] = state;
}

Player Players::Get(const std::string& uuid) const {
    auto known = _players.find(uuid);
    if (known == _players.end()) {
        Player player(_beginner);
        if (!uuid.empty() && player.friend_search_code.empty()) player.friend_search_code = NewCode(9);
        return player;
    }
    // What the game has gained since she was saved, she finds as a beginner would.
    JsonValue state(_beginner);
    for (auto& [key, value] : known->second.Members()) state[key] = value;
    return Player(Json::Parse(state.Text()));
}

void Players::Save(const std::string& uuid, const Player& player) {
    std::string text = player.Stored().Text();
    Json& kept = uuid.empty() ? _beginner : _players[uuid];
    if (!kept.IsNull() && kept.Text() == text) return;
    kept = Json::Parse(text);
    if (uuid.empty() || _file.empty()) return;
    JsonValue all;
    for (auto& [name, state] : _players) all[name] = state;
    engine::WriteFileSafely(_file, all.Text());
}

std::vector<std::string> Players::Devices() const {
    std::vector<std::string> devices;
    for (auto& [uuid, state] : _players) devices.push_back(uuid);
    return devices;
}

}  // namespace localgame
