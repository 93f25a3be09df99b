/*
 * Lets a test play the phone and the services around it. The phone answers questions from public
 * fields that the test sets beforehand, and adds a line of text to `calls` for most requests.
 * Callbacks are answered within the call itself, except for an advertising id that is held back
 * and for video events, which the test sends through `videoListener`. ScriptedPlatform keeps its
 * parts under their own types as well, so that a test can reach what the base's fields do not
 * show.
 */
#pragma once

#include <string>
#include <vector>

#include "platform/Platform.h"
#include "platform/movie/ScriptedMoviePlayer.h"
#include "platform/web/ScriptedWebPage.h"

namespace engine {

// Stands for all that only a phone has, and writes down what it is asked: "Share text https://… picture.png",
// "LocalNotificationManager.NotificationCancel 10".
class ScriptedPhone : public Device,
                      public Analytics,
                      public CrashReporter,
                      public Attribution,
                      public RewardedVideo,
                      public NativeBridge {
  public:
    std::vector<std::string> calls;

    DeviceInfo info{"0123456789abcdef", "Phone", "System 1", "Processor", "1.0.0", 1};
    std::string clipboard;
    bool hasBrowser = true;
    std::string advertisingId;
    bool holdsAdvertisingIdBack = false;
    std::function<void(const std::string&)> advertisingIdAsker;  // who waits for it then
    int trackingStatus = -1;
    std::vector<std::string> readyVideos;
    std::function<void(const AdEvent&)> videoListener;  // call it to let something happen

    ScriptedPhone();

    const DeviceInfo& Info() const override { return info; }
    void SetClipboard(const std::string& text) override { clipboard = text; }
    std::string Clipboard() const override { return clipboard; }
    void Share(const std::string& text, const std::string& url,
               const std::filesystem::path& picture) override {
        Note("Share", text, url, picture.string());
    }
    void Vibrate() override { Note("Vibrate"); }

    // Three of the bases bring a Start(); only the parameters tell them apart.
    void Start(std::function<void(const std::string&)> answer) override { answer(""); }
    void LogEvent(const std::string& name, const std::map<std::string, std::string>& parameters) override;

    void SetUser(const std::string& hash) override { Note("SetUser", hash); }
    void Log(const std::string& line) override { Note("Log", line); }
    void Record(const std::string& message) override { Note("Record", message); }

    void Start(const std::string& appToken) override { Note("StartAttribution", appToken); }
    void Track(const std::string& eventToken) override { Note("Track", eventToken); }
    void AskAdvertisingId(std::function<void(const std::string&)> answer) override {
        if (!holdsAdvertisingIdBack) return answer(advertisingId);
        // One asker is kept. A second question before the test has answered replaces the first
        // callback.
        advertisingIdAsker = std::move(answer);
    }
    int TrackingStatus() const override { return trackingStatus; }
    // Answers with the status as it stands, so the user's choice is played by setting
    // `trackingStatus` before this call.
    void AskForTracking(std::function<void(int)> answer) override { answer(trackingStatus); }

    // An empty listener given to Start() leaves this false.
    bool IsStarted() const override { return videoListener != nullptr; }
    void Start(const std::string& key, std::function<void(const AdEvent&)> listener) override {
        videoListener = listener;
    }
    // Loading leaves a note and nothing more: a unit is ready once the test puts its name into
    // `readyVideos`, and Show() does not take it out again.
    void Load(const std::string& unit) override { Note("LoadVideo", unit); }
    bool IsReady(const std::string& unit) const override;
    void Show(const std::string& unit) override { Note("ShowVideo", unit); }

    NativeValue Call(const std::string& plugin, const std::string& method,
                     const NativeArguments& arguments) override;

  private:
    // The note is written even when `hasBrowser` is false and the caller learns that nothing was
    // opened.
    bool Open(const std::string& url) override {
        Note("Open", url);
        return hasBrowser;
    }
    // An empty word still adds its space: "Share", "a", "" and "p.png" give "Share a  p.png" with
    // two spaces in the middle.
    template <class... Words>
    void Note(std::string line, const Words&... words) {
        ((line += " " + words), ...);
        calls.push_back(std::move(line));
    }
};

// For tests: nothing leaves the process, sound runs on game time, and work is done inside Deliver().
struct ScriptedPlatform : Platform {
    ScriptedPlatform();

    TemporaryFolder folder;
    std::shared_ptr<ScriptedHttp> server = std::make_shared<ScriptedHttp>();
    std::shared_ptr<ScriptedPhone> phone = std::make_shared<ScriptedPhone>();
    std::shared_ptr<ScriptedWebBrowser> pages = std::make_shared<ScriptedWebBrowser>();
    std::shared_ptr<ScriptedMoviePlayers> players = std::make_shared<ScriptedMoviePlayers>();
};

}  // namespace engine
