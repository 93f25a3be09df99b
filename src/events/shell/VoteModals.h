#pragma once

#include <string>

#include "engine/input/Slider.h"
#include "events/shell/PictureChoices.h"
#include "events/shell/VoteSetting.h"
#include "foundations/Option.h"
#include "ui/Modal.h"

// The steps of a vote; VoteDialogs.h leads through them.
namespace rosarium {

// For whom, and how many.
class ElectEventCharaSelectModal : public Modal {
  public:
    static void Describe(Description& d);
    void Init(const VoteSetting& setting, const ElectEventVoteParam& vote);

    // Waits for the decide button, and leaves the dialog open. None when she closes it.
    static Routine<Option<ElectEventVoteParam>> NextDecision(Ref<ElectEventCharaSelectModal> modal);

  private:
    void ShowChoice();
    void OnClickMinus() { _slider->SetValue(_slider->Value() - 1); }
    void OnClickPlus() { _slider->SetValue(_slider->Value() + 1); }
    void OnClickDecide() { SetDecided(true); }
    void SetDecided(bool isDecided);

    Ref<Label> _message, _maxText, _max, _total, _countText, _count, _decideText;
    Ref<PictureChoices> _charas;
    Ref<Slider> _slider;
    Ref<Button> _decide;
    ElectEventVoteParam _vote;
    std::string _unit;
    bool _isDecided = false;
};

// Answers with the place of the category in the event's list.
class ElectEventVoteCategorySelectModal : public Modal {
  public:
    using Content = VoteSetting;

    static void Describe(Description& d);
    void Fill(const VoteSetting& setting);
    int AnswerOf(int) const override { return _categories->ChosenIndex(); }

  private:
    void ShowChoice() { _choose->SetInteractable(_categories->Chosen().NonEmpty()); }

    Ref<PictureChoices> _categories;
    Ref<Button> _choose;
};

// To be asked under an InputPause: Yes turns input off with its tap.
class ElectEventVoteConfirmModal : public Modal {
  public:
    enum { No, Yes };
    struct Content {
        std::string message;
        PictureFile face;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    Ref<Picture> _face;
    Ref<Label> _message;
};

class ElectEventVoteResultModal : public Modal {
  public:
    struct Content {
        VoteSetting setting;
        VoteSetting::Candidate candidate;
        ElectEventVoteParam vote;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    void PlayVoice();
    Routine<> OnClickShareButton();

    Ref<Picture> _thumbnail;
    Ref<Label> _comment, _message;
    Ref<Node> _shareButton;
    Option<Content> _content;
};

}  // namespace rosarium
