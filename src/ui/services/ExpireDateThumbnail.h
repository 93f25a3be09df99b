#pragma once

#include <cstdint>
#include <string>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// A strip over the foot of an item's thumbnail that tells when the item runs out.
class ExpireDateThumbnail : public Component {
  public:
    static void Describe(Description& d);

    void Init(int64_t useEndedAt);

  protected:
    void Update() override;

  private:
    Ref<Label> _text;
};

namespace ExpireDateThumbnailFactory {

// Whoever shows an item starts this: an older strip goes, and an item that runs out gets its own. Never holds
// anything up for good: without the item master there is none.
Routine<> Compose(std::string itemCd, Ref<Node> target);
// For a known end; 0 and less stand for none.
void Compose(int64_t useEndedAt, Node& target);
void RemoveExistingThumbnail(Node& target);
// Fetches the item master when there is a newer one, so that later strips come at once.
Routine<> CacheMaster();

}  // namespace ExpireDateThumbnailFactory
}  // namespace rosarium
