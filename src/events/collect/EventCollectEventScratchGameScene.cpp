/*
 * Lets the player rub one picture of a partner over into another while his face, voice and body
 * react. BuildRoutine loads both pictures and puts them on one shared mask, so a stroke uncovers
 * the one as it takes away the other. A press starts Rub, which goes on frame by frame until the
 * finger lifts or play stops. _isPlaying opens once the title is over and closes on quitting, and
 * presses count only in between. Sharing captures the stage as it stands, and quitting leads back
 * to the choice of partner.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "core/Const.h"
#include "core/services/AppShareSheet.h"
#include "engine/animation/Particles.h"
#include "engine/input/Input.h"
#include "engine/view/Group.h"
#include "engine/view/RubMask.h"
#include "events/collect/CollectRoutes.h"
#include "events/collect/ScratchFigure.h"
#include "events/collect/TouchGameSteps.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "foundations/ParseNumber.h"
#include "foundations/Random.h"
#include "records/CharaMst.h"
#include "story/view/TouchGameImageLoader.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium::collect {
namespace {

// How a character takes the rubbing.
struct CharaParam {
    // touchFace01 is worn while he is startled, normalFace01 at the start and after a reset, and
    // normalFace02 once the first reaction has settled.
    const char *touchFace01, *normalFace01, *normalFace02;
    // The first code is spoken when a rub begins, the second at intervals while it goes on.
    const char *voiceSheet, *touchVoiceCd01, *touchVoiceCd02;
};
// By his code, from 1 on.
constexpr CharaParam charaParam[] = {
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_3", "1370", "1371"},
    {"fsm_red", "no", "sp_red", "VOICE_COMMON_5", "2357", "2358"},
    {"no_red", "no", "fsm_red", "VOICE_COMMON_6", "3360", "3361"},
    {"wo_red", "no", "sm_red", "VOICE_COMMON_4", "4609", "4610"},
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_11", "5563", "5564"},
    {"no_red", "no", "fsm_red", "VOICE_COMMON_9", "6356", "6357"},
    {"no_red", "no", "fsm_red", "VOICE_COMMON_7", "7347", "7348"},
    {"fsm_red", "no", "no_red", "VOICE_COMMON_13", "8372", "8373"},
    {"fsm_red", "no", "sp_red", "VOICE_COMMON_12", "9353", "9354"},
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_15", "10351", "10352"},
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_8", "11363", "11364"},
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_14", "12370", "12371"},
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_17", "13262", "13263"},
    {"sm_red_gla", "no_gla", "fsm_red_gla", "VOICE_COMMON_18", "14262", "14263"},
    {"fsm_red", "no", "sm_red", "VOICE_COMMON_19", "15263", "15264"},
};
constexpr int VOICE_WAIT_SEC_MIN = 7, VOICE_WAIT_SEC_MAX = 12;

// The player rubs a partner's everyday clothes over into his evening dress. Nothing of it is kept.
class CollectEventScratchGameController : public CollectEventScene, public engine::Touched {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CollectEventScratchGameController, _stage, _ground, _figures, _imageLoaderAfter,
                      _imageLoaderBefore, _scratchEffect, _uiView, _serifView, _effectController));
        d.Has(MEMBERS(CollectEventScratchGameController, _capture, _captureRoom, OnClickQuit, OnClickReset,
                      OnClickShare));
    }

  private:
    using Pose = ScratchFigure::Pose;

    // --- setting up ---

    ScreenPlan Plan() override { return EventPlan().Packages(PackageVoiceCommon).Masters<CharaMst>(); }
    // Empty, because the music is left to ShowTitle, which starts it after the title.
    std::string FirstBgmState() override { return {}; }

    Routine<> BuildRoutine(const Replies&) override {
        _charaCd = Given(ScratchGameRoute).charaCd;
        int number = ParseNumber(_charaCd).GetOrElse(1);
        // The character's number picks the row, counted from 1: code 3 takes index 2. A code that
        // is no number counts as 1, and numbers outside the table are clamped to its ends, so 40
        // takes the last of the 15 rows.
        _param = charaParam[std::clamp(number, 1, int(std::size(charaParam))) - 1];
        // The event may bring its own background, pictures, music and closing line for this
        // character. Where it does not, _scratchChara stays empty, and the places that use it go
        // without or fall back on standard pictures.
        if (auto found =
                FirstWith(Event().scratch_chara_list, &CollectEvent::ScratchChara::chara_cd, _charaCd))
            _scratchChara = *found;
        _scratchMask = _figures->GetOrAdd<engine::RubMask>();
        if (!co_await _ground->Prepare()) co_await EndRoutine();

        if (_scratchChara) co_await _ground->ShowBackground(_scratchChara->bg_img_hash);
        // Without data from the event the two looks are named after the code: character 5 has
        // 5_1_2_1 after and 5_1_1_1 before.
        std::string after = _scratchChara ? _scratchChara->after_base_no : _charaCd + "_1_2_1";
        std::string before = _scratchChara ? _scratchChara->before_base_no : _charaCd + "_1_1_1";
        co_await All(_after.Load(_imageLoaderAfter, after, _param.normalFace01),
                     _before.Load(_imageLoaderBefore, before, _param.normalFace01));
        // Both hang on the same mask but show opposite parts of it, so a spot belongs to the after
        // picture once rubbed and to the before picture until then.
        _after.PutOn(*_scratchMask, engine::MaskedImage::Shown::WhereRubbed);
        _before.PutOn(*_scratchMask, engine::MaskedImage::Shown::WhereUntouched);
    }

    // Started without waiting and kept as a handle, so that OpenedRoutine can hold play back until
    // the title is over.
    void Opening() override { _title = StartRoutine(ShowTitle()); }

    Routine<> ShowTitle() {
        if (_scratchChara) StopStageBgm();
        co_await _effectController->Show(TouchGameEffectController::TitleEffect2,
                                         Localize("COLLECT_EVENT_SCRATCH_GAME"));
        if (_scratchChara) PlayStageBgm(BuildinBgmSheet::GetString(_scratchChara->bgm_cd));
    }

    Routine<> OpenedRoutine() override {
        co_await _title;
        SetPlaying(true);
    }

    void SetPlaying(bool isPlaying) {
        // Rub looks at this flag in each frame, so setting it to false also ends a stroke in
        // progress.
        _isPlaying = isPlaying;
        _uiView->SetTakesTaps(isPlaying);
        Tween(_uiView->GetNode()).Fade(isPlaying ? 1 : 0, 0.2f).Play();
    }

    // --- rubbing ---

    // The buttons keep their own presses.
    void OnPress(const engine::Touch&) override {
        if (!_isPlaying) return;
        // Ends a rub still running from an earlier press, so that two loops never draw on the mask
        // at once.
        _rubbing.Stop();
        _rubbing = StartRoutine(Rub());
    }

    Routine<> Rub() {
        // Held by reference, so the loop sees the pointer move and lift without asking for it
        // again.
        const Pointer& pointer = GetGame().Keep<Input>().Now();
        Camera& camera = GetNode().GetAbove<Canvas>()->GetCamera();
        React(CharaAnimSuprise());
        _scratchEffect->SetRate(45);
        Vector2 prevPos = camera.ToWorld(pointer.place);
        // NextFrame stands in the step of the loop, so a continue below still waits for the next
        // frame.
        for (float voiceWaitSec = DrawVoiceWait(); pointer.down && _isPlaying; co_await NextFrame()) {
            Vector2 place = camera.ToWorld(pointer.place);
            // Outside the view nothing is rubbed and the wait for the next voice stands still.
            // prevPos keeps the last place seen, so the stroke resumes from there when the pointer
            // returns.
            if (!camera.Seen().Contains(place)) continue;
            // The exchange hands over the old place and stores the new one, so successive strokes
            // join up without gaps however fast the finger moves.
            _scratchMask->Stroke(std::exchange(prevPos, place), place);
            _scratchEffect->GetNode().SetLocalPosition(GetNode().ToLocal(place));
            voiceWaitSec -= GetGame().Time().Delta();
            if (voiceWaitSec > 0) continue;
            voiceWaitSec = DrawVoiceWait();
            CharaAnimSupriseRepeat();
        }
        // Reached when the finger lifts or play ends. A rub that OnPress cuts off does not get
        // here, but the one that replaces it sets the rate itself.
        _scratchEffect->SetRate(0);
    }

    static float DrawVoiceWait() {
        // The distribution includes both its ends, so taking 1 from the maximum leaves whole waits
        // of 7 to 11 seconds.
        return float(std::uniform_int_distribution(VOICE_WAIT_SEC_MIN, VOICE_WAIT_SEC_MAX - 1)(Random()));
    }

    // --- his reactions ---

    void React(Routine<> reaction) {
        // The old reaction must go first, or its delayed change of face would land in the middle
        // of the new one.
        _reaction.Stop();
        _reaction = StartRoutine(std::move(reaction));
    }

    Routine<> CharaAnimSuprise() {
        ShowHim(Pose::Startled, _param.touchFace01, "surprised");
        Say(_param.touchVoiceCd01);
        Flinch(12);
        co_await Seconds(2.7f);
        ShowHim(Pose::AtRest, _param.normalFace02, "shy");
    }

    // Leaves the face alone. It has settled by now, since the shortest wait of 7 seconds outlasts
    // the 2.7 of CharaAnimSuprise.
    void CharaAnimSupriseRepeat() {
        Say(_param.touchVoiceCd02);
        Flinch(4);
    }

    void CharaAnimReset() {
        // Without this a reaction still waiting would soon put normalFace02 over the face set
        // here.
        _reaction.Stop();
        ShowHim(Pose::AtRest, _param.normalFace01, "no");
        Flinch(8);
    }

    // The mask is on the node that moves, and so stays on his body.
    void Flinch(float depth) { Tween(*_figures).Move({0, -depth}, 0.1f).Move({0, 0}, 0.1f).Play(); }
    void Say(const char* voiceCode) {
        StartRoutine(Speak(Voice{.Code = voiceCode, .Sheet = _param.voiceSheet}));
    }

    // Both pictures change together, because parts of each may be visible at once and have to
    // agree in pose and face.
    void ShowHim(Pose pose, const std::string& face, const std::string& otherwise) {
        _after.Show(pose, face, otherwise);
        _before.Show(pose, face, otherwise);
    }

    // --- buttons ---

    void OnClickReset() {
        CharaAnimReset();
        // With no spot rubbed any more, the before picture is whole again.
        _scratchMask->Clear();
    }

    Routine<> OnClickShare() {
        if (!CaptureStage()) {
            co_await Ask<MessageDialog>(
                {.title = "COLLECT_EVENT_SHARE", .message = "GACHA_RESULT_SHARE_FAILED"});
            co_return;
        }
        // The picture is taken from the default texture path, so this must come after a successful
        // capture.
        AppShareSheet::ShareImage(Localize("COLLECT_EVENT_TOUCH_GAME_SCRATCH_SHARE_TEXT",
                                           Masters::Row<CharaMst>(_charaCd).chara_name),
                                  TemporaryTextureCapture::DefaultTexturePath());
    }

    // For one drawing the stage stands before the capture's camera, cut to the shape of a phone.
    bool CaptureStage() {
        Vector2 size = _stage->Size();
        // Noted before the move, since a change of parent loses the stage's place among its
        // siblings and with it the drawing order.
        size_t place = _stage->SiblingIndex();
        _captureRoom->SetSize(size);
        // The larger ratio wins, so the stage fills 750 by 1334 and any excess falls outside: a
        // stage of 750 by 1600 gives 1 and about 0.83, keeps scale 1 and overruns in height.
        _captureRoom->SetScale(std::max(750 / size.x, 1334 / size.y));
        _stage->SetParent(*_captureRoom);
        // The result is kept instead of returned here, because the stage has to go back to its
        // place after a failed capture too.
        bool isWritten = _capture->Capture();
        _stage->SetParent(GetNode());
        _stage->SetSiblingIndex(place);
        return isWritten;
    }

    Routine<> OnClickQuit() {
        // Play closes first, so neither rubbing nor another button can cut into the closing line
        // and the effect.
        SetPlaying(false);
        if (_scratchChara) {
            const CollectEvent::FinishAction& line = _scratchChara->finish_action;
            co_await _serifView->Say(line.message_text, line.voice_sheet, line.voice_cd);
        }
        co_await _effectController->Show(TouchGameEffectController::ClearEffect);
        OpenScene(ChangePartnerScene);
    }

    Ref<Node> _stage, _figures, _captureRoom;
    Ref<TouchGameImageLoader> _ground, _imageLoaderAfter, _imageLoaderBefore;
    Ref<engine::RubMask> _scratchMask;
    Ref<Particles> _scratchEffect;
    Ref<Group> _uiView;
    Ref<SerifView> _serifView;
    Ref<TouchGameEffectController> _effectController;
    Ref<TemporaryTextureCapture> _capture;

    ScratchFigure _before, _after;
    std::string _charaCd;
    // The first row stands in until BuildRoutine picks the character's own.
    CharaParam _param = charaParam[0];
    Option<CollectEvent::ScratchChara> _scratchChara;
    bool _isPlaying = false;
    RoutineHandle _title, _rubbing, _reaction;
};
REGISTER_COMPONENT(CollectEventScratchGameController);

}  // namespace
}  // namespace rosarium::collect
