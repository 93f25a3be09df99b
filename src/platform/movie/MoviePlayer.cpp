/*
 * Takes each movie player from a module that is looked up at run time, and where its function is
 * not found makes a scripted player instead, which carries the reason and turns to Failed at the
 * first Update() after Open().
 */
#include "platform/movie/MoviePlayer.h"

#include "platform/Module.h"
#include "platform/movie/ScriptedMoviePlayer.h"

namespace engine {
namespace {

class DesktopMoviePlayers final : public MoviePlayers {
  public:
    explicit DesktopMoviePlayers(bool silent) : _silent(silent) {}

    std::unique_ptr<MoviePlayer> Make() override {
        auto make = FindInModule<MoviePlayer*(bool)>("movie.so", "MakeMoviePlayer");
        if (make.call) return std::unique_ptr<MoviePlayer>(make.call(_silent));
        return std::make_unique<ScriptedMoviePlayer>(0, make.error);
    }

  private:
    bool _silent;
};

}  // namespace

std::unique_ptr<MoviePlayers> MakeDesktopMoviePlayers(bool silent) {
    return std::make_unique<DesktopMoviePlayers>(silent);
}

}  // namespace engine
