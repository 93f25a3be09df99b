#pragma once

#include <filesystem>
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
    // A file as it lies on the disk; it may be replaced or deleted meanwhile. Empty when it cannot be read.
    static Bytes OfFile(const std::filesystem::path& file);

    bool Empty() const { return _view.empty(); }
    size_t Size() const { return _view.size(); }
    std::string_view View() const { return _view; }
    std::string Text() const { return std::string(_view); }
    Bytes Part(size_t from, size_t size) const;
    // For bytes of a file that will not be read again soon: they leave the memory, and come back when read.
    void LetGo() const;

  private:
    std::shared_ptr<const void> _holder;
    std::string_view _view;
    std::string_view _file;  // all of it, when they are mapped from one
};

}  // namespace rosarium
