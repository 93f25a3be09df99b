#pragma once

#include <string>

#include "engine/scene/Description.h"
#include "rewards/Thumbnail.h"

namespace rosarium {

// A card of somebody's deck; a tap shows its details. None, or one that the master lacks, is an empty frame.
// The screen's plan has CardMst and PackageTextureCard.
class PartnerCard : public Component {
  public:
    static void Describe(Description& d);

    void Show(const std::string& cardCode);
    bool IsEmpty() const { return _code.empty(); }

  private:
    Routine<> OpenModal();

    Ref<Thumbnail> _thumbnail;
    std::string _parameterFormat = "PARTNER_CARD_PARAMETER";
    std::string _code;
};

}  // namespace rosarium
