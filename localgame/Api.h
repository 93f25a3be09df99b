#pragma once

#include <filesystem>
#include <string>

#include "localgame/Data.h"
#include "localgame/Envelope.h"
#include "localgame/Files.h"
#include "localgame/Player.h"

namespace localgame {

// The game behind the two endpoints: an envelope goes in, the text of a reply comes out. Knows nothing of
// HTTP.
class Api {
  public:
    Api(const std::filesystem::path& data, const std::filesystem::path& playersFile, const Files& files);

    // Throws a Refusal; then no action of the request has had any effect.
    std::string AnswerUser(const Envelope& envelope, int64_t now);
    std::string AnswerMaster(const Envelope& envelope);

    // From now on this is the answer to the action, whatever is asked.
    void Set(std::string_view action, Json value);

  private:
    JsonValue Master(const Asked& asked) const;
    std::string Write(JsonValue header, JsonValue::Array response) const;

    const Files& _files;
    Data _masters;
    Data _answers;
    Data _stories;
    Data _given;
    Players _players;
    std::string _masterHash;
};

}  // namespace localgame
