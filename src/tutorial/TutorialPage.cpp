/*
 * Fills one page of a tutorial with its text, its drawing and a row of step marks, while ShowGuide
 * sets the guide's face separately. Show can be called again for each page. It reads emblems at
 * that page, so page must be at least 0 and below the number of emblems.
 */
#include "tutorial/TutorialPage.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/scene/Tween.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(TutorialPage);

void TutorialPage::Describe(Description& d) {
    d.Event("voice", &TutorialPage::onVoice)
        .Has(MEMBERS(TutorialPage, _characterImage, _emblem, _text, _steps, OnClickGuide));
}

void TutorialPage::ShowGuide(int charaCode) {
    _characterImage->Show(PictureOf::CharaFace(std::to_string(charaCode)));
}

void TutorialPage::Show(const Tutorial& tutorial, int page) {
    Layouts& layouts = GetGame().Keep<Layouts>();
    _text->SetText(tutorial.Text(page));

    const std::string& emblem = tutorial.emblems[page];
    // An empty name means a page without a drawing, and no sprite is looked up for it.
    _emblem->GetNode().SetActive(!emblem.empty());
    if (!emblem.empty()) _emblem->SetSprite(layouts.FindSprite(emblem));
    _emblem->GetNode().SetScale(0.7f);
    Tween(_emblem->GetNode()).Scale(1, 0.35f, Ease::OutBack).Play();

    const int count = int(tutorial.emblems.size());
    _steps->SetActive(count > 1);
    // With two emblems and page 1, the first mark is off, the second on, and further ones are
    // hidden.
    for (int place = 0; auto& step : _steps->Children()) {
        step->SetActive(place < count);
        step->Get<Image>()->SetSprite(
            layouts.FindSprite(place++ == page ? "ZOR_road_step_on" : "ZOR_road_step_off"));
    }
}

}  // namespace rosarium
