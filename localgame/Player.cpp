#include "localgame/Player.h"

#include <random>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace localgame {

using rosarium::Json;
using rosarium::JsonValue;

namespace {

std::string NewSearchCode() {
    constexpr std::string_view signs = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";  // none that look alike
    std::random_device random;
    std::string code;
    while (code.size() < 9) code += signs[random() % signs.size()];
    return code;
}

}  // namespace

void Player::Set(std::string_view key, JsonValue value) {
    JsonValue state(_state);
    state[key] = std::move(value);
    _state = Json::Parse(state.Text());
}

JsonValue Player::Pick(std::initializer_list<std::string_view> keys) const {
    JsonValue part;
    for (auto key : keys) part[key] = _state[key];
    return part;
}

Players::Players(std::filesystem::path file, Json newcomer)
    : _file(std::move(file)), _newcomer(std::move(newcomer)) {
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

Player Players::Get(std::string_view uuid) const {
    if (auto found = _players.find(uuid); found != _players.end()) return Player(found->second);
    Player player(_newcomer);
    player.Set("friend_search_code", NewSearchCode());
    return player;
}

void Players::Save(std::string_view uuid, const Player& player) {
    if (auto known = _players.find(uuid);
        known != _players.end() && known->second.Text() == player.State().Text())
        return;
    _players.insert_or_assign(std::string(uuid), player.State());
    if (_file.empty()) return;
    JsonValue all;
    for (auto& [name, state] : _players) all[name] = state;
    engine::WriteFileSafely(_file, all.Text());
}

}  // namespace localgame
