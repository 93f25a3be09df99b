#pragma once

#include <fmt/format.h>

#include <functional>
#include <string_view>

// The one log. A line is prefixed with the source file that writes it. Never write secrets or identifiers
// here.
namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };

// Lines below this level are dropped.
void SetLogLevel(LogLevel level);

// For as long as it lives it hears every line that is written, also what the level drops from the console:
// tests, and the crash reporter. The thread that writes calls it.
class LogListener {
  public:
    using Hear = std::function<void(LogLevel, std::string_view file, std::string_view text)>;

    explicit LogListener(Hear hear);
    ~LogListener();
    LogListener(const LogListener&) = delete;

  private:
    friend void WriteLog(LogLevel level, std::string_view file, std::string_view text);
    Hear _hear;
};

void WriteLog(LogLevel level, std::string_view file, std::string_view text);

}  // namespace engine

#define LOG_AT(level, ...) ::engine::WriteLog(level, __FILE_NAME__, ::fmt::format(__VA_ARGS__))
#define LOG_INFO(...) LOG_AT(::engine::LogLevel::Info, __VA_ARGS__)
#define LOG_WARNING(...) LOG_AT(::engine::LogLevel::Warning, __VA_ARGS__)
#define LOG_ERROR(...) LOG_AT(::engine::LogLevel::Error, __VA_ARGS__)
