/*
 * Shows one hit of a draw on a cell with two faces. Bind stores the hit and fills the front, and
 * the back too if the hit was traded; it has to run first, because the turn, the voice and the tap
 * read the stored hit. ShowTradeImage then turns a traded cell over, while a kept prize answers a
 * tap with its voice and its details.
 */
#include "economy/gacha/screens/GachaHitItem.h"

#include "assets/sound/Speak.h"
#include "economy/gacha/views/GachaItemModal.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "foundations/LanguageManager.h"
#include "records/CardMst.h"
#include "rewards/RewardLine.h"
#include "ui/Ask.h"

namespace rosarium::gacha {

REGISTER_COMPONENT(GachaHitItem);

void GachaHitItem::Describe(Description& d) {
    d.Field("rare1Glow", &GachaHitItem::_rare1Glow).Field("rare2Glow", &GachaHitItem::_rare2Glow);
    d.Has(MEMBERS(GachaHitItem, _glow, _front, _itemImage, _newMark, _voiceMark, _gainScenarioImage,
                  _gainCollectImage, _back, _tradeImage, _tradeText, OnPressImage));
}

void GachaHitItem::Bind(const Gacha& gacha, const GachaResult::Present& hit) {
    _hit = hit;
    Reward prize = hit.Prize();
    bool isKept = !hit.RequiredTrade();
    if (prize)
        _detailText = Localize("GACHA_RESULT_ITEM_LABEL", RewardLine(prize).name, hit.Rarity, gacha.Name);

    _itemImage->Show(prize);
    _glow->GetNode().SetActive(ToRarity(hit) != Rarity::Normal);
    // Whatever is not Rare1 takes the second colour, Normal too, but there the glow has just been
    // switched off.
    _glow->SetColor(ToRarity(hit) == Rarity::Rare1 ? _rare1Glow : _rare2Glow);
    _newMark->SetActive(hit.NewFlg && isKept);
    _voiceMark->SetActive(IsOver3Card() && isKept);
    _gainScenarioImage->SetActive(hit.EventGainFlg);
    _gainCollectImage->SetActive(hit.CollectGainFlg);
    // A traded cell takes no taps on its front, nor does one without a prize.
    _front->Get<TapArea>()->SetTakesTaps(prize && isKept);
    if (isKept) return;

    Reward given = Reward::OfPresent(hit.GivePresentCode);
    _tradeImage->Show(given);
    _tradeText->SetText(Localize("GACHA_RESULT_TRADED", given.count));
}

// The turn is a squeeze in width: the front narrows to nothing in half a second, the sides change,
// and the back widens in another half.
void GachaHitItem::ShowTradeImage() {
    constexpr float halfTurnSeconds = 0.5f;
    if (!_hit.RequiredTrade()) return;
    auto narrow = [this](float part, bool) { _front->SetScale({1 - part, 1, 1}); };
    auto widen = [this](float part, bool) { _back->SetScale({part, 1, 1}); };
    auto changeSides = [this] {
        _front->SetActive(false);
        // Without this the back would appear at its old width for a moment before it starts to
        // widen.
        _back->SetScale({0, 1, 1});
        _back->SetActive(true);
    };
    Tween(GetNode())
        .Append(halfTurnSeconds, narrow, Ease::InSine)
        .Call(changeSides)
        .Append(halfTurnSeconds, widen, Ease::OutSine)
        .Play();
}

// Four stars are enough, three are not.
bool GachaHitItem::IsOver3Card() const { return _hit.Prize().kind == RewardKind::Card && _hit.Rarity > 3; }

void GachaHitItem::PlayVoice() {
    if (!IsOver3Card()) return;
    const CardMst& card = Masters::Row<CardMst>(_hit.Prize().code);
    if (auto cue = GachaVoiceList::CueOf(card.chara_cd, card.rarity))
        StartRoutine(Speak(Voice{.Code = *cue, .Sheet = GachaVoiceList::VoiceSheetName}));
}

Routine<> GachaHitItem::OnPressImage() {
    PlayVoice();
    co_await Ask<GachaItemModal>({_hit.HitPresentCode, _detailText});
}

}  // namespace rosarium::gacha
