#pragma once

#include <wpe/webkit.h>

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <thread>

namespace engine {

struct ObjectRelease {
    void operator()(void* object) const { g_object_unref(object); }
};
template <class T>
using ObjectRef = std::unique_ptr<T, ObjectRelease>;

// The one thread on which the browser library works. The library keeps it for as long as the process lives,
// so the pages of every game share it.
class WebThread {
  public:
    static WebThread& Instance();
    ~WebThread();

    // Later, in the order of the calls.
    void Run(std::function<void()> work);
    // On this thread: what pages with the same storage share. It goes, with its processes, when the last page
    // lets go.
    ObjectRef<WebKitWebContext> Browser(const std::string& storage, const std::string& fonts);

  private:
    WebThread();

    std::map<std::string, WebKitWebContext*> _browsers;  // null when it has gone
    GMainLoop* _loop;
    std::thread _thread;
};

// Something that is made, used and destroyed on the web thread.
template <class T>
class OnWebThread {
  public:
    template <class... Args>
    explicit OnWebThread(Args... args) {
        WebThread::Instance().Run([slot = _slot, args...] { slot->emplace(args...); });
    }
    ~OnWebThread() {
        WebThread::Instance().Run([slot = _slot] { slot->reset(); });
    }
    OnWebThread(const OnWebThread&) = delete;
    OnWebThread& operator=(const OnWebThread&) = delete;

    template <class Work>
    void Do(Work work) {
        WebThread::Instance().Run([slot = _slot, work] { work(**slot); });
    }

  private:
    std::shared_ptr<std::optional<T>> _slot = std::make_shared<std::optional<T>>();
};

}  // namespace engine
