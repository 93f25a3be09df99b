#include "localgame/Api.h"

#include <fmt/format.h>

#include "localgame/Actions.h"

namespace localgame {
namespace {

constexpr int64_t firstRunOver = 9999;

Refusal Unknown(const std::string& action) {
    return {"0101", "ParametersError", fmt::format("There is no action '{}'.", action)};
}

// Several masters are asked for one character's rows only.
JsonValue OfCharacter(const Json& rows, const std::string& character) {
    JsonValue::Array chosen;
    for (const Json& row : rows.Elements())
        if (row.GetAsString("chara_cd") == character) chosen.push_back(row);
    return chosen;
}

}  // namespace

Api::Api(const std::filesystem::path& data, const std::filesystem::path& playersFile, const Files& files)
    : _files(files),
      _masters(data / "masters"),
      _answers(data / "answers"),
      _stories(data / "stories"),
      _players(playersFile, _masters.Find("newcomer")),
      _masterHash(_masters.Hash()) {}

std::string Api::AnswerUser(const Envelope& envelope, int64_t now) {
    Player player = _players.Get(envelope.uuid);
    JsonValue::Array response;
    for (auto& [action, data] : envelope.actions) {
        Visit visit{data, player, _masters, _stories, now};
        JsonValue reply;
        if (Json given = _given.Find(action); !given.IsNull())
            reply = given;
        else if (auto known = UserActions().find(action); known != UserActions().end())
            reply = known->second(visit);
        else if (Json fixed = _answers.Find(action); !fixed.IsNull())
            reply = fixed;
        else
            throw Unknown(action);
        response.push_back({{"action", action}, {"data", std::move(reply)}});
    }
    _players.Save(envelope.uuid, player);
    return Write({{"status", "200"},
                  {"timestamp", now},
                  {"in_tutorial", player.Number("tutorial_id") < firstRunOver ? 1 : 0},
                  {"stamina_max_schedule", 0},
                  {"is_request_app_review", 0}},
                 std::move(response));
}

std::string Api::AnswerMaster(const Envelope& envelope) {
    JsonValue::Array response;
    for (const Asked& asked : envelope.actions)
        response.push_back({{"action", asked.action}, {"data", Master(asked)}});
    return Write({{"status", "200"}}, std::move(response));
}

JsonValue Api::Master(const Asked& asked) const {
    if (Json given = _given.Find(asked.action); !given.IsNull()) return given;
    if (asked.action == "manifest/resource") return _files.Manifest();
    if (asked.action == "story/ticket") {
        Json ticket = _stories.Find(asked.data.GetAsString("ticket_cd"));
        if (ticket.IsNull()) throw Refusal{"0607", "StoryTicketMstDataError", "There is no such ticket."};
        return ticket;
    }
    Json master = _masters.Find(asked.action);
    if (master.IsNull()) throw Unknown(asked.action);
    auto character = asked.data.GetAsStringOption("chara_cd");
    return character ? OfCharacter(master, *character) : JsonValue(master);
}

std::string Api::Write(JsonValue header, JsonValue::Array response) const {
    header["master_hash"] = _masterHash;
    header["resource_hash"] = _files.Hash();
    return JsonValue{{"header", std::move(header)}, {"response", std::move(response)}}.Text();
}

void Api::Set(std::string_view action, Json value) {
    _given.Set(action, std::move(value));
    _masterHash = _masters.Hash() + _given.Hash();
}

}  // namespace localgame
