/*
 * Brings the game up step by step, then turns what the platform and the server report into
 * notices, phone notifications and memory clearing. LoadAppManager puts the component on a lasting
 * node; Start subscribes to the app's events and runs StartUp, which prepares the managers in
 * order, raises _isInitialized and loads the first scene. Until that flag is up, back presses are
 * dropped and the frame counter behind memory warnings stands still. Instance() dereferences the
 * kept reference, so LoadAppManager has to run before it.
 */
#include "core/TirelaAppManager.h"

#include <array>
#include <charconv>

#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/LocalNotification.h"
#include "core/TirelaCustomActiviryUtil.h"
#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "foundations/Url.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

constexpr double backKeyPressTimeSpan = 2.5;

// In these a new resource hash is noted without a word: nothing has been loaded yet, or the story must not
// break off.
constexpr std::array<std::string_view, 6> DontShowResourceUpdateNoticeScenes{
    "", "BootStrap", "BootScene", "TitleScene", "PrologueStoryScene", "ChangePartnerScene"};

struct AppManagerPlace {
    Ref<TirelaAppManager> instance;
};

void Step(const char* name, const std::function<void()>& action) {
    LOG_INFO("TirelaAppManager {}", name);
    if (action) return action();
    LOG_INFO("nobody has given {} anything to do", name);
}

// Reads three numbers from the front of the text: "1.12.3" gives {1, 12, 3}. "1.2" gives nothing,
// because no digits are left for the third part, and whatever follows the third number is ignored.
Option<std::array<int, 3>> VersionParts(std::string_view text) {
    std::array<int, 3> parts{};
    for (int& part : parts) {
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), part);
        if (error != std::errc()) return {};
        text.remove_prefix(end - text.data());
        if (text.starts_with('.')) text.remove_prefix(1);
    }
    return parts;
}

}  // namespace

REGISTER_COMPONENT(TirelaAppManager);

void TirelaAppManager::Describe(Description& d) {
    d.Has(MEMBERS(TirelaAppManager, onBackKeyDown, ApplicationReceiveMemoryWarning,
                  permissionRequestResultsCallBack));
}

bool CheckLatestVersion(std::string_view appVersion, std::string_view storeVersion) {
    auto own = VersionParts(appVersion), store = VersionParts(storeVersion);
    if (!own || !store) LOG_WARNING("version {} cannot be compared with {}", appVersion, storeVersion);
    // The arrays compare part by part as numbers, so 1.9.0 is older than 1.10.0, which a
    // comparison of texts would get wrong. A version that cannot be read gives false and so never
    // asks for an update.
    return own && store && *own < *store;
}

void TirelaAppManager::LoadAppManager() {
    LOG_INFO("TirelaAutoLoader Before scene loaded");
    Game& game = Game::Current();
    Ref<TirelaAppManager>& instance = game.Keep<AppManagerPlace>().instance;
    if (instance) LOG_ERROR("AppManager」が複数存在するようです。");
    instance = game.LastingRoot().AddChild("AppManager").Add<TirelaAppManager>();
}

TirelaAppManager& TirelaAppManager::Instance() { return *Game::Current().Keep<AppManagerPlace>().instance; }

bool TirelaAppManager::Isinitialized() {
    auto& instance = Game::Current().Keep<AppManagerPlace>().instance;
    return instance && instance->_isInitialized;
}

// Whoever looks after the game hears of the errors that it survives.
void TirelaAppManager::Enabled() {
    auto crashes = GetGame().Keep<Platform>().crashes;
    // The listener lives as long as _errorLog holds it; Disabled resets that, so errors are passed
    // on only while the component is enabled.
    _errorLog = std::make_unique<LogListener>(
        [crashes](LogLevel level, std::string_view file, std::string_view text) {
            if (level != LogLevel::Error) return;
            crashes->Log("---------------- error ----------------");
            crashes->Log(std::string(file));
            crashes->Record(std::string(text));
        });
}

void TirelaAppManager::Start() {
    AppEvents& events = GetGame().Keep<AppEvents>();
    events.onFocus.Subscribe(*this, [this](bool focused) { SetFocus(focused); });
    // A pause is the opposite of focus, and one switch to another app may raise both events.
    // SetFocus ignores a repeated state, so the work is done once.
    events.onPause.Subscribe(*this, [this](bool paused) { SetFocus(!paused); });
    events.onLowMemory.Subscribe(*this, [this] { ApplicationReceiveMemoryWarning(); });
    GetGame().Keep<Input>().onBack.Subscribe(*this, [this] { onBackKeyDown(); });
    StartRoutine(StartUp());
}

Routine<> TirelaAppManager::StartUp() {
    AppStart& start = GetGame().Keep<AppStart>();
    Step("Start", start.splash);
    co_await Seconds(1);
    Step("CoreManager", start.coreManager);
    co_await NextFrame();
    Step("AppSceneManager", AppSceneManager::Initialize);
    co_await NextFrame();
    Step("WWWClientConf", WWWClientConf::Initialize);
    co_await NextFrame();
    Step("TapEffectManager", start.tapEffects);
    co_await NextFrame();
    Step("EventManager", start.events);
    co_await NextFrame();
    // The throttle loops without end, so it runs as a routine of its own; awaiting it here would
    // keep the first scene from loading.
    Step("BackButton", [this] { StartRoutine(ThrottleBackKey()); });
    // The flag goes up before BootScene is asked for, so code of that scene already finds
    // Isinitialized() true.
    _isInitialized = true;
    AppSceneManager::Instance().LoadScene("BootScene", true);
    LOG_INFO("TirelaAppManager Start Done.");
}

void TirelaAppManager::Update() {
    // Counts frames, not seconds, since the start-up ended or memory was last freed.
    if (_isInitialized) ++_gcReloadTime;
}

