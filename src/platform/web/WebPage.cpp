/*
 * Gets pages from the module web.so, and where its entry function is not found, hands out a
 * scripted page that answers a Load with the reason. The caller thus has a page either way and
 * learns of the fault as a Failed event. Two helpers stand apart from this: one reduces an address
 * to its origin, the other quotes a value for a script.
 */
#include "platform/web/WebPage.h"

#include <curl/curl.h>

#include "platform/Module.h"
#include "platform/web/ScriptedWebPage.h"

namespace engine {
namespace {

class DesktopWebBrowser final : public WebBrowser {
  public:
    explicit DesktopWebBrowser(const Folders& folders) : _fonts(absolute(folders.content / "fonts")) {
        // An empty folder must leave _storage empty: joined with "web" it would name a folder in
        // the working directory.
        if (!folders.persistent.empty()) _storage = folders.persistent / "web";
    }

    std::unique_ptr<WebPage> Open(const WebPageSettings& settings) override {
        auto open =
            FindInModule<WebPage*(const WebPageSettings&, const char*, const char*)>("web.so", "OpenWebPage");
        if (open.call) return std::unique_ptr<WebPage>(open.call(settings, _storage.c_str(), _fonts.c_str()));
        return std::make_unique<ScriptedWebPage>(
            std::make_shared<ScriptedPage>(ScriptedPage{settings, open.error}));
    }

  private:
    std::filesystem::path _storage;
    std::filesystem::path _fonts;
};

std::string PartOfAddress(CURLU* address, CURLUPart part, unsigned flags = 0) {
    char* text = nullptr;
    if (curl_url_get(address, part, &text, flags) != CURLUE_OK) return {};
    std::string copy = text;
    curl_free(text);
    std::transform(copy.begin(), copy.end(), copy.begin(), [](unsigned char c) { return std::tolower(c); });
    return copy;
}

}  // namespace

std::unique_ptr<WebBrowser> MakeDesktopWebBrowser(const Folders& folders) {
    return std::make_unique<DesktopWebBrowser>(folders);
}

std::string OriginOf(std::string_view url) {
    // Browsers read a backslash as a slash, so what follows it is no part of the host.
    std::string text(url);
    std::replace(text.begin(), text.end(), '\\', '/');
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), curl_url_cleanup);
    // Without flags an address that lacks a scheme, such as "example.com/a", is refused and so has
    // no origin.
    if (curl_url_set(address.get(), CURLUPART_URL, text.c_str(), 0) != CURLUE_OK) return {};
    std::string scheme = PartOfAddress(address.get(), CURLUPART_SCHEME);
    std::string host = PartOfAddress(address.get(), CURLUPART_HOST);
    std::string port = PartOfAddress(address.get(), CURLUPART_PORT, CURLU_NO_DEFAULT_PORT);
    if (host.empty()) return {};
    return scheme + "://" + host + (port.empty() ? "" : ":" + port);
}

std::string ScriptText(std::string_view value) {
    std::string text = "'";
    // The cast keeps bytes from 0x80 up, the parts of UTF-8 letters, out of the first test, which
    // a negative char would pass. The value it's becomes 'it\x27s'.
    for (char c : value) {
        // Controls would end the text, and "</script" the script that a page writes with it.
        if (static_cast<unsigned char>(c) < 0x20 || c == '<' || c == '\'' || c == '"' || c == '\\')
            text += fmt::format("\\x{:02x}", c);
        else
            text += c;
    }
    return text + "'";
}

}  // namespace engine
