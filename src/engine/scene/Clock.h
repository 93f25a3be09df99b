#pragma once

#include <cstdint>

namespace engine {

// Game time goes on by at most `longestFrame` a frame, so that a fade after a slow load is still seen.
class Clock {
  public:
    static constexpr double longestFrame = 0.1;

    double Now() const { return _now; }
    double RealNow() const { return _realNow; }
    float Delta() const { return _delta; }
    uint64_t Frame() const { return _frame; }

    void Advance(double realSeconds) {
        ++_frame;
        _realNow += realSeconds;
        _delta = static_cast<float>(realSeconds < longestFrame ? realSeconds : longestFrame);
        _now += _delta;
    }

  private:
    double _now = 0;
    double _realNow = 0;
    float _delta = 0;
    uint64_t _frame = 0;
};

}  // namespace engine
