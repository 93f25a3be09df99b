#pragma once

#include "platform/LiveImage.h"
#include "platform/movie/MoviePlayer.h"

namespace engine {

// Shows a movie over its node's rectangle. It stands still while it is hidden or the app is in the
// background.
class MovieView : public LiveImage {
  public:
    static void Describe(Description& d);

    void Open(const std::filesystem::path& file);
    // As soon as the file is ready; after the end from the beginning.
    void Play();
    void SetPaused(bool paused);
    void Stop();
    void SetVolume(float volume);

    MovieState State() const { return _player ? _player->State() : MovieState::Empty; }
    double Position() const { return _player ? _player->Position() : 0; }
    double Duration() const { return _player ? _player->Duration() : 0; }

    Signal<> onEnd;
    Signal<const std::string&> onError;  // with the reason; once for each file

  protected:
    void Created() override;
    void Enabled() override { Hold(); }
    void Update() override;
    void Disabled() override { Hold(); }
    void Destroyed() override;

  private:
    // Lets the player run, or not, as everything together asks for.
    void Hold();

    Fresh<std::unique_ptr<MoviePlayer>> _player;
    MovieState _told = MovieState::Empty;
    bool _started = false;
    bool _paused = false;
    bool _inBackground = false;
    float _volume = 1;
};

}  // namespace engine
