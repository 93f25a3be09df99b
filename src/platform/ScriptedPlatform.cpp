/*
 * Fills a platform with parts that run inside the process, and keeps the phone's record of what it
 * was asked. One ScriptedPhone serves as six of the platform's parts, so events, native calls and
 * the other requests it writes down share one list in the order they came. Native calls are
 * written down first and then passed on to the handlers of NativeBridge.
 */
#include "platform/ScriptedPlatform.h"

#include "platform/DesktopDevice.h"

namespace engine {

ScriptedPhone::ScriptedPhone() {
    ProvideDesktopPlugins(*this, info);
    Provide("Activity", "finishApplication", [](const NativeArguments&) { return NativeValue(); });
}

void ScriptedPhone::LogEvent(const std::string& name, const std::map<std::string, std::string>& parameters) {
    std::string line = "LogEvent " + name;
    // The map yields its keys sorted, so the line does not depend on the order of adding: b=2 and
    // a=1 give "LogEvent name a=1 b=2".
    for (const auto& [key, value] : parameters) line += " " + key + "=" + value;
    calls.push_back(line);
}

bool ScriptedPhone::IsReady(const std::string& unit) const {
    return std::find(readyVideos.begin(), readyVideos.end(), unit) != readyVideos.end();
}

NativeValue ScriptedPhone::Call(const std::string& plugin, const std::string& method,
                                const NativeArguments& arguments) {
    std::string line = plugin + "." + method;
    for (const NativeValue& argument : arguments) {
        // An argument that holds none of these three types adds nothing to the line.
        if (auto* text = std::get_if<std::string>(&argument)) line += " " + *text;
        if (auto* number = std::get_if<int>(&argument)) line += fmt::format(" {}", *number);
        if (auto* flag = std::get_if<bool>(&argument)) line += *flag ? " true" : " false";
    }
    calls.push_back(line);
    return NativeBridge::Call(plugin, method, arguments);
}

ScriptedPlatform::ScriptedPlatform() {
    // Has to come before the sound, which is given *workers.
    workers = std::make_shared<Workers>(0);
    folders = {folder.Path() / "data", folder.Path() / "cache", Folders::Usual("").content};
    preferences = std::make_shared<Preferences>();
    http = server;
    sound = std::make_shared<Sound>(*workers, Sound::Output::Silence);
    movies = players;
    browser = pages;
    device = phone;
    analytics = phone;
    crashes = phone;
    attribution = phone;
    videos = phone;
    native = phone;
}

std::shared_ptr<ScriptedPlatform> Platform::Scripted() { return std::make_shared<ScriptedPlatform>(); }

}  // namespace engine
