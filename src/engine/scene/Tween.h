#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace engine {

class Clock;
class Node;

enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
};

float Eased(Ease ease, float part);

// A change over time, written as a line of steps:
//
//     Tween(panel).Scale(1, 0.22f, Ease::OutBack).With().Fade(1, 0.16f).Wait(1).Fade(0, 0.2f).Call([…]{ … }).Play();
//
// Each step follows the one before it, or runs beside it after With(). It runs on hidden nodes too, and ends
// with its target. Steps read where they begin from when their turn comes.
class Tween {
  public:
    // Called with 0 to 1; the first call of a run comes with `begin` set.
    using Step = std::function<void(float part, bool begin)>;

    explicit Tween(Object& target) : _target(target) {}

    Tween& Append(float seconds, Step step, Ease ease = Ease::Linear);
    Tween& With();  // the next step begins together with the last one
    Tween& Wait(float seconds);
    Tween& Call(std::function<void()> action);
    Tween& Loop(int times = -1);  // the whole line; −1: without end

    // On the target's node. Alpha needs a Group or a Graphic, and makes a Group without one.
    Tween& Fade(float alpha, float seconds, Ease ease = Ease::Linear);
    Tween& Move(Vector2 anchoredPosition, float seconds, Ease ease = Ease::OutQuad);
    Tween& Scale(float scale, float seconds, Ease ease = Ease::OutQuad);
    Tween& Turn(float degrees, float seconds, Ease ease = Ease::OutQuad);
    // Any value: from what `from` tells when the step's turn comes.
    template <class T>
    Tween& Value(std::function<T()> from, T to, std::function<void(T)> set, float seconds,
                 Ease ease = Ease::Linear) {
        return Append(
            seconds,
            [from, to, set, start = T{}](float part, bool begin) mutable {
                if (begin) start = from();
                set(Lerp(start, to, part));
            },
            ease);
    }

    class Handle {
      public:
        Handle() = default;
        // The copy of a tree plays nothing yet.
        Handle(const Handle& other) : _playing(ObjectTable::IsCopying() ? nullptr : other._playing) {}
        Handle(Handle&&) noexcept = default;
        Handle& operator=(const Handle&) = default;
        Handle& operator=(Handle&&) noexcept = default;
        bool IsPlaying() const;
        void Stop();
        void Finish();  // at once to the end, calls included
      private:
        friend class Tween;
        friend class Tweens;
        std::shared_ptr<Tween> _playing;
    };
    Handle Play();

  private:
    friend class Tweens;

    struct Timed {
        float begin = 0;
        float seconds = 0;
        Step step;
        Ease ease = Ease::Linear;
        bool begun = false;
        bool done = false;
    };

    bool IsOver() const { return _ended || !_target; }
    void Advance(float delta);
    void RunTo(float time);
    Ref<Node> TargetNode() const;

    Ref<Object> _target;
    std::vector<Timed> _steps;
    float _length = 0;
    bool _with = false;
    int _rounds = 1;
    uint64_t _begun = 0;  // the frame in which it was played
    float _time = 0;
    bool _ended = false;
};

class Tweens {
  public:
    void Add(std::shared_ptr<Tween> tween) { _all.push_back(std::move(tween)); }
    void Step(const Clock& clock);

  private:
    std::vector<std::shared_ptr<Tween>> _all;
};

// Waits until the tween has ended, whoever ended it.
class Played : public Wait {
  public:
    explicit Played(Tween::Handle handle) : _handle(std::move(handle)) {}
    bool IsDueAtOnce() override { return IsDue(); }
    bool IsDue() override { return !_handle.IsPlaying(); }

  private:
    Tween::Handle _handle;
};

}  // namespace engine
