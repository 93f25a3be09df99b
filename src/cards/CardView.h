#pragma once

#include "assets/packages/Picture.h"
#include "cards/CardAnimationUtil.h"
#include "records/CardMst.h"
#include "story/view/TouchGameImageLoader.h"

namespace rosarium {

// Whether two base numbers, such as "1_sorei_court_front", name one character in one picture.
bool IsSameFigure(std::string_view baseNo, std::string_view other);

// A card at full size, of whichever kind: a picture, a figure before a background, or an animated template.
//
//     CardView { id: _card  stretch: 0 }
//
//     co_await _card->Show(card);
//
// It loads the packages that it needs. What is missing leaves it empty. Taps go through it.
class CardView : public Component {
  public:
    static void Describe(Description& d);

    // Only the newest call counts; every call's wait ends.
    RoutineHandle Show(const CardMst& card);
    // The figure who says that line, with the face for it; a line that names none shows nobody.
    void ShowSpeaker(const CardMst::Message& line);
    void Clear();

  private:
    Routine<> ShowAnimated(std::string code);
    Routine<> ShowFigure(CardMst card);
    Routine<> ShowPicture(std::string code);
    Routine<> ChangeSpeaker(std::string baseNo, std::string faceType);

    bool _expands = true;  // an animated card fills the height of a tall phone
    Ref<Picture> _imageCard;
    Ref<TouchGameImageLoader> _charaLoader;
    Ref<Node> _animationCardLayer;
    CardAnimationUtil _cardAnimationUtil;
    RoutineHandle _loading;
    RoutineHandle _changingSpeaker;
    std::string _speakerBaseNo;
};

}  // namespace rosarium
