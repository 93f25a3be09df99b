#pragma once

#include <string>
#include <utility>
#include <vector>

#include "foundations/Using.h"
#include "platform/web/WebView.h"

namespace rosarium {

// A page inside a screen: terms, news, help. In a layout it is a rectangle like any other:
//
//     QVWebViewObject { id: _page  stretch: 24 160 }
//
// Pages of the web-page site, and those that the game server names, may open screens and more (ActionRunner).
class QVWebViewObject : public WebView {
  public:
    // What comes from elsewhere, an inquiry form or a survey, is shown as in any browser and can ask nothing
    // of the game.
    enum class From { Server, Elsewhere };
    void LoadURL(const std::string& url, From from = From::Server);
    // A value for the local storage of the loaded address's site and of the game's own, set after each load;
    // the platform's name is in that of every page.
    void Store(std::string key, std::string value) { _stored.emplace_back(std::move(key), std::move(value)); }
    // Run in the same pages, after each load.
    void SetScript(std::string script) { _script = std::move(script); }
    // Runs in the page that is shown, and not in one of another site that has just taken its place.
    void TellPage(const std::string& script);
    // Whether a page of that origin, shown here, may ask the game for anything.
    bool MayAct(const std::string& origin) const;

  protected:
    void Created() override;
    void Update() override;

  private:
    void ShowWaiting(bool waiting);
    bool IsExpected(const std::string& origin) const;
    void FillStorage();

    Ref<Node> _waiting;  // until there is a page to see
    From _from = From::Server;
    std::string _givenOrigin;
    std::vector<std::pair<std::string, std::string>> _stored;
    std::string _script;
};

}  // namespace rosarium
