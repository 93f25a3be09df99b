#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A small game server for one machine: it speaks the wire that the client speaks, so that the game can be
// played and tested without the maker's servers. It answers from its own threads and listens on the loopback
// address only.
//
//     localgame::Server server({.folder = playersFolder});
//     settings.apiUrl = server.Url();
//
// Below Url(): user/api/ and master/api/ (the game), web/ (pages), userdata/, packages/, promotion/ and
// push/.
namespace localgame {

class Player;
struct Visit;

struct Options {
    // Keeps the players from run to run; empty: they are forgotten with the server.
    std::filesystem::path folder{};
    // Masters, pages, packages, stories; empty: what the build put beside the program.
    std::filesystem::path data{};
    int port = 0;                     // 0: any free one
    std::string player = "newcomer";  // of players/: whom a device finds that comes for the first time
    int64_t seed = 1;                 // of her dice
    bool remembers = true;            // what was asked for, until the end: tests look at Requests()
};

// In the folder of a server that doesn't run. Only those stay who can be taken over to another device.
void ForgetPlayers(const std::filesystem::path& folder);

enum class Endpoint { User, Master, Both };

// What goes wrong with an action or a file, to see how the client bears it.
struct Trouble {
    std::chrono::milliseconds delay{0};  // the answer comes late
    std::string status{};                // an action is refused with this status of four digits
    int httpStatus = 0;                  // an answer that is no answer of the game: 500, 404 …
    std::optional<uint64_t>
        cutAfter{};        // the line breaks after so many bytes of the answer; the action was done
    bool damaged = false;  // the answer arrives whole, with wrong bytes in its middle
    int times = 0;         // so many requests meet it; 0: all, until Calm()
};

// A part of a package, to be offered in place of those that the build packed.
struct Partition {
    std::string package;            // a code that the manifest lists, such as "PackageTextureCard"
    std::filesystem::path content;  // an archive; for packages whose files are read one by one, their folder
    int number = 1;
    int version = 1;
    std::optional<int64_t> size{};  // what the manifest says; empty: the truth
    int64_t expiredAt = 0;
};

// One action, or one file, that the client asked for.
struct Request {
    std::string what;   // "user/status", or a path such as "packages/PackageTextureCard/1/…"
    std::string data;   // an action's parameters, JSON
    std::string scene;  // the scene that asked
    std::string uuid;   // who asked
};

class Server {
  public:
    explicit Server(Options options = {});
    ~Server();

    // "http://127.0.0.1:40123/" and what is appended.
    std::string Url(std::string_view path = {}) const;
    // The key that encrypts the player's identifier on the way here.
    static std::string_view Key();

    // `what`: an action, a file, or a folder with its last slash. A new trouble replaces the old one.
    void Disturb(std::string_view what, Trouble trouble);
    void Calm();

    void SetMaintenance(bool on, std::string title = {}, std::string message = {});
    // The newest version in the store; one above the client's asks for an update.
    void SetStoreVersion(std::string version);
    // The server's clock, in Unix seconds; 0: the real one.
    void SetTime(int64_t now);
    // Moves the clock on. The dates of the masters stay, so that events end and stamina comes back.
    void PassTime(std::chrono::seconds time);
    int64_t Now() const;
    void Offer(Partition partition);
    // From now on this is the answer to the action; it may hold dates such as "{day+1}". The master hash
    // follows.
    void SetData(Endpoint endpoint, std::string_view action, std::string_view json);
    void SetData(std::string_view action, std::string_view json) { SetData(Endpoint::Both, action, json); }

    // The player who asked last; before anybody has, the one who will come (localgame/Visit.h).
    Player GetPlayer();
    void Change(const std::function<void(Visit&)>& change);

    std::vector<Request> Requests() const;
    int Count(std::string_view what) const;
    void ForgetRequests();

  private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace localgame
