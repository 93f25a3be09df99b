#pragma once

#include "engine/input/Input.h"
#include "platform/LiveImage.h"
#include "platform/web/WebPage.h"

namespace engine {

// A web page over its node's rectangle, which takes the fingers and the keyboard that fall on it. Pages are
// as wide for their own scripts as on a phone, whatever the screen.
class WebView : public LiveImage, public Touched, public Dragged, public Typed {
  public:
    static void Describe(Description& d);

    // Before the first Load. The size follows from the node.
    void SetUp(WebPageSettings settings) { _settings = std::move(settings); }
    // An empty address is ignored.
    void Load(const std::string& url);
    void EvaluateJS(const std::string& script);
    // A hidden page goes on, and still tells what happens.
    bool IsVisible() const { return _visible; }
    void SetVisibility(bool visible);
    // From the call of Load until the page is there, or has failed.
    bool IsLoading() const { return _loading; }
    // The address that is shown; its origin: OriginOf(Url()).
    std::string Url() const { return _page ? _page->Url() : ""; }

    Signal<const std::string&, const std::string&> onJS;  // what a script of the page says, and its origin
    Signal<const std::string&> onError;                   // why a page did not load
    Signal<const std::string&> onLoaded;                  // the address
    Signal<float> onProgress;                             // 0 to 1

    void OnPress(const Touch& touch) override;
    void OnRelease(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnWheel(float turned) override;
    void OnText(const std::string& text) override;
    void OnComposing(const std::string& text) override;
    void OnKey(Key key) override;

    void Draw(Painter& painter) override;

  protected:
    void Enabled() override { ShowPage(); }
    void Update() override;
    void Disabled() override { ShowPage(); }
    void Destroyed() override { _page.reset(); }

  private:
    void Tell(const WebEvent& event);
    void ShowPage();
    void Fit();
    // Pixels of the screen to one unit of the canvas.
    float UnitPixels() const;
    Vector2 ToPage(Vector2 world) const;

    WebPageSettings _settings;
    Fresh<std::unique_ptr<WebPage>> _page;
    bool _visible = true;
    bool _loading = false;
};

}  // namespace engine
