/*
 * Plays movies with libmpv on a thread of each player's own, so that decoding does not hold up the
 * game. The game writes a wish, the thread carries it out and leaves a report, both passed under
 * one lock, while pictures travel through a PixelsExchange. Changes by the game and callbacks from
 * mpv both go through Tell(), which wakes Run() for a round of following the wish, taking events,
 * painting and reporting. Numbers match reports to wishes, so that news of an earlier file is not
 * taken for the present one.
 */
#include <mpv/client.h>
#include <mpv/render.h>

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <functional>
#include <optional>
#include <thread>

#include "platform/PixelsExchange.h"
#include "platform/movie/MoviePlayer.h"

namespace engine {
namespace {

// What the game wants, and what has become of it. Both carry the number of the file they speak of.
struct MovieWish {
    unsigned number = 0;
    std::string file;
    bool playing = false;
    float volume = 1;
};

struct MovieReport {
    unsigned number = 0;
    bool ready = false;
    bool finished = false;
    std::string error;
    double position = 0;
    double duration = 0;
};

// One file from opening to end. Everything here belongs to the player's own thread.
class MpvFile {
  public:
    MpvFile(const MovieWish& wish, bool silent, void (*stir)(void*), void* player) : _core(mpv_create()) {
        _report.number = wish.number;
        // The library refuses to start when numbers are not written the C way.
        int error = _core ? Start(silent) : MPV_ERROR_UNSUPPORTED;
        // After a failure there is no painter, which makes Follow(), Listen() and Paint() return
        // at once. The object lives on to carry its report.
        if (error < 0) {
            Fail(error);
            return;
        }
        // mpv calls these from threads of its own and forbids calling back into it from there, so
        // they do no more than wake the player's thread.
        mpv_set_wakeup_callback(_core.get(), stir, player);
        mpv_render_context_set_update_callback(_painter.get(), stir, player);
        const char* command[] = {"loadfile", wish.file.c_str(), nullptr};
        mpv_command_async(_core.get(), 0, command);
    }

    const MovieReport& Report() const { return _report; }

    void Follow(const MovieWish& wish) {
        if (!_painter) return;
        // Only changes are sent. The first values agree with how mpv starts: paused by the option
        // in Start(), and at full volume.
        if (_playing != wish.playing) {
            _playing = wish.playing;
            int paused = !_playing;
            mpv_set_property_async(_core.get(), 0, "pause", MPV_FORMAT_FLAG, &paused);
        }
        if (_volume != wish.volume) {
            _volume = wish.volume;
            // The library's volume is a cube, as ears like it; the game's is the plain factor.
            double percent = std::cbrt(std::clamp(_volume, 0.0f, 1.0f)) * 100;
            // A factor of 0.125 has the cube root 0.5 and is sent as 50.
            mpv_set_property_async(_core.get(), 0, "volume", MPV_FORMAT_DOUBLE, &percent);
        }
    }

    void Listen() {
        if (!_painter) return;
        // One wakeup may stand for several events, so all that wait are taken. With a timeout of 0
        // this does not block. An event is good only until the next mpv_wait_event().
        for (const mpv_event* event; (event = mpv_wait_event(_core.get(), 0))->event_id != MPV_EVENT_NONE;) {
            if (event->event_id == MPV_EVENT_PLAYBACK_RESTART) {
                mpv_get_property(_core.get(), "dwidth", MPV_FORMAT_INT64, &_width);
                mpv_get_property(_core.get(), "dheight", MPV_FORMAT_INT64, &_height);
                _report.ready = true;
            }
            if (event->event_id == MPV_EVENT_PROPERTY_CHANGE)
                Note(*static_cast<mpv_event_property*>(event->data));
            if (event->event_id == MPV_EVENT_END_FILE) {
                auto& end = *static_cast<mpv_event_end_file*>(event->data);
                if (end.reason == MPV_END_FILE_REASON_ERROR) Fail(end.error);
                // After an error these are set too, but MpvPlayer::State() looks at the error
                // first and says Failed.
                _report.ready = _report.finished = true;
            }
        }
    }

