/*
 * The page from which a bonus minigame is started, written once as a template for the ordinary
 * venue and the event venue. Plan asks for the data, BuildRoutine makes the entrant from the
 * replies and fills the page or leads away, and Play sends the start and hands entrant and replies
 * on. The rules are a template argument, so the differences between the venues are settled at
 * compile time.
 */
#include <utility>

#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "minigames/MinigameContainer.h"
#include "minigames/Panels.h"
#include "minigames/Shells.h"
#include "records/CardMst.h"
#include "ui/SceneArguments.h"
#include "ui/Send.h"

namespace rosarium::minigames {
namespace {

// The player beside her partner: where a secret date begins. Who has not earned one is led to the lessons.
template <const MinigameRules& rules>
class BonusTop : public ShellOf<rules> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(BonusTop, _pattern, _avatarImage, _partnerThumbnail, _feverIcon, _deckButton,
                      _playButton));
    }

  private:
    static constexpr const Venue& venue = rules.venue;
    static constexpr auto statusAction = "user/statusmin";

    void Created() override {
        _deckButton->onClick.Subscribe(
            *this, [] { OpenScene("DeckOrganizeScene", ScreenPlace{.tab = venue.deckTab}); });
        _playButton->onClick.Subscribe(*this, [this] {
            // The exchange gives back the old value: the first tap finds false and starts Play,
            // and further taps find true and send nothing.
            if (!std::exchange(_isBonusMinigameButton, true)) this->StartRoutine(Play());
        });
    }

    ScreenPlan Plan() override {
        // Members of the shell are called through this->, because the base depends on the template
        // argument and their plain names would not be found.
        ScreenPlan plan;
        if constexpr (venue.isEvent)
            plan = this->FramedPlan("SCENARIO_EVENT_BONUS_MINIGAME_TOP_TITLE", Back::To(venue.lessonScene));
        else
            plan = this->FramedPlan("SECRET_DATE", Back::None())
                       .User(statusAction)
                       .Tutorial(FirstUse::MiniGameBonus);
        return plan.Packages(PackageTextureCard)
            .Masters<CardMst, EffectBonusMst>()
            .User(venue.deckAction, this->Parameters());
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        _entrant = Entrant::Of(venue, replies, statusAction);
        // Checked before anything is shown. Leaving here means that the pictures below are not
        // loaded for a page that is being left.
        if (!IsBonusMinigameMode(_entrant.status.excellent_count)) co_return OpenScene(venue.lessonScene);

        if constexpr (venue.isEvent) this->Files().Show(*_pattern, "common/bg_pattern.png");
        _feverIcon->SetActive(_entrant.IsInFever);
        SetPartnerImage(*_partnerThumbnail, _entrant.player.PartnerCard);
        co_await _avatarImage->Show(_entrant.player.FriendSearchCode);
    }

    Routine<> Play() {
        Replies replies = co_await Send(User(rules.execAction, this->Parameters()), OnStatus(this->Errors()));
        // Empty replies open nothing. The entrant is the one BuildRoutine stored, so the page must
        // have been built before.
        if (replies) ShowPlay(rules, {.entrant = _entrant}, replies);
    }

    Entrant _entrant;
    bool _isBonusMinigameButton = false;

    Ref<Picture> _pattern;
    Ref<PlayerThumbnail> _avatarImage;
    Ref<Thumbnail> _partnerThumbnail;
    Ref<Node> _feverIcon;
    Ref<Button> _deckButton, _playButton;
};

// Two names for registration over the same code; they differ in nothing but their rules.
class BonusMinigameTopSceneController : public BonusTop<Bonus> {};
class ScenarioEventBonusMinigameTopController : public BonusTop<EventBonus> {};
REGISTER_COMPONENT(BonusMinigameTopSceneController);
REGISTER_COMPONENT(ScenarioEventBonusMinigameTopController);

}  // namespace
}  // namespace rosarium::minigames
