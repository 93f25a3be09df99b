#pragma once

#include <wpe/webkit.h>

#include <functional>
#include <string>

#include "platform/web/module/WebThread.h"

namespace engine {

// Stands between the game's keyboard and the text fields of a page.
class WebKeyboard {
  public:
    // Told when a text field gets or loses the cursor.
    explicit WebKeyboard(std::function<void(bool)> wanted);
    ~WebKeyboard();

    WebKitInputMethodContext* Context() const { return _context.get(); }
    void Type(const std::string& text);
    void Compose(const std::string& text);

  private:
    struct Input;

    void Tell(const char* signal) { g_signal_emit_by_name(_context.get(), signal); }

    ObjectRef<WebKitInputMethodContext> _context;
    std::function<void(bool)> _wanted;
    std::string _composing;
};

}  // namespace engine
