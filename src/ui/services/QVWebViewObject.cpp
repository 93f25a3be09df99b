/*
 * Shows a web page and decides what it may ask of the game and what it is told. LoadURL notes who
 * named the address and its origin, and MayAct and IsExpected judge by these two. After each load
 * FillStorage writes the stored values and the script into the page, while messages from it reach
 * ActionRunner only past MayAct. A ring turns until there is a picture, the page is hidden or the
 * load fails.
 */
#include "ui/services/QVWebViewObject.h"

#include "core/Const.h"
#include "core/net/WWWClientConf.h"
#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium {

REGISTER_COMPONENT(QVWebViewObject);

void QVWebViewObject::Created() {
    onLoaded.Subscribe(*this, [this](const std::string&) { FillStorage(); });
    onError.Subscribe(*this, [this](const std::string&) { ShowWaiting(false); });
    onJS.Subscribe(*this, [this](const std::string& message, const std::string& origin) {
        if (!MayAct(origin)) return LOG_WARNING("a page of {} may not ask anything of the game", origin);
        ActionRunner::RunWithWebview(message, *this);
    });
}

void QVWebViewObject::Update() {
    WebView::Update();
    if (GetSprite() || !IsVisible()) ShowWaiting(false);
}

void QVWebViewObject::ShowWaiting(bool waiting) {
    // The Ref is the whole state: repeated calls neither make a second ring nor destroy one that
    // is gone.
    if (waiting == bool(_waiting)) return;
    if (waiting) {
        _waiting = GetGame().Keep<Layouts>().Make("LoadingRing", GetNode());
    } else {
        _waiting->Destroy();
    }
}

void QVWebViewObject::LoadURL(const std::string& url, From from) {
    // Both are set before Load, since what the page reports is judged by them.
    _from = from;
    _givenOrigin = OriginOf(url);
    if (from == From::Server) SetUp({.userAgent = CustomUserAgent::MakeUserAgentString()});
    Load(url);
    ShowWaiting(IsLoading() && !GetSprite());
}

bool QVWebViewObject::MayAct(const std::string& origin) const {
    return _from == From::Server && IsExpected(origin);
}

bool QVWebViewObject::IsExpected(const std::string& origin) const {
    const WWWClientConf& server = WWWClientConf::Instance();
    // Anybody on the way can write what comes by http.
    constexpr std::string_view secret = "https:";
    // An empty origin is refused first, or it would equal a _givenOrigin that is empty too. https
    // is demanded only where the game's own server uses it.
    if (origin.empty() || (OriginOf(server.apiUrl).starts_with(secret) && !origin.starts_with(secret)))
        return false;
    return origin == _givenOrigin || origin == OriginOf(server.webviewSiteUrl);
}

void QVWebViewObject::FillStorage() {
    auto store = [](std::string_view key, std::string_view value) {
        return "window.localStorage.setItem(" + ScriptText(key) + ", " + ScriptText(value) + ");";
    };
    EvaluateJS(store("_platform", Const::Platform_GooglePlay));
    // A link may have led elsewhere, where nobody has to know the player.
    if (!IsExpected(OriginOf(Url()))) return;
    for (auto& [key, value] : _stored) TellPage(store(key, value));
    // After the values, so that the script can read them. TellPage puts it in a block, so a let or
    // const in it is not seen outside.
    if (!_script.empty()) TellPage(_script);
}

void QVWebViewObject::TellPage(const std::string& script) {
    EvaluateJS("if (location.origin == " + ScriptText(OriginOf(Url())) + ") { " + script + " }");
}

}  // namespace rosarium
