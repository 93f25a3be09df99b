/*
 * Declares the view that pages through the characters of a PartnerList. Its owner calls SetData,
 * then ShowCharaDetail, and only after that ActiveChara or PlayVoice. Reading the story and
 * changing the partner are passed on as signals; voices, seasons and the other dialogs are handled
 * inside.
 */
#pragma once

#include "assets/packages/Picture.h"
#include "engine/input/Button.h"
#include "home/PartnerList.h"
#include "ui/views/Carousel.h"

namespace rosarium::home {

// One character at a time, with his voices and the outline of his story.
class CharaDetailViewController : public Component {
  public:
    static void Describe(Description& d);

    void SetData(PartnerList partners) { _partners = std::move(partners); }
    // False when the index names nobody.
    bool ShowCharaDetail(int64_t dataIndex);
    // Throws while there are no pages, that is before the first successful ShowCharaDetail. The
    // reference points into _pages, so ChangeSeason or another ShowCharaDetail changes what it
    // refers to.
    const Chara& ActiveChara() const { return _pages.at(_carousel->CurrentIndex()); }

    void PlayVoice(int index);
    void StopVoice();

    // What the screen does itself.
    Signal<> onReadOutlineStory;
    Signal<> onChangeChara;

  private:
    void Turn(int pages) { _carousel->Turn(pages); }
    void OnRest(int, bool hasTurned);
    void updateControllObjects();
    Routine<> Say(Voice voice);

    void ChangeSeason();
    void OnReadOutlineStoryButton() { onReadOutlineStory(); }
    void OnTouchEndConfirmButton() { onChangeChara(); }
    Routine<> OnTouchEndOutlineButton();
    Routine<> OnTouchEndMovieButton();
    Routine<> ShowVoiceHelpModal();

    Ref<Carousel> _carousel;
    Ref<Node> _arrows;
    Ref<Node> _voiceSampleButtons;
    Ref<Node> _voiceInfo;
    Ref<Node> _movieButton;
    Ref<Picture> _seasonButton;
    Ref<Button> _outlineButton;
    Ref<Button> _peepingButton;
    Ref<Node> _changeCharaButton;
    Ref<Picture> _changeCharaFace;
    Ref<Node> _selectedButton;
    Ref<Node> _preparingButton;

    PartnerList _partners;
    // The pages as shown: ChangeSeason overwrites entries here, while _partners stays as it was
    // given.
    std::vector<Chara> _pages;
    RoutineHandle _saying;
};

}  // namespace rosarium::home
