#include "platform/web/module/WebKeyboard.h"

namespace engine {
namespace {

struct TextInput {
    WebKitInputMethodContext parent;
    std::function<void(bool)>* wanted;
};

template <bool focus>
void NotifyFocus(WebKitInputMethodContext* context) {
    auto* wanted = reinterpret_cast<TextInput*>(context)->wanted;
    if (wanted) (*wanted)(focus);
}

GType TextInputType() {
    static const GType type = g_type_register_static_simple(
        WEBKIT_TYPE_INPUT_METHOD_CONTEXT, "GameTextInput", sizeof(WebKitInputMethodContextClass),
        [](void* made, void*) {
            auto* description = static_cast<WebKitInputMethodContextClass*>(made);
            description->notify_focus_in = NotifyFocus<true>;
            description->notify_focus_out = NotifyFocus<false>;
        },
        sizeof(TextInput), nullptr, GTypeFlags(0));
    return type;
}

}  // namespace

WebKeyboard::WebKeyboard(std::function<void(bool)> wanted)
    : _context(static_cast<WebKitInputMethodContext*>(g_object_new(TextInputType(), nullptr))),
      _wanted(std::move(wanted)) {
    reinterpret_cast<TextInput*>(_context.get())->wanted = &_wanted;
}

// The page may keep its end a little longer.
WebKeyboard::~WebKeyboard() { reinterpret_cast<TextInput*>(_context.get())->wanted = nullptr; }

void WebKeyboard::Type(const std::string& text) {
    g_signal_emit_by_name(_context.get(), "committed", text.c_str());
}

}  // namespace engine
