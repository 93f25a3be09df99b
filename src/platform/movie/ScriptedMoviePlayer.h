/*
 * Goes through the states of a movie without decoding anything. Open() leads to Opening, and the
 * next Update() decides between Failed, Playing and Ready, so the outcome is not there in the call
 * that opens. From then on Update() moves the position while playing, until the duration is
 * reached.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "platform/movie/MoviePlayer.h"

namespace engine {

// Plays on game time and without a file: one picture, as long as it is told to.
class ScriptedMoviePlayer final : public MoviePlayer {
  public:
    explicit ScriptedMoviePlayer(double duration, std::string failure = {}, Pixels picture = {2, 2})
        : _duration(duration), _failure(std::move(failure)), _picture(std::move(picture)) {}

    void Open(const std::filesystem::path&) override {
        _state = MovieState::Opening;
        _position = 0;
        _wanted = false;
    }
    void Play() override {
        // Remembers a Play() that comes while the file is still opening, for Update() to act on;
        // Pause() takes it back.
        _wanted = true;
        if (_state == MovieState::Finished) _position = 0;
        if (Opened()) _state = MovieState::Playing;
    }
    void Pause() override {
        _wanted = false;
        if (_state == MovieState::Playing) _state = MovieState::Paused;
    }
    void Stop() override { _state = MovieState::Empty; }
    void SetVolume(float volume) override { _volume = volume; }

    void Update(float seconds) override {
        if (_state == MovieState::Opening) {
            // A failure comes before the wish to play. The update that opens the file does not
            // move the position yet.
            _state = !_failure.empty() ? MovieState::Failed
                     : _wanted         ? MovieState::Playing
                                       : MovieState::Ready;
            _fresh = _state != MovieState::Failed;
        } else if (_state == MovieState::Playing) {
            _position = std::min(_position + seconds, _duration);
            // The comparison is exact because min() returns the duration itself. With a duration
            // of 1 and steps of 0.4 the position goes 0.4, 0.8, 1, and the third step finishes.
            if (_position == _duration) _state = MovieState::Finished;
        }
    }
    MovieState State() const override { return _state; }
    const std::string& Error() const override { return _failure; }
    double Position() const override { return _position; }
    double Duration() const override { return Opened() ? _duration : 0; }
    // Hands out the picture once for each file that opened.
    const Pixels* NewPicture() override { return std::exchange(_fresh, false) ? &_picture : nullptr; }

    float Volume() const { return _volume; }

  private:
    bool Opened() const {
        return _state != MovieState::Empty && _state != MovieState::Opening && _state != MovieState::Failed;
    }

    double _duration;
    std::string _failure;
    MovieState _state = MovieState::Empty;
    bool _wanted = false;
    bool _fresh = false;
    double _position = 0;
    float _volume = 1;
    Pixels _picture;
};

// For tests of screens: every movie has this length and shows this picture, or fails with this reason.
class ScriptedMoviePlayers final : public MoviePlayers {
  public:
    double duration = 1;
    std::string failure;
    Pixels picture{2, 2};
    // The player gets copies, so changing the fields later affects only players made after that.
    std::unique_ptr<MoviePlayer> Make() override {
        return std::make_unique<ScriptedMoviePlayer>(duration, failure, picture);
    }
};

}  // namespace engine
