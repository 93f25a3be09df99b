/*
 * Finds plug-in methods by the pair of plug-in and method name, and queues messages for the way
 * back. Send only appends to the queue; Deliver passes it on in order, on the thread that calls
 * it.
 */
#include "platform/NativeBridge.h"

#include "engine/base/Guarded.h"

namespace engine {

NativeValue NativeBridge::Call(const std::string& plugin, const std::string& method,
                               const NativeArguments& arguments) {
    auto found = _methods.find({plugin, method});
    if (found == _methods.end()) throw NativeError(plugin + " has no method " + method);
    return Method(found->second)(arguments);  // a copy: the method may replace itself
}

void NativeBridge::Send(std::string object, std::string method, std::string text) {
    std::lock_guard guard(_lock);
    _messages.push_back({std::move(object), std::move(method), std::move(text)});
}

void NativeBridge::Deliver() {
    if (!_receiver) return;
    // The lock is held only to take the queue, so a receiver may call Send itself; that message
    // waits for the next Deliver().
    std::unique_lock guard(_lock);
    std::vector<Message> messages = std::exchange(_messages, {});
    guard.unlock();
    for (auto& message : messages) {
        Guarded(message.method, [&] { _receiver(message.object, message.method, message.text); });
    }
}

}  // namespace engine
