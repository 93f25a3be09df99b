/*
 * Moves a reading scene from one mode to the next: Read starts an allowed reading, Complete hands
 * what was read to a closing screen, and Reading gives the playing mode its data back. LayoutOf
 * turns a mode into the layout that ChangeMode switches to.
 */
#include "story/catalogue/ReadingModes.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"

namespace rosarium {

MainSceneData ReadingModes::Reading() const {
    // An argument of another type gives the defaults: a normal story with empty codes.
    auto given = ModeArgument().As<MainSceneData>();
    return given ? *given : MainSceneData();
}

void ReadingModes::Read(const Option<AllowedReading>& reading) {
    if (!reading) return;
    // Stopped only when there is a reading to start; without one the music plays on.
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Bgm);
    ChangeMode(reading->Mode, reading->Data);
}

void ReadingModes::Complete(StorySceneId mode, const MainSceneData& read, CompleteTicketResult result) {
    // The voice comes from this scene's own member, as the reading does not carry it.
    ChangeMode(mode, TicketCompleteParam{.Kind = read.StoryKind,
                                         .CharaCode = read.CharaCode,
                                         .ChapterVoiceCharaCode = chapterVoiceCharaCode,
                                         .TicketCode = read.TicketCode,
                                         .Route = read.Route,
                                         .Result = std::move(result),
                                         .IsJustPurchased = read.IsJustPurchased});
}

std::string ReadingModes::LayoutOf(StorySceneId mode) const {
    switch (mode) {
        case StorySceneId::ChapterSelect: return "StoryListSceneController";
        case StorySceneId::PlayStory: return "StoryPlaySceneController";
        case StorySceneId::CompleteTicket: return "StoryCompleteController";
        case StorySceneId::PovStoryPlay:
        case StorySceneId::PremiumStoryPlay: return "SimpleStoryPlayController";
        case StorySceneId::PovCompleteTicket: return "PovStoryCompleteController";
        case StorySceneId::PremiumStoryComplete: return "SimpleStoryCompleteController";
    }
    // Reached only by a value outside the enum.
    return {};
}

}  // namespace rosarium
