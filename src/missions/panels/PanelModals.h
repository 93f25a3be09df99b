#pragma once

#include <string>

#include "missions/panels/Panelmission.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"

namespace rosarium::missions {

// Tells what a task asks for and what it brings.
class PanelInfoModal : public Modal {
  public:
    static void Describe(Description& d);

    enum Answer { Closed, Action };
    struct Content {
        std::string boardCode;  // whose label it bears
        std::string description;
        PresentInfo present;
        std::string buttonName;  // empty: no way leads to the task
    };
    void Fill(const Content& content);

  private:
    Ref<Picture> _label;
    Ref<Label> _panelDescription;
    Ref<Thumbnail> _presentIcon;
    Ref<Label> _presentText;
    Ref<Node> _actionButton;
    Ref<Label> _buttonText;
};

// Hands over the reward of a task, or of a whole board (the PanelCompleteModal).
class PanelClearModal : public Modal {
  public:
    static constexpr auto PresentReceiveSESheetAndCue = "BUILDIN_SE/2006";

    static void Describe(Description& d);

    enum class Occasion { LookedAtAgain, Received, Completed };
    struct Content {
        std::string boardCode;  // whose congratulation it bears
        std::string message;
        PresentInfo present;
        bool isDaily = false;
        Occasion occasion = Occasion::Received;
    };
    void Fill(const Content& content);
    void Close() override;

  private:
    Routine<> PlayPresentReceiveSE();
    Routine<> Celebrate(Occasion occasion, bool isDaily);

    RoutineHandle _celebrating;
    Ref<Picture> _congratulationImage;
    Ref<Picture> _charaIcon;
    Ref<Label> _charaMessage;
    Ref<Thumbnail> _presentIcon;
    Ref<Label> _presentText;
};

}  // namespace rosarium::missions
