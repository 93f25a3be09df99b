#pragma once

#include <wpe/fdo.h>
#include <wpe/webkit.h>

#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "platform/PixelsExchange.h"
#include "platform/web/WebPage.h"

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

// What the browser takes for a screen, with fingers and keys. Belongs to the browser's view, which may live a
// little longer than whoever opened it.
class WpeScreen {
  public:
    WpeScreen(int width, int height, std::shared_ptr<WebInbox> inbox);
    ~WpeScreen();
    WpeScreen(const WpeScreen&) = delete;
    WpeScreen& operator=(const WpeScreen&) = delete;

    // Hands `screen` over to the browser.
    static WebKitWebViewBackend* GiveAway(std::unique_ptr<WpeScreen> screen);

    void SetVisible(bool visible);
    void Resize(int width, int height, float density);
    void Touch(wpe_input_touch_event_type type, Vector2 place);
    void Scroll(Vector2 place, Vector2 pixels);
    void PressKey(Key key);

  private:
    wpe_view_backend* Backend() const { return wpe_view_backend_exportable_fdo_get_view_backend(_screen); }
    void OnPicture(wpe_fdo_shm_exported_buffer* picture);

    std::shared_ptr<WebInbox> _inbox;
    wpe_view_backend_exportable_fdo* _screen;
};

}  // namespace engine
