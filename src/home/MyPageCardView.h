#pragma once

#include "avatar/rig/AvatarView.h"
#include "cards/CardView.h"
#include "cards/MyPagePartnerMessageControl.h"
#include "records/UserStatus.h"

namespace rosarium::home {

// The middle of the home screen: one of her three cards, which talks to her, or her room.
class MyPageCardView : public Component {
  public:
    static constexpr float MESSAGE_WAIT_SEC = 10;

    static void Describe(Description& d);

    // Ends when the page that she looked at last is there. It is silent, and takes no taps …
    Routine<> Init(UserStatus status);
    // … until this is called.
    void InitMessage();
    void EnableButton(bool enabled);

    // She has tapped the card: all else goes out of sight, or comes back.
    Signal<bool> onShowInterface;

  protected:
    void Update() override;

  private:
    int PageCount() const { return int(_cards.size()) + (_hasRoom ? 1 : 0); }

    void OnSwipe(int pages);
    void LoadNextCard() { Turn(1); }
    void LoadPrevCard() { Turn(-1); }
    void Turn(int pages);
    Routine<> ChangePage(int index);
    Routine<> LoadCard(int index);
    Routine<> LoadRoom();
    void SetRandomMessage();
    void ChangeEnableMypageUI();

    Ref<CardView> _card;
    Ref<AvatarView> _avatarRoom;
    Ref<Node> _cover;
    Ref<Node> _controls;
    Ref<MyPagePartnerMessageControl> _message;

    UserStatus _status;
    std::vector<CardMst> _cards;
    bool _hasRoom = false;
    bool _isRoomLoaded = false;
    int _cardIdx = 1;
    bool _isInputOK = false;

    std::vector<CardMst::Message> _cardMsgInfoList;
    int _cardMsgIdx = -1;  // none is shown
    float _cardMessageWaitSec = MESSAGE_WAIT_SEC;
};

}  // namespace rosarium::home
