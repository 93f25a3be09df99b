#pragma once

#include <string>
#include <vector>

#include "avatar/rig/AvatarView.h"
#include "players/PartnerCard.h"
#include "ui/ScreenPlan.h"

namespace rosarium {

// What the player's own profile and those of others have alike: the room, the partner cards, and the button
// that leaves the room alone in sight.
class ProfilePage : public Component {
  public:
    static void Describe(Description& d);
    // The masters and packages that it needs.
    static void AddTo(ScreenPlan& plan);

    RoutineHandle ShowRoom(const AvatarDataManager& avatars) { return _room->LoadAllAvatar(avatars); }
    void ShowCards(const std::string& mainCode, const std::string& subCode);

  protected:
    void Destroyed() override;

  private:
    void ToggleWholeRoom();
    void AvatarDisplayFullOnOff(bool isInfoShown);

    Ref<AvatarView> _room;
    Ref<Node> _topPage, _mainPlace, _subPlace;
    Ref<PartnerCard> _mainPartner, _subPartner;
    std::vector<Ref<Node>> _hidden;  // page and bars, while the room is alone in sight
};

class RankBadge : public Component {
  public:
    static void Describe(Description& d) { d.Field("crowns", &RankBadge::_crowns); }

    void Show(int64_t rank);

  private:
    std::vector<SpriteRef> _crowns;
};

}  // namespace rosarium
