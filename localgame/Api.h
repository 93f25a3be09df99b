#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "localgame/Data.h"
#include "localgame/Envelope.h"
#include "localgame/Files.h"
#include "localgame/Players.h"
#include "localgame/Server.h"
#include "localgame/Visit.h"

namespace localgame {

// The game behind the two endpoints: an envelope goes in, the text of a reply comes out. Knows nothing of
// HTTP.
class Api {
  public:
    // The dates in masters and players are counted from `today`.
    Api(const std::filesystem::path& data, const Options& options, const Files& files, int64_t today);

    // From now on they are counted from that day: a program that stays open begins it like any other.
    void BeginDay(int64_t today);

    // Throws a Refusal; then no action of the request has had any effect.
    std::string AnswerUser(const Envelope& envelope, int64_t now);
    std::string AnswerMaster(const Envelope& envelope, int64_t now);

    // Works on the player who asked last; before anybody has, on whoever will come.
    void Change(int64_t now, const std::function<void(Visit&)>& change) { Transact(_lastUuid, now, change); }
    // From now on this is the answer to the action, whatever is asked.
    void Set(Endpoint endpoint, std::string_view action, const std::string& json);
    // What the site of the players' pictures has at that path.
    std::optional<Body> PlayerPicture(const std::string& path) const;

  private:
    void RefuseLeftDevice(const Envelope& envelope);
    void Transact(const std::string& uuid, int64_t now, const std::function<void(Visit&)>& work);
    JsonValue User(const std::string& action, Visit& visit) const;
    JsonValue Master(const Asked& asked) const;
    std::string Write(JsonValue header, JsonValue::Array response) const;

    const Files& _files;
    std::filesystem::path _data;
    int64_t _today;
    Data _masters;
    Data _answers;
    Data _stories;
    Data _people;
    Data _givenAnswers;
    Data _givenMasters;
    std::vector<Profile> _others;
    Looks _looks;
    Players _players;
    std::string _lastUuid;
    std::set<std::string> _leftDevices;  // whose players have moved to others, and that have not begun anew
};

}  // namespace localgame
