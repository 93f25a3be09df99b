/*
 * Shows one character whose look and lines follow from his votes in the user status. Prepare
 * settles on the character; InitCharacter then builds effect, voices, background and figure from
 * the pattern found for his votes and leaves the picture transparent for FadeInChara. LevelupChara
 * compares the pattern's effect code with the last one stored and, if they differ, plays the way
 * out, the rebuild and the way in. It reads the scene's status, which must therefore be up to date
 * before the call. Poses are applied through Strike, and Update moves on to further lines in
 * silence.
 */
#include "events/elect/VoteStage.h"

#include <algorithm>

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "engine/animation/Particles.h"
#include "engine/layout/Layouts.h"
#include "engine/view/Group.h"
#include "foundations/ParseNumber.h"
#include "foundations/Random.h"
#include "ui/InputPause.h"

namespace rosarium::elect {
namespace {

// By effect code; those below have none.
constexpr int firstEffectCode = 2;
// The position counts from firstEffectCode, so the order matters: entry 0 belongs to code 2 and
// the last entry to code 4.
constexpr const char* charaEffectLayouts[] = {"VoteEffectSparks", "VoteEffectPetals", "VoteEffectRadiance"};

// Colours are matched to particles by node name. The first node of a name is coloured, and a name
// that isn't found is passed over.
void Recolour(Node& effect, const EventStyle& style) {
    std::vector<Particles*> all = effect.GetAllBelow<Particles>(true);
    for (const auto& [name, color] : style.mypageEffect) {
        auto named = std::ranges::find(all, name, [](Particles* one) { return one->GetNode().Name(); });
        if (named != all.end()) (*named)->SetColor(color);
    }
}

}  // namespace

REGISTER_COMPONENT(VoteStage);

void VoteStage::Describe(Description& d) {
    d.Has(MEMBERS(VoteStage, _routeImage, _logoImage, _imageLoader, _effects, _voiceMessageText, _charaName));
}

// --- his look ---

Routine<> VoteStage::Prepare(ElectEventScene& scene) {
    _scene = scene;
    _currVoteCharaCd = scene.GetElectEventUserStatus().mypage_select_chara_cd;
    // With nobody chosen, one is drawn from the event's list. If that list is empty too, the code
    // stays empty and InitCharacter has to cope with it.
    if (_currVoteCharaCd.empty()) {
        auto anybody = Sample(scene.Event().vote_chara_list);
        _currVoteCharaCd = anybody.Map(&ElectEvent::VoteChara::vote_chara_cd).GetOrElse("");
    }
    scene.Files().Show(*_logoImage, "scenes/mypage/bgs/logo.png");
    if (!co_await _imageLoader->Prepare()) co_await EndRoutine();
    co_await InitCharacter();
}

// Looked up at each call and not stored, so a changed status counts at once. A character without a
// score has 0 votes.
int VoteStage::Votes() const {
    return _scene->GetElectEventUserStatus()
        .FindScore(_currVoteCharaCd)
        .Map(&ElectScore::vote_count)
        .GetOrElse(0);
}

Option<const ElectEvent::Pattern&> VoteStage::Pattern() const {
    return _scene->Event().FindMypagePattern(_currVoteCharaCd, Votes());
}

Routine<> VoteStage::InitCharacter() {
    // When no pattern fits, a default one stands in, so the steps below need no second path.
    ElectEvent::Pattern pattern = Pattern().GetOrElse(ElectEvent::Pattern());
    auto candidate = _scene->Event().FindVoteChara(_currVoteCharaCd);
    _charaName->SetText(candidate ? Masters::Row<CharaMst>(candidate->chara_cd).chara_name : "");
    InitEffect(pattern);
    InitVoices();
    std::string place = pattern.bg_img_hash.empty() ? "bg" : pattern.bg_img_hash;
    _scene->Files().Show(*_routeImage, "scenes/mypage/bgs/" + place + ".png");
    _imageLoader->Clear();
    if (!pattern.base_no.empty()) co_await _imageLoader->ShowCharacter(pattern.base_no, pattern.face_type);
    _imageLoader->FlushAssetPack();
    // Has to follow ShowCharacter, because Strike sets the opacity on the figures that the loader
    // holds at that moment.
    Strike({.opacity = 0});
}

void VoteStage::InitEffect(const ElectEvent::Pattern& pattern) {
    // The old effect goes first, even when the new pattern turns out to have none.
    if (_charaEffect) _charaEffect->Destroy();
    if (!pattern.effect_se_sheet.empty() && !pattern.effect_se_cd.empty()) {
        CoreManager::Instance().Sound().Play(SoundChannelKind::Se,
                                             pattern.effect_se_sheet + "/" + pattern.effect_se_cd, false);
    }
    Option<int32_t> code = ParseNumber(pattern.effect_cd);
    if (!code) return;
    // Stored before the range check, so that a code without a layout still counts as the current
    // one and isn't reported as a change again. A code that isn't a number leaves the old value.
    _currCharaEffectCd = *code;
    // Code 2 gives index 0 and code 4 gives index 2. Codes 1 and 5 fall outside the three layouts
    // and end here.
    if (*code < firstEffectCode || *code - firstEffectCode >= std::ssize(charaEffectLayouts)) return;
    _charaEffect = GetGame().Keep<Layouts>().Make(charaEffectLayouts[*code - firstEffectCode], *_effects);
    if (_scene->Style()) Recolour(*_charaEffect, *_scene->Style());
}

// More votes with the same effect code are no level-up, even if the pattern differs in other ways.
// The test is for a different code, not a higher one.
bool VoteStage::IsLevelupEffectPattern() const {
    auto code = Pattern().Map(&ElectEvent::Pattern::effect_cd).FlatMap(ParseNumber);
    return code && *code != _currCharaEffectCd;
}

Routine<> VoteStage::LevelupChara() {
    if (!IsLevelupEffectPattern()) co_return;
    // Lives in the coroutine, so it lasts through both moves and the rebuild.
    InputPause pause;
    co_await Move({}, {.x = 120, .scale = 1.05f, .opacity = 0, .groundScale = 1.05f}, Ease::InCubic);
    co_await InitCharacter();
    // InitCharacter doesn't wait for this picture; without the wait the fade could start before
    // the new background is there.
    co_await _routeImage->Loading();
    co_await FadeInChara();
    PlayHighestVoice();
}

// --- coming and going ---

Routine<> VoteStage::FadeInChara() {
    // He enters from x 70 to 95 and leaves from 95 to 120, so both moves run the same way.
    return Move({.x = 70, .scale = 0.95f, .opacity = 0, .groundScale = 1.05f}, {}, Ease::OutCubic);
}

Routine<> VoteStage::Move(Pose from, Pose to, Ease ease) {
    constexpr float seconds = 0.75f;
    // At a part of 0.5 on the way in, x is 82.5 and the opacity 0.5. The poses are captured by
    // value.
    auto step = [=, this](float part, bool) {
        Strike({Lerp(from.x, to.x, part), Lerp(from.scale, to.scale, part),
                Lerp(from.opacity, to.opacity, part), Lerp(from.groundScale, to.groundScale, part)});
    };
    co_await Played(Tween(*this).Append(seconds, step, ease).Play());
}

// Background and logo share groundScale, while the figure has a scale and position of its own. The
// effects follow in opacity alone.
void VoteStage::Strike(const Pose& pose) {
    for (Picture* picture : {_routeImage.Get(), _logoImage.Get()}) {
        picture->GetNode().SetScale(pose.groundScale);
        picture->SetAlpha(pose.opacity);
    }
    _effects->GetOrAdd<Group>().SetAlpha(pose.opacity);
    _imageLoader->GetNode().SetAnchoredPosition({pose.x, 0});
    _imageLoader->GetNode().SetScale(pose.scale);
    for (CharacterImage2D* figure : _imageLoader->GetCharacterImage2D())
        figure->SetColorProperty({.Opacity = pose.opacity});
}

// --- his lines ---

void VoteStage::InitVoices() {
    _voiceList.clear();
    for (const auto& line : _scene->Event().GetMypageVoiceInfoList(_currVoteCharaCd, Votes())) {
        _voiceList.push_back(
            {.Code = line.voice_cd, .Sheet = line.voice_sheet, .MessageText = line.voice_text});
    }
    _voiceMessageText->SetText("");
}

// With no lines, size() - 1 wraps to the largest size_t, but PlayVoice returns on an empty list
// before using it.
void VoteStage::PlayHighestVoice() { PlayVoice(_voiceList.size() - 1); }
void VoteStage::PlayNextVoice() { PlayVoice(_voiceIdx + 1); }

void VoteStage::PlayVoice(size_t index) {
    if (_voiceList.empty()) return;
    // Wraps past the end: with 3 lines, index 3 starts again at 0.
    _voiceIdx = index % _voiceList.size();
    StartRoutine(Speak(_voiceList[_voiceIdx], _voiceMessageText));
}

void VoteStage::Update() {
    // The wait runs down only in silence and with at least two lines. While a voice plays, the
    // remaining time is kept, not started over.
    if (!_isTalkative || _voiceList.size() < 2 || Voice::IsPlaying()) return;
    _voiceWaitSec -= GetGame().Time().Delta();
    if (_voiceWaitSec > 0) return;
    _voiceWaitSec = VOICE_WAIT_SEC;
    PlayNextVoice();
}

}  // namespace rosarium::elect
