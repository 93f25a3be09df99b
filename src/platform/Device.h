#pragma once

#include <filesystem>
#include <string>

namespace engine {

struct DeviceInfo {
    std::string identifier;  // stays the same on this device; never log it
    std::string model;
    std::string operatingSystem;
    std::string processor;
    std::string appVersion;  // "1.2.0"
    int buildNumber = 0;
};

// What the device does for any app.
class Device {
  public:
    static constexpr int neverSleep = -1;
    static constexpr int systemSleep = -2;

    virtual ~Device() = default;

    virtual const DeviceInfo& Info() const = 0;
    virtual void SetClipboard(const std::string& text) = 0;
    virtual std::string Clipboard() const = 0;
    // Web addresses only; false when it was another, or nothing opens it.
    bool OpenInBrowser(const std::string& url);
    // The share sheet with a text, a link and a picture.
    virtual void Share(const std::string& text, const std::string& url,
                       const std::filesystem::path& picture) = 0;
    virtual void Vibrate() = 0;

    // Seconds without a touch until the screen goes dark, or one of the two above.
    virtual void SetSleepTimeout(int seconds) { _sleepTimeout = seconds; }
    int SleepTimeout() const { return _sleepTimeout; }

  private:
    virtual bool Open(const std::string& url) = 0;

    int _sleepTimeout = systemSleep;
};

}  // namespace engine
