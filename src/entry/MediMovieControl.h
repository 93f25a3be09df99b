#pragma once

#include <functional>

#include "engine/input/Button.h"
#include "foundations/Using.h"
#include "platform/movie/MovieView.h"

namespace rosarium {

// The opening movie over the whole screen: a scene of its own, or laid over another one.
class MediMovieControl : public Component {
  public:
    struct SceneParam {
        std::function<void()> endCallback;
    };

    static void Describe(Description& d);
    static void ChangeScene(std::function<void()> endCallback);

    // What comes after it, whether it played to its end, was skipped or could not be opened. Once.
    std::function<void()> EndCallback;

    Routine<> OnClickSkip();

  protected:
    void Start() override;
    void Disabled() override;

  private:
    Routine<> Begin();
    void NextScene();

    bool _ended = false;
    Ref<MovieView> _movie;
};

}  // namespace rosarium
