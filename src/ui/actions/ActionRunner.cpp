/*
 * Looks up an action by its name in one shared table and runs it with JSON parameters and the
 * component that asked. Constants such as commonActions put their rows into that table while they
 * are constructed. Run turns an exception into a log line and false, so a handler refuses bad
 * parameters by throwing. RunAfterStory and RunWithWebview build on that result: one falls back to
 * home, the other keeps the page in sight. A story started here may end in a further action, which
 * comes back through RunAfterStory.
 */
#include "ui/actions/ActionRunner.h"

#include <algorithm>
#include <functional>
#include <map>

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/AppSceneManager.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "core/net/Statuses.h"
#include "core/net/WWWClientConf.h"
#include "core/store/TicketProgression.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "foundations/UnixTime.h"
#include "foundations/Url.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/actions/ApiAction.h"
#include "ui/actions/ChangePartner.h"
#include "ui/services/BasicWebview.h"

namespace rosarium {
namespace {

using ActionRunner::Action;
using enum ActionRunner::Leads;

// --- screens ---

// Passes over the history.
void Pass(const std::string& scene) {
    // The name is copied into the callback, which may run after this call has returned.
    UIManager::Instance().FadeOut([=] { AppSceneManager::Instance().LoadScene(scene, false); });
}

// Parameters that cannot be read as a ScreenPlace open the scene with the default one, tab 0 and
// no code.
Action Opens(const char* scene) {
    return [=](const Json& param, Component&) {
        OpenScene(scene, param.As<ScreenPlace>().GetOrElse(ScreenPlace()));
    };
}

// An unknown name throws, so Run gives false and a page that asked stays in sight.
void OpenAny(const Json& param, Component&) {
    std::string scene = param.GetAsString("name");
    // Any layout could be loaded, but only a scene opens the curtain again.
    if (!IsKnownScene(scene)) throw std::invalid_argument("there is no scene " + scene);
    Pass(scene);
}

void OpenPartners(const Json& param, Component&) { ChangePartner(param.GetAsInt("index", -1)); }

// --- pages ---

void OpenBrowser(const Json& param, Component&) { BasicWebview::OpenInBrowser(param.GetAsString("url")); }

void OpenPage(const Json& param, Component& caller) {
    BasicWebviewParam page{.url = param.GetAsString("url"), .title = param.GetAsString("title")};
    // A page cannot hand on to others what it may do itself.
    auto* asking = caller.Get<QVWebViewObject>();
    if (asking && !asking->MayAct(OriginOf(page.url))) page.from = QVWebViewObject::From::Elsewhere;
    // One pair under fixed keys: _key "a" with _value "b" stores b under a. An empty dictionary
    // adds nothing.
    if (Json stored = param.GetAsDictionary("storage"); stored.Size() > 0) {
        page.storage.emplace_back(stored.GetAsString("_key"), stored.GetAsString("_value"));
    }
    BasicWebview::ChangeScene(std::move(page));
}

// 2 leads to MyPageScene and 3 to the title, which goes through Pass. Every other number, such as
// 1 or 7, leads to EventTopScene.
std::function<void()> BackFromRound(int backId) {
    enum BackID { EventTop = 1, Mypage = 2, Title = 3 };
    if (backId == Title) return [] { Pass("TitleScene"); };
    return [scene = backId == Mypage ? "MyPageScene" : "EventTopScene"] { OpenScene(scene); };
}

void OpenRound(const Json& param, Component&) {
    const WWWClientConf& conf = WWWClientConf::Instance();
    BasicWebview::ChangeScene(
        {.url = fmt::format("{}round/appgl/{}/index.html?_ts={}", conf.webviewSiteUrl,
                            param.GetAsString("code"), UnixTime::Now()),
         .title = param.GetAsString("title"),
         .storage = {{"_friend_search_code", UserConfig::FriendSearchCode.Get()}, {"_api_url", conf.apiUrl}},
         .onPressBackButton = BackFromRound(param.GetAsInt("back_id", 1))},
        false);
}

// The key is taken by value: the routine goes on after TellPageIsShown has returned, and a
// reference to its temporary string would dangle.
Routine<> ReportPage(std::string pageKey) {
    co_await Call(User("webview/show", {{"page_key", pageKey}}),
                  OnStatus(Statuses::NotPeriodCollectEventError,
                           [](auto&) { UIManager::Instance().showUncachedNetworkErrorNotice(); }));
}

void TellPageIsShown(const Json& param, Component& caller) {
    (void)caller.StartRoutine(ReportPage(param.GetAsString("page_key")));
}

// --- sounds ---

Action Plays(SoundChannelKind channel, const char* sheet, bool loopsByDefault) {
    return [=](const Json& param, Component&) {
        // Only 1 loops. Without the parameter the default counts as 1 or 0, so bgm loops and se
        // does not; a 2 would not loop either.
        bool loops = param.GetAsInt("loop", loopsByDefault) == 1;
        CoreManager::Instance().Sound().Play(channel, fmt::format("{}/{}", sheet, param.GetAsString("code")),
                                             loops);
    };
}

void SayLine(const Json& param, Component& caller) {
    Voice line{.Code = param.GetAsString("code"), .Sheet = param.GetAsString("sheet")};
    // This returns instead of throwing, so Run still counts an incomplete line as done.
    if (line.Code.empty() || line.Sheet.empty()) return;
    (void)caller.StartRoutine(Speak(line, {}, SoundFadeSetting{SoundFadeKind::FadeInOut, 10, 10}));
}

// --- stories ---

std::shared_ptr<BasicWebviewParam> PresentPage() {
    auto page = AppSceneManager::GetArgument().As<BasicWebviewParam>();
    // Both are needed: an argument of the page's type, and the page's scene as the active one.
    if (!page || AppSceneManager::Instance().ActiveScene() != "BasicWebviewScene") {
        throw std::runtime_error("only a page can be gone back to");
    }
    return page;
}

// The next page lies on the same site as the one that asked.
std::function<void()> Redirect(const Json& redirect) {
    // Asked for whatever the name is, so any redirect from outside a page throws here, and the
    // story does not start.
    auto page = PresentPage();
    std::string name = redirect.GetAsString("redirect_name");
    JsonValue param(redirect.GetAsDictionary("redirect_params"));
    if (name == "webview") {
        std::string path = redirect["redirect_params"]["url"].As<std::string>().Get();
        // "event/5" and "/event/5" both become the origin followed by "/event/5".
        param["url"] = OriginOf(page->url) + (path.starts_with('/') ? "" : "/") + path;
        param["title"] = page->title;
    }
    // The action is put together now, while the page is known, and runs only when the story calls
    // back.
    return [next = ActionRunner::Parameter(name, param)] { ActionRunner::RunAfterStory(next); };
}

std::function<void()> AfterStory(const Json& param) {
    enum EndID { Mypage = 1, EventTop = 2, CalledWebview = 3, AnyScene = 4 };
    switch (param.GetAsInt("end_id", 0)) {
        case EventTop: return [] { OpenScene("EventTopScene"); };
        // The page is copied into the callback, so later changes to the shared argument do not
        // reach what is opened after the story.
        case CalledWebview: return [page = *PresentPage()] { BasicWebview::ChangeScene(page); };
        case AnyScene: return Redirect(param.GetAsDictionary("redirect"));
        default: return [] { OpenScene("MyPageScene"); };
    }
}

void PlayStory(const Json& param, Component&) {
    // AfterStory runs before OpenScene is entered, while the page is still the active scene. Left
    // until the story's end, PresentPage would find another scene there and throw.
    OpenScene("SimpleStoryPlayerScene", SimpleStoryParam{param.GetAsString("code"), AfterStory(param)});
}

// Nowhere makes RunAfterStory open home once the action has run. A new row that opens no screen
// needs it, or the player stays behind the curtain.
const ActionRunner::Actions commonActions{
    {"any", OpenAny},
    {"gacha", Opens("GachaScene")},
    {"panelmission", Opens("PanelmissionScene")},
    {"combinedsale", Opens("CombinedsaleScene")},
    {"scenariosale", Opens("ScenariosaleScene")},
    {"itembox", Opens("ItemBoxScene")},
    {"barterstamp", Opens("BarterstampScene")},
    {"ticketexchange", Opens("TicketExchangeScene")},
    {"collection_movie", Opens("CollectionMovieScene")},
    {"change_partner", OpenPartners},
    {"browser", OpenBrowser, Nowhere},
    {"webview", OpenPage},
    {"round", OpenRound},
    {"webview_show", TellPageIsShown, Nowhere},
    {"bgm", Plays(SoundChannelKind::Bgm, Const::CueSeetName_BUILDIN_BGM, true), Nowhere},
    {"se", Plays(SoundChannelKind::Se, Const::CueSeetName_BUILDIN_SE, false), Nowhere},
    {"voice", SayLine, Nowhere},
    {"playstory", PlayStory},
    {"api", CallApi, Nowhere},
};

// Filled before `main`, and never changed after.
std::map<std::string, ActionRunner::Actions::Row, std::less<>>& Registered() {
    // A static inside the function exists from the first call on, so constants in any file can
    // register, in whatever order the files are initialised.
    static std::map<std::string, ActionRunner::Actions::Row, std::less<>> rows;
    return rows;
}

bool LeadsOn(const std::string& action) {
    // Then she is only told why there is no choice.
    if (action == "change_partner" && TicketProgression::IsStorySuspended()) return false;
    // An unknown name would throw here; RunAfterStory asks only after Run has found the action.
    return Registered().at(action).leads == On;
}

}  // namespace

ActionRunner::Actions::Actions(std::initializer_list<Row> rows) {
    for (const Row& row : rows) {
        // emplace keeps the first row and reports the second. Thrown while a global constant is
        // initialised, the exception ends the program before main.
        if (!Registered().emplace(row.name, row).second) {
            throw std::logic_error(std::string("two actions are called ") + row.name);
        }
    }
}

bool ActionRunner::Run(const Parameter& parameter, Component& caller) {
    LOG_INFO("ActionRunner Run. Name: {}", parameter.Name);
    try {
        // An unknown name throws from at and is caught below like a handler's own exception. True
        // means that the handler has returned; a routine it started may still be running.
        Registered().at(parameter.Name).run(parameter.Param, caller);
        return true;
    } catch (const std::exception& error) {
        LOG_ERROR("[{}]のアクションの実行に失敗しました: {}", parameter.Name, error.what());
        return false;
    }
}

void ActionRunner::RunAfterStory(const Parameter& parameter) {
    // An empty name goes home without an error in the log. UIManager is the caller, so what the
    // action starts belongs to it and not to the story's screen.
    bool isThere = !parameter.Name.empty() && Run(parameter, dynamic_cast<Component&>(UIManager::Instance()));
    if (!isThere || !LeadsOn(parameter.Name)) OpenScene("MyPageScene");
}

void ActionRunner::RunWithWebview(std::string message, QVWebViewObject& webview) {
    // Quotes are exchanged before unescaping: {'name':'se'} becomes valid JSON, while an
    // apostrophe escaped as %27 stays one within its text.
    std::ranges::replace(message, '\'', '"');
    Json asked = Json::Parse(Url::Unescape(message));
    // Anything but an object is dropped, and the page's visibility stays as it was.
    if (!asked.IsObject()) return;
    Parameter parameter = asked.As<Parameter>().Get();
    bool isThere = Run(parameter, webview);
    // Nobody wants to look at an empty screen because a page asked for something unknown.
    webview.SetVisibility(asked.GetAsInt("visible", 0) == 1 || !isThere);
}

}  // namespace rosarium
