#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "ui/services/QVWebViewObject.h"

namespace rosarium {

// What the web page screen (BasicWebviewScene) shows.
struct BasicWebviewParam {
    std::string url;
    std::string title;
    std::vector<std::pair<std::string, std::string>> storage;  // for the page's local storage
    std::string javascript;                   // run after each load; ScriptText quotes values
    std::function<void()> onPressBackButton;  // in place of walking back through the history
    std::function<void()> preFadeIn;          // just before the curtain opens
    QVWebViewObject::From from = QVWebViewObject::From::Server;
};

namespace BasicWebview {

void ChangeScene(BasicWebviewParam param, bool saveHistory = true);
// The maker's inquiry form and survey, for this player.
void ChangeSceneToContactUS(std::function<void()> onPressBackButton = {});
void ChangeSceneToSuggestion(std::function<void()> onPressBackButton = {});
// From the call of one of these until its page is on its way.
bool IsProseccingChangeSceneToContactUS();

// In the device's own browser. When none opens, the player is told.
void OpenInBrowser(const std::string& url);

}  // namespace BasicWebview
}  // namespace rosarium
