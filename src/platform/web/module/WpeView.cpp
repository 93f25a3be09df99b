/*
 * Runs one browser view and turns what happens in it into events for the game. The constructor
 * joins screen, scripts, shared browser context and keyboard into the view, then connects the
 * signals. Load and RunScript start work whose outcome arrives later, in callbacks that write to
 * the inbox. For a load, OnPolicy decides whether it may go on, OnLoadFailed notes an error, and
 * OnLoadChanged reports the end, with _failed and _wantedUrl carrying state between them. All of
 * it belongs on the web thread; only the inbox is shared with the game.
 */
#include "platform/web/module/WpeView.h"

#include <fmt/format.h>

#include "platform/web/module/PageScripts.h"

namespace engine {
namespace {

// Names the script world apart from the page's own, where the page's scripts cannot see our
// variables. The message handler is registered in the same world, so a page cannot call it
// directly.
constexpr const char* OurWorld = "game";

std::string TextOf(JSCValue* object, const char* property) {
    ObjectRef<JSCValue> value(jsc_value_object_get_property(object, property));
    // The string is a copy that the caller owns, and g_free is the matching way to free it. A null
    // becomes an empty string, since std::string cannot be built from null.
    std::unique_ptr<char, decltype(&g_free)> text(jsc_value_to_string(value.get()), g_free);
    return text ? text.get() : "";
}

constexpr const char* Refused = "the browser refuses this address";

// Others would show files of this machine.
bool IsOfPage(const char* url) {
    auto begins = [url](std::string_view scheme) {
        return g_ascii_strncasecmp(url, scheme.data(), scheme.size()) == 0;
    };
    return begins("https://") || begins("http://") || g_str_equal(url, "about:blank");
}

}  // namespace

WpeView::WpeView(const WebPageSettings& settings, const std::string& storage, const std::string& fonts,
                 std::shared_ptr<WebInbox> inbox)
    : _inbox(std::move(inbox)), _keyboard([this](bool wanted) {
          _inbox->Tell({WebEvent::Kind::Keyboard, {}, {}, wanted ? 1.0 : 0.0});
      }) {
    // The plain pointer is kept before ownership moves to the browser through GiveAway below. It
    // stays usable because the view holds the backend, and this object holds the view.
    auto screen = std::make_unique<WpeScreen>(settings.width, settings.height, _inbox);
    _screen = screen.get();
    AddScripts();
    // This reference ends with the constructor; after that the view itself keeps the context.
    ObjectRef<WebKitWebContext> browser = WebThread::Instance().Browser(storage, fonts);
    _view.reset(static_cast<WebKitWebView*>(
        g_object_new(WEBKIT_TYPE_WEB_VIEW, "backend", WpeScreen::GiveAway(std::move(screen)), "web-context",
                     browser.get(), "user-content-manager", _scripts.get(), nullptr)));
    if (!settings.userAgent.empty())
        webkit_settings_set_user_agent(webkit_web_view_get_settings(_view.get()), settings.userAgent.c_str());
    if (settings.transparent) {
        // All four parts are zero, alpha included, so whatever lies behind the page shows through.
        WebKitColor clear{};
        webkit_web_view_set_background_color(_view.get(), &clear);
    }
    webkit_web_view_set_input_method_context(_view.get(), _keyboard.Context());
    ListenToPage();
    // The constructor is the first work queued for this object, so the cookies are set before the
    // game's first Load.
    for (const WebCookie& cookie : settings.cookies) AddCookie(cookie);
    _screen->Resize(settings.width, settings.height, settings.density);
    _screen->SetVisible(true);
}

// The handlers carry a plain `this`, and the browser's objects may outlive it if something else
// still refers to them. Disconnecting comes first also because ending the process would otherwise
// be reported to the game as a failure.
WpeView::~WpeView() {
    g_signal_handlers_disconnect_by_data(_view.get(), this);
    g_signal_handlers_disconnect_by_data(_scripts.get(), this);
    // Without this the process stays for a while, in case the page is wanted again.
    webkit_web_view_terminate_web_process(_view.get());
}

// Scripts are added before the view exists, so the first document has them already. They run at
// the start of each document, before the page's own scripts. A null world means the page's own,
// which is where MessageFunction goes; the other two run in ours. ChoiceList also reaches inner
// frames, the message scripts only the top one.
void WpeView::AddScripts() {
    auto add = [this](const char* script, WebKitUserContentInjectedFrames frames, const char* world) {
        constexpr auto start = WEBKIT_USER_SCRIPT_INJECT_AT_DOCUMENT_START;
        auto* added = world ? webkit_user_script_new_for_world(script, frames, start, world, nullptr, nullptr)
                            : webkit_user_script_new(script, frames, start, nullptr, nullptr);
        webkit_user_content_manager_add_script(_scripts.get(), added);
        // The manager holds its own reference, so ours is given up here.
        webkit_user_script_unref(added);
    };
    add(MessageFunction, WEBKIT_USER_CONTENT_INJECT_TOP_FRAME, nullptr);
    add(MessagePassing, WEBKIT_USER_CONTENT_INJECT_TOP_FRAME, OurWorld);
    add(ChoiceList, WEBKIT_USER_CONTENT_INJECT_ALL_FRAMES, OurWorld);
    auto onMessage = +[](WebKitUserContentManager*, WebKitJavascriptResult* result, WpeView* view) {
        JSCValue* message = webkit_javascript_result_get_js_value(result);
        view->_inbox->Tell({WebEvent::Kind::Message, TextOf(message, "text"), TextOf(message, "origin")});
    };
    // Connected before the handler is registered, so that no message can arrive with nobody
    // listening.
    g_signal_connect(_scripts.get(), "script-message-received::game", G_CALLBACK(onMessage), this);
    webkit_user_content_manager_register_script_message_handler_in_world(_scripts.get(), "game", OurWorld);
}

void WpeView::ListenToPage() {
    auto on = [this](const char* signal, auto handler) {
        // The plus turns a lambda without captures into a plain function pointer, which G_CALLBACK
        // needs. `this` arrives as the handler's last parameter, so each handler must list the
        // exact parameters of its signal.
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
    on("notify::uri", [](WebKitWebView*, GParamSpec*, WpeView* view) {
        // The address is a state and not an event: a newer one replaces the older, and the game
        // copies it under the same lock.
        std::lock_guard guard(view->_inbox->lock);
        view->_inbox->url = view->Url();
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

void WpeView::Load(const std::string& url) {
    // A refused address leaves the present page as it is and is answered with a failure, so the
    // game does not wait in vain.
    if (!IsOfPage(url.c_str())) return _inbox->Tell({WebEvent::Kind::Failed, Refused});
    webkit_web_view_load_uri(_view.get(), url.c_str());
}

void WpeView::RunScript(const std::string& script) {
    // The script may finish after this object has gone. The callback therefore gets its own shared
    // pointer to the inbox, on the heap, and not `this`; the unique_ptr frees it on every path.
    // The script's value is dropped, and only an error is reported.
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

std::string WpeView::Url() const {
    // Null until something has been loaded.
    const char* url = webkit_web_view_get_uri(_view.get());
    return url ? url : "";
}

// Tells the outcome of a load once. The browser signals FINISHED after a failed load too, so
// _failed keeps a second event from following the one of OnLoadFailed.
void WpeView::OnLoadChanged(WebKitLoadEvent event) {
    const std::string url = Url();
    if (event == WEBKIT_LOAD_STARTED) {
        _failed = false;
        // The address at the start, before any redirect. If the load ends on about:blank though
        // something else was wanted, the browser has put the blank page in its place, and that
        // counts as refused.
        _wantedUrl = url;
    }
    if (event != WEBKIT_LOAD_FINISHED || _failed) return;

    // A page that says "not found" has not loaded, whatever it looks like.
    auto* resource = webkit_web_view_get_main_resource(_view.get());
    auto* response = resource ? webkit_web_resource_get_response(resource) : nullptr;
    // Stays 0 when there is no response to ask, and then the address alone decides. A 404 becomes
    // a failure, a 200 goes on to the checks below.
    unsigned status = response ? webkit_uri_response_get_status_code(response) : 0;
    if (status >= 400)
        _inbox->Tell({WebEvent::Kind::Failed, fmt::format("the server answered with status {}", status)});
    else if (url == "about:blank" && url != _wantedUrl)
        _inbox->Tell({WebEvent::Kind::Failed, Refused});
    else
        _inbox->Tell({WebEvent::Kind::Loaded, url});
}

bool WpeView::OnLoadFailed(const GError& error) {
    // Set for cancelled loads as well, so that their FINISHED is not taken for success. The next
    // start clears it.
    _failed = true;
    // Another load has taken its place, or the game did not let it go on.
    bool wanted = g_error_matches(&error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED) ||
                  g_error_matches(&error, WEBKIT_POLICY_ERROR,
                                  WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE);
    if (!wanted) _inbox->Tell({WebEvent::Kind::Failed, error.message});
    // True says that the error is handled, which keeps the browser from showing an error page of
    // its own.
    return true;
}

// False leaves the decision to the browser, which then goes on; true means that it has been made
// here. Responses have to leave first, because their decision is not a navigation decision and the
// cast below would not fit.
bool WpeView::OnPolicy(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type) {
    if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE) return false;
    auto* action =
        webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
    auto* request = webkit_navigation_action_get_request(action);
    if (type == WEBKIT_POLICY_DECISION_TYPE_NEW_WINDOW_ACTION) {
        // There is only one window.
        webkit_web_view_load_request(_view.get(), request);
    } else if (IsOfPage(webkit_uri_request_get_uri(request))) {
        return false;
    }
    // The page stays when the player taps an address that is none of a page, like mailto.
    webkit_policy_decision_ignore(decision);
    return true;
}

}  // namespace engine
