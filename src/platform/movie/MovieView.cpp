/*
 * Ties a movie player to a component of the scene. The player is made at the first Open() and used
 * again for later files. Playing, pausing, hiding and the app's background state all end in
 * Hold(), which weighs them together. Update() drives the player once a frame, shows a new picture
 * and turns changes of state into events.
 */
#include "platform/movie/MovieView.h"

#include "engine/base/Log.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "platform/Platform.h"

namespace engine {

REGISTER_COMPONENT(MovieView);

namespace {
// Nobody waits for it but the end of the game.
struct ClosingPlayer {
    Work<std::monostate> work;
};
}  // namespace

void MovieView::Describe(Description& d) {
    LiveImage::Describe(d);
    d.Field("volume", &MovieView::SetVolume)
        .Event("end", &MovieView::onEnd)
        .Event("error", &MovieView::onError)
        .Has(MEMBERS(MovieView, Play, Stop));
}

void MovieView::Created() {
    GetGame().Keep<AppEvents>().onPause.Subscribe(*this, [this](bool background) {
        _inBackground = background;
        Hold();
    });
}

// A worker closes the player: its threads take a quarter of a second to end. They have used much memory, and
// the scene may go on.
void MovieView::Destroyed() {
    if (!_player) return;
    Platform& platform = GetGame().Keep<Platform>();
    // The game keeps this work, because the component that starts it is going away.
    GetGame().Keep<ClosingPlayer>().work =
        platform.workers->Run([player = std::move(_player)]() mutable { player.reset(); },
                              [&platform] { platform.ReturnFreeMemory(); });
}

void MovieView::Open(const std::filesystem::path& file) {
    if (!_player) _player = GetGame().Keep<Platform>().movies->Make();
    _player->SetVolume(_volume);
    _player->Open(file);
    // Makes the next outcome count as a change: when a second file fails like the first, onError
    // is called again.
    _told = MovieState::Opening;
    _started = _paused = false;
}

void MovieView::Play() {
    // A Play() before the first Open() is not remembered.
    if (!_player) return;
    _started = true;
    _paused = false;
    // Hold() leaves a finished movie alone, so this call is what starts it over. In the background
    // or while hidden, Hold() then pauses it at once.
    _player->Play();
    Hold();
}

void MovieView::SetPaused(bool paused) {
    if (paused == _paused) return;
    _paused = paused;
    Hold();
}

void MovieView::Stop() {
    if (_player) _player->Stop();
    _started = false;
}

void MovieView::SetVolume(float volume) {
    _volume = volume;
    if (_player) _player->SetVolume(volume);
}

void MovieView::Hold() {
    // Playing on from the end would start over.
    if (!_player || !_started || State() == MovieState::Finished) return;
    if (_paused || _inBackground || !IsActive())
        _player->Pause();
    else
        _player->Play();
}

void MovieView::Update() {
    if (!_player) return;
    _player->Update(GetGame().Time().Delta());
    if (const Pixels* picture = _player->NewPicture()) Show(*picture);
    MovieState state = _player->State();
    // The new state is stored before the listeners run, so one that calls Open() leaves its own
    // value in `_told`.
    if (std::exchange(_told, state) == state) return;
    if (state == MovieState::Finished) onEnd();
    if (state != MovieState::Failed) return;
    LOG_ERROR("the movie does not play: {}", _player->Error());
    // A copy, because a listener may open the next file, and the player's own text may change with
    // that.
    onError(std::string(_player->Error()));
}

}  // namespace engine
