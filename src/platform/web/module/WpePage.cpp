/*
 * Turns each call of the game into work for the web thread, where the WpeView lives, and brings
 * back what that view has left in the shared inbox. Control flows one way through _view.Do and
 * results flow the other way through _inbox, so the game's calls do not wait for the browser.
 * OpenWebPage is the entry by C name, and hands the caller a page made with new.
 */
#include "platform/web/module/WpeView.h"

namespace engine {
namespace {

// The game's end of a page: passes everything to the web thread, and takes from the inbox.
class WpePage final : public WebPage {
  public:
    WpePage(const WebPageSettings& settings, const std::string& storage, const std::string& fonts)
        : _view(settings, storage, fonts, _inbox) {}

    void Load(const std::string& url) override {
        // The lambda captures copies, here and below, because it runs after this call has returned
        // and the caller's string may be gone.
        if (!url.empty()) _view.Do([=](WpeView& view) { view.Load(url); });
    }
    void RunScript(const std::string& script) override {
        _view.Do([=](WpeView& view) { view.RunScript(script); });
    }
    void SetVisible(bool visible) override {
        _view.Do([=](WpeView& view) { view.Screen().SetVisible(visible); });
    }
    void Resize(int width, int height, float density) override {
        _view.Do([=](WpeView& view) { view.Screen().Resize(width, height, density); });
    }
    void PointerDown(Vector2 place) override { Touch(wpe_input_touch_event_type_down, place); }
    void PointerMove(Vector2 place) override { Touch(wpe_input_touch_event_type_motion, place); }
    void PointerUp(Vector2 place) override { Touch(wpe_input_touch_event_type_up, place); }
    void Scroll(Vector2 place, Vector2 pixels) override {
        _view.Do([=](WpeView& view) { view.Screen().Scroll(place, pixels); });
    }
    void TypeText(const std::string& text) override {
        _view.Do([=](WpeView& view) { view.Keyboard().Type(text); });
    }
    void PressKey(Key key) override {
        _view.Do([=](WpeView& view) { view.Screen().PressKey(key); });
    }
    void ComposeText(const std::string& text) override {
        _view.Do([=](WpeView& view) { view.Keyboard().Compose(text); });
    }

    // Takes the events and the address under one lock, so both belong to the same moment. The
    // address is copied into _url, which changes nowhere else, so Url() can return a reference
    // without locking.
    std::vector<WebEvent> TakeEvents() override {
        std::lock_guard guard(_inbox->lock);
        _url = _inbox->url;
        return std::exchange(_inbox->events, {});
    }
    const std::string& Url() const override { return _url; }
    const Pixels* NewPicture() override { return _inbox->pictures.Take(); }

  private:
    void Touch(wpe_input_touch_event_type type, Vector2 place) {
        _view.Do([=](WpeView& view) { view.Screen().Touch(type, place); });
    }

    // Must stay above _view: members are built in the order of declaration, and the constructor of
    // _view copies this pointer.
    std::shared_ptr<WebInbox> _inbox = std::make_shared<WebInbox>();
    std::string _url;
    OnWebThread<WpeView> _view;
};

}  // namespace
}  // namespace engine

extern "C" engine::WebPage* OpenWebPage(const engine::WebPageSettings& settings, const char* storage,
                                        const char* fonts) {
    return new engine::WpePage(settings, storage, fonts);
}
