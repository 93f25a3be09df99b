/*
 * Holds the browser's objects for one page together with the state of its current load. It is
 * made, used and destroyed on the web thread, and speaks to the game through the inbox alone.
 */
#pragma once

#include "platform/web/module/WebKeyboard.h"
#include "platform/web/module/WpeScreen.h"

namespace engine {

// The browser's end of a page, on the web thread.
class WpeView {
  public:
    WpeView(const WebPageSettings& settings, const std::string& storage, const std::string& fonts,
            std::shared_ptr<WebInbox> inbox);
    ~WpeView();

    WpeScreen& Screen() { return *_screen; }
    WebKeyboard& Keyboard() { return _keyboard; }
    void Load(const std::string& url);
    void RunScript(const std::string& script);

  private:
    void AddScripts();
    void AddCookie(const WebCookie& cookie);
    void ListenToPage();
    std::string Url() const;
    void OnLoadChanged(WebKitLoadEvent event);
    bool OnLoadFailed(const GError& error);
    bool OnPolicy(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type);

    std::shared_ptr<WebInbox> _inbox;
    WebKeyboard _keyboard;
    WpeScreen* _screen;  // belongs to _view
    // Declared before _view, so it is destroyed after it.
    ObjectRef<WebKitUserContentManager> _scripts{webkit_user_content_manager_new()};
    ObjectRef<WebKitWebView> _view;
    std::string _wantedUrl;
    // The current load has failed or was cancelled, so its end must not be reported as loaded.
    bool _failed = false;
};

}  // namespace engine
