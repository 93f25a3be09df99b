#pragma once

#include <functional>
#include <map>
#include <string>

// Services of others to which the app reports. Their answers may come at once or in a later frame.
namespace engine {

class Analytics {
  public:
    virtual ~Analytics() = default;
    // Answers with what keeps it from working, or an empty text.
    virtual void Start(std::function<void(const std::string& problem)> answer) = 0;
    virtual void LogEvent(const std::string& name,
                          const std::map<std::string, std::string>& parameters = {}) = 0;
};

class CrashReporter {
  public:
    virtual ~CrashReporter() = default;
    // A hash: reports never tell who somebody is.
    virtual void SetUser(const std::string& hash) = 0;
    // Goes along with the next report.
    virtual void Log(const std::string& line) = 0;
    // An error that the app survived.
    virtual void Record(const std::string& message) = 0;
};

// Where players came from.
class Attribution {
  public:
    virtual ~Attribution() = default;
    virtual void Start(const std::string& appToken) = 0;
    virtual void Track(const std::string& eventToken) = 0;
    virtual void AskAdvertisingId(std::function<void(const std::string& id)> answer) = 0;
    // Whether the player lets himself be tracked: 0 while he has not been asked, -1 where nobody asks.
    virtual int TrackingStatus() const = 0;
    virtual void AskForTracking(std::function<void(int status)> answer) = 0;
};

struct AdEvent {
    enum class Kind { Loaded, LoadFailed, DisplayFailed, Displayed, Clicked, Hidden, Rewarded };
    Kind kind{};
    std::string unit;
    std::string detail = {};
};

// Videos that earn the player something.
class RewardedVideo {
  public:
    virtual ~RewardedVideo() = default;
    virtual bool IsStarted() const = 0;
    virtual void Start(const std::string& key, std::function<void(const AdEvent&)> listener) = 0;
    virtual void Load(const std::string& unit) = 0;
    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Show(const std::string& unit) = 0;
};

}  // namespace engine
