/*
 * Poses as an input method, so that text from the game reaches the text fields of a page. Focus
 * changes come in from the browser and go to the callback; typed and composed text goes out as
 * signals on the context. The browser may hold that context longer than the keyboard lives, so the
 * way back to the keyboard is a plain pointer that the destructor clears and the callbacks check.
 */
#include "platform/web/module/WebKeyboard.h"

namespace engine {

// The browser's view of it: an object of a class that GLib knows.
struct WebKeyboard::Input {
    // Must stay the first member: GLib and the casts here treat a pointer to the context as a
    // pointer to the whole object.
    WebKitInputMethodContext parent;
    WebKeyboard* keyboard;

    static WebKeyboard* Of(WebKitInputMethodContext* context) {
        return reinterpret_cast<Input*>(context)->keyboard;
    }
    template <bool focus>
    static void NotifyFocus(WebKitInputMethodContext* context) {
        if (WebKeyboard* keyboard = Of(context)) keyboard->_wanted(focus);
    }
    static void GetPreedit(WebKitInputMethodContext* context, char** text, GList** underlines,
                           unsigned* cursor) {
        WebKeyboard* keyboard = Of(context);
        const char* composing = keyboard ? keyboard->_composing.c_str() : "";
        // Counted in characters, not bytes: "あい" has six bytes but gives 2, which puts the cursor
        // at its end.
        const unsigned length = unsigned(g_utf8_strlen(composing, -1));
        // The text and the list are new copies because the caller frees them; a null pointer means
        // that the part is not wanted.
        if (text) *text = g_strdup(composing);
        if (underlines) *underlines = g_list_append(nullptr, webkit_input_method_underline_new(0, length));
        if (cursor) *cursor = length;
    }
    static GType Class() {
        // A type name can be registered only once in a process, so the static keeps the result for
        // later keyboards.
        static const GType type = g_type_register_static_simple(
            WEBKIT_TYPE_INPUT_METHOD_CONTEXT, "GameTextInput", sizeof(WebKitInputMethodContextClass),
            [](void* made, void*) {
                auto* description = static_cast<WebKitInputMethodContextClass*>(made);
                description->notify_focus_in = NotifyFocus<true>;
                description->notify_focus_out = NotifyFocus<false>;
                description->get_preedit = GetPreedit;
            },
            sizeof(Input), nullptr, GTypeFlags(0));
        return type;
    }
};

WebKeyboard::WebKeyboard(std::function<void(bool)> wanted)
    : _context(static_cast<WebKitInputMethodContext*>(g_object_new(Input::Class(), nullptr))),
      _wanted(std::move(wanted)) {
    reinterpret_cast<Input*>(_context.get())->keyboard = this;
}

// The page may keep its end a little longer.
WebKeyboard::~WebKeyboard() { reinterpret_cast<Input*>(_context.get())->keyboard = nullptr; }

void WebKeyboard::Type(const std::string& text) {
    // Ends the composition first, so that the unsettled text is gone before the final text is put
    // in.
    Compose({});
    g_signal_emit_by_name(_context.get(), "committed", text.c_str());
}

void WebKeyboard::Compose(const std::string& text) {
    if (text == _composing) return;
    if (_composing.empty()) Tell("preedit-started");
    // Set before the signal, since the browser answers "preedit-changed" by asking GetPreedit for
    // the text. From empty to "a" sends started and changed, from "a" to "ab" changed, and back to
    // empty changed and finished.
    _composing = text;
    Tell("preedit-changed");
    if (text.empty()) Tell("preedit-finished");
}

}  // namespace engine