// --- what the server tells with every reply ---

void TirelaAppManager::OnHttpHeaderRecieve(const HttpHeaders& headers) {
    // A missing header reads as an empty text: no maintenance, and a version that cannot be
    // compared.
    auto read = [&](std::string_view name) {
        auto found = headers.find(name);
        return found == headers.end() ? std::string() : found->second;
    };
    if (read("Mainte-Mode") == "true") {
        // Maintenance returns at once, so the notice about a new version does not come on top of
        // it.
        return UIManager::Instance().ShowMaintenanceNotice(Url::Unescape(read("Mainte-Title")),
                                                           Url::Unescape(read("Mainte-Message")));
    }
    const std::string& own = GetGame().Keep<Platform>().device->Info().appVersion;
    if (CheckLatestVersion(own, read("Binary-Version"))) {
        UIManager::Instance().ShowVersionUpdateNotice(read("Binary-Url"), read("Minimum-Os-Version"));
    }
}

void TirelaAppManager::OnResourceHashDataRecieve(const std::string& hash) {
    std::string known = UserConfig::ResourceHash.Get();
    if (hash.empty() || known == hash) return;
    // The hash is stored before it is decided whether to tell the player. The first hash ever is
    // therefore noted silently, and one that arrives in a quiet scene brings no notice later
    // either, because it then equals the known one.
    UserConfig::ResourceHash.Set(hash);
    if (known.empty()) return;
    LOG_INFO("Need to Update Resource HashData:{}", hash);
    const std::string& scene = AppSceneManager::Instance().ActiveScene();
    if (std::ranges::find(DontShowResourceUpdateNoticeScenes, scene) ==
        DontShowResourceUpdateNoticeScenes.end()) {
        UIManager::Instance().ShowResourceUpdateNotice();
    }
}

// --- what the platform tells ---

void TirelaAppManager::ApplicationReceiveMemoryWarning() {
    // Warnings often come in bursts. With a limit of 15 the counter has to reach 16 before memory
    // is freed, and the reset below starts the wait again.
    if (_gcReloadTime <= GC_WAIT_FLAME) return;
    LOG_WARNING("メモリワーニング！");
    GetGame().Keep<AppStart>().freeMemory();
    _gcReloadTime = 0;
}

// After a quiet time two presses are heard, the next only when the span since the last clearing is over.
Routine<> TirelaAppManager::ThrottleBackKey() {
    while (true) {
        co_await Until([this] { return _isOnBackButtonClick; });
        co_await NextFrame();
        _isOnBackButtonClick = false;
        // With presses at 0, 1 and 2 seconds, the first is heard and its flag cleared a frame
        // later. The second is heard as well, but its flag stays up until this wait ends, so the
        // third is dropped.
        co_await Seconds(backKeyPressTimeSpan);
    }
}

void TirelaAppManager::onBackKeyDown() {
    // The exchange tests and raises the flag in one step. The start-up test comes first, so a
    // press before the throttle runs leaves the flag down.
    if (!_isInitialized || std::exchange(_isOnBackButtonClick, true)) return;
    UIManager::Instance().OnBackKey();
}

void TirelaAppManager::permissionRequestResultsCallBack(std::string result) {
    LOG_INFO("Permission:{}", result);
    _runTimePermissionState = std::move(result);
}

void TirelaAppManager::ShowFinishDialog() { Instance().StartRoutine(Instance().Finish()); }

Routine<> TirelaAppManager::Finish() {
    // The marker has to be written before the dialog opens, or it could overwrite a quick answer
    // and the wait below would not end. Any other value that permissionRequestResultsCallBack
    // stores wakes the routine, but only "AppFinish" leaves the game.
    _runTimePermissionState = "AppEnd";
    TirelaCustomActiviryUtil::BeforeAppFinishDialog(Localize("FINISH_APPLICATION_MODAL_TITLE"),
                                                    Localize("FINISH_APPLICATION_MESSAGE"), Localize("OK2"),
                                                    Localize("NO"));
    co_await Until([this] { return _runTimePermissionState != "AppEnd"; });
    if (_runTimePermissionState != "AppFinish") co_return;
    TirelaCustomActiviryUtil::FinishApplication();
}

// Leaving the app registers the login reminders, and coming back cancels the numbers 10 to 14. The
// state starts as focused, so a first report of focus does nothing.
void TirelaAppManager::SetFocus(bool focused) {
    if (std::exchange(_focusState, focused) == focused) return;
    if (focused) {
        for (int i = 0; i < BindLocalNotification::LoginPromotionCount; ++i) {
            BindLocalNotification::CancelLocalNotification(BindLocalNotification::LoginPromotionMin + i);
        }
        return;
    }
    for (const LoginPromotionParam& promotion : _loginPromotionParamList) {
        BindLocalNotification::RegisterLocalNotification(
            BindLocalNotification::LoginPromotionMin + promotion.orderNo, promotion.noticeTime,
            Localize("LOCAL_NOTIFICATION_AT_LOGIN_PROMOTION_TITLE"), promotion.message);
    }
}

void TirelaAppManager::LoginPromotionParam::Read(Fields& fields) {
    fields.Within(0, 9999).Optional("order_no", orderNo);
    // An order_no of 1 becomes 0 and so notification number 10, the first that SetFocus cancels.
    --orderNo;  // the server counts from 1
    fields.Optional("message, notice_time", message, noticeTime);
}

// The new list replaces the old one as a whole and is used at the next loss of focus; reminders
// already registered are not touched here.
void TirelaAppManager::SetLoginPromotionParam(const Json& list) {
    Instance()._loginPromotionParamList = SelectSome(list.Elements(), &Json::As<LoginPromotionParam>);
}

}  // namespace rosarium
