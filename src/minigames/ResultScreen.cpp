/*
 * Shows what a play has brought, as one template over the rules row that yields four registered
 * scene classes. The figures come from the MinigameContainer that was handed over when the scene
 * opened; Plan names the requests whose replies BuildRoutine uses for the collect event.
 * BuildRoutine sets texts and nodes, Opening starts the voice and the fanfare, and OpenedRoutine
 * brings in the title and the present dialog. The background music is stopped in Plan and comes
 * back from PlayFanfare, so the two belong together.
 */
#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "events/state/CollectEventMainPart.h"
#include "events/state/CollectEventModelessLauncher.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "minigames/EffectSteps.h"
#include "minigames/MinigameContainer.h"
#include "minigames/Panels.h"
#include "minigames/Shells.h"
#include "records/PictureOf.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::minigames {
namespace {

// For a total of 1500 with 200 added, the first label shows 1,300 and the second gets both 1500
// and 200.
void ShowGain(const Gain& gain, Label& before, Label& after) {
    before.SetText(WithCommas(gain.Before()));
    after.SetText(Localize("MINIGAME_RESULT_AFTER_FORMAT", gain.after, gain.add));
}

// What a play has brought, and the way to the next.
template <const MinigameRules& rules>
class ResultScreen : public ShellOf<rules> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ResultScreen, _resultBGImage, _outcome, _title, _winner, _draw, _feverIcon, _collect,
                      _speech, _resultMessageText, _excellentCountController, _pointName,
                      _beforeMinigamePointText, _afterMinigamePointText, _beforeGoldAmountText,
                      _afterGoldAmountText, _minigameButton, _bonusMinigameButton));
    }

  private:
    static constexpr const Venue& venue = rules.venue;

    const MinigameContainer& Shown() { return this->template Given<MinigameContainer>(); }
    // Result::Of never marks a bonus as a draw, so a bonus speaks the Win line.
    const Voice& Line() { return Shown().result.IsDraw ? Shown().effect.Draw : Shown().effect.Win; }

    void Created() override {
        _minigameButton->onClick.Subscribe(*this, [] { OpenScene(venue.lessonScene); });
        _bonusMinigameButton->onClick.Subscribe(*this, [] { OpenScene(venue.bonusScene); });
    }

    // Keeps a fanfare or voice still sounding from running on into the next scene.
    void Destroyed() override { StopSeAndVoice(); }

    ScreenPlan Plan() override {
        CoreManager::Instance().Sound().Stop(SoundChannelKind::Bgm, true);
        ScreenPlan plan = this->BarePlan().Packages(NotPackageTextureCard).Footer();
        // These conditions mirror BuildRoutine: the status is read there only outside the event,
        // and the modeless launcher runs only after a main lesson.
        if (!venue.isEvent && !rules.isBonus) plan.User("collect/item/info");
        if (!venue.isEvent) plan.User("user/eventstatus");
        return plan;
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        ShowOutcome(Shown().result);
        ShowPartner(Shown().match.entrant.player.PartnerCard);
        _feverIcon->SetActive(Shown().match.entrant.IsInFever);
        if (venue.isEvent) co_return;

        // The fever that counts is the one in which she played.
        co_await _collect->Show(UserStatus({}, replies["user/eventstatus"], Shown().Timestamp), true);
        // Started rather than awaited, so the build does not wait for it.
        if (!rules.isBonus) this->StartRoutine(CollectEventModelessLauncher::Launch(replies));
    }

    void ShowOutcome(const Result& result) {
        _outcome->SetActive(!rules.isBonus);
        _winner->SetActive(!result.IsDraw);
        _draw->SetActive(result.IsDraw);
        // Starts at nothing so that OpenedRoutine can grow it to full size.
        _title->SetScale(0);
        _excellentCountController->SetExcellentCount(result.ExcellentCount);
        _pointName->SetText(Localize(venue.pointName));
        ShowGain(result.Point, *_beforeMinigamePointText, *_afterMinigamePointText);
        ShowGain(result.Gold, *_beforeGoldAmountText, *_afterGoldAmountText);
        // Exactly one of the two buttons shows: a count of 4 offers a lesson, 5 the bonus play.
        _minigameButton->GetNode().SetActive(!IsBonusMinigameMode(result.ExcellentCount));
        _bonusMinigameButton->GetNode().SetActive(IsBonusMinigameMode(result.ExcellentCount));
    }

    void ShowPartner(const Card& card) {
        if (!card.IsEmptyCard()) _resultBGImage->Show(PictureOf::FullSizeCard(card.CardCode));
        _resultMessageText->SetText(Line().MessageText);
        _speech->SetActive(!Line().MessageText.empty());
    }

    void Opening() override {
        // A voice needs both sheet and code; it runs alongside the fanfare, as neither is awaited.
        if (!Line().Sheet.empty() && !Line().Code.empty()) this->StartRoutine(Speak(Line()));
        this->StartRoutine(PlayFanfare());
    }

    Routine<> OpenedRoutine() override {
        // OutBack overshoots full size before settling. The tween is not awaited, so the dialog
        // may open while it runs.
        Tween(*_title).Scale(1, 0.3f, Ease::OutBack).Play();
        // Lessons always end here, since Result::Of fills the code for bonus plays only.
        if (Shown().result.PresentItemCode.empty()) co_return;
        co_await Ask<MessageDialog>(
            {.title = "MINIGAME_BONUS_PRESENT_TITLE", .message = "MINIGAME_BONUS_PRESENT"});
    }

    // The music waits for its end.
    Routine<> PlayFanfare() {
        using namespace MinigameConfig;
        const char* lessonCue = Shown().result.IsDraw ? MINIGAME_RESULT_DRAW_CODE : MINIGAME_RESULT_WIN;
        std::string cue = rules.isBonus ? BONUS_MINIGAME_RESULT_CODE : lessonCue;
        CallSE(cue);
        // CallSE takes the bare cue, but IsPlaying is asked by sheet and cue, as in
        // BUILDIN_SE/2018.
        std::string name = std::string(SE_SHEET_NAME) + "/" + cue;
        co_await Until(
            [&] { return !CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Se, name); });
        this->PlayBgm();
    }

    Ref<Picture> _resultBGImage;
    Ref<Node> _outcome, _title, _winner, _draw, _feverIcon, _speech;
    Ref<CollectEventMainPartSceneComponent> _collect;
    Ref<ExcellentCountController> _excellentCountController;
    Ref<Label> _resultMessageText, _pointName;
    Ref<Label> _beforeMinigamePointText, _afterMinigamePointText, _beforeGoldAmountText, _afterGoldAmountText;
    Ref<Button> _minigameButton, _bonusMinigameButton;
};

template <const MinigameRules& rules>
class EventResultScreen : public ResultScreen<rules> {
    std::string FirstBgmState() override { return {}; }
};

// Registration takes a plain class name, so each row gets a class of its own.
class MinigameResultSceneController : public ResultScreen<Lesson> {};
class BonusMinigameResultController : public ResultScreen<Bonus> {};
class ScenarioEventMinigameResultController : public EventResultScreen<EventLesson> {};
class ScenarioEventBonusMinigameResultController : public EventResultScreen<EventBonus> {};
REGISTER_COMPONENT(MinigameResultSceneController);
REGISTER_COMPONENT(BonusMinigameResultController);
REGISTER_COMPONENT(ScenarioEventMinigameResultController);
REGISTER_COMPONENT(ScenarioEventBonusMinigameResultController);

}  // namespace
}  // namespace rosarium::minigames
