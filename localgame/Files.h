#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "foundations/Json.h"
#include "localgame/Server.h"

namespace localgame {

// What the build put there for the server.
std::filesystem::path BesideTheProgram();

// Something to send, read piece by piece: packages are larger than what one wants to hold in memory.
struct Body {
    uint64_t size = 0;
    std::function<std::string(uint64_t offset, size_t length)> read{};

    explicit Body(std::string text);
    // `leading`: so many bytes stand before the file's own.
    explicit Body(const std::filesystem::path& file, size_t leading = 0);
};

// The files that are handed out, by path below the server's address, and the list of packages among them.
class Files {
  public:
    explicit Files(const std::filesystem::path& data);

    std::optional<Body> Find(const std::string& path) const;

    void Offer(Partition partition);
    rosarium::JsonValue Manifest() const;
    // Changes when a package does.
    const std::string& Hash() const { return _hash; }

  private:
    struct Folder {
        std::filesystem::path path;
        size_t leading = 0;
    };
    void UpdateHash();
    rosarium::JsonValue Partitions(const rosarium::Json& package) const;

    std::map<std::string, Folder> _folders;  // by the beginning of the path
    rosarium::Json _manifest;
    std::map<std::pair<std::string, int>, Partition> _offered;
    std::string _hash;
};

}  // namespace localgame