    // Waits until the picture is due. Before it is taken the library tells no size; so the first one is taken
    // unseen, and painted once the size is known.
    void Paint(PixelsExchange& pictures) {
        if (!_painter) return;
        bool due = mpv_render_context_update(_painter.get()) & MPV_RENDER_UPDATE_FRAME;
        int unseen = _width <= 0 || _height <= 0;
        // Goes on without a new frame when the size is known but nothing has been painted yet:
        // that frame was taken unseen, and mpv draws it again.
        if (!due && (unseen || _painted)) return;
        Pixels& picture = pictures.Canvas(int(_width), int(_height));
        int size[] = {picture.width, picture.height};
        size_t stride = picture.RowSize();
        mpv_render_param params[] = {{MPV_RENDER_PARAM_SKIP_RENDERING, &unseen},
                                     {MPV_RENDER_PARAM_SW_SIZE, size},
                                     {MPV_RENDER_PARAM_SW_FORMAT, const_cast<char*>("rgb0")},
                                     {MPV_RENDER_PARAM_SW_STRIDE, &stride},
                                     {MPV_RENDER_PARAM_SW_POINTER, picture.bytes.data()},
                                     {}};
        // The canvas is published only after a real painting, so a failed or skipped one does not
        // reach the game.
        if (mpv_render_context_render(_painter.get(), params) < 0 || unseen) return;
        // The format leaves every fourth byte undefined; 255 makes the pixel opaque where that
        // byte is read as alpha.
        for (size_t i = 3; i < picture.bytes.size(); i += 4) picture.bytes[i] = 255;
        pictures.Publish();
        _painted = true;
    }

  private:
    int Start(bool silent) {
        // With keep-open the last picture stays and the file is not unloaded, so a normal end is
        // told by "eof-reached" and not by an end-of-file event. With idle the core waits for a
        // file instead of quitting.
        for (auto [option, value] : std::initializer_list<std::pair<const char*, const char*>>{
                 {"config", "no"},
                 {"load-scripts", "no"},
                 {"ytdl", "no"},
                 {"access-references", "no"},  // a file names no others, least of all on the net
                 {"audio-file-auto", "no"},
                 {"sub-auto", "no"},
                 {"vo", "libmpv"},
                 {"hwdec", "no"},
                 {"ao", silent ? "null" : ""},
                 {"audio-fallback-to-null", "yes"},
                 {"idle", "yes"},
                 {"keep-open", "yes"},
                 {"pause", "yes"},
             })
            mpv_set_option_string(_core.get(), option, value);
        // Options such as "config" have an effect only when set before this call.
        if (int error = mpv_initialize(_core.get()); error < 0) return error;

        mpv_render_param params[] = {{MPV_RENDER_PARAM_API_TYPE, const_cast<char*>(MPV_RENDER_API_TYPE_SW)},
                                     {}};
        mpv_render_context* painter = nullptr;
        if (int error = mpv_render_context_create(&painter, _core.get(), params); error < 0) return error;
        _painter.reset(painter);

        for (auto [property, format] : std::initializer_list<std::pair<const char*, mpv_format>>{
                 {"duration", MPV_FORMAT_DOUBLE},
                 {"time-pos", MPV_FORMAT_DOUBLE},
                 {"eof-reached", MPV_FORMAT_FLAG},
             })
            mpv_observe_property(_core.get(), 0, property, format);
        return 0;
    }

    // The text is never empty, and that is how State() knows of the failure.
    void Fail(int error) { _report.error = mpv_error_string(error); }

    void Note(const mpv_event_property& property) {
        std::string_view name = property.name;
        // A property without a value comes with no format, and the last number stays. Two doubles
        // are observed, so the one that is not the duration is the position.
        if (property.format == MPV_FORMAT_DOUBLE)
            (name == "duration" ? _report.duration : _report.position) = *static_cast<double*>(property.data);
        if (property.format == MPV_FORMAT_FLAG) _report.finished = *static_cast<int*>(property.data);
    }

    template <auto close>
    struct Closer {
        void operator()(auto* handle) const { close(handle); }
    };
    // The order of these two matters: members are destroyed from last to first, and mpv wants its
    // render context freed before the core.
    std::unique_ptr<mpv_handle, Closer<mpv_terminate_destroy>> _core;
    std::unique_ptr<mpv_render_context, Closer<mpv_render_context_free>> _painter;
    MovieReport _report;
    bool _playing = false;
    bool _painted = false;
    float _volume = 1;
    int64_t _width = 0;
    int64_t _height = 0;
};

class MpvPlayer final : public MoviePlayer {
  public:
    explicit MpvPlayer(bool silent) : _silent(silent), _thread([this] { Run(); }) {}
    // Without the wakeup the thread would sleep on and join() would never return. Run() destroys
    // its file on the way out, so mpv's callbacks have ended while the player they point to still
    // exists.
    ~MpvPlayer() override {
        Tell([this] { _closing = true; });
        _thread.join();
    }

