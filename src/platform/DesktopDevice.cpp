/*
 * Plays the device on a Linux desktop. The facts come from uname and a kept identifier, the
 * clipboard and the screen saver go through SDL, and web addresses go to xdg-open; what has no
 * counterpart here is written to the log. ProvideDesktopPlugins registers functions under the
 * class and method names that the app calls over the native bridge, and some of them answer with
 * messages of their own.
 */
#include "platform/DesktopDevice.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

#include <random>

#include "engine/base/Log.h"
#include "engine/loop/Loop.h"

namespace engine {

// Open is private and called just from here, so this test comes before each start of a browser.
bool Device::OpenInBrowser(const std::string& url) {
    std::string origin = OriginOf(url);
    if (origin.starts_with("http://") || origin.starts_with("https://")) return Open(url);
    LOG_ERROR("only web addresses open in the browser");
    return false;
}

namespace {

// Made once; a file of its own, because the preferences may be cleared.
std::string DesktopIdentifier(const std::filesystem::path& file) {
    // An empty file counts as none and is written anew.
    if (auto kept = ReadKeptFile(file); kept && !kept->empty()) return *kept;
    std::random_device random;
    std::string fresh;
    // Four numbers of 32 bits give 32 hex digits. The padding keeps the length fixed: 7 becomes
    // "00000007".
    for (int i = 0; i < 4; ++i) fresh += fmt::format("{:08x}", random());
    WriteFileSafely(file, fresh);
    return fresh;
}

class DesktopDevice : public Device {
  public:
    DesktopDevice(const PlatformOptions& options, const Folders& folders) {
        utsname system{};
        uname(&system);
        // In the persistent folder, since the system may empty the cache and the identifier has to
        // stay the same.
        _info = {.identifier = DesktopIdentifier(folders.persistent / "device"),
                 .model = "Desktop",
                 .operatingSystem = fmt::format("{} {}", system.sysname, system.release),
                 .processor = system.machine,
                 .appVersion = options.version,
                 .buildNumber = options.buildNumber};
    }

    const DeviceInfo& Info() const override { return _info; }

    // Without a window there is no clipboard to share with others, so it is ours alone.
    void SetClipboard(const std::string& text) override {
        // Stored in both places, because Clipboard decides anew at each call which of them to
        // read.
        _clipboard = text;
        SDL_SetClipboardText(text.c_str());
    }
    std::string Clipboard() const override { return SDL_WasInit(SDL_INIT_VIDEO) ? CopiedText() : _clipboard; }

    void Share(const std::string& text, const std::string& url,
               const std::filesystem::path& picture) override {
        LOG_INFO("would share \"{}\", {} and the picture {}", text, url, picture.filename().string());
    }
    void Vibrate() override { LOG_INFO("would vibrate"); }
    void SetSleepTimeout(int seconds) override {
        Device::SetSleepTimeout(seconds);
        // systemSleep and any number of seconds both leave the screen to the system's own
        // settings; the number is only remembered by the base class.
        seconds == neverSleep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

  private:
    bool Open(const std::string& url) override {
        // Collects the earlier starters that have ended, which would otherwise stay as zombies.
        // waitpid gives 0 for one that still runs, and that one stays in the list.
        std::erase_if(_started, [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; });
        // Copies, because the argument list wants writable text. The address is one argument with
        // no shell in between, so "&" or ";" in it have no special meaning.
        std::string program = "xdg-open", address = url;
        char* arguments[] = {program.data(), address.data(), nullptr};
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_addclosefrom_np(&actions,
                                                 3);  // our files and connections are none of its business
        pid_t process = 0;
        // The error number is the return value here, not errno. Success means only that xdg-open
        // has started; nobody waits to learn what it makes of the address.
        int error = posix_spawnp(&process, program.c_str(), &actions, nullptr, arguments, environ);
        posix_spawn_file_actions_destroy(&actions);
        if (error != 0) {
            LOG_ERROR("no browser opens: {}", std::generic_category().message(error));
            return false;
        }
        _started.push_back(process);
        return true;
    }

    DeviceInfo _info;
    std::string _clipboard;
    std::vector<pid_t> _started;
};

}  // namespace

std::shared_ptr<Device> MakeDesktopDevice(const PlatformOptions& options, const Folders& folders) {
    return std::make_shared<DesktopDevice>(options, folders);
}

void ProvideDesktopPlugins(NativeBridge& native, const DeviceInfo& info) {
    // Nothing is converted: std::get throws when the argument at that place holds another type.
    auto text = [](const NativeArguments& arguments, size_t place) {
        return std::get<std::string>(arguments.at(place));
    };
    auto number = [](const NativeArguments& arguments, size_t place) {
        return std::get<int>(arguments.at(place));
    };

    // The app's main activity.
    native.Provide("Activity", "finishApplication", [](const NativeArguments&) -> NativeValue {
        // The quit is put into SDL's event queue, so this call returns before anything shuts down.
        SDL_Event quit{.type = SDL_QUIT};
        SDL_PushEvent(&quit);
        return {};
    });
    // The bridge is captured by reference and must still be in place when this runs. All three
    // messages, start, result and end, are sent before the call returns.
    native.Provide("Activity", "initializeBvRound", [&native](const NativeArguments&) -> NativeValue {
        native.Send("CoreManager", "onStartGenerateIdentify");
        native.Send("CoreManager", "onGetAdIdInfo",
                    R"({"advertisingIdentify":"","isLimitAdTracking":"true"})");
        native.Send("CoreManager", "onEndGenerateIdentify", "desktop");
        return {};
    });

    // Who this device is, and how pushed messages find it.
    auto answer = [](const std::string& value) {
        // The text is copied into the function, so `info` is needed only while the plug-ins are
        // being provided.
        return [value](const NativeArguments&) -> NativeValue { return value; };
    };
    native.Provide("HalvoDID", "get", answer(info.identifier));
    native.Provide("OstrelCommonUserId", "get", answer(info.identifier));
    native.Provide("HalvoPushUtilities", "getInstanceID", answer(""));
    native.Provide("HalvoPushUtilities", "runPush", [](const NativeArguments&) -> NativeValue {
        LOG_INFO("would register for pushed messages");
        return {};
    });

    // Number, title, message, three empty texts, 13, and the seconds until then.
    native.Provide(
        "LocalNotificationManager", "NotificationSetting", [=](const NativeArguments& a) -> NativeValue {
            LOG_INFO("would show notification {} in {} s: {}", number(a, 0), number(a, 7), text(a, 1));
            return {};
        });
    // The two helpers are captured by copy, as they are gone when the bridge calls this.
    native.Provide("LocalNotificationManager", "NotificationCancel",
                   [=](const NativeArguments& a) -> NativeValue {
                       LOG_INFO("would cancel notification {}", number(a, 0));
                       return {};
                   });
}

}  // namespace engine
