#include "platform/web/module/WpeView.h"

#include <fmt/format.h>
#include <wayland-server.h>
#include <wpe/unstable/fdo-shm.h>

namespace engine {
namespace {

// Pages call a function of their own world. It raises an event that a script of ours, in a world that no page
// can reach, passes on with the page's true origin. Neither exists in frames.
constexpr const char* MessageWorld = "messages";
constexpr const char* MessageFunction =
    "window.CallFromJS = text => window.dispatchEvent(new CustomEvent('CallFromJS', {detail: "
    "String(text)}));";
constexpr const char* MessagePassing =
    "window.addEventListener('CallFromJS', event => window.webkit.messageHandlers.game.postMessage("
    "{text: event.detail, origin: window.location.origin}));";

uint32_t NowInMilliseconds() { return uint32_t(g_get_monotonic_time() / 1000); }

std::string TextOf(JSCValue* object, const char* property) {
    ObjectRef<JSCValue> value(jsc_value_object_get_property(object, property));
    std::unique_ptr<char, decltype(&g_free)> text(jsc_value_to_string(value.get()), g_free);
    return text ? text.get() : "";
}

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

WpeView::WpeView(const WebPageSettings& settings, const std::string& storage, const std::string& fonts,
                 std::shared_ptr<WebInbox> inbox)
    : _inbox(std::move(inbox)),
      _asksBeforeNavigation(settings.asksBeforeNavigation),
      _keyboard(
          [this](bool wanted) { _inbox->Tell({WebEvent::Kind::Keyboard, {}, {}, wanted ? 1.0 : 0.0}); }) {
    static const wpe_view_backend_exportable_fdo_client client{
        .export_shm_buffer = [](void* view, wpe_fdo_shm_exported_buffer* picture) {
            static_cast<WpeView*>(view)->OnPicture(picture);
        }};
    _screen = wpe_view_backend_exportable_fdo_create(&client, this, settings.width, settings.height);
    auto* backend = webkit_web_view_backend_new(
        wpe_view_backend_exportable_fdo_get_view_backend(_screen),
        [](void* screen) {
            wpe_view_backend_exportable_fdo_destroy(static_cast<wpe_view_backend_exportable_fdo*>(screen));
        },
        _screen);

    OfferMessages();
    ObjectRef<WebKitWebContext> browser = WebThread::Instance().Browser(storage, fonts);
    _view.reset(static_cast<WebKitWebView*>(g_object_new(WEBKIT_TYPE_WEB_VIEW, "backend", backend,
                                                         "web-context", browser.get(), "user-content-manager",
                                                         _scripts.get(), nullptr)));
    if (!settings.userAgent.empty())
        webkit_settings_set_user_agent(webkit_web_view_get_settings(_view.get()), settings.userAgent.c_str());
    if (settings.transparent) {
        WebKitColor clear{};
        webkit_web_view_set_background_color(_view.get(), &clear);
    }
    webkit_web_view_set_input_method_context(_view.get(), _keyboard.Context());
    ListenToPage();
    for (const WebCookie& cookie : settings.cookies) AddCookie(cookie);
    Resize(settings.width, settings.height, settings.density);
    SetVisible(true);
}

WpeView::~WpeView() {
    g_signal_handlers_disconnect_by_data(_view.get(), this);
    g_signal_handlers_disconnect_by_data(_scripts.get(), this);
    // Without this the process stays for a while, in case the page is wanted again.
    webkit_web_view_terminate_web_process(_view.get());
}

void WpeView::OfferMessages() {
    for (auto [script, world] : {std::pair(MessageFunction, false), std::pair(MessagePassing, true)}) {
        auto* added =
            world ? webkit_user_script_new_for_world(script, WEBKIT_USER_CONTENT_INJECT_TOP_FRAME,
                                                     WEBKIT_USER_SCRIPT_INJECT_AT_DOCUMENT_START,
                                                     MessageWorld, nullptr, nullptr)
                  : webkit_user_script_new(script, WEBKIT_USER_CONTENT_INJECT_TOP_FRAME,
                                           WEBKIT_USER_SCRIPT_INJECT_AT_DOCUMENT_START, nullptr, nullptr);
        webkit_user_content_manager_add_script(_scripts.get(), added);
        webkit_user_script_unref(added);
    }
    auto onMessage = +[](WebKitUserContentManager*, WebKitJavascriptResult* result, WpeView* view) {
        JSCValue* message = webkit_javascript_result_get_js_value(result);
        view->_inbox->Tell({WebEvent::Kind::Message, TextOf(message, "text"), TextOf(message, "origin")});
    };
    g_signal_connect(_scripts.get(), "script-message-received::game", G_CALLBACK(onMessage), this);
    webkit_user_content_manager_register_script_message_handler_in_world(_scripts.get(), "game",
                                                                         MessageWorld);
}

void WpeView::ListenToPage() {
    auto on = [this](const char* signal, auto handler) {
        g_signal_connect(_view.get(), signal, G_CALLBACK(+handler), this);
    };
    on("load-changed",
       [](WebKitWebView*, WebKitLoadEvent event, WpeView* view) { view->OnLoadChanged(event); });
    on("load-failed",
       [](WebKitWebView*, WebKitLoadEvent, const char*, GError* error, WpeView* view) -> gboolean {
           return view->OnLoadFailed(*error);
       });
    on("decide-policy",
       [](WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type,
          WpeView* view) -> gboolean { return view->OnPolicy(decision, type); });
    on("web-process-terminated", [](WebKitWebView*, WebKitWebProcessTerminationReason, WpeView* view) {
        view->_inbox->Tell({WebEvent::Kind::Failed, "the page's process has ended"});
    });
    on("notify::estimated-load-progress", [](WebKitWebView* page, GParamSpec*, WpeView* view) {
        view->_inbox->Tell(
            {WebEvent::Kind::Progress, {}, {}, webkit_web_view_get_estimated_load_progress(page)});
    });
    on("notify::uri", [](WebKitWebView* page, GParamSpec*, WpeView* view) {
        const char* url = webkit_web_view_get_uri(page);
        std::lock_guard guard(view->_inbox->lock);
        view->_inbox->url = url ? url : "";
    });
}

void WpeView::AddCookie(const WebCookie& cookie) {
    constexpr int untilThePageCloses = -1;
    SoupCookie* added = soup_cookie_new(cookie.name.c_str(), cookie.value.c_str(), cookie.domain.c_str(),
                                        cookie.path.c_str(), untilThePageCloses);
    auto* manager = webkit_web_context_get_cookie_manager(webkit_web_view_get_context(_view.get()));
    // Reaches the network process before any load can.
    webkit_cookie_manager_add_cookie(manager, added, nullptr, nullptr, nullptr);
    soup_cookie_free(added);
}

void WpeView::RunScript(const std::string& script) {
    auto finished = [](GObject* view, GAsyncResult* result, void* data) {
        std::unique_ptr<std::shared_ptr<WebInbox>> inbox(static_cast<std::shared_ptr<WebInbox>*>(data));
        GError* error = nullptr;
        if (auto* value = webkit_web_view_run_javascript_finish(WEBKIT_WEB_VIEW(view), result, &error))
            webkit_javascript_result_unref(value);
        if (!error) return;
        (*inbox)->Tell({WebEvent::Kind::ScriptFailed, error->message});
        g_error_free(error);
    };
    webkit_web_view_run_javascript(_view.get(), script.c_str(), nullptr, finished,
                                   new std::shared_ptr<WebInbox>(_inbox));
}

void WpeView::SetVisible(bool visible) {
    auto* backend = wpe_view_backend_exportable_fdo_get_view_backend(_screen);
    constexpr uint32_t seen =
        wpe_view_activity_state_visible | wpe_view_activity_state_focused | wpe_view_activity_state_in_window;
    if (visible)
        wpe_view_backend_add_activity_state(backend, seen);
    else
        wpe_view_backend_remove_activity_state(backend, seen);
}

void WpeView::Resize(int width, int height, float density) {
    auto* backend = wpe_view_backend_exportable_fdo_get_view_backend(_screen);
    wpe_view_backend_dispatch_set_device_scale_factor(backend, density);
    wpe_view_backend_dispatch_set_size(backend, uint32_t(width / density), uint32_t(height / density));
}

void WpeView::Touch(wpe_input_touch_event_type type, Vector2 place) {
    wpe_input_touch_event_raw point{type, NowInMilliseconds(), 0, int(place.x), int(place.y)};
    wpe_input_touch_event event{&point, 1, type, 0, point.time, 0};
    wpe_view_backend_dispatch_touch_event(wpe_view_backend_exportable_fdo_get_view_backend(_screen), &event);
}

void WpeView::Scroll(Vector2 place, Vector2 pixels) {
    wpe_input_axis_2d_event event{};
    event.base.type = wpe_input_axis_event_type(wpe_input_axis_event_type_mask_2d |
                                                wpe_input_axis_event_type_motion_smooth);
    event.base.time = NowInMilliseconds();
    event.base.x = int(place.x);
    event.base.y = int(place.y);
    event.x_axis = -pixels.x;
    event.y_axis = -pixels.y;
    wpe_view_backend_dispatch_axis_event(wpe_view_backend_exportable_fdo_get_view_backend(_screen),
                                         &event.base);
}

void WpeView::PressKey(Key key) {
    for (bool pressed : {true, false}) {
        wpe_input_keyboard_event event{NowInMilliseconds(), KeyCode(key), 0, pressed, 0};
        wpe_view_backend_dispatch_keyboard_event(wpe_view_backend_exportable_fdo_get_view_backend(_screen),
                                                 &event);
    }
}

void WpeView::Answer(bool mayGo) {
    if (_questions.empty()) return;
    if (mayGo)
        webkit_policy_decision_use(_questions.front().get());
    else
        webkit_policy_decision_ignore(_questions.front().get());
    _questions.pop();
}

void WpeView::OnLoadChanged(WebKitLoadEvent event) {
    std::string url = webkit_web_view_get_uri(_view.get());
    if (event == WEBKIT_LOAD_STARTED) {
        _failed = false;
        _wantedUrl = url;
    }
    if (event != WEBKIT_LOAD_FINISHED || _failed) return;

    // A page that says "not found" has not loaded, whatever it looks like.
    auto* resource = webkit_web_view_get_main_resource(_view.get());
    auto* response = resource ? webkit_web_resource_get_response(resource) : nullptr;
    unsigned status = response ? webkit_uri_response_get_status_code(response) : 0;
    if (status >= 400)
        _inbox->Tell({WebEvent::Kind::Failed, fmt::format("the server answered with status {}", status)});
    else if (url == "about:blank" && url != _wantedUrl)
        _inbox->Tell({WebEvent::Kind::Failed, "the browser refuses this address"});
    else
        _inbox->Tell({WebEvent::Kind::Loaded, url});
}

bool WpeView::OnLoadFailed(const GError& error) {
    _failed = true;
    // Another load has taken its place, or the game did not let it go on.
    bool wanted = g_error_matches(&error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED) ||
                  g_error_matches(&error, WEBKIT_POLICY_ERROR,
                                  WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE);
    if (!wanted) _inbox->Tell({WebEvent::Kind::Failed, error.message});
    return true;
}

bool WpeView::OnPolicy(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type) {
    if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE) return false;
    auto* action =
        webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
    auto* request = webkit_navigation_action_get_request(action);
    if (type == WEBKIT_POLICY_DECISION_TYPE_NEW_WINDOW_ACTION) {
        // There is only one window.
        webkit_web_view_load_request(_view.get(), request);
        webkit_policy_decision_ignore(decision);
        return true;
    }
    if (!_asksBeforeNavigation) {
        // The page stays when the player taps an address that is none of a page, like mailto.
        if (webkit_navigation_action_get_navigation_type(action) != WEBKIT_NAVIGATION_TYPE_LINK_CLICKED ||
            g_str_has_prefix(webkit_uri_request_get_uri(request), "http"))
            return false;
        webkit_policy_decision_ignore(decision);
        return true;
    }
    _questions.emplace(static_cast<WebKitPolicyDecision*>(g_object_ref(decision)));
    _inbox->Tell({WebEvent::Kind::Navigation, webkit_uri_request_get_uri(request)});
    return true;
}

void WpeView::OnPicture(wpe_fdo_shm_exported_buffer* picture) {
    wl_shm_buffer* buffer = wpe_fdo_shm_exported_buffer_get_shm_buffer(picture);
    const int width = wl_shm_buffer_get_width(buffer), height = wl_shm_buffer_get_height(buffer);
    const uint32_t opaque = wl_shm_buffer_get_format(buffer) == WL_SHM_FORMAT_XRGB8888 ? 0xFF000000 : 0;
    Pixels& canvas = _inbox->pictures.Canvas(width, height);
    wl_shm_buffer_begin_access(buffer);
    for (int y = 0; y < height; ++y) {
        auto* from =
            reinterpret_cast<const uint32_t*>(static_cast<const char*>(wl_shm_buffer_get_data(buffer)) +
                                              size_t(y) * wl_shm_buffer_get_stride(buffer));
        auto* to = reinterpret_cast<uint32_t*>(canvas.At(0, y));
        for (int x = 0; x < width; ++x) {
            uint32_t p = from[x];  // blue in the lowest byte
            to[x] = (p & 0xFF00FF00) | (p >> 16 & 0xFF) | (p & 0xFF) << 16 | opaque;
        }
    }
    wl_shm_buffer_end_access(buffer);
    _inbox->pictures.Publish();
    wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(_screen, picture);
    wpe_view_backend_exportable_fdo_dispatch_frame_complete(_screen);
}

}  // namespace engine
