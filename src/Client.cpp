/*
 * Puts the client together before its first scene: settings, platform, layouts and the functions
 * that lower parts call without knowing who answers. Most of this is only stored in objects that
 * the game keeps, and runs later, when a phase, an event or the app's start asks for it. The order
 * of the steps in StartClient matters, as later ones use or complete what earlier ones have kept,
 * and loading the app manager comes last.
 */
#include "Client.h"

#include <map>

#include "assets/packages/PackageFiles.h"
#include "assets/packages/ResourceDataManager.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/TirelaAppManager.h"
#include "core/net/WWWClientConf.h"
#include "core/store/CustomPrefs.h"
#include "engine/base/Log.h"
#include "engine/input/Button.h"
#include "engine/layout/Layouts.h"
#include "engine/layout/Scenes.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "engine/view/SpriteFile.h"
#include "engine/view/Stage.h"
#include "events/state/EventManager.h"
#include "foundations/LanguageManager.h"
#include "purchase/videos/StandInVideos.h"
#include "tutorial/TutorialControllerBase.h"
#include "ui/services/TapEffectManager.h"
#include "ui/shell/TirelaUIManager.h"
#include "ui/views/SoundManager.h"

namespace rosarium {
namespace {

// A message of the platform: for a method by that name, on the object by that name.
void DeliverByName(Game& game, const std::string& object, const std::string& method,
                   const std::string& text) {
    // The first component with such a method gets the message, and the search ends there. If a
    // root has the object but none of its components has the method, the next root is tried.
    for (Node* root : game.Roots()) {
        Node* node = root->Find(object);
        if (!node) continue;
        for (auto& component : node->Components()) {
            if (const Method* found = component->Type().FindMethod(method)) {
                Argument argument = text;
                return (*found)(*component, {&argument, 1});
            }
        }
    }
    LOG_WARNING("nobody hears {} of {}", method, object);
}

// What lower floors leave to packages and sounds, and these to the notices.
void ConnectAssets(Game& game) {
    CoreManager& core = CoreManager::Instance();
    // Has to run after FurnishLayouts, which replaces the whole ButtonFeel and leaves its sound
    // empty.
    game.Keep<ButtonFeel>().sound = SoundManager::PlayButtonSE;
    AppStart& start = game.Keep<AppStart>();
    start.coreManager = [&core] {
        ResourceDataManager& packages = core.ResourceDataManager();
        packages.onNetworkError.Subscribe(packages,
                                          [] { UIManager::Instance().showUncachedNetworkErrorNotice(); });
        packages.onCanNotReadResource.Subscribe(packages,
                                                [] { UIManager::Instance().ShowCanNotReadResourceNotice(); });
        core.Sound();
    };
    start.stopVoices = [&core] { core.Sound().Stop(SoundChannelKind::Voice); };
    // The packages let go of their memory first, so that the platform can return that too.
    start.freeMemory = [&game] {
        PackageFiles::Instance().FreeMemory();
        game.Keep<Platform>().ReturnFreeMemory();
    };
}

// A while after each change: by then the old scene's web page or movie has closed, and the new one has what
// it needs.
void TidyUpAfterScenes(Game& game) {
    // Takes the platform as a parameter and captures nothing: a coroutine keeps its parameters
    // while it waits, but not the captures of its lambda.
    auto tidyUp = [](Platform& platform) -> Routine<> {
        co_await Seconds(2);
        platform.ReturnFreeMemory();
    };
    // Shared by all calls of the handler, so each change stops the wait begun by the one before:
    // changes at 0 and 1 seconds lead to one tidying, at 3. On the first change, Stop meets a
    // handle that has started nothing.
    auto coming = std::make_shared<RoutineHandle>();
    game.Keep<Scenes>().onActiveChanged.Subscribe(game.LastingRoot(), [=, &game](auto&, auto&) {
        coming->Stop();
        *coming = game.AllRoutines().Start(game.LastingRoot(), tidyUp(game.Keep<Platform>()));
    });
}

// Large pictures have files of their own: `sprite: backgrounds/title`. All layouts that name one share it.
class LargePictures {
  public:
    explicit LargePictures(std::filesystem::path folder) : _folder(std::move(folder)) {}

    SpriteRef operator()(std::string_view name) {
        if (name.find('/') == name.npos) return nullptr;
        // A name without a file is remembered as well, with a null sprite, so the disk is not
        // searched again for it; a file added later is not noticed.
        auto [found, isNew] = _sprites.try_emplace(std::string(name));
        if (isNew) found->second = Load(found->first);
        return found->second;
    }

