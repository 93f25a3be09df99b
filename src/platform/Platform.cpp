#include "platform/Platform.h"

#include <malloc.h>

#include "engine/base/Log.h"
#include "platform/DesktopDevice.h"

namespace engine {
namespace {

// Before the first thread begins, which would get a heap of its own.
[[gnu::constructor]] void TuneAllocator() {
    // The memory of one picture serves the next. By default the system takes back that of many at once, and
    // the game's thread stands still for milliseconds if it happens to let go of the last. Large blocks too:
    // the parser reserves fifteen times the size of a master, and fresh pages cost more than parsing.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 128 << 20);
    // What lies free at the end of a thread's own heap is of no use to the others, and cannot be returned on
    // demand: a movie's decoders would leave 70 MB behind.
    mallopt(M_ARENA_MAX, 1);
}

class LoggedAnalytics : public Analytics {
  public:
    void Start(std::function<void(const std::string&)> answer) override { answer(""); }
    void LogEvent(const std::string& name, const std::map<std::string, std::string>&) override {
        LOG_INFO("would count the event {}", name);
    }
};

// The log already has what it would report.
class NoCrashReporter : public CrashReporter {
  public:
    void SetUser(const std::string&) override {}
    void Log(const std::string&) override {}
    void Record(const std::string&) override {}
};

class LoggedAttribution : public Attribution {
  public:
    void Start(const std::string&) override { LOG_INFO("would start attribution"); }
    void Track(const std::string& eventToken) override { LOG_INFO("would track an event"); }
    void AskAdvertisingId(std::function<void(const std::string&)> answer) override { answer(""); }
    int TrackingStatus() const override { return -1; }
    void AskForTracking(std::function<void(int)> answer) override { answer(-1); }
};

// Whoever reads it can play as her.
void KeepFromOthers(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
}

Work<std::monostate> SweepFolders(Workers& workers, const Folders& folders) {
    // The clock of files ticks coarsely: what this run writes must never look older than its start.
    auto start = std::filesystem::file_time_type::clock::now() - std::chrono::milliseconds(100);
    return workers.Run([folders, start] {
        for (const auto& folder : {folders.persistent, folders.cache}) SweepUnfinishedFiles(folder, start);
    });
}

}  // namespace

std::shared_ptr<Platform> Platform::Desktop(const PlatformOptions& options) {
    auto platform = std::make_shared<Platform>();
    platform->workers = std::make_shared<Workers>();
    platform->folders = Folders::Usual(options.app);
    KeepFromOthers(platform->folders.persistent);
    platform->sweeping = SweepFolders(*platform->workers, platform->folders);
    platform->preferences = std::make_shared<Preferences>(platform->folders.persistent / "preferences");
    platform->http = MakeDesktopHttp();
    platform->sound = std::make_shared<Sound>(
        *platform->workers, options.silent ? Sound::Output::Silence : Sound::Output::Speakers);
    platform->movies = MakeDesktopMoviePlayers(options.silent);
    platform->browser = MakeDesktopWebBrowser(platform->folders);
    platform->device = MakeDesktopDevice(options, platform->folders);
    platform->analytics = std::make_shared<LoggedAnalytics>();
    platform->crashes = std::make_shared<NoCrashReporter>();
    platform->attribution = std::make_shared<LoggedAttribution>();
    platform->native = std::make_shared<NativeBridge>();
    ProvideDesktopPlugins(*platform->native, platform->device->Info());
    return platform;
}

void Platform::Deliver(double seconds) {
    http->Deliver();
    workers->Deliver();
    native->Deliver();
    sound->Advance(seconds);
}

void Platform::ReturnFreeMemory() {
    returning = workers->Run([] { malloc_trim(0); }, {}, Priority::Low);
}

void Platform::Pause(bool paused) {
    sound->PauseAll(paused);
    if (paused) preferences->Save();
}

}  // namespace engine
