/*
 * Implements the four dialogs of a vote: partner and count, category, confirmation, and thanks.
 * The first stays open across several decisions: its button sets a flag, and NextDecision waits
 * for that flag or for the dialog to go. The other three take their content in Fill; the category
 * dialog answers with an index, the confirmation with a button. Both selection dialogs offer their
 * pictures through PictureChoices, and their ShowChoice methods decide whether the player can go
 * on.
 */
#include "events/shell/VoteModals.h"

#include <algorithm>
#include <cmath>

#include "assets/sound/Speak.h"
#include "core/IUIManager.h"
#include "engine/view/Group.h"
#include "events/shell/VoteShare.h"
#include "events/state/Lookup.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "foundations/ParseNumber.h"
#include "records/CharaMst.h"

namespace rosarium {
namespace {

// A partner in person: not a later season of one, nor the route that belongs to nobody.
bool IsChara(const CharaMst& chara) {
    // Code "12" with original "12" passes; "1012" fails the limit, "12" with original "3" fails
    // the comparison, and a code that is no number fails at once.
    auto number = ParseNumber(chara.chara_cd);
    return number && *number < 1000 && chara.chara_cd == chara.original_chara_cd;
}

// All partners are listed; those who do not stand cannot be chosen.
std::vector<PictureChoice> BallotOf(const VoteSetting& setting) {
    std::vector<PictureChoice> choices;
    for (const CharaMst& chara : Masters::All<CharaMst>()) {
        if (!IsChara(chara)) continue;
        auto candidate = FirstWith(setting.candidates, &VoteSetting::Candidate::chara_cd, chara.chara_cd);
        // isChosen stays false, so the dialog opens with no partner marked.
        choices.push_back({.code = chara.chara_cd,
                           .name = chara.chara_name,
                           .picture = setting.files.File("election/vote_chara/" + chara.chara_cd + ".png"),
                           .isEnabled = candidate.NonEmpty()});
    }
    return choices;
}

}  // namespace

REGISTER_COMPONENT(ElectEventCharaSelectModal);
REGISTER_COMPONENT(ElectEventVoteCategorySelectModal);
REGISTER_COMPONENT(ElectEventVoteConfirmModal);
REGISTER_COMPONENT(ElectEventVoteResultModal);

// --- for whom, and how many ---

void ElectEventCharaSelectModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ElectEventCharaSelectModal, _message, _maxText, _max, _total, _countText, _count, _charas));
    d.Has(MEMBERS(ElectEventCharaSelectModal, _slider, _decide, _decideText, ShowChoice, OnClickMinus,
                  OnClickPlus, OnClickDecide));
}

void ElectEventCharaSelectModal::Init(const VoteSetting& setting, const ElectEventVoteParam& vote) {
    _vote = vote;
    _unit = setting.unit;
    SetTitle(setting.title);
    _message->SetText(setting.message);
    _maxText->SetText(setting.maxText);
    _max->SetText(WithCommas(vote.VoteMax));
    _total->SetText(WithCommas(vote.TotalVoteNum));
    _countText->SetText(setting.countText);
    _decideText->SetText(Localize(setting.AsksCategory() ? "ELECT_EVENT_MYPAGE_CHARA_SELECT_BUTTON" : "OK"));
    // The range is at least 1 to 1, even when VoteMax is 0; ShowChoice then keeps the decide
    // button off, as 1 exceeds 0.
    _slider->SetRange(1, float(std::max<int64_t>(vote.VoteMax, 1)));
    // Offer signals a change at once, and ShowChoice reads _vote, _unit and the slider, so they
    // are set up before it.
    _charas->Offer(BallotOf(setting));
    OnDismiss.Subscribe(*this, [this] { _decide->SetInteractable(false); });
}