  private:
    SpriteRef Load(const std::string& name) const {
        // If both files exist, the .jpg is taken.
        for (const char* ending : {".jpg", ".png"}) {
            std::filesystem::path file = _folder / (name + ending);
            if (exists(file)) return Sprite::Whole(Texture::Load(file, {.isPassing = true}), name);
        }
        return nullptr;
    }

    std::filesystem::path _folder;
    std::map<std::string, SpriteRef> _sprites;
};

}  // namespace

void ClientOptions::Read(Fields& fields) {
    fields.Required(NAMED(apiUrl));
    fields.Optional(NAMED(webSiteUrl, userDataUrl, secret));
    services.Read(fields);
    videos.Read(fields);
}

// With content at "app/content" these are "app/content/layouts" and "app/devtools", beside the
// content and not in it.
std::vector<std::filesystem::path> LayoutFolders(const Folders& folders) {
    return {folders.content / "layouts", folders.content.parent_path() / "devtools"};
}

void FurnishLayouts(Game& game, const Folders& folders) {
    Texts& texts = game.Keep(std::make_shared<Texts>(folders.content / "fonts"));
    texts.translate = [](const std::string& text) {
        return LanguageManager::Instance().LocalizeLayout(text);
    };
    Layouts& layouts = game.Keep<Layouts>();
    // The function holds the atlas by a shared pointer, so the file is read once here and lives as
    // long as the function or a copy of it.
    layouts.AddSprites([file = std::make_shared<SpriteFile>(folders.content / "ui/atlas.txt")](
                           std::string_view name) { return file->Find(name); });
    layouts.AddSprites(LargePictures(folders.content));
    for (auto& folder : LayoutFolders(folders)) layouts.AddFolder(folder);
    // The layout folders are added above, before the colours are asked for. "soft", "pressed" and
    // "disabled" must be found, as the results are dereferenced at once.
    game.Keep<ButtonFeel>() = {
        .pause = 1,
        .disabledLabel = *layouts.FindColor("soft"),
        .undrawn = {.pressed = *layouts.FindColor("pressed"), .disabled = *layouts.FindColor("disabled")},
        .sound = {}};
}

void StartClient(Game& game, std::shared_ptr<Platform> platform, const ClientOptions& options) {
    // Kept first, because the steps below and the functions they store ask the game for the
    // platform.
    game.Keep(platform);
    CustomPrefs::Instance();  // a file that cannot be read ends the game here, and not on some screen
    game.Keep(std::make_shared<Folders>(platform->folders));
    game.At(Game::Phase::Deliver, [&game, platform] { platform->Deliver(game.Time().Delta()); });
    game.Keep<AppEvents>().onPause.Subscribe(game.LastingRoot(),
                                             [platform](bool paused) { platform->Pause(paused); });
    // The receiver refers to the game and does not own it, so the game has to outlive any message.
    platform->native->SetReceiver(
        [&game](const std::string& object, const std::string& method, const std::string& text) {
            DeliverByName(game, object, method, text);
        });

    WWWClientConf& conf = game.Keep<WWWClientConf>();
    conf.SetApiUrl(options.apiUrl);
    conf.webviewSiteUrl = options.webSiteUrl;
    conf.userdataSiteUrl = options.userDataUrl;
    // An empty option leaves the secret that the configuration already has.
    if (!options.secret.empty()) conf.secret = options.secret;
    game.Keep<Const::Services>() = options.services;
    game.Keep<AdMediationApplicationConfig>() = options.videos;
    // A platform that brings its own videos keeps them.
    if (!platform->videos) platform->videos = MakeStandInVideos();

    game.Keep<Stage>();
    game.Keep<Input>();
    FurnishLayouts(game, platform->folders);
    game.Keep<UIManager>().create = TirelaUIManager::Create;
    AppStart& start = game.Keep<AppStart>();
    start.splash = [&game] { game.Keep<Layouts>().Make("Splash", game.LastingRoot()); };
    start.tapEffects = TapEffectManager::Initialize;
    start.events = EventManager::Initialize;
    game.Keep<FirstUseWays>() = {.show = TutorialControllerBase::OpenModal,
                                 .prepare = TutorialControllerBase::Prepare,
                                 .isSeen = TutorialControllerBase::ExistsSavedFlag};
    start.rewardedVideos = AdMediationUtil::Initialize;
    ConnectAssets(game);
    TidyUpAfterScenes(game);
    // Comes last, when the functions in AppStart, the layouts and the settings are all in place.
    TirelaAppManager::LoadAppManager();
}

}  // namespace rosarium
