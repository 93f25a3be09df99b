/*
 * Plays the part of a display for the browser: sends it size, visibility, touches, scrolling and
 * keys, and receives each drawn picture in shared memory. The input methods build an event on the
 * stack and dispatch it to the backend at once. Pictures come the other way, through the callback
 * given at creation to OnPicture, which converts them into the inbox and then gives the buffer
 * back. After GiveAway the browser decides when the object is deleted.
 */
#include "platform/web/module/WpeScreen.h"

#include <wayland-server.h>
#include <wpe/unstable/fdo-shm.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Microseconds become milliseconds. The 32 bits wrap around after about 49 days of running, so the
// values serve to compare near events and not as a date.
uint32_t NowInMilliseconds() { return uint32_t(g_get_monotonic_time() / 1000); }

uint32_t KeyCode(Key key) {
    switch (key) {
        case Key::Enter: return WPE_KEY_Return;
        case Key::Backspace: return WPE_KEY_BackSpace;
        case Key::Delete: return WPE_KEY_Delete;
        case Key::Escape: return WPE_KEY_Escape;
        case Key::Left: return WPE_KEY_Left;
        case Key::Right: return WPE_KEY_Right;
        case Key::Up: return WPE_KEY_Up;
        case Key::Down: return WPE_KEY_Down;
        case Key::Home: return WPE_KEY_Home;
        case Key::End: return WPE_KEY_End;
    }
    return 0;
}

}  // namespace

WpeScreen::WpeScreen(int width, int height, std::shared_ptr<WebInbox> inbox) : _inbox(std::move(inbox)) {
    // Static, because the library is given a pointer to this table, which has to outlive every
    // screen made with it.
    static const wpe_view_backend_exportable_fdo_client client{
        .export_shm_buffer = [](void* screen, wpe_fdo_shm_exported_buffer* picture) {
            static_cast<WpeScreen*>(screen)->OnPicture(picture);
        }};
    _screen = wpe_view_backend_exportable_fdo_create(&client, this, width, height);
}

WpeScreen::~WpeScreen() { wpe_view_backend_exportable_fdo_destroy(_screen); }

WebKitWebViewBackend* WpeScreen::GiveAway(std::unique_ptr<WpeScreen> screen) {
    // Fetched before the call, since the order in which arguments are evaluated is not fixed and
    // release() may empty `screen` first. From then on the lambda is what deletes the object.
    wpe_view_backend* backend = screen->Backend();
    return webkit_web_view_backend_new(
        backend, [](void* screen) { delete static_cast<WpeScreen*>(screen); }, screen.release());
}

void WpeScreen::SetVisible(bool visible) {
    constexpr uint32_t seen =
        wpe_view_activity_state_visible | wpe_view_activity_state_focused | wpe_view_activity_state_in_window;
    if (visible)
        wpe_view_backend_add_activity_state(Backend(), seen);
    else
        wpe_view_backend_remove_activity_state(Backend(), seen);
}

void WpeScreen::Resize(int width, int height, float density) {
    density = std::clamp(density, 0.05f, 5.0f);  // the browser ends the program at any other
    wpe_view_backend_dispatch_set_device_scale_factor(Backend(), density);
    wpe_view_backend_dispatch_set_size(Backend(), uint32_t(std::lround(width / density)),
                                       uint32_t(std::lround(height / density)));
}

void WpeScreen::Touch(wpe_input_touch_event_type type, Vector2 place) {
    // One finger, with the id 0 throughout, so that down, motion and up join into one gesture.
    // Fractions of a pixel are cut off. The event points at `point`, which therefore has to live
    // until the dispatch returns.
    wpe_input_touch_event_raw point{type, NowInMilliseconds(), 0, int(place.x), int(place.y)};
    wpe_input_touch_event event{&point, 1, type, 0, point.time, 0};
    wpe_view_backend_dispatch_touch_event(Backend(), &event);
}

void WpeScreen::Scroll(Vector2 place, Vector2 pixels) {
    wpe_input_axis_2d_event event{};
    event.base.type = wpe_input_axis_event_type(wpe_input_axis_event_type_mask_2d |
                                                wpe_input_axis_event_type_motion_smooth);
    event.base.time = NowInMilliseconds();
    event.base.x = int(place.x);
    event.base.y = int(place.y);
    // The signs turn here: a move of 30 pixels goes to the browser as -30.
    event.x_axis = -pixels.x;
    event.y_axis = -pixels.y;
    wpe_view_backend_dispatch_axis_event(Backend(), &event.base);
}

void WpeScreen::PressKey(Key key) {
    // A press and its release go out together, so no key stays held and none repeats.
    for (bool pressed : {true, false}) {
        wpe_input_keyboard_event event{NowInMilliseconds(), KeyCode(key), 0, pressed, 0};
        wpe_view_backend_dispatch_keyboard_event(Backend(), &event);
    }
}

void WpeScreen::OnPicture(wpe_fdo_shm_exported_buffer* picture) {
    wl_shm_buffer* buffer = wpe_fdo_shm_exported_buffer_get_shm_buffer(picture);
    const int width = wl_shm_buffer_get_width(buffer), height = wl_shm_buffer_get_height(buffer);
    // In XRGB the top byte means nothing and may hold anything, so it is forced to full alpha.
    // Other formats keep the alpha they bring.
    const uint32_t opaque = wl_shm_buffer_get_format(buffer) == WL_SHM_FORMAT_XRGB8888 ? 0xFF000000 : 0;
    Pixels& canvas = _inbox->pictures.Canvas(width, height);
    // Until the matching end, libwayland catches the fault that reading would raise if the drawing
    // process shrank its shared memory.
    wl_shm_buffer_begin_access(buffer);
    for (int y = 0; y < height; ++y) {
        // Rows are found by the stride, in bytes, because a row may be longer than width * 4.
        auto* from =
            reinterpret_cast<const uint32_t*>(static_cast<const char*>(wl_shm_buffer_get_data(buffer)) +
                                              size_t(y) * wl_shm_buffer_get_stride(buffer));
        auto* to = reinterpret_cast<uint32_t*>(canvas.At(0, y));
        for (int x = 0; x < width; ++x) {
            uint32_t p = from[x];  // blue in the lowest byte
            // Swaps red and blue, and leaves green and alpha in place: 0x00112233 in XRGB becomes
            // 0xFF332211, which lies in memory as the bytes 11 22 33 FF on a little-endian
            // machine.
            to[x] = (p & 0xFF00FF00) | (p >> 16 & 0xFF) | (p & 0xFF) << 16 | opaque;
        }
    }
    wl_shm_buffer_end_access(buffer);
    _inbox->pictures.Publish();
    // Only after the copy, as the browser may draw into the buffer again once it is released. The
    // frame is then reported complete, which lets the browser go on to the next one; without it
    // the page would stop drawing.
    wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(_screen, picture);
    wpe_view_backend_exportable_fdo_dispatch_frame_complete(_screen);
}

}  // namespace engine
