/*
 * Leads the player through what awaits her at home, one popup after another. AddTo puts early
 * requests into the screen's plan, Prepare keeps the replies, saves the stamps and starts loading
 * the day's promotion, and Run then shows things in a fixed order. Run relies on the replies,
 * status and sheets that Prepare stored, so Prepare has to come first. The promotion is kept in
 * the Game and not in this component, so its loading can go on after the screen is left.
 */
#include "home/StartUpPopups.h"

#include "core/Const.h"
#include "core/net/Fetch.h"
#include "core/store/UserConfig.h"
#include "events/state/EventPromotion.h"
#include "foundations/UnixTime.h"
#include "home/CommonData.h"
#include "home/HomeRecords.h"
#include "home/LoginBonusControl.h"
#include "home/MyPageTutorialPopup.h"
#include "home/NewsModal.h"
#include "records/Banner.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/Send.h"

namespace rosarium::home {
namespace {

// The day's promotion. What comes too late for one visit is there at the next.
struct DailyRound {
    // The day as Today() writes it; 0 matches no day, so a fresh round is replaced at the first
    // request.
    int day = 0;
    RoutineHandle request;
    Option<MypageRoundModal::Content> content;
    bool wasAwaited = false;

    // The content is set last, when the picture is there too, so a half-loaded round is never
    // shown. Without a round it stays empty, and the next visit may ask again.
    Routine<> Load(std::string endpoint) {
        auto round = co_await BvRoundBannerRequest::RequestRoundBanner(endpoint);
        if (!round) co_return;
        SpriteRef picture = co_await FetchPicture(round->imageURLModalMypage);
        content = MypageRoundModal::Content{*round, picture};
    }
};

}  // namespace

REGISTER_COMPONENT(StartUpPopups);

void StartUpPopups::Describe(Description& d) { d.Has(MEMBERS(StartUpPopups, _storyButtonPrompt)); }

bool StartUpPopups::IsFirstRunOver() const { return _status.tutorial_id == Const::TutorialEndId; }

int StartUpPopups::Today() const {
    // Taken from the status, not from the device's clock. The 5th of March 2024 becomes 2024 *
    // 10000 + 3 * 100 + 5 = 20240305, one number for each day.
    DateTime now = UnixTime::FromUnixTime(_status.Timestamp);
    return now.year * 10000 + now.month * 100 + now.day;
}

// --- behind the curtain ---

// Whether her first run is over comes with the answers. Until then nothing of this shows.
void StartUpPopups::AddTo(ScreenPlan& plan) {
    plan.Also([] { return PrepareFirstUse(FirstUse::MyPageCard); })
        .Also([] { return PrepareFirstUse(FirstUse::MypageTakeover); })
        .Also([this] { return RequestSaleAppeal(); });
}

Routine<> StartUpPopups::Prepare(Replies replies) {
    _replies = std::move(replies);
    _status = UserStatus(_replies);

    // The flag outlives the title, where a player who is past her first run may have taken over.
    bool& isStartup = CommonData::Instance().IsStartupFlag;
    bool isNewcomer = _status.tutorial_id < Const::TutorialEndId;
    // Reads the flag before the next line overwrites it. At a newcomer's first visit it is still
    // false and she is greeted; at her second it is true and she is not. Once she is past the
    // first run it falls back to false.
    _greetsNewcomer = isNewcomer && !isStartup;
    isStartup = isNewcomer;
    if (!IsFirstRunOver()) co_return;

    // Not awaited: the promotion loads while the stamps are being saved.
    RequestRound();
    _sheets = LoginStamp::ListOf(_replies);
    co_await LoginstampBonusCommit();
}

// Before their cards are seen: whoever leaves early has her present all the same.
Routine<> StartUpPopups::LoginstampBonusCommit() {
    for (const LoginStamp& sheet : _sheets) {
        if (sheet.EnableLogin)
            co_await Call(User("loginstamp/save", {{"loginstamp_cd", sheet.Code}})).OrAbandoned();
    }
}

void StartUpPopups::RequestRound() {
    auto endpoint = RoundURL(_replies["banner/list"]);
    const bool isDue = endpoint && UserConfig::LastMypageRoundModalValue.Get() != Today();
    DailyRound& round = GetGame().Keep<DailyRound>();
    // A round of another day, or one no longer due, is thrown away. Its request is stopped first,
    // because Load writes into this very object and could otherwise put old content into the new
    // round.
    if (!isDue || round.day != Today()) {
        round.request.Stop();
        round = {.day = Today()};
    }
    // Content that has arrived, or a request still on its way from an earlier visit, is used
    // instead of asking again.
    if (isDue && !round.content && !round.request.IsRunning())
        round.request = GetGame().AllRoutines().Start(GetGame().LastingRoot(), round.Load(*endpoint));
}

Routine<> StartUpPopups::RequestSaleAppeal() {
    _saleAppeal =
        co_await AppealCombinedsaleUtil::ApiAppealCombinedSaleGet(AppealCombinedsaleUtil::FIRST_LOGIN);
}

// --- in her sight ---

Routine<bool> StartUpPopups::Run() {
    InputPause pause;  // between two of them
    if (IsFirstRunOver() && !co_await RunDaily()) co_return false;

    // The greeting ends the run here: the story button is pointed out and the bonus list below is
    // left out.
    if (_greetsNewcomer) {
        co_await Ask<MyPageTutorialPopup>();
        _storyButtonPrompt->SetActive(true);
        co_return false;
    }
    co_await ShowCommonBonusGetModal(_replies.As<UserMypage>("user/mypage").RangeLoginBonusList);
    co_return true;
}

Routine<bool> StartUpPopups::RunDaily() {
    for (const LoginStamp& sheet : _sheets) {
        if (sheet.EnableLogin) co_await ShowLoginStamp(sheet, false);
    }
    // A story is about to open in another scene, so nothing more may be shown over it.
    if (co_await PlayEntryFlash()) co_return false;

    co_await ShowFirstUse(FirstUse::MyPageCard);
    co_await ShowFirstUse(FirstUse::MypageTakeover);
    for (const News::Post& post : News(_replies["news/list"]).Appeals(_status.Timestamp))
        co_await Ask<NewsModal>(post);
    co_await EventPromotion::AnnounceFevers(EventFamily::Scenario, _status);
    co_await EventPromotion::AnnounceFevers(EventFamily::Collect, _status);
    co_await ShowRound();

    if (_saleAppeal &&
        co_await AppealCombinedsaleUtil::Show(*_saleAppeal, _status, _replies["banner/list"])) {
        OpenScene("MyPageScene");  // with her new balances
        co_return false;
    }
    co_await EventPromotion::ShowAppeals(EventFamily::Collect, _replies["collect/appeal/get"]);
    co_await EventPromotion::ShowAppeals(EventFamily::Scenario, _replies["event/appeal/get"]);
    co_return true;
}

// False when there is none.
Routine<bool> StartUpPopups::PlayEntryFlash() {
    auto flash = _replies.As<EntryFlash>("entryflash/get");
    if (flash.IsEmpty()) co_return false;

    // Reported before the story opens, so the report does not depend on her seeing it to the end.
    co_await Send(User("entryflash/read", {{"entryflash_cd", flash.EntryFlashCd}}));
    // The scene is copied into the lambda, because flash is gone with this routine by the time the
    // story is over.
    auto goOn = [scene = flash.Scene] { ActionRunner::RunAfterStory(scene); };
    OpenScene("SimpleStoryPlayerScene", SimpleStoryParam{flash.StoryTicketCd, goOn});
    co_return true;
}

Routine<> StartUpPopups::ShowRound() {
    constexpr double patience = 1;  // she waits for it in sight, and only once
    DailyRound& round = GetGame().Keep<DailyRound>();
    if (!std::exchange(round.wasAwaited, true))
        co_await Until([&] { return !round.request.IsRunning(); }, patience);
    // Taking the content out leaves None behind, so it is shown once. If it has not come in time,
    // the day below is not stored and the request runs on, and a later visit that day can still
    // show it.
    auto content = std::exchange(round.content, {});
    if (!content) co_return;
    // Stored before the dialog opens, so a game that ends while it is open has still used up this
    // day.
    UserConfig::LastMypageRoundModalValue.Set(Today());
    co_await Ask<MypageRoundModal>(*content);
}

Routine<> StartUpPopups::ReplayLoginStamps() {
    for (const LoginStamp& sheet : _sheets) co_await ShowLoginStamp(sheet, true);
}

}  // namespace rosarium::home
