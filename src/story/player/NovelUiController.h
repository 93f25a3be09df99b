/*
 * Declares the component that stands between the story driver and the nodes of the reading screen.
 * The driver talks to it as IUiController, and StoryPlayer joins it to the view and the sound by
 * Connect before it makes the driver. The nodes themselves hold most of the state: whether
 * something is open or hidden is asked of them, not kept in flags.
 */
#pragma once

#include "assets/sound/ISoundSubSystem.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "story/driver/IUiController.h"
#include "story/player/DefaultSelectItemController.h"
#include "story/player/NovelWindow.h"
#include "story/view/StoryView.h"

namespace rosarium {

// The windows of the reading screen: the message with its speaker, the title card, and the choices.
class NovelUiController : public Component, public IUiController {
  public:
    static void Describe(Description& d);

    // To the pictures below, which can shake the message window, and to the sounds.
    void Connect(StoryView& view, ISoundSubSystem& sound);

    // StoryPlayer asks this in every Update: while a question is open, the hide button is locked
    // and the bar stays.
    bool IsModal() const override { return bool(_choices); }
    void OpenMessageWindow(bool open) override;
    void SetMessageText(const std::string& message) override;
    // The frame gets its height in SetMessageText, so it does not grow while the letters come out.
    void SetVisibleLetters(int count) override { _message->SetVisibleLetters(count); }
    void OpenNameWindow(bool open) override;
    void SetNameText(const std::string& name) override;
    void OpenPagePrompt(bool open) override;
    void ShowVoiceIcon(const std::string& soundName) override;
    void HideVoiceIcon() override;
    void ShowTitleText(const std::string& mainTitle, const std::string& subTitle) override;
    void HideTitleText() override { _titleView->SetActive(false); }
    bool IsTitleTextVisible() const override { return _titleView->IsActive(); }
    void SetBackgroundColor(Color color) override { _view->SetBackgroundColor(color); }

    void HideUserInterfaces() override;
    void ShowUserInterfaces() override;
    // Concerns the whole group, not the message window, which can be closed while this is false.
    bool AreUserInterfacesHidden() const override { return !_windows->IsActive(); }

    bool OpenSelectItemDialog(const DefaultSelectItemData& texts,
                              std::function<void(size_t)> onItemSelected) override;

  private:
    void PlaySe(const char* cue) { _sound->Play(SoundChannelKind::Se, cue, false); }
    void PlaceVoiceIcon();
    Routine<> WatchVoice(std::string soundName);

    Ref<StoryView> _view;
    // Not owned, and null until Connect; PlaySe and WatchVoice use it unchecked.
    ISoundSubSystem* _sound = nullptr;
    Ref<Node> _frame;
    Ref<Node> _windows;  // all that hides together; who speaks is still to be seen
    Ref<Node> _window;
    Ref<Label> _message;
    Ref<Node> _nameWindow;
    Ref<Label> _name;
    Ref<Node> _pagePrompt;
    Ref<Node> _voiceIndicator;
    Ref<Image> _voiceIcon;
    Ref<Node> _titleView;
    Ref<Label> _mainTitle;
    Ref<Label> _subTitle;
    Ref<Node> _choicesPlace;
    // Set by OpenSelectItemDialog. It still exists while the answer is being reported, so IsModal
    // is true during that callback.
    Ref<DefaultSelectItemController> _choices;
    // Owned here, while the layers of the view are handed the object itself.
    Fresh<std::unique_ptr<NovelWindow>> _windowLayer;
    Tween::Handle _prompting;
    // Loops without end, so it has to be stopped through this handle, as does _prompting.
    Tween::Handle _voicing;
    RoutineHandle _watching;
};

}  // namespace rosarium
