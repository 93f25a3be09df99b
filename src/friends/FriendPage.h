#pragma once

#include "friends/FriendVariant.h"

namespace rosarium::friends {

// A friend screen, written once. Its two scenes put it into a FriendScreen and an EventFriendScreen, which
// give it its variant, its header and its ground, and lead it through the steps of a Screen.
class FriendPage : public Component {
  public:
    // False when it has led elsewhere.
    bool Join(FriendVariant variant, const SceneArgument& argument) {
        _variant = variant;
        return Accept(argument);
    }
    const FriendVariant& Variant() const { return _variant; }
    Screen& Host() const { return *GetNode().GetAbove<Screen>(); }

    virtual Page Place() const = 0;
    virtual Back WayBack() const { return Back::Do(_variant.WayTo(Page::Top)); }
    virtual void AddTo(ScreenPlan& plan) = 0;
    virtual Routine<> Build(const Replies& replies) = 0;
    virtual Routine<> Opened() { co_return; }

  protected:
    virtual bool Accept(const SceneArgument& argument) { return true; }

  private:
    FriendVariant _variant;
};

}  // namespace rosarium::friends
