#pragma once

#include <string>
#include <vector>

#include "engine/scene/Description.h"
#include "engine/view/Graphic.h"
#include "events/state/Guide.h"
#include "ui/Modal.h"

namespace rosarium {

// Pictures, one after the other. Only the last can be closed.
// It is the ScenarioEventGuideModal, the CollectEventGuideModal and the ElectEventGuideModal.
class EventGuideModal : public Modal {
  public:
    struct Content {
        std::string title;
        std::vector<SpriteRef> pages;  // at least one
    };

    static void Describe(Description& d);
    void Fill(const Content& guide);

  protected:
    void Start() override;
    bool OpensByItself() const override { return true; }

  private:
    bool HasNextSequence() const { return _currentSequenceNo + 1 < _pages.size(); }
    void ProcessSequence();
    void ShowGuide();

    Ref<Image> _mainImage;
    Ref<Label> _counter;
    Ref<Node> _nextButton, _closeButton, _cross;
    std::vector<SpriteRef> _pages;
    size_t _currentSequenceNo = 0;
};

// A partner shows the event's item: the CollectEventChangedPartnerGuideModal, and that of the vote event.
class ChangedPartnerGuideModal : public Modal {
  public:
    struct Content {
        ChangedPartnerGuide guide;
        std::string itemName;
        SpriteRef face, item;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  protected:
    bool OpensByItself() const override { return true; }

  private:
    Ref<Image> _face, _item;
    Ref<Label> _charaMessage, _itemName, _itemDescription, _message;
};

}  // namespace rosarium
