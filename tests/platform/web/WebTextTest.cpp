/*
 * Checks two text helpers: the origin taken from an address, and text put into a script as a
 * literal.
 */
#include <gtest/gtest.h>

#include "platform/web/WebPage.h"

namespace engine {
namespace {

TEST(WebText, OriginIsWhatABrowserWouldGoTo) {
    struct Case {
        const char* url;
        const char* origin;
    };
    for (auto [url, origin] : {
             // Host is lowercased, port 443 dropped, 8080 kept. Text before an @ is no host, and a
             // backslash ends the host as a slash does.
             Case{"https://Example.com/a/b?c#d", "https://example.com"},
             Case{"http://127.0.0.1:8080/", "http://127.0.0.1:8080"},
             Case{"https://example.com:443/", "https://example.com"},
             Case{"https://example.com@evil.test/", "https://evil.test"},
             Case{"https://evil.test\\@example.com/", "https://evil.test"},
             Case{"about:blank", ""},
             Case{"", ""},
         })
        EXPECT_EQ(OriginOf(url), origin) << url;
}

TEST(WebText, ScriptTextCannotBeLeft) {
    EXPECT_EQ(ScriptText("宵月"), "'宵月'");
    // Quotes, backslash, newline and < come out as \x escapes.
    EXPECT_EQ(ScriptText("');a(\"\\\n</script>"), R"('\x27);a(\x22\x5c\x0a\x3c/script>')");
}

}  // namespace
}  // namespace engine
