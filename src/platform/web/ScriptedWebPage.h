/*
 * Plays a web page without a browser: what the game asks of it is written into a shared record,
 * and what it is to answer is queued there by hand. Calls on the page fill the record, while
 * Loaded, Fail and Say add events that wait until TakeEvents fetches them. The browser keeps the
 * record of each page it opened, so a test can still read it after the page is destroyed.
 */
#pragma once

#include <fmt/format.h>

#include "platform/web/WebPage.h"

namespace engine {

// What a scripted page was told, and what it is to tell. Outlives the page.
struct ScriptedPage {
    // Stays first, with failure second: records are made with these two given by position.
    WebPageSettings settings;
    std::string failure;  // when set, every Load fails with it
    std::string url;
    std::vector<std::string> loads;
    std::vector<std::string> scripts;
    std::vector<std::string> input;  // "down 10 20", "type あ", "key 0"
    bool visible = true;
    bool open = true;
    std::vector<WebEvent> events;

    void Loaded() { events.push_back({WebEvent::Kind::Loaded, url}); }
    void Fail(const std::string& reason) { events.push_back({WebEvent::Kind::Failed, reason}); }
    // The origin is worked out now, so a later Load does not change that of a message already
    // queued.
    void Say(const std::string& text) { events.push_back({WebEvent::Kind::Message, text, OriginOf(url)}); }
};

class ScriptedWebPage final : public WebPage {
  public:
    explicit ScriptedWebPage(std::shared_ptr<ScriptedPage> page) : _page(std::move(page)) {}
    ~ScriptedWebPage() override { _page->open = false; }

    // Queues an event only when failure is set; success has to be told with Loaded(). The url
    // changes even when the load fails.
    void Load(const std::string& url) override {
        if (url.empty()) return;
        _page->loads.push_back(url);
        _page->url = url;
        if (!_page->failure.empty()) _page->Fail(_page->failure);
    }
    void RunScript(const std::string& script) override { _page->scripts.push_back(script); }
    void SetVisible(bool visible) override { _page->visible = visible; }
    void Resize(int width, int height, float density) override {
        _page->settings.density = density;
        _page->settings.width = width;
        _page->settings.height = height;
    }
    void PointerDown(Vector2 place) override { Note("down", place); }
    void PointerMove(Vector2 place) override { Note("move", place); }
    void PointerUp(Vector2 place) override { Note("up", place); }
    void Scroll(Vector2, Vector2 pixels) override { Note("scroll", pixels); }
    void TypeText(const std::string& text) override { _page->input.push_back("type " + text); }
    void PressKey(Key key) override { _page->input.push_back(fmt::format("key {}", int(key))); }
    void ComposeText(const std::string& text) override { _page->input.push_back("compose " + text); }
    std::vector<WebEvent> TakeEvents() override { return std::exchange(_page->events, {}); }
    const std::string& Url() const override { return _page->url; }
    const Pixels* NewPicture() override { return nullptr; }

  private:
    // Rounds to whole pixels: "down" at (10.4, 19.6) is noted as "down 10 20".
    void Note(const char* what, Vector2 at) {
        _page->input.push_back(fmt::format("{} {} {}", what, std::lround(at.x), std::lround(at.y)));
    }

    std::shared_ptr<ScriptedPage> _page;
};

// For tests of screens: the pages that were opened, newest last.
class ScriptedWebBrowser final : public WebBrowser {
  public:
    // Copied into each page as it opens; a later change does not reach pages that are already
    // open.
    std::string failure;
    std::vector<std::shared_ptr<ScriptedPage>> pages;

    std::unique_ptr<WebPage> Open(const WebPageSettings& settings) override {
        pages.push_back(std::make_shared<ScriptedPage>(ScriptedPage{settings, failure}));
        return std::make_unique<ScriptedWebPage>(pages.back());
    }
};

}  // namespace engine
