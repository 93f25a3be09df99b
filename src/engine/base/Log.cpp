/*
 * Sends each line to a coloured logger on stderr and then to every living LogListener. The level
 * set by SetLogLevel filters the logger alone, so listeners hear everything. All share one state
 * that is built on first use, and its lock covers the list of listeners and the calls to them.
 */
#include "engine/base/Log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <mutex>
#include <vector>

namespace engine {
namespace {

// Written by every thread, older than any game and alive after the last one.
struct LogState {
    std::recursive_mutex lock;  // a listener may write as well
    std::vector<LogListener*> listeners;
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

LogListener::LogListener(Hear hear) : _hear(std::move(hear)) {
    std::lock_guard guard(State().lock);
    State().listeners.push_back(this);
}

LogListener::~LogListener() {
    // Waits for a line that another thread is handing out, so that thread no longer calls this
    // listener once it is gone.
    std::lock_guard guard(State().lock);
    std::erase(State().listeners, this);
}

void WriteLog(LogLevel level, std::string_view file, std::string_view text) {
    State().out->log(ToSpdlog(level), "{}: {}", file.substr(0, file.rfind('.')), text);
    std::lock_guard guard(State().lock);
    // By index, since a listener that creates another one during its call may move the vector.
    for (size_t i = 0; i < State().listeners.size(); ++i) State().listeners[i]->_hear(level, file, text);
}

}  // namespace engine
