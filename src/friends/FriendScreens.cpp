/*
 * Puts the FriendPage that sits below the screen's node into either a plain screen or a scenario
 * event scene. PageHost passes the plan, build and opened steps on to the page. The two screens
 * differ in the variant they join it with: an empty one for the main game, one made from the scene
 * for the event. If Join returns false, Prepare ends the routine.
 */
#include "assets/packages/Packages.h"
#include "friends/FriendPage.h"
#include "records/CardMst.h"
#include "records/CharaMst.h"

namespace rosarium::friends {
namespace {

// What the two screens around a FriendPage do alike.
template <class Base>
class PageHost : public Base {
  protected:
    FriendPage& Hosted() const { return *this->GetNode().template GetBelow<FriendPage>(); }
    std::string Title() const { return Hosted().Variant().TitleOf(Hosted().Place()); }

    // Expects a plan that already has its header; the page adds its own requests last.
    ScreenPlan Completed(ScreenPlan plan) const {
        plan.Packages(PackageTextureCard).Masters<CharaMst, CardMst>().Footer();
        Hosted().AddTo(plan);
        return plan;
    }

    Routine<> BuildRoutine(const Replies& replies) override { return Hosted().Build(replies); }
    Routine<> OpenedRoutine() override { return Hosted().Opened(); }
};

class FriendScreen : public PageHost<Screen> {
    Routine<> Prepare() override {
        if (!Hosted().Join({}, GivenAny())) co_await EndRoutine();
    }

    ScreenPlan Plan() override { return Completed(ScreenPlan().Header(Title(), Hosted().WayBack())); }
};
REGISTER_COMPONENT(FriendScreen);

class EventFriendScreen : public PageHost<ScenarioEventScene> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(EventFriendScreen, _backgroundPatternImage)); }

  private:
    Routine<> Prepare() override {
        co_await ScenarioEventScene::Prepare();
        if (!Hosted().Join(FriendVariant(*this), GivenAny())) co_await EndRoutine();
    }

    ScreenPlan Plan() override { return Completed(EventPlan(Title(), Hosted().WayBack())); }

    // Replaces the PageHost version, so it must call that one itself, or the page would not be
    // built.
    Routine<> BuildRoutine(const Replies& replies) override {
        Files().Show(*_backgroundPatternImage, "common/bg_pattern.png");
        return PageHost::BuildRoutine(replies);
    }

    Ref<Picture> _backgroundPatternImage;
};
REGISTER_COMPONENT(EventFriendScreen);

}  // namespace
}  // namespace rosarium::friends
