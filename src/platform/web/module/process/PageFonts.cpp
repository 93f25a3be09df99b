#include <fontconfig/fontconfig.h>
#include <wpe/webkit-web-extension.h>

// Runs inside the processes that draw pages: gives them the game's own fonts, which a machine may well lack.
extern "C" void webkit_web_extension_initialize_with_user_data(WebKitWebExtension*, const GVariant* folder) {
    const char* path = g_variant_get_string(const_cast<GVariant*>(folder), nullptr);
    FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>(path));
}
