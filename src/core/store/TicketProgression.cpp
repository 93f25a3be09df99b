#include "core/store/TicketProgression.h"

#include "core/store/UserConfig.h"

namespace rosarium {

void TicketProgression::Save() const {
    UserConfig::LastStoryKind.Set(static_cast<int>(Kind));
    UserConfig::LastStoryChapterCode.Set(ChapterCode);
    UserConfig::LastStoryTicketCode.Set(TicketCode);
    UserConfig::LastStorySceneCode.Set(SceneCode);
    UserConfig::LastStoryTicketNoInChapter.Set(TicketNoInChapter);
}

Option<TicketProgression> TicketProgression::Load() {
    TicketProgression stored{static_cast<StoryKind>(UserConfig::LastStoryKind.Get()),
                             UserConfig::LastStoryChapterCode.Get(), UserConfig::LastStoryTicketCode.Get(),
                             UserConfig::LastStorySceneCode.Get(),
                             UserConfig::LastStoryTicketNoInChapter.Get()};
    if (stored.ChapterCode.empty() || stored.TicketCode.empty()) return {};
    return stored;
}

void TicketProgression::Remove() {
    UserConfig::LastStoryChapterCode.Set("");
    UserConfig::LastStoryTicketCode.Set("");
    UserConfig::LastStorySceneCode.Set("");
}

bool TicketProgression::IsStorySuspended() {
    return Load().Exists([](auto& stored) {
        return stored.Kind == StoryKind::Normal || stored.Kind == StoryKind::BonusPremium ||
               stored.Kind == StoryKind::BonusNormal;
    });
}

}  // namespace rosarium
