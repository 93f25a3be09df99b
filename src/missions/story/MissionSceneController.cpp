/*
 * Picks the layout for the pending mission and leads its screen through the stages of a scene.
 * Prepare creates that screen and gives it its context; plan, set-up and opening are then passed
 * on to it. Without a mission, or without a layout for its type, PassOver opens another scene
 * instead. Whether the player comes from a finished ticket is read from the route parameters, and
 * decides on the start screen, the footer and how the music begins.
 */
#include "assets/packages/Packages.h"
#include "assets/sound/SoundPlayers.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "missions/story/MissionController.h"
#include "story/catalogue/Routes.h"

namespace rosarium::missions {
namespace {

// Hosts the screen of the mission that stands in the story's way. Straight from a reading, the start screen
// lies over it first.
class MissionSceneController : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(MissionSceneController, _place, _startScreen)); }

  private:
    // A type without a layout gives nullptr, which Prepare treats like a missing mission.
    static const char* LayoutOf(MissionType type) {
        if (type == MissionType::Avatar) return "AvatarMissionController";
        return type == MissionType::Parameter ? "ParameterMissionController" : nullptr;
    }

    bool FromCompleteTicket() { return Given(MissionRoute).CompleteTicket.NonEmpty(); }

    Routine<> Prepare() override {
        Option<MissionSceneContext> context = co_await CurrentMission::Request();
        const char* layout = context ? LayoutOf(context->Mission.Type) : nullptr;
        if (!layout) co_return PassOver(context);

        if (FromCompleteTicket()) _startScreen->Show(context->Mission.Type);
        _screen = GetGame().Keep<Layouts>().Make<MissionController>(layout, *_place);
        // The context is moved away here, so whatever needs it, such as the start screen, has to
        // come first.
        _screen->SetContext(std::move(*context));
    }

    // There is no mission, or nothing to do for it.
    void PassOver(const Option<MissionSceneContext>& context) {
        const MissionSceneParam& given = Given(MissionRoute);
        // The completion came along in the route parameters and is used from there, so the copy on
        // the device has to go, or the ticket's next reading would find it.
        if (given.CompleteTicket) CompleteTicketResult::Remove(given.ChapterCode, given.TicketNo);
        // The closing screen needs both the player's place from the server and the completion from
        // the reading. If either is missing, the story scene opens.
        if (!context || !given.CompleteTicket) return OpenScene(StorySceneName);
        MissionSceneContext read = *context;
        read.TicketCode = given.TicketCode;  // the server has gone on to the next one
        ChangeToTicketCompleteScene(read, *given.CompleteTicket);
    }

    ScreenPlan Plan() override {
        ScreenPlan plan = _screen->Plan().Packages(PackageTextureMission, PackageTextureChara,
                                                   PackageVoiceAvatar, PackageVoiceStory);
        // The first-use guide is prepared along with the rest of the plan, as OpenedRoutine shows
        // it at the end.
        plan.Also([this] { return PrepareFirstUse(_screen->Tutorial()); });
        return FromCompleteTicket() ? plan : plan.Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override { return _screen->SetUp(replies); }

    Routine<> OpenedRoutine() override {
        auto playMusic = [this] { Get<SonarSoundPlayer>()->Play(); };
        if (FromCompleteTicket()) {
            // The start screen is handed the music and starts it in its own time; without that
            // screen it begins at once.
            co_await _startScreen->Play(playMusic);
        } else {
            playMusic();
        }
        // Comes after the start screen has finished, so that the partner does not speak beneath
        // it. The first-use guide follows last.
        _screen->OnBecomeVisible();
        co_await ShowFirstUse(_screen->Tutorial());
    }

    Ref<Node> _place;
    Ref<MissionStartController> _startScreen;
    Ref<MissionController> _screen;
};
REGISTER_COMPONENT(MissionSceneController);

}  // namespace
}  // namespace rosarium::missions
