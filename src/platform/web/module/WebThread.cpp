/*
 * Runs a GLib main loop on a thread of its own and makes the browser contexts that pages share.
 * Work gets onto that thread through Run, which queues it and returns at once, so whatever the
 * work refers to must live until it has run. The constructor queues the setup of the backend
 * first, ahead of work queued later. Browser gives callers with the same storage the same context
 * for as long as one of them holds it.
 */
#include "platform/web/module/WebThread.h"

#include <wpe/fdo.h>
#include <wpe/unstable/fdo-shm.h>

#include <filesystem>

namespace engine {
namespace {

// The browser shuts its pages in with this program. Where that is forbidden, as in many containers, none would
// open.
bool CanShutIn() {
    const char* trial[] = {
        "bwrap",         "--ro-bind",     "/",    "/",    "--proc", "/proc", "--dev", "/dev", "--unshare-pid",
        "--unshare-uts", "--unshare-net", "true", nullptr};
    constexpr auto quietly =
        GSpawnFlags(G_SPAWN_SEARCH_PATH | G_SPAWN_STDOUT_TO_DEV_NULL | G_SPAWN_STDERR_TO_DEV_NULL);
    int status = 0;
    // False when bwrap cannot be started as well as when it ends with an error: exit code 1, for
    // instance, arrives as status 256.
    return g_spawn_sync(nullptr, const_cast<char**>(trial), nullptr, quietly, nullptr, nullptr, nullptr,
                        nullptr, &status, nullptr) &&
           status == 0;
}

}  // namespace

WebThread& WebThread::Instance() {
    static WebThread thread;
    return thread;
}

WebThread::WebThread() : _loop(g_main_loop_new(nullptr, FALSE)) {
    _thread = std::thread([this] { g_main_loop_run(_loop); });
    Run([] {
        wpe_loader_init("libWPEBackend-fdo-1.0.so.1");
        wpe_fdo_initialize_shm();
    });
}

WebThread::~WebThread() {
    // Quitting from inside the loop ensures that it is already running; a quit that came before
    // g_main_loop_run would be lost and join would wait forever.
    Run([this] { g_main_loop_quit(_loop); });
    _thread.join();
    g_main_loop_unref(_loop);
}

void WebThread::Run(std::function<void()> work) {
    using Work = std::function<void()>;
    GSource* source = g_idle_source_new();
    // An idle source would otherwise wait until the loop has nothing more urgent to do.
    g_source_set_priority(source, G_PRIORITY_DEFAULT);
    g_source_set_callback(
        source,
        [](void* work) -> gboolean {
            (*static_cast<Work*>(work))();
            return G_SOURCE_REMOVE;
        },
        new Work(std::move(work)), [](void* work) { delete static_cast<Work*>(work); });
    g_source_attach(source, nullptr);
    // The loop holds its own reference once the source is attached. After the single run it drops
    // the source, which deletes the work.
    g_source_unref(source);
}

ObjectRef<WebKitWebContext> WebThread::Browser(const std::string& storage, const std::string& fonts) {
    // A reference to the entry itself, which is filled below and whose address is handed to GLib.
    // When a browser is found here, the fonts argument has no effect.
    WebKitWebContext*& browser = _browsers[storage];
    if (browser) return ObjectRef<WebKitWebContext>(static_cast<WebKitWebContext*>(g_object_ref(browser)));
    if (storage.empty()) {
        browser = webkit_web_context_new_ephemeral();
    } else {
        ObjectRef<WebKitWebsiteDataManager> data(webkit_website_data_manager_new(
            "base-data-directory", storage.c_str(), "base-cache-directory", storage.c_str(), nullptr));
        browser = webkit_web_context_new_with_website_data_manager(data.get());
        webkit_cookie_manager_set_persistent_storage(webkit_web_context_get_cookie_manager(browser),
                                                     (storage + "/cookies").c_str(),
                                                     WEBKIT_COOKIE_PERSISTENT_STORAGE_SQLITE);
    }
    std::error_code ignored;
    // For a game at /opt/game/bin/game this is /opt/game/bin/web-process.
    auto beside = std::filesystem::read_symlink("/proc/self/exe", ignored).replace_filename("web-process");
    webkit_web_context_set_web_extensions_directory(browser, beside.c_str());
    webkit_web_context_set_web_extensions_initialization_user_data(browser,
                                                                   g_variant_new_string(fonts.c_str()));
    // Tried once per process, as it starts a program and waits for it. The paths and the switch
    // must be set before the context starts its first web process; TRUE makes the paths read-only.
    static const bool canShutIn = CanShutIn();
    for (const char* visible : {beside.c_str(), fonts.c_str()})
        webkit_web_context_add_path_to_sandbox(browser, visible, TRUE);
    webkit_web_context_set_sandbox_enabled(browser, canShutIn);
    // The map owns no reference. When the last holder lets go, GLib sets the entry to null, and
    // the next call with this storage makes a new browser.
    g_object_add_weak_pointer(G_OBJECT(browser), reinterpret_cast<void**>(&browser));
    return ObjectRef<WebKitWebContext>(browser);
}

}  // namespace engine
