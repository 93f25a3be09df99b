/*
 * Shows a list of pictures of which at most one gets marked by a tap. Offer replaces the choices,
 * and Choose moves the mark; both hand the whole list to the List on the same node and then signal
 * onChanged. The marks live in _choices alone, so cells only draw what they are given, and Chosen
 * reads the answer from there.
 */
#include "events/shell/PictureChoices.h"

#include "engine/input/Button.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "events/state/Lookup.h"

namespace rosarium {
namespace {

class PictureChoiceCell : public ListViewCell<PictureChoice> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(PictureChoiceCell, _picture, _check, _mark, _glow))
            .OptionalPart("_name", &PictureChoiceCell::_name)
            .OptionalPart("_noPicture", &PictureChoiceCell::_noPicture);
    }

    void UpdateContent(const PictureChoice& choice) override {
        constexpr float greyedAlpha = 0.35f;
        ShowPicture(choice.picture);
        if (_name) _name->SetText(choice.name);
        _check->SetActive(choice.isEnabled);
        _mark->SetActive(choice.isChosen);
        _glow->SetActive(choice.isChosen);
        Get<Button>()->SetInteractable(choice.isEnabled);
        GetNode().GetOrAdd<Group>().SetAlpha(choice.isEnabled ? 1 : greyedAlpha);
    }

  private:
    // Every choice shows all cells anew, and their pictures must not blink.
    void ShowPicture(const Option<PictureFile>& picture) {
        if (_noPicture) _noPicture->SetActive(!picture);
        std::string path = picture ? picture->path : "";
        // The exchange stores the new path and yields the old one, so an unchanged path leaves
        // before the picture is touched.
        if (std::exchange(_shownPath, path) == path) return;
        if (picture)
            _picture->Show(*picture);
        else
            _picture->Clear();
    }

    Ref<Picture> _picture;
    Ref<Node> _check, _mark, _glow, _noPicture;
    Ref<Label> _name;
    std::string _shownPath;
};
REGISTER_COMPONENT(PictureChoiceCell);

}  // namespace

REGISTER_COMPONENT(PictureChoices);

void PictureChoices::Created() {
    Get<List>()->onChoose.Subscribe(*this, [this](int index) { Choose(index); });
}

void PictureChoices::Offer(std::vector<PictureChoice> choices) {
    _choices = std::move(choices);
    Get<List>()->Show(_choices);
    onChanged();
}

Option<const PictureChoice&> PictureChoices::Chosen() const {
    return FirstWith(_choices, &PictureChoice::isChosen, true);
}

int PictureChoices::ChosenIndex() const {
    auto chosen = Chosen();
    // Chosen refers into _choices itself, so the distance from its start is the index: the third
    // entry gives 2.
    return chosen ? int(&*chosen - _choices.data()) : -1;
}

void PictureChoices::Choose(int index) {
    // Sets every mark anew: index 1 of three gives false, true, false, which clears the earlier
    // mark in the same pass.
    for (int i = 0; PictureChoice & choice : _choices) choice.isChosen = i++ == index;
    Get<List>()->Show(_choices);
    onChanged();
}

}  // namespace rosarium
