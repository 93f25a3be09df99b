/*
 * Lets a routine wait until the UI manager has finished fading in or out.
 */
#pragma once

#include <memory>

#include "core/IUIManager.h"

namespace rosarium {

// The curtain as something to wait for: `co_await CloseCurtain();`
class CurtainMoved : public Wait {
  public:
    explicit CurtainMoved(bool opens) : _opens(opens) {}
    void Begin(RunningRoutine&) override {
        // The callback holds the flag itself and not this object, so it can still set it when the
        // wait has already been destroyed.
        auto done = [moved = _moved] { *moved = true; };
        _opens ? UIManager::Instance().FadeIn(done) : UIManager::Instance().FadeOut(done);
    }
    bool IsDue() override { return *_moved; }

  private:
    bool _opens;
    std::shared_ptr<bool> _moved = std::make_shared<bool>(false);
};

inline CurtainMoved CloseCurtain() { return CurtainMoved(false); }
inline CurtainMoved OpenCurtain() { return CurtainMoved(true); }

}  // namespace rosarium
