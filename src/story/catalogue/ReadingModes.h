#pragma once

#include <string>

#include "story/catalogue/Routes.h"
#include "ui/Modes.h"

namespace rosarium {

enum class StorySceneId {
    ChapterSelect,
    PlayStory,       // with MainSceneData, like the other two that play
    CompleteTicket,  // with TicketCompleteParam, like the other two that complete
    PovStoryPlay,
    PovCompleteTicket,
    PremiumStoryPlay,
    PremiumStoryComplete,
};

// What is to be read, and in which mode.
struct AllowedReading {
    StorySceneId Mode;
    MainSceneData Data;
};

// A scene in which a route is read: its modes lead to each other through this.
class ReadingModes : public Modes {
  public:
    static ReadingModes& Around(const Component& mode) { return *mode.GetNode().GetAbove<ReadingModes>(); }

    void ChangeMode(StorySceneId mode, SceneArgument parameter = {}) {
        Switch(LayoutOf(mode), std::move(parameter));
    }
    // What the mode that plays is to read.
    MainSceneData Reading() const;
    // Nothing happens without one.
    void Read(const Option<AllowedReading>& reading);
    // Leads from a reading to the screen that closes it.
    void Complete(StorySceneId mode, const MainSceneData& read, CompleteTicketResult result = {});

    int lovePointMax = 100;
    std::string chapterVoiceCharaCode = "1";  // whose face and voice the chosen chapter has

  protected:
    // Those of the main story, unless a scene has its own.
    virtual std::string LayoutOf(StorySceneId mode) const;
};

}  // namespace rosarium
