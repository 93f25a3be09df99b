/*
 * Decides whether a tutorial is due, opens its overlay and records it as seen. The local mark is
 * asked first, then the server; Prepare can do this ahead and leave the answer for the next
 * opening. Begin shows the first page, and the next button moves on until the last one. Showing
 * the last page starts LastModal, which reports to the server and sets the local mark only after a
 * reply.
 */
#include "tutorial/TutorialControllerBase.h"

#include <algorithm>
#include <map>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "core/IUIManager.h"
#include "core/net/Masters.h"
#include "foundations/LanguageManager.h"
#include "records/ItemMst.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/Send.h"

namespace rosarium {
namespace {

constexpr int CharaCodeMin = 1;
constexpr int CharaCodeMax = 15;
constexpr const char* GuideVoiceID = "235";
constexpr const char* guideSheet = "VOICE_COMMON";

// Whether a tutorial will show, from its preparation until its opening.
struct Prepared {
    // Lives with the game, not with an overlay, so an answer from Prepare is still there when
    // ForceOpenModal looks for it.
    std::map<FirstUse, bool> willShow;
};

Routine<> LoadGuide() {
    InputPause pause;
    co_await PackageSet{PackageTextureChara, PackageVoiceCommon}.Need();
}

}  // namespace

REGISTER_COMPONENT(TutorialControllerBase);

void TutorialControllerBase::Describe(Description& d) {
    Modal::Describe(d);
    // The layout picks its guide with this field. A code outside 1 to 15 means no guide and no
    // voice.
    d.Field("guide", &TutorialControllerBase::_characterCode)
        .Has(MEMBERS(TutorialControllerBase, _page, _next, OnNextButton, OnGuideVoiceButton,
                     OnPrinceAvatarVoiceButton));
}

// --- opening ---

Routine<bool> TutorialControllerBase::Prefetch(Type type) {
    const Tutorial& tutorial = Tutorial::Of(type);
    // A local mark settles it without a request.
    if (tutorial.IsExistPrefs()) co_return false;
    Replies replies = co_await Send(User("tutorial/getfirstuse"));
    if (std::ranges::count(replies.List<std::string>("tutorial/getfirstuse", "key_name_list"), tutorial.key) >
        0) {
        // The server knows it as seen but this device did not; marking it here saves the request
        // next time.
        tutorial.SaveKeyName();
        co_return false;
    }
    co_await LoadGuide();
    co_return true;
}

Routine<> TutorialControllerBase::Prepare(Type type) {
    bool willShow = co_await Prefetch(type);
    Game::Current().Keep<Prepared>().willShow[type] = willShow;
}

Routine<> TutorialControllerBase::ForceOpenModal(Type type, bool forceOpen, Fill fill) {
    // Extracting removes the answer, so it serves one opening; a later one asks afresh instead of
    // trusting an outdated yes.
    auto prepared = Game::Current().Keep<Prepared>().willShow.extract(type);
    bool willShow = false;
    if (prepared)
        willShow = prepared.mapped();
    else
        willShow = co_await Prefetch(type);
    if (!willShow && !forceOpen) co_return;
    // Prefetch loads the guide only when it answers true, so a forced opening of a seen tutorial
    // has to load it here.
    if (!willShow) co_await LoadGuide();
    if (!InputPause::IsHeld()) UIManager::Instance().InputOK();
    co_await AskedModal(Tutorial::Of(type).layout, [&](Modal& modal) {
        auto& overlay = static_cast<TutorialControllerBase&>(modal);
        // Must precede Begin, which shows the first page and, if that is also the last, starts
        // LastModal at once.
        if (fill) fill(overlay);
        // Passes on whether it was already seen, not whether it was forced: a forced opening of an
        // unseen tutorial is still recorded.
        overlay.Begin(type, !willShow);
    });
}

void TutorialControllerBase::Begin(Type type, bool isForceOpen) {
    // Set first, since the title, the pages and the test for the last page all read it.
    _tutorial = &Tutorial::Of(type);
    _isForceOpen = isForceOpen;
    SetTitle(_tutorial->Title());
    if (HasCharacter()) _page->ShowGuide(_characterCode);
    OnGuideVoiceButton();
    ShowModal();
}

// --- pages ---

void TutorialControllerBase::ShowModal() {
    _page->Show(*_tutorial, _nowPage);
    _next->GetNode().GetBelow<Label>(true)->SetText(
        Localize(IsLastPage() ? "TUTORIAL_DONE" : "TUTORIAL_NEXT"));
    // A virtual call, so a derived class can put its own steps before the recording. It runs when
    // the page appears, not when the player closes it.
    if (IsLastPage()) StartRoutine(LastModal());
}

void TutorialControllerBase::OnNextButton() {
    // With three emblems, pages 0 and 1 lead on and page 2 closes.
    if (IsLastPage()) return Close();
    ++_nowPage;
    ShowModal();
}

Routine<> TutorialControllerBase::LastModal() {
    if (_isForceOpen) co_return;
    InputPause pause;  // closed now, it would lose the answer
    Replies replies = co_await Masters::LoadBeside(
        MasterSet::Of<ItemMst>(),
        User("tutorial/savefirstuse", {{"key_name", JsonValue::Array{_tutorial->key}}}));
    // Without a reply the local mark is not set, so the tutorial can come again.
    if (!replies) co_return;
    _tutorial->SaveKeyName();
    auto presents = replies.List<Present>("tutorial/savefirstuse", "present_list");
    // The reply may list several presents; only the one with this tutorial's key is shown.
    auto own = std::ranges::find(presents, _tutorial->key, &Present::key);
    if (own != presents.end()) ShowPresent(*own);
}

void TutorialControllerBase::Close() {
    StartRoutine(Speak({}));
    Modal::Close();
}

// --- voices ---

bool TutorialControllerBase::HasCharacter() const {
    return _characterCode >= CharaCodeMin && _characterCode <= CharaCodeMax;
}

void TutorialControllerBase::Say(const std::string& sheet, const std::string& voiceId) {
    // The voice code is the character's number followed by the line's: guide 3 with "235" gives
    // "3235".
    if (HasCharacter())
        StartRoutine(Speak(Voice{.Code = std::to_string(_characterCode) + voiceId, .Sheet = sheet}));
}

void TutorialControllerBase::OnGuideVoiceButton() { Say(guideSheet, GuideVoiceID); }
void TutorialControllerBase::OnPrinceAvatarVoiceButton() { Say(guideSheet, AvatarVoiceID); }

}  // namespace rosarium
