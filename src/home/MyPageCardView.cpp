/*
 * Runs the pages of the home screen: one for each card and one for the avatar room, which has the
 * index after the last card. Init loads the first page with input off, and InitMessage must follow
 * to switch it on and say the first line. A turn of the page goes through ChangePage, which locks
 * input, covers the page, loads it and ends in InitMessage again. Between turns Update brings a
 * new line after each pause. _isInputOK holds back swipes and lines while a page changes.
 */
#include "home/MyPageCardView.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/store/UserConfig.h"
#include "engine/input/Button.h"
#include "engine/scene/Game.h"
#include "foundations/Random.h"
#include "home/HomeCards.h"
#include "ui/views/SoundManager.h"

namespace rosarium::home {
namespace {

constexpr float coverSeconds = 0.2f;

void PlayMusicOfPage(const std::string& soundCd) {
    constexpr auto usual = "1022";
    std::string name = BuildinBgmSheet::GetString(soundCd.empty() ? usual : soundCd);
    auto& sound = CoreManager::Instance().Sound();
    // A tune that already plays is left alone, so pages that share one do not start it over.
    if (!sound.IsPlaying(SoundChannelKind::Bgm, name)) sound.Play(SoundChannelKind::Bgm, name, true);
}

// Any index below `count` but `last`, as long as there is another.
int DrawAnother(int count, int last) {
    bool skipsLast = last >= 0 && count > 1;
    // Both ends are included. With 4 lines and 1 the last, it draws 0 to 2, and from 1 upwards the
    // result moves up by one: 0, 2 or 3. The count must be at least 1, which SetRandomMessage sees
    // to.
    int drawn = std::uniform_int_distribution(0, count - (skipsLast ? 2 : 1))(Random());
    return skipsLast && drawn >= last ? drawn + 1 : drawn;
}

}  // namespace

REGISTER_COMPONENT(MyPageCardView);

void MyPageCardView::Describe(Description& d) {
    d.Event("showInterface", &MyPageCardView::onShowInterface)
        .Has(MEMBERS(MyPageCardView, _card, _avatarRoom, _cover, _controls, _message, OnSwipe, LoadNextCard,
                     LoadPrevCard, SetRandomMessage, ChangeEnableMypageUI));
}

Routine<> MyPageCardView::Init(UserStatus status) {
    _status = std::move(status);
    _cards = HomeCardsOf(_status);
    _hasRoom = UserConfig::MyPageAvatarDispFlg.Get();
    EnableButton(false);

    constexpr int centre = 1;
    int last = UserConfig::LastMypageCardIndex.Get();
    // The stored page may no longer exist, for example when the room was switched off; then the
    // page at index 1 opens.
    co_await LoadCard(last >= 0 && last < PageCount() ? last : centre);
}

void MyPageCardView::InitMessage() {
    EnableButton(true);
    SetRandomMessage();
}

void MyPageCardView::EnableButton(bool enabled) {
    // The flag stops swipes and the timer of the lines, the group stops taps on the controls; both
    // must change together.
    _isInputOK = enabled;
    _controls->Get<Group>()->SetTakesTaps(enabled);
}

// --- pages ---

void MyPageCardView::OnSwipe(int pages) {
    if (!_isInputOK) return;
    SoundManager::PlayButtonSE(true);
    Turn(pages);
}

void MyPageCardView::Turn(int pages) {
    // Adding the count keeps a step back from going below zero: with four pages, -1 from page 0
    // gives 3 % 4, the last page.
    if (_isInputOK) (void)StartRoutine(ChangePage((_cardIdx + pages + PageCount()) % PageCount()));
}

Routine<> MyPageCardView::ChangePage(int index) {
    // Input is locked before the first wait, so a second swipe cannot start another change while
    // this one runs.
    EnableButton(false);
    _message->SetMessage("", false);
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);

    co_await Played(Tween(*_cover).Fade(1, coverSeconds).Play());
    // Loaded while the cover is opaque, so the player does not see the page half built.
    co_await LoadCard(index);
    co_await Played(Tween(*_cover).Fade(0, coverSeconds).Play());
    InitMessage();
}

Routine<> MyPageCardView::LoadCard(int index) {
    // The index just past the cards is the room. It gets a default CardMst, so it goes through the
    // same steps without a tune of its own and takes the usual one.
    bool isRoom = index == std::ssize(_cards);
    const CardMst card = isRoom ? CardMst() : _cards[index];
    _cardIdx = index;
    UserConfig::LastMypageCardIndex.Set(index);
    // The time is that of the status, not of the moment, so the choice of lines for a card stays
    // the same until Init gets a new status.
    _cardMsgInfoList = CalcMessageList(card, _status.Timestamp, _status.birthday);
    // Marks that no line was said on this page: Update waits, and the first draw may take any
    // line.
    _cardMsgIdx = -1;

    _avatarRoom->GetNode().SetActive(isRoom);
    if (isRoom) {
        _card->Clear();
        co_await LoadRoom();
    } else {
        co_await _card->Show(card);
    }
    PlayMusicOfPage(card.sound_cd);
}

Routine<> MyPageCardView::LoadRoom() {
    // The avatars are loaded on the first visit only. If their data does not come, the flag stays
    // false and the next visit tries again.
    if (_isRoomLoaded) co_return;
    auto data = co_await AvatarApiLoadService::OnLoadAvatarApi();
    if (!data) co_return;
    co_await _avatarRoom->LoadAllAvatar(*data);
    _isRoomLoaded = true;
}

// --- lines ---

void MyPageCardView::SetRandomMessage() {
    if (_cardMsgInfoList.empty()) return;
    _cardMsgIdx = DrawAnother(int(_cardMsgInfoList.size()), _cardMsgIdx);
    // The pause is set anew with each line, also when the line was asked for early.
    _cardMessageWaitSec = MESSAGE_WAIT_SEC;

    const CardMst::Message& line = _cardMsgInfoList[_cardMsgIdx];
    bool hasVoice = !line.voice_sheet.empty();
    _message->SetMessage(line.message_text, hasVoice);
    _card->ShowSpeaker(line);
    if (hasVoice) (void)StartRoutine(Speak(line.Line()));
}

void MyPageCardView::Update() {
    // The pause does not run down while a voice is playing, so a long line is not cut short by the
    // next.
    if (!_isInputOK || _cardMsgIdx < 0 || Voice::IsPlaying()) return;
    _cardMessageWaitSec -= GetGame().Time().Delta();
    if (_cardMessageWaitSec <= 0) SetRandomMessage();
}

void MyPageCardView::ChangeEnableMypageUI() {
    if (!_isInputOK) return;
    // Flips the controls first and then tells the listeners the new state, not the old.
    _controls->SetActive(!_controls->IsActive());
    onShowInterface(_controls->IsActive());
}

}  // namespace rosarium::home
