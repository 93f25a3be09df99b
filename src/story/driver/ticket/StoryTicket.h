#pragma once

#include "story/driver/ticket/SceneCommands.h"

namespace rosarium {

// A sprite animation that scenes may name.
struct StoryEffect {
    std::string flip_cd;
    int loop_count = 0;
    std::string template_name;
    std::string animation_name;

    void Read(Fields& fields) {
        fields.Required(NAMED(flip_cd, template_name, animation_name));
        fields.Within(-9999, 9999).Required(NAMED(loop_count));
    }
};

// None when one row lacks something.
Option<std::vector<StoryEffect>> ReadStoryEffects(const Json& json);

// One reading: its scenes, and how far the reader has come. It is played once.
class StoryTicket : public ICommandProvider {
  public:
    // Null when the ticket or one of its scenes lacks something that it needs.
    static std::shared_ptr<StoryTicket> Create(const Json& json);
    StoryTicket(std::string code, std::string chapterCode, std::string nextTicketCode, bool hasMission,
                std::vector<StoryScene> scenes);
    StoryTicket(const StoryTicket&) = delete;

    const std::string Code;
    const std::string ChapterCode;
    const std::string NextTicketCode;
    const bool HasMission;
    const std::vector<StoryScene> Scenes;

    std::string FirstSceneCode() const { return Scenes.empty() ? "" : Scenes.front().Code; }
    // Of two scenes with one code the first.
    Option<const StoryScene&> Find(const std::string& sceneCode) const;
    bool HasSelection() const;

    // --- reading ---
    void SetSceneCode(std::string code) { _currentSceneCode = std::move(code); }  // to begin with
    // Answers every choice that has this answer, without asking.
    void ReserveChoice(int id) { _reservedSelectionId = id; }

    std::function<void(const StoryScene&)> OnSceneStart = [](auto&) {};
    // Whether an answer is accepted already; asked once a frame until it is.
    std::function<bool(const SelectItemParam&)> OnSelectItem = [](auto&) { return true; };
    // The next scene pauses the driver before its first sound and letter.
    bool ForceToPause = true;

    bool IsFinished() const { return _isFinished; }
    bool IsAborted() const { return _isAborted; }

    bool OnSelectChoices(const SelectItemValue& selectedItem) override;
    void OnAbort(NovelContext& context) override;
    std::unique_ptr<INovelCommand> GetCommand(NovelContext& context) override;

  private:
    CommandSequence Play();

    std::string _currentSceneCode = FirstSceneCode();
    Option<int> _reservedSelectionId;
    CommandSequence _commands = Play();
    bool _isFinished = false;
    bool _isAborted = false;
};

}  // namespace rosarium
