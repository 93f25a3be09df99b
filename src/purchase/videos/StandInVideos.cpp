/*
 * Plays a dialog with a gauge in place of a rewarded video and reports it through the same events
 * as a real service. Start stores the listener, and Load, Show and Play call it, so Start has to
 * come first: calling an empty std::function throws.
 */
#include "purchase/videos/StandInVideos.h"

#include <cmath>

#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/look/Gauge.h"

namespace rosarium {
namespace {

// Runs for a few seconds and closes by itself, unless the player does so first.
class StandInVideo : public Modal {
  public:
    enum Answer { Closed, Watched };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(StandInVideo, _progress, _rest));
    }

  private:
    static constexpr float seconds = 5;

    void Update() override {
        // Capped at 5, so that a long frame cannot drive the gauge beyond its end or the rest
        // below 0.
        _played = std::min(seconds, _played + float(GetGame().Time().Delta()));
        // The gauge gets hundredths of a second: after 2.5 seconds it shows 250 of 500.
        _progress->Show(std::lround(_played * 100), std::lround(seconds * 100));
        // Rounded up, so 4.2 seconds left read as 5, and 0 appears only at the end.
        _rest->SetText(Localize("STAND_IN_VIDEO_REST", int(std::ceil(seconds - _played))));
        if (_played >= seconds) OnClickButton(Watched);
    }

    float _played = 0;
    Ref<Gauge> _progress;
    Ref<Label> _rest;
};
REGISTER_COMPONENT(StandInVideo);

class StandInVideos : public RewardedVideo {
  public:
    bool IsStarted() const override { return _listener != nullptr; }
    void Start(const std::string&, std::function<void(const AdEvent&)> listener) override {
        _listener = listener;
    }
    // There is nothing to fetch, so the load is reported as done at once.
    void Load(const std::string& unit) override { _listener({AdEvent::Kind::Loaded, unit}); }
    bool IsReady(const std::string&) const override { return IsStarted(); }
    void Show(const std::string& unit) override {
        (void)ForemostCanvasController::Instance().StartRoutine(Play(unit));
    }

  private:
    Routine<> Play(std::string unit) {
        _listener({AdEvent::Kind::Displayed, unit});
        // The reward is told before Hidden, and only if the video ran to its end.
        if (co_await Ask<StandInVideo>() == StandInVideo::Watched) _listener({AdEvent::Kind::Rewarded, unit});
        _listener({AdEvent::Kind::Hidden, unit});
    }

    std::function<void(const AdEvent&)> _listener;
};

}  // namespace

std::shared_ptr<RewardedVideo> MakeStandInVideos() { return std::make_shared<StandInVideos>(); }

}  // namespace rosarium