// Brings _vote in line with slider and mark, so NextDecision can return it as it is. A VoteMax of
// 16777219 becomes 16777220 as a float range end, and the clamp takes it back to 16777219.
void ElectEventCharaSelectModal::ShowChoice() {
    // A slider cannot hold very large counts exactly, and may round above what she has.
    _vote.VoteNum =
        std::clamp<int64_t>(std::llround(_slider->Value()), 1, std::max<int64_t>(_vote.VoteMax, 1));
    _vote.CharaCd = _charas->Chosen().Map(&PictureChoice::code).GetOrElse("");
    _count->SetText(Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_6", _vote.VoteNum, _unit));
    _decide->SetInteractable(!_vote.CharaCd.empty() && _vote.VoteNum <= _vote.VoteMax);
}

// A stray tap between two later dialogs must not close it, nor is its panel to look out from behind them.
void ElectEventCharaSelectModal::SetDecided(bool isDecided) {
    _isDecided = isDecided;
    // Taps are blocked for the whole dialog, while only the panel turns invisible.
    GetNode().GetOrAdd<Group>().SetTakesTaps(!isDecided);
    BaseObject->GetOrAdd<Group>().SetAlpha(isDecided ? 0 : 1);
}

Routine<Option<ElectEventVoteParam>> ElectEventCharaSelectModal::NextDecision(
    Ref<ElectEventCharaSelectModal> modal) {
    // Resetting the flag first matters on a second call: the earlier decision would otherwise be
    // returned at once. It also brings the panel back.
    if (modal) modal->SetDecided(false);
    co_await Until([&] { return !modal || modal->_isDecided; });
    if (!modal) co_return {};
    // Returns a copy, so codes that the caller fills in later do not reach the dialog's own vote.
    co_return modal->_vote;
}

// --- for what ---

void ElectEventVoteCategorySelectModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ElectEventVoteCategorySelectModal, _categories, _choose, ShowChoice));
}

void ElectEventVoteCategorySelectModal::Fill(const VoteSetting& setting) {
    SetTitle(setting.categoryTitle);
    std::vector<PictureChoice> choices;
    // Keeps the order of setting.categories, because the index of the chosen picture is the
    // dialog's answer and the caller looks the category up by it.
    for (const ElectEvent::VoteCategory& category : setting.categories) {
        const std::string& code = category.category_cd;
        choices.push_back(
            {.code = code, .picture = setting.files.File("election/vote_category/" + code + ".png")});
    }
    _categories->Offer(std::move(choices));
}

// --- is she sure ---

void ElectEventVoteConfirmModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ElectEventVoteConfirmModal, _face, _message));
}

void ElectEventVoteConfirmModal::Fill(const Content& content) {
    _face->Show(content.face);
    _message->SetText(content.message);
    // Input goes off within the tap on Yes itself; No leaves it alone.
    OnClick.Subscribe(*this, [](Modal*, int button) {
        if (button == Yes) UIManager::Instance().InputNG();
    });
}

// --- his thanks ---

void ElectEventVoteResultModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ElectEventVoteResultModal, _thumbnail, _comment, _message, _shareButton, PlayVoice,
                  OnClickShareButton));
}

void ElectEventVoteResultModal::Fill(const Content& content) {
    // Kept for later taps: PlayVoice and OnClickShareButton both read _content, so it must be
    // filled before the call at the end.
    _content = content;
    _thumbnail->Show(content.candidate.face);
    _message->SetText(content.setting.Result(content.vote));
    _shareButton->SetActive(!content.setting.isScenario);
    PlayVoice();
}

// Starts the speech without waiting for it, so Fill returns at once and the dialog need not wait
// for the voice.
void ElectEventVoteResultModal::PlayVoice() { StartRoutine(Speak(_content->candidate.thanks, _comment)); }

// Hands back the sharing routine itself, so whoever runs the click waits for the sharing to end.
Routine<> ElectEventVoteResultModal::OnClickShareButton() {
    return ShareVoteResult(GetNode(), _content->setting, _content->vote);
}

}  // namespace rosarium
