#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "foundations/Using.h"

namespace rosarium {

// Bytes to read, together with whatever holds them. Copies are cheap, and no copy is made of the bytes
// themselves.
class Bytes {
  public:
    Bytes() = default;
    Bytes(std::shared_ptr<const void> holder, std::string_view view)
        : _holder(std::move(holder)), _view(view) {}
    explicit Bytes(std::string text) : _holder(std::make_shared<std::string>(std::move(text))) {
        _view = *static_cast<const std::string*>(_holder.get());
    }

    bool Empty() const { return _view.empty(); }
    size_t Size() const { return _view.size(); }
    std::string_view View() const { return _view; }
    std::string Text() const { return std::string(_view); }
    Bytes Without(size_t leading) const { return {_holder, _view.substr(leading)}; }

  private:
    std::shared_ptr<const void> _holder;
    std::string_view _view;
};

}  // namespace rosarium
