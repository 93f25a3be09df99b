#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/graphics/Pixels.h"
#include "engine/input/Key.h"
#include "platform/Folders.h"

namespace engine {

struct WebCookie {
    std::string name;
    std::string value;
    std::string domain;  // "example.com"; with a leading dot also for what lies below it
    std::string path = "/";
};

struct WebPageSettings {
    int width = 0;  // of the picture
    int height = 0;
    float density = 1;         // pixels of the picture to one of the page
    bool transparent = false;  // where the page paints nothing, the game shows through
    std::string userAgent;     // empty: the browser's own
    std::vector<WebCookie> cookies;
};

struct WebEvent {
    enum class Kind {
        Message,       // the page called CallFromJS(text)
        Failed,        // text: why the page did not load
        Loaded,        // text: the address that is shown
        Progress,      // value: 0 to 1
        Keyboard,      // value: 1 when a text field of the page got the cursor, 0 when it lost it
        ScriptFailed,  // text: the fault of a script given to RunScript
    };
    Kind kind{};
    std::string text;
    std::string origin = {};  // of the page that sent the message, at that moment: "https://example.com"
    double value = 0;
};

// A web page that lives beside the game and is seen as a picture. Its scripts reach the game by calling
// `CallFromJS("some text")`, which only the page itself can, not what it shows in frames of other sites.
// Places are in pixels of the picture, from its upper left corner. Destroying it closes the page.
class WebPage {
  public:
    virtual ~WebPage() = default;

    // An empty address is ignored.
    virtual void Load(const std::string& url) = 0;
    // Runs in the page that is shown; see ScriptText for values.
    virtual void RunScript(const std::string& script) = 0;
    // A hidden page goes on, but is not painted.
    virtual void SetVisible(bool visible) = 0;
    virtual void Resize(int width, int height, float density) = 0;

    // A finger: short ones tap, long ones scroll.
    virtual void PointerDown(Vector2 place) = 0;
    virtual void PointerMove(Vector2 place) = 0;
    virtual void PointerUp(Vector2 place) = 0;
    // Positive y shows what is further down.
    virtual void Scroll(Vector2 place, Vector2 pixels) = 0;
    // Both go where the page's cursor is.
    virtual void TypeText(const std::string& text) = 0;
    virtual void PressKey(Key key) = 0;
    // What an input method has not settled yet; empty when it has.
    virtual void ComposeText(const std::string& text) = 0;

    // What happened since the last call, in order. Once a frame.
    virtual std::vector<WebEvent> TakeEvents() = 0;
    // The address that is shown, as of the last TakeEvents.
    virtual const std::string& Url() const = 0;
    // The newest picture, or none when nothing new was painted since the last call. Good until the next call.
    virtual const Pixels* NewPicture() = 0;
};

// Opens the pages. The game has one of these, tests put a scripted one in its place.
class WebBrowser {
  public:
    virtual ~WebBrowser() = default;
    virtual std::unique_ptr<WebPage> Open(const WebPageSettings& settings) = 0;
};

// The real one. The module behind it is loaded with the first page; where it is missing, every Load fails
// with a reason. Pages may use the fonts of the content folder. What they store is kept in the persistent
// one; when that is empty, it is forgotten with the last page.
std::unique_ptr<WebBrowser> MakeDesktopWebBrowser(const Folders& folders);

// "https://example.com:8080" of an address; empty when it has none.
std::string OriginOf(std::string_view url);
// A value as a quoted text of a page script.
std::string ScriptText(std::string_view value);

}  // namespace engine
