#include "engine/base/Log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <mutex>

namespace engine {
namespace {

// Written by every thread, older than any game and alive after the last one.
struct LogState {
    std::mutex lock;
    LogListener listener;
    std::shared_ptr<spdlog::logger> out = spdlog::stderr_color_mt("rosarium");
    LogState() { out->set_pattern("%H:%M:%S.%e %^%L%$ %v"); }
};

LogState& State() {
    static LogState state;
    return state;
}

spdlog::level::level_enum ToSpdlog(LogLevel level) {
    switch (level) {
        case LogLevel::Debug: return spdlog::level::debug;
        case LogLevel::Info: return spdlog::level::info;
        case LogLevel::Warning: return spdlog::level::warn;
        case LogLevel::Error: break;
    }
    return spdlog::level::err;
}

}  // namespace

void SetLogLevel(LogLevel level) { State().out->set_level(ToSpdlog(level)); }

LogListener SetLogListener(LogListener listener) {
    std::lock_guard guard(State().lock);
    return std::exchange(State().listener, std::move(listener));
}

void WriteLog(LogLevel level, std::string_view file, std::string_view text) {
    State().out->log(ToSpdlog(level), "{}: {}", file.substr(0, file.rfind('.')), text);
    std::unique_lock guard(State().lock);
    LogListener listener = State().listener;
    guard.unlock();
    if (listener) listener(level, file, text);
}

}  // namespace engine
