#pragma once

#include <functional>
#include <string>

#include "engine/scene/Description.h"
#include "engine/view/Graphic.h"
#include "events/state/EventFamily.h"
#include "ui/Modal.h"

// The dialogs with which the home screen tells of events; EventPromotion.h fills them. They stay while their
// way into the event is taken, so that nothing else pops up meanwhile.
namespace rosarium {

// The ScenarioEventPromoteFeverModal and the CollectEventPromoteFeverModal.
class PromoteFeverModal : public Modal {
  public:
    struct Content {
        std::string title, charaMessage, feverMessage, limitText;
        std::string note;  // what a tap on the banner does
        SpriteRef face, banner;
        std::function<Routine<>(Component& caller)> onClickBanner;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    Routine<> OnClickBanner() { return _onClickBanner(*this); }

    Ref<Image> _face, _banner;
    Ref<Label> _charaMessage, _feverMessage, _limitText, _note;
    std::function<Routine<>(Component&)> _onClickBanner;
};

// The ScenarioEventPromoteModal and the CollectEventPromoteModal.
class PromoteModal : public Modal {
  public:
    struct Content {
        std::string headerText;
        SpriteRef picture;
        EventFamily family;
        std::string eventCode;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    void OnClickChangeSceneButton();

    Ref<Label> _headerText;
    Ref<Image> _mainImage;
    EventFamily _family = EventFamily::Scenario;
    std::string _eventCode;
};

}  // namespace rosarium
