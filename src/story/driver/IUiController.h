#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "foundations/Option.h"

namespace rosarium {

// A choice as the reader sees it: the question, the answers, and whose face is beside them.
struct DefaultSelectItemData {
    Option<std::string> CharaCode;
    std::string Message;
    std::vector<std::string> Items;
};

// The reading screen's windows, as the driver sees them.
class IUiController {
  public:
    virtual ~IUiController() = default;

    // A dialog is open over the story, which waits.
    virtual bool IsModal() const = 0;

    virtual void OpenMessageWindow(bool open) = 0;
    virtual void SetMessageText(const std::string& message) = 0;
    virtual void SetVisibleLetters(int count) = 0;  // of the message, line breaks not counted
    virtual void OpenNameWindow(bool open) = 0;
    virtual void SetNameText(const std::string& name) = 0;
    virtual void OpenPagePrompt(bool open) = 0;
    virtual void ShowVoiceIcon(const std::string& soundName) = 0;  // until the voice has ended
    virtual void HideVoiceIcon() = 0;
    virtual void ShowTitleText(const std::string& mainTitle, const std::string& subTitle) = 0;
    virtual void HideTitleText() = 0;
    virtual bool IsTitleTextVisible() const = 0;
    virtual void SetBackgroundColor(Color color) = 0;

    // Windows and page prompt out of the way of the picture, and back as they were. The story waits
    // meanwhile.
    virtual void HideUserInterfaces() = 0;
    virtual void ShowUserInterfaces() = 0;
    virtual bool AreUserInterfacesHidden() const = 0;

    // Opens the choices as a modal dialog, which calls back with the index of the answer once it is settled.
    // False when there is no such dialog.
    virtual bool OpenSelectItemDialog(const DefaultSelectItemData& texts,
                                      std::function<void(size_t)> onItemSelected) = 0;
};

}  // namespace rosarium