    void Open(const std::filesystem::path& file) override {
        // An absolute path cannot be taken for an address or an option.
        Begin(std::filesystem::absolute(file), false);
    }
    void Play() override {
        _played = true;
        // Starting over means loading the file again. Begin() takes the name by value, so it may
        // write to the very member that is passed here.
        if (State() == MovieState::Finished) return Begin(_wish.file, true);
        Tell([this] { _wish.playing = true; });
    }
    void Pause() override {
        Tell([this] { _wish.playing = false; });
    }
    void Stop() override { Begin({}, false); }
    void SetVolume(float volume) override {
        Tell([&] { _wish.volume = volume; });
    }

    void Update(float) override {
        std::lock_guard guard(_lock);
        // After Open() has raised the number from 1 to 2, a report about 1 is passed over and the
        // state stays Opening until the thread has turned to the new file.
        if (_news.number == _wish.number) _report = _news;
    }
    // Reads the wish without the lock, which holds only while these methods are called on the one
    // thread that writes it.
    MovieState State() const override {
        if (_wish.file.empty()) return MovieState::Empty;
        if (!_report.error.empty()) return MovieState::Failed;
        if (!_report.ready) return MovieState::Opening;
        if (_report.finished) return MovieState::Finished;
        if (_wish.playing) return MovieState::Playing;
        return _played ? MovieState::Paused : MovieState::Ready;
    }
    const std::string& Error() const override { return _report.error; }
    double Position() const override { return _report.position; }
    double Duration() const override { return _report.duration; }
    const Pixels* NewPicture() override { return _pictures.Take(); }

  private:
    void Begin(std::string file, bool playing) {
        // Cleared at once, so the state is right directly after this call and not only after the
        // next Update().
        _report = {};
        _played = playing;
        Tell([&] {
            // Counts up for Stop() and for the same file as well, because Run() compares nothing
            // but the number: this is what makes it load a finished movie again.
            ++_wish.number;
            _wish.file = std::move(file);
            _wish.playing = playing;
        });
    }

    // The change runs under the lock, so it must not call Tell() itself. `_stirred` keeps the news
    // for a thread that is busy and not waiting at that moment.
    void Tell(const std::function<void()>& change) {
        std::lock_guard guard(_lock);
        change();
        _stirred = true;
        _wake.notify_one();
    }

    void Run() {
        auto stir = [](void* player) { static_cast<MpvPlayer*>(player)->Tell([] {}); };
        std::unique_ptr<MpvFile> file;
        while (auto wish = NextWish()) {
            if (wish->number != (file ? file->Report().number : 0)) {
                // The old file is closed before the next is made, so a player has one mpv core at
                // a time.
                file.reset();
                if (!wish->file.empty()) file = std::make_unique<MpvFile>(*wish, _silent, stir, this);
            }
            if (!file) continue;
            file->Follow(*wish);
            file->Listen();
            file->Paint(_pictures);
            // Locked for the copy alone. mpv's callbacks need the same lock through Tell(), so
            // holding it during calls into mpv could bring both to a standstill.
            std::lock_guard guard(_lock);
            _news = file->Report();
        }
    }

    std::optional<MovieWish> NextWish() {
        std::unique_lock guard(_lock);
        _wake.wait(guard, [this] { return _stirred; });
        // Reset before the work begins, so a stir during the round leads to another one, while
        // several before it melt into one.
        _stirred = false;
        return _closing ? std::nullopt : std::optional(_wish);
    }

    const bool _silent;
    MovieReport _report;
    bool _played = false;
    PixelsExchange _pictures;

    std::mutex _lock;  // for what follows
    std::condition_variable _wake;
    bool _stirred = false;
    bool _closing = false;
    MovieWish _wish;  // written by the game only
    MovieReport _news;

    // Declared last, so that the lock, the wish and everything else exist before the thread starts
    // to use them.
    std::thread _thread;
};

}  // namespace
}  // namespace engine

// C linkage keeps the name plain, so that it can be looked up as text. The caller owns the player.
extern "C" engine::MoviePlayer* MakeMoviePlayer(bool silent) { return new engine::MpvPlayer(silent); }
