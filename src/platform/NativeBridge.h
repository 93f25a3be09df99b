#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <stdexcept>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

using NativeValue = std::variant<std::monostate, bool, int, std::string>;
using NativeArguments = std::vector<NativeValue>;

// What went wrong on the other side of the bridge.
struct NativeError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The way to plug-ins that live outside the game, as a phone's own language has them: we call their methods
// by name, and they answer later with a text for a named method of a named scene object.
class NativeBridge {
  public:
    using Method = std::function<NativeValue(const NativeArguments&)>;
    using Receiver =
        std::function<void(const std::string& object, const std::string& method, const std::string& text)>;

    virtual ~NativeBridge() = default;

    // Also replaces a method, say to ask in the game's own dialog what a phone asks in its own.
    void Provide(const std::string& plugin, const std::string& method, Method body) {
        _methods[{plugin, method}] = std::move(body);
    }
    // Throws NativeError when there is no such method, and whatever the method throws.
    virtual NativeValue Call(const std::string& plugin, const std::string& method,
                             const NativeArguments& arguments = {});

    // A message to the game, from any thread. It arrives with the next Deliver().
    void Send(std::string object, std::string method, std::string text = {});
    void SetReceiver(Receiver receiver) { _receiver = std::move(receiver); }
    void Deliver();

  private:
    struct Message {
        std::string object, method, text;
    };

    std::map<std::pair<std::string, std::string>, Method> _methods;
    Receiver _receiver;
    std::mutex _lock;
    std::vector<Message> _messages;
};

}  // namespace engine
