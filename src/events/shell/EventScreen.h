#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/sound/SoundPlayers.h"
#include "events/shell/EventGuide.h"
#include "events/shell/EventMenuModal.h"
#include "events/state/EventFiles.h"
#include "rewards/RewardLists.h"
#include "ui/Screen.h"
#include "ui/views/BannerRow.h"

namespace rosarium {

// A screen inside an event: it has the family's active event with its files, style and music, and the event's
// header and menu. Derive from one of the three in FamilyScreens.h; docs/events.md shows how.
class EventScreen : public Screen {
  public:
    static constexpr auto DefaultBgmState = "Default";

    // These are there from Plan on; the style, if the event has one, from Build on.
    const EventRecord& Record() const { return *_event; }
    EventFiles Files() const { return EventFiles(*_event); }
    const Option<EventStyle>& Style() const { return _style; }
    // For every request of the screen: `Send(User(action, {{"event_cd", EventCode()}}), OnStatus(Errors()))`.
    const std::string& EventCode() const { return _event->event_cd; }
    StatusHandlers Errors() const;

    void ShowMenuModal();
    // What the event lists for this scene in that state. Where it lists nothing, the scene keeps what it had,
    // and begins with the usual music.
    void PlayBgm(const std::string& state = DefaultBgmState);
    // False when there was none to show.
    Routine<bool> ShowGuide(GuideKind kind) { return ShowEventGuide(_event, kind); }
    // Asks the server for the event's banners, and puts them into the row.
    Routine<> InitBanners(Ref<BannerRow> row);
    // Plays it in place of the screen, and gives that back. Who leaves it in the middle goes home.
    Routine<> PlayDigestStory(std::string ticketCode);

  protected:
    explicit EventScreen(EventFamily family) : _family(family) {}

    // What a screen's Plan begins with: the event's package, style and refusals …
    ScreenPlan EventPlan();
    // … and its header, whose menu is the event's.
    ScreenPlan EventPlan(std::string title, Back back = Back::Through());

    // A screen that has one of its own waits for this first.
    Routine<> Prepare() override;
    // The music that the screen opens with; none for an empty state.
    virtual std::string FirstBgmState() { return DefaultBgmState; }
    // Brings the music back. A screen that plays its own has to say which.
    virtual void RecoverFromPlayStory();

    // What the families add.
    virtual Routine<> LoadFamilyState() { co_return; }
    virtual void HeaderMade() {}
    virtual std::vector<EventMenuEntry> MenuEntries() = 0;
    virtual void OnMenuChosen(EventMenuItem item);
    virtual const RewardLists* RewardsOfBonus(const std::string& bonusCode) const = 0;

    const std::shared_ptr<const EventRecord>& SharedRecord() const { return _event; }
    HeaderController* EventHeader() const { return _header.Get(); }

  private:
    Routine<> ChooseRunningEvent();
    Routine<> LoadStyle();
    Routine<> RunMenu();

    EventFamily _family;
    std::shared_ptr<const EventRecord> _event;
    Option<EventStyle> _style;
    Ref<HeaderController> _header;
    Ref<SonarSoundPlayer> _soundPlayer;
    RoutineHandle _menu;
};

}  // namespace rosarium
