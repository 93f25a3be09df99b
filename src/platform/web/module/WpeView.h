#pragma once

#include <wpe/fdo.h>

#include <mutex>
#include <queue>

#include "platform/PixelsExchange.h"
#include "platform/web/WebPage.h"
#include "platform/web/module/WebKeyboard.h"

namespace engine {

// Where the web thread leaves what the game takes once a frame.
struct WebInbox {
    std::mutex lock;
    std::vector<WebEvent> events;
    std::string url;
    PixelsExchange pictures;  // has a lock of its own

    void Tell(WebEvent event) {
        std::lock_guard guard(lock);
        events.push_back(std::move(event));
    }
};

// The browser's end of a page, on the web thread.
class WpeView {
  public:
    WpeView(const WebPageSettings& settings, const std::string& storage, const std::string& fonts,
            std::shared_ptr<WebInbox> inbox);
    ~WpeView();

    void Load(const std::string& url) { webkit_web_view_load_uri(_view.get(), url.c_str()); }
    void RunScript(const std::string& script);
    void SetVisible(bool visible);
    void Resize(int width, int height, float density);
    void Touch(wpe_input_touch_event_type type, Vector2 place);
    void Scroll(Vector2 place, Vector2 pixels);
    void TypeText(const std::string& text) { _keyboard.Type(text); }
    void ComposeText(const std::string& text) { _keyboard.Compose(text); }
    void PressKey(Key key);
    void Answer(bool mayGo);

  private:
    void OfferMessages();
    void AddCookie(const WebCookie& cookie);
    void ListenToPage();
    void OnLoadChanged(WebKitLoadEvent event);
    bool OnLoadFailed(const GError& error);
    bool OnPolicy(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type);
    void OnPicture(wpe_fdo_shm_exported_buffer* picture);

    std::shared_ptr<WebInbox> _inbox;
    const bool _asksBeforeNavigation;
    WebKeyboard _keyboard;
    wpe_view_backend_exportable_fdo* _screen;  // belongs to _view
    ObjectRef<WebKitUserContentManager> _scripts{webkit_user_content_manager_new()};
    ObjectRef<WebKitWebView> _view;
    std::string _wantedUrl;
    bool _failed = false;
    std::queue<ObjectRef<WebKitPolicyDecision>> _questions;
};

}  // namespace engine
