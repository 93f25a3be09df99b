#pragma once

#include "story/driver/Easing.h"
#include "story/driver/INovelCommand.h"

namespace rosarium {

// Types a message, with its speaker and its voice. Lines of the ticket go into the backlog.
class TextCommand : public INovelCommand {
  public:
    TextCommand() = default;  // nobody says anything
    TextCommand(Option<TextIdentity> id, Option<std::string> speakerName, std::string message,
                Option<std::string> voiceName)
        : _row{std::move(message), std::move(speakerName), std::move(voiceName), std::move(id)} {}

    bool IsBusy() const override { return _typematic.IsBusy(); }
    void Start(NovelContext& context) override;
    void Update(NovelContext& context) override;
    void Flush(NovelContext& context) override;

  private:
    TextLogRow _row;
    Typematic _typematic;
};

// Waits for a tap, or in auto mode and while skipping for a while.
class WaitUserInteractionCommand : public INovelCommand {
  public:
    static constexpr float AutoPagingWaitSeconds = 0.4f;
    static constexpr float SkipModeWaitSeconds = 0.03f;

    WaitUserInteractionCommand(float autoPlayWaitSeconds, bool isLastScene)
        : _autoPlayWaitSeconds(autoPlayWaitSeconds), _isLastScene(isLastScene) {}

    bool IsBusy() const override { return _isBusy; }
    void Start(NovelContext& context) override;
    void Update(NovelContext& context) override;
    void Flush(NovelContext& context) override;

  private:
    float _autoPlayWaitSeconds;
    bool _isLastScene;
    bool _isBusy = true;
    DurationFunction _wait;
};

class WindowCommand : public INovelCommand {
  public:
    explicit WindowCommand(bool showWindow) : _showWindow(showWindow) {}
    void Start(NovelContext& context) override;

  private:
    bool _showWindow;
};

// Shows the title card, unless one is there already. Without titles it takes the card away.
class TitleCommand : public INovelCommand {
  public:
    TitleCommand() = default;
    TitleCommand(std::string mainTitle, std::string subTitle)
        : _showTitle(true), _mainTitle(std::move(mainTitle)), _subTitle(std::move(subTitle)) {}
    void Start(NovelContext& context) override;

  private:
    bool _showTitle = false;
    std::string _mainTitle, _subTitle;
};

}  // namespace rosarium
