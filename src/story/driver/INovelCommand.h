#pragma once

#include "story/driver/NovelContext.h"

namespace rosarium {

// A small step of a story, used once. While it is busy, the steps after it wait, or go on beside it if it is
// asynchronous.
class INovelCommand {
  public:
    virtual ~INovelCommand() = default;
    virtual bool IsAsync() const { return false; }
    virtual bool IsBusy() const { return false; }
    // A tap may end it at once. While one runs that it may not end, taps do nothing.
    virtual bool IsFlushable() const { return true; }
    virtual void Start(NovelContext& context) = 0;
    virtual void Update(NovelContext& context) {}  // right after Start, then once a frame while busy
    virtual void Flush(NovelContext& context) {}
};

}  // namespace rosarium
