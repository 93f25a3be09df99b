#pragma once

#include <memory>

namespace rosarium {

// No taps while it lives, and taps again on every way out of the routine that holds it:
//
//     InputPause pause;
//     co_await Send(…);
//     co_await _picture->Loading();
//
// Input that was off before stays off, and the next scene's is left alone. A dialog that is asked meanwhile
// can be answered.
class [[nodiscard]] InputPause {
    struct Held;

  public:
    InputPause();
    static bool IsHeld();

    // For as long as a dialog is open: taps work, and the dialog's own pauses know nothing of this one.
    class SetAside {
      public:
        void Begin();
        void End();

      private:
        std::weak_ptr<Held> _held;
    };

  private:
    struct Latest;
    std::shared_ptr<Held> _held;  // by all pauses that overlap
};

}  // namespace rosarium
