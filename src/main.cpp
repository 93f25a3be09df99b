/*
 * Starts the game as a desktop program. It reads the options, settles and locks the data folder,
 * brings up a server of its own or takes the one described in a file, opens the window and runs
 * the loop. The order matters: the environment for a borrowed player is set before the folders are
 * asked for, and the lock is held before anything is deleted or a server starts. The exit code is
 * 0 after a normal run, 1 when the game cannot start and 2 for unusable options.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <future>
#include <memory>
#include <optional>
#include <random>
#include <string>
#include <string_view>

#include "engine/graphics/Display.h"
#include "engine/loop/Loop.h"
#include "entry/DirectStart.h"
#include "localgame/ClientOptions.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"

namespace {

using namespace rosarium;

constexpr const char* title = "宵月のロザリウム";
constexpr const char* usage = R"(usage: rosarium [options]
  --server FILE   play on the game server that this file describes; without it, one runs inside the program,
                  and tells in localgame/server.json of the data folder how others can play on it
  --new-player    forget the player and all that was downloaded; with her take-over password she can come back
  --player NAME   be one of localgame/players/, such as regular; nothing is kept, and your own game is left alone
  --scene NAME    begin at this scene, with --tab N and --code TEXT where it has several places
  --size WxH      of the window, in pixels (450x800)
  --frames N      leave after so many frames
)";

struct Arguments {
    std::string server;
    std::string player;
    std::string scene;
    // None until --tab or --code is given; main then passes an empty SceneArgument.
    Option<ScreenPlace> place;
    bool newPlayer = false;
    int width = 450;
    int height = 800;
    // 0 sets no limit.
    int frames = 0;
    bool understood = true;
};

bool IsScene(const std::string& name) {
    return std::ranges::any_of(LayoutFolders(Folders::Usual("rosarium")),
                               [&](auto& folder) { return IsSceneIn(folder, name); });
}

Arguments Read(int count, char** words) {
    Arguments arguments;
    // Makes the place at first use, so --tab and --code fill the same one in either order.
    auto place = [&]() -> ScreenPlace& {
        if (!arguments.place) arguments.place = ScreenPlace();
        return *arguments.place;
    };
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        // Looks ahead without moving on. A missing value becomes empty text, so a final "--player"
        // fails its test and falls through to the last branch, as does a value given as "".
        const char* value = i + 1 < count ? words[i + 1] : "";
        if (word == "--new-player") {
            arguments.newPlayer = true;
        } else if (word == "--server" && *value) {
            arguments.server = words[++i];
        } else if (word == "--player" && *value) {
            arguments.player = words[++i];
        } else if (word == "--scene" && *value) {
            arguments.scene = words[++i];
        } else if (word == "--tab" && *value) {
            // A word that is no number gives tab 0.
            place().tab = std::atoi(words[++i]);
        } else if (word == "--code" && *value) {
            place().code = words[++i];
        } else if (word == "--size" &&
                   std::sscanf(value, "%dx%d", &arguments.width, &arguments.height) == 2) {
            // The size was read from the word ahead, which is passed over here. "--size 600x900"
            // matches two numbers; "--size 600" matches one and ends in the last branch, so main
            // prints the usage and leaves.
            ++i;
        } else if (word == "--frames" && std::sscanf(value, "%d", &arguments.frames) == 1) {
            ++i;
        } else {
            arguments.understood = false;
        }
    }
    return arguments;
}

std::filesystem::path ServerFolder(const Folders& folders) { return folders.persistent / "localgame"; }

// As if the device were lost, but not the server with it.
void ForgetPlayer(const Folders& folders) {
    localgame::ForgetPlayers(ServerFolder(folders));
    std::error_code gone;
    // With the error code, a folder that cannot be opened yields no entries instead of an
    // exception. The server's folder is left out here, as its players were dealt with above.
    for (auto& entry : std::filesystem::directory_iterator(folders.persistent, gone))
        if (entry.path() != ServerFolder(folders)) std::filesystem::remove_all(entry, gone);
    std::filesystem::remove_all(folders.cache, gone);
}

// Whatever the game would keep on the device goes into this folder, and with it.
void KeepNothing(const TemporaryFolder& folder) {
    // The last argument replaces a value that was set from outside.
    setenv("ROSARIUM_DATA", (folder.Path() / "data").c_str(), true);
    setenv("ROSARIUM_CACHE", (folder.Path() / "cache").c_str(), true);
}

std::unique_ptr<localgame::Server> StartServer(const Folders& folders, const std::string& player) {
    localgame::Options options{
        .folder = ServerFolder(folders), .seed = std::random_device()(), .remembers = false};
    // Without a name the option keeps its default.
    if (!player.empty()) options.player = player;
    return std::make_unique<localgame::Server>(options);
}

// Also for whoever has started the game from her desktop, where no terminal is seen. Some desktops lack the
// letters for her words in such a window.
int GiveUp(const std::string& why, const std::string& inHerWords) {
    fmt::print(stderr, "{}\n", why);
    ShowMessage(title, fmt::format("{}\n{}", inHerWords, why));
    return 1;
}

}  // namespace

int main(int count, char** words) {
    Arguments arguments = Read(count, words);
    if (!arguments.understood) {
        fmt::print("{}", usage);
        return 2;
    }
    if (!arguments.scene.empty() && !IsScene(arguments.scene)) {
        fmt::print(stderr, "there is no scene {}\n", arguments.scene);
        return 2;
    }
    Option<ClientOptions> options;
    if (!arguments.server.empty()) {
        // A file that cannot be read counts as empty text, so it ends in the same message as one
        // with the wrong content.
        options = Json::Parse(ReadFile(arguments.server).value_or("")).As<ClientOptions>();
        if (!options) {
            fmt::print(stderr, "{} does not say where a game server is\n", arguments.server);
            return 2;
        }
    }
    // Declared ahead of the lock, the server and the game, so the temporary folder is destroyed
    // after them.
    std::optional<TemporaryFolder> borrowed;
    if (!arguments.player.empty()) KeepNothing(borrowed.emplace());
    Folders folders = Folders::Usual("rosarium");
    // Taken before ForgetPlayer, so that a second start cannot delete the data of a game that is
    // running.
    FolderLock lock(folders.persistent);
    if (lock.IsTaken()) return GiveUp("The game is running already.", "ゲームはすでに起動しています。");
    if (arguments.newPlayer) ForgetPlayer(folders);
    // It starts while the window opens.
    std::future<std::unique_ptr<localgame::Server>> starting;
    // Folders and name are copied for the other thread. If main returns early because no window
    // opens, the future's destructor still waits until the server has been started.
    if (arguments.server.empty())
        starting = std::async(std::launch::async, StartServer, folders, arguments.player);
    OpenedDisplay opened = OpenWindow(title, arguments.width, arguments.height);
    if (!opened.display) {
        fmt::print(
            stderr,
            "No window: {}\nWithout a screen, xvfb-run ./run gives it one, and ./test plays it unseen.\n",
            opened.error);
        return 1;
    }

    // The server outlives the game, which still speaks to it at its end.
    std::unique_ptr<localgame::Server> server;
    Game game;
    try {
        if (starting.valid()) {
            // Waits for the server, and throws here whatever StartServer threw, which is why it
            // stands inside the try. From here on the options are filled, either by this server or
            // by the file read above.
            server = starting.get();
            options = localgame::OptionsFor(*server);
        }
        StartClient(game, Platform::Desktop({.app = "rosarium"}), *options);
    } catch (const std::exception& error) {
        return GiveUp(fmt::format("The game cannot begin: {}", error.what()), "ゲームをはじめられません。");
    }
    game.Keep<DirectStart>() = {arguments.scene, arguments.place ? *arguments.place : SceneArgument()};
    if (arguments.frames > 0) {
        // The count lives inside the lambda. With --frames 3 it falls to 2, 1 and 0, and the third
        // call asks for the end.
        game.At(Game::Phase::End, [&game, left = arguments.frames]() mutable {
            if (--left == 0) game.Keep<AppEvents>().asksForEnd = true;
        });
    }
    auto invitation = ServerFolder(folders) / "server.json";
    // Written for a server of our own and removed after the loop, so the file is there while
    // others can join.
    if (server) WriteFileSafely(invitation, localgame::SettingsFor(*server));
    RunLoop(game, *opened.display);
    std::error_code gone;
    if (server) std::filesystem::remove(invitation, gone);
    return 0;
}
