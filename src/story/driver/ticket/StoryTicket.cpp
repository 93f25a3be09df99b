/*
 * Reads a ticket and hands out its story command by command. Create builds the ticket only from
 * complete data. Play is a coroutine that goes from scene to scene by _currentSceneCode, and
 * GetCommand draws from it until nothing is left, then marks the ticket as finished. SetSceneCode
 * and OnSelectChoices steer it by changing that code before the next scene is looked up.
 */
#include "story/driver/ticket/StoryTicket.h"

#include <algorithm>

namespace rosarium {

Option<std::vector<StoryEffect>> ReadStoryEffects(const Json& json) {
    // Compares the rows that were read with those in the JSON: 9 out of 10 give None, not a
    // shorter list.
    return json.As<std::vector<StoryEffect>>().Filter([&](auto& rows) { return rows.size() == json.Size(); });
}

std::shared_ptr<StoryTicket> StoryTicket::Create(const Json& json) {
    auto code = json.GetAsStringOption("ticket_cd");
    auto chapter = json.GetAsStringOption("story_chapter_cd");
    auto next = json.GetAsStringOption("next_ticket_cd");
    auto mission = json.GetAsIntOption("mission_flg");
    auto scenes = json.GetAsArrayOption<StoryScene>("scenes");
    // The count is looked at last, when scenes is known to exist. With a scene missing, a code
    // could lead nowhere and end the story too early.
    if (!ExistsAll(code, chapter, next, mission, scenes) || scenes->size() < json["scenes"].Size())
        return nullptr;
    return std::make_shared<StoryTicket>(*code, *chapter, *next, *mission == 1, std::move(*scenes));
}

StoryTicket::StoryTicket(std::string code, std::string chapterCode, std::string nextTicketCode,
                         bool hasMission, std::vector<StoryScene> scenes)
    : Code(std::move(code)),
      ChapterCode(std::move(chapterCode)),
      NextTicketCode(std::move(nextTicketCode)),
      HasMission(hasMission),
      Scenes(std::move(scenes)) {}

Option<const StoryScene&> StoryTicket::Find(const std::string& sceneCode) const {
    // An empty code finds nothing, even if a scene has an empty code itself; Play needs this to
    // come to its end.
    return FirstOption(Scenes, [&](auto& scene) { return scene.Code == sceneCode && !sceneCode.empty(); });
}

bool StoryTicket::HasSelection() const {
    return std::ranges::any_of(Scenes, [](auto& scene) { return !scene.Choices.empty(); });
}

CommandSequence StoryTicket::Play() {
    while (auto scene = Find(_currentSceneCode)) {
        // Before its commands, so that an answer given in this scene can lead elsewhere.
        _currentSceneCode = scene->NextSceneCode;
        OnSceneStart(*scene);
        // Looked up after the step forward. A question whose scene names no next one counts as
        // last here, though its answer may still lead on.
        bool isLastScene = Find(_currentSceneCode).IsEmpty();
        co_yield GenerateDriverCommandService::GetCommands(*scene, _reservedSelectionId, ForceToPause,
                                                           isLastScene);
    }
}

std::unique_ptr<INovelCommand> StoryTicket::GetCommand(NovelContext& context) {
    if (_isAborted || _isFinished) return nullptr;
    if (auto command = _commands.Next()) return std::move(*command);
    // Reached once, because _isFinished turns later calls away above; a looping sound would
    // otherwise outlast the story.
    context.SoundSystem.StopLoop(SoundChannelKind::Se, false);
    _isFinished = true;
    return nullptr;
}

bool StoryTicket::OnSelectChoices(const SelectItemValue& selectedItem) {
    // An answer that leads nowhere ends the ticket.
    _currentSceneCode = selectedItem.Parameter.NextSceneCode;
    return OnSelectItem(selectedItem.Parameter);
}

void StoryTicket::OnAbort(NovelContext& context) {
    context.SoundSystem.StopLoop(SoundChannelKind::Se, false);
    _isAborted = true;
}

}  // namespace rosarium
