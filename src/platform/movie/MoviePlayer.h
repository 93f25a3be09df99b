#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "engine/graphics/Pixels.h"

namespace engine {

enum class MovieState {
    Empty,    // no file
    Opening,  // soon Ready or Failed
    Ready,    // the first picture is there
    Playing,
    Paused,
    Finished,  // the last picture stays
    Failed,    // see Error()
};

// Plays one movie file after another, with its sound, beside the game: nothing here waits for decoding.
// Whoever owns a player looks at its state once a frame.
class MoviePlayer {
  public:
    virtual ~MoviePlayer() = default;

    virtual void Open(const std::filesystem::path& file) = 0;
    // Also before the file is ready: it then starts by itself. After the end it starts over.
    virtual void Play() = 0;
    virtual void Pause() = 0;
    // Back to Empty. The picture that was shown last stays with its taker.
    virtual void Stop() = 0;
    // 0 to 1; holds for the files opened later, too.
    virtual void SetVolume(float volume) = 0;

    // Once a frame, with the seconds since the last one.
    virtual void Update(float seconds) = 0;
    virtual MovieState State() const = 0;
    virtual const std::string& Error() const = 0;
    // In seconds; 0 while unknown.
    virtual double Position() const = 0;
    virtual double Duration() const = 0;
    // The newest picture, or none when nothing new was painted since the last call. Good until the next call.
    virtual const Pixels* NewPicture() = 0;
};

// Makes the players. The game has one of these, tests put a scripted one in its place.
class MoviePlayers {
  public:
    virtual ~MoviePlayers() = default;
    virtual std::unique_ptr<MoviePlayer> Make() = 0;
};

// The real ones. The module behind them is loaded with the first player; where it is missing, players fail
// with a reason as soon as they are to open a file. `silent` leaves the sound card alone.
std::unique_ptr<MoviePlayers> MakeDesktopMoviePlayers(bool silent = false);

}  // namespace engine
