/*
 * Shows a web page as a picture on a node and carries input to it. The first Load opens the page;
 * until then scripts, fingers and keys are dropped. From then on Update fits the page to the node,
 * raises its events as signals and takes the newest picture, which Draw puts on the screen. ToPage
 * turns places in the world into pixels of the picture, and UnitPixels gives the scale for sizes
 * and scrolling.
 */
#include "platform/web/WebView.h"

#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "platform/Platform.h"

namespace engine {

REGISTER_COMPONENT(WebView);

namespace {
// The canvas is 750 units wide, a phone 375 of a page's own pixels.
constexpr float unitsOfPagePixel = 2;
constexpr float pageWheelStep = 120;  // units
}  // namespace

void WebView::Describe(Description& d) {
    LiveImage::Describe(d);
    d.Event("js", &WebView::onJS)
        .Event("error", &WebView::onError)
        .Event("loaded", &WebView::onLoaded)
        .Event("progress", &WebView::onProgress);
}

// The node's vertical scale times the camera's pixels per world unit: scale 1, with 2400 pixels
// showing a height of 1600, gives 1.5. Without a canvas above, a unit counts as one pixel.
float WebView::UnitPixels() const {
    const Canvas* canvas = GetNode().GetAbove<Canvas>();
    if (!canvas) return 1;
    const Camera& camera = canvas->GetCamera();
    return canvas->GetNode().World().d * camera.PixelSize().y / camera.Seen().height;
}

void WebView::Load(const std::string& url) {
    if (url.empty()) return;
    if (!_page) {
        // Has to come before Open, which gets the size and density that this writes into
        // _settings.
        Fit();
        _page = GetGame().Keep<Platform>().browser->Open(_settings);
        ShowPage();
    }
    _page->Load(url);
    _loading = true;
}

void WebView::EvaluateJS(const std::string& script) {
    if (_page) _page->RunScript(script);
}

void WebView::SetVisibility(bool visible) {
    _visible = visible;
    SetTakesTaps(visible);
    ShowPage();
    Changed();
}

void WebView::ShowPage() {
    // Either condition can change without the other, so this is called again after each change,
    // and once for a new page.
    if (_page) _page->SetVisible(_visible && IsActive());
}

void WebView::Draw(Painter& painter) {
    if (!_visible || !GetSprite()) return;
    // Pixel on pixel, so that its letters stay sharp; not while a dialog around it grows.
    const Affine& world = GetNode().World();
    const Rect rect = GetNode().LocalRect();
    const float pixel = 1 / painter.screen.pixels;
    const Vector2 size = GetSprite()->Size() * pixel;
    // Up to one pixel off the node's size, the picture is drawn unscaled. After a resize the
    // sprite may still have the old size; then it is left to LiveImage.
    if (std::abs(world.a * rect.width - size.x) > pixel || std::abs(world.d * rect.height - size.y) > pixel) {
        return LiveImage::Draw(painter);
    }
    // With the screen's origin at 0 and 2 pixels to a unit, a corner at 10.3 lies at pixel 20.6,
    // is rounded to 21 and drawn at 10.5.
    const Vector2 corner = (world.Apply({rect.x, rect.y}) - painter.screen.origin) * painter.screen.pixels;
    const Vector2 place = painter.screen.origin + Vector2{std::round(corner.x), std::round(corner.y)} * pixel;
    painter.list.Quad(GetSprite()->texture, {}, {place.x, place.y, size.x, size.y}, GetSprite()->rect,
                      Tint(painter));
}

// A node of 750 by 1000 units at 1.5 pixels each gives a picture of 1125 by 1500 and a density of
// 3, so the page counts 375 pixels across. Runs every frame, hence the early return when the size
// is the same.
void WebView::Fit() {
    const float unit = UnitPixels();
    const Vector2 size = GetNode().Size() * unit;
    const int width = std::max(1, int(std::lround(size.x))), height = std::max(1, int(std::lround(size.y)));
    if (width == _settings.width && height == _settings.height) return;
    _settings.width = width;
    _settings.height = height;
    _settings.density = unit * unitsOfPagePixel;
    if (_page) _page->Resize(width, height, _settings.density);
}

void WebView::Update() {
    if (!_page) return;
    Fit();
    // The loop owns the vector that TakeEvents returned, so a handler may load another address or
    // close the page while it runs.
    for (const WebEvent& event : _page->TakeEvents()) {
        Tell(event);
        if (!_page) return;  // a handler has destroyed this view
    }
    if (const Pixels* picture = _page->NewPicture()) Show(*picture);
}

void WebView::Tell(const WebEvent& event) {
    Input& input = GetGame().Keep<Input>();
    switch (event.kind) {
        case WebEvent::Kind::Message: return onJS(event.text, event.origin);
        // Cleared before the signal, so that a handler which calls Load again leaves _loading set.
        case WebEvent::Kind::Failed: _loading = false; return onError(event.text);
        case WebEvent::Kind::Loaded: _loading = false; return onLoaded(event.text);
        case WebEvent::Kind::Progress: return onProgress(float(event.value));
        case WebEvent::Kind::ScriptFailed: return LOG_WARNING("a page script failed: {}", event.text);
        case WebEvent::Kind::Keyboard:
            // Losing the cursor gives up the keyboard only if this view still has it; otherwise it
            // would be taken from whatever was selected since.
            if (event.value > 0)
                input.Select(this);
            else if (input.Selected() == this)
                input.Select(nullptr);
    }
}

// --- fingers and keys ---

Vector2 WebView::ToPage(Vector2 world) const {
    // World y grows upward, picture y downward, so y is measured from the top. In a rectangle from
    // (-375, -500) to (375, 500) with a picture of 1125 by 1500, the local point (0, 250) becomes
    // (562.5, 375). Places outside are not clamped.
    const Rect rect = GetNode().LocalRect();
    const Vector2 place = GetNode().ToLocal(world);
    return {(place.x - rect.x) / rect.width * float(_settings.width),
            (rect.Top() - place.y) / rect.height * float(_settings.height)};
}

void WebView::OnPress(const Touch& touch) {
    if (_page) _page->PointerDown(ToPage(touch.place));
}

void WebView::OnDrag(const Touch& touch) {
    if (_page) _page->PointerMove(ToPage(touch.place));
}

void WebView::OnRelease(const Touch& touch) {
    if (_page) _page->PointerUp(ToPage(touch.place));
}

void WebView::OnWheel(float turned) {
    const Canvas* canvas = GetNode().GetAbove<Canvas>();
    if (!_page || !canvas) return;
    const Vector2 place = canvas->GetCamera().ToWorld(GetGame().Keep<Input>().Now().place);
    // The sign turns over because a positive y scrolls down: one step of 1 at 1.5 pixels per unit
    // scrolls by -180, toward the top.
    _page->Scroll(ToPage(place), {0, -turned * pageWheelStep * UnitPixels()});
}

void WebView::OnText(const std::string& text) {
    if (_page) _page->TypeText(text);
}

void WebView::OnComposing(const std::string& text) {
    if (_page) _page->ComposeText(text);
}

void WebView::OnKey(Key key) {
    if (_page) _page->PressKey(key);
}

}  // namespace engine
