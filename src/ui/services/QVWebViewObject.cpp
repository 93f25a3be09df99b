#include "ui/services/QVWebViewObject.h"

#include "core/Const.h"
#include "core/net/WWWClientConf.h"
#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium {

REGISTER_COMPONENT(QVWebViewObject);

void QVWebViewObject::Created() {
    Store("_platform", Const::Platform_GooglePlay);
    onLoaded.Subscribe(*this, [this](const std::string&) { FillStorage(); });
    onMessage.Subscribe(*this, [this](const std::string& message, const std::string& origin) {
        if (!MayAct(origin)) return LOG_WARNING("a page of {} may not ask anything of the game", origin);
        ActionRunner::RunWithWebview(message, *this);
    });
}

void QVWebViewObject::LoadURL(const std::string& url, From from) {
    _from = from;
    _givenOrigin = OriginOf(url);
    if (from == From::Server) SetUp({.userAgent = CustomUserAgent::MakeUserAgentString()});
    Load(url);
}

bool QVWebViewObject::MayAct(const std::string& origin) const {
    if (_from != From::Server || origin.empty()) return false;
    return origin == _givenOrigin || origin == OriginOf(WWWClientConf::Instance().webviewSiteUrl);
}

void QVWebViewObject::FillStorage() {
    for (auto& [key, value] : _stored) {
        RunScript("window.localStorage.setItem(" + ScriptText(key) + ", " + ScriptText(value) + ");");
    }
}

}  // namespace rosarium
