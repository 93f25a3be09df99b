#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "engine/scene/Description.h"
#include "ui/views/List.h"

namespace rosarium {

struct PictureChoice {
    std::string code;
    std::string name;
    Option<PictureFile> picture;  // without one, the cell shows its own
    bool isEnabled = true;
    bool isChosen = false;
};

// Pictures of which the player marks one: a second component of a List or Grid, whose row is a
// PictureChoiceCell.
class PictureChoices : public Component {
  public:
    static void Describe(Description& d) { d.Event("changed", &PictureChoices::onChanged); }

    void Offer(std::vector<PictureChoice> choices);
    Option<const PictureChoice&> Chosen() const;
    int ChosenIndex() const;  // -1 while none is marked

    Signal<> onChanged;

  protected:
    void Created() override;

  private:
    void Choose(int index);

    std::vector<PictureChoice> _choices;
};

}  // namespace rosarium
