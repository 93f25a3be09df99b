/*
 * Leads from a chosen chapter to a reading that the server has allowed. Normal tickets go through
 * AskForTicket, which settles a Payment, and then ValidateTicket, which spends it; points of view
 * and bonus stories are asked about once and go through ValidateSpecial. Progress in the shared
 * StoryList is the source of prices and of the player's place, and it can be reloaded during a
 * wait, so readings are built after the question and not before. An empty option means that there
 * is nothing to play, whether she declined or a request failed.
 */
#include "story/catalogue/reading/ReadingFlow.h"

#include "story/catalogue/mission/CompleteMission.h"
#include "story/catalogue/reading/PlayConfirmDialog.h"
#include "story/catalogue/reading/StoryValidate.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::ReadingFlow {
namespace {

using Answer = ConfirmDialogResult;

// How a normal ticket is paid, as ValidateNormal takes it. With the defaults neither gems nor a
// limited ticket are named.
struct Payment {
    bool useGem = false;
    std::string limitedTicketItemCd;
};

// The item is named only when it is what pays.
Payment PaymentOf(const UserStoryList& user, const UserChapterStatus& chapter, bool useGem) {
    using namespace VerifyStoryCostService;
    // The answer Play does not tell a limited ticket from the others, so the price is worked out
    // again. It has to be the same progress that the question was asked with.
    bool isLimited = VerifyForNormalStory(chapter.Master.need, user) == Result::LimitedTicket;
    return {useGem, isLimited ? user.ticket_limited_item_cd : ""};
}

// A reading at the place where the player stands.
MainSceneData ReadingOf(const UserStoryList& user, StoryKind kind, std::string ticketCode) {
    // SceneCode is left unset, which means reading from the first scene. The answer to a choice
    // belongs to her normal ticket, so other kinds get none.
    return {.StoryKind = kind,
            .CharaCode = user.chara_cd,
            .ChapterCode = user.chapter_cd,
            .TicketCode = std::move(ticketCode),
            .TicketNoInChapter = user.ticket_no,
            .Route = user.route,
            .SelectionId = kind == StoryKind::Normal ? user.SelectionId() : Option<int>()};
}

bool IsBonusStory(StoryKind kind) {
    return kind == StoryKind::BonusPremium || kind == StoryKind::BonusNormal;
}

// While a letter or a secret story is announced, he says whether her love is enough for it.
Option<DialogLetterInfo> GetLetterInfo(const StoryList& list, const UserChapterStatus& chapter) {
    const StoryChapter& master = chapter.Master;
    auto line = [&](const char* section) {
        return list.Voices.Find(section, CharaMstExtension::GetOriginalCharaCd(master.voice.chara_cd),
                                list.Progress.chara_cd);
    };
    // The letter goes before the secret story when both are pending. Being visible is not enough:
    // without the pending mission the dialog has no letter corner.
    if (master.letter.IsVisible && list.IsPending(MissionType::LetterAnnouncement)) {
        bool isEnough = chapter.IsLetterAvailable();
        return DialogLetterInfo{master.letter.need_param, line(isEnough ? StoryVoices::LetterWillClear
                                                                        : StoryVoices::LetterWillNotClear)};
    }
    if (master.special_story.IsVisible && list.IsPending(MissionType::SpecialStoryAnnouncement)) {
        bool isEnough = chapter.IsSpecialStoryAvailable();
        return DialogLetterInfo{
            master.special_story.need_param,
            line(isEnough ? StoryVoices::SpecialStoryWillClear : StoryVoices::SpecialStoryWillNotClear),
            true};
    }
    return {};
}

// --- confirm ---

// False when she does not read now: she has declined, or is on her way to buy gems.
bool GoesOn(Answer answer) {
    // Opens the shop itself, so callers have nothing left to do on false. FinishedRewardAds counts
    // as going on, and AskForTicket has to sort it out afterwards.
    if (answer == Answer::Purchase) OpenScene("GemShopScene");
    return answer != Answer::Purchase && answer != Answer::Cancel;
}

// Asks again after each video that has brought tickets.
Routine<Option<Payment>> AskForTicket(StoryList& list, UserChapterStatus chapter,
                                      Option<std::string> decidingRoute) {
    while (true) {
        // Worked out anew in each round, since tickets from a video can change the kind of the
        // question, for example from ByPurchasing to Play.
        auto price = VerifyStoryCostService::VerifyForNormalStory(chapter.Master.need, list.Progress);
        Answer answer = co_await AskToPlay({.Kind = PlayConfirmKindOf(price),
                                            .Chapter = chapter,
                                            .Progress = list.Progress,
                                            .Letter = GetLetterInfo(list, chapter),
                                            .DecidingRoute = decidingRoute});
        if (!GoesOn(answer)) co_return std::nullopt;
        if (answer != Answer::FinishedRewardAds)
            co_return PaymentOf(list.Progress, chapter, answer == Answer::PlayByPoint);
        // Without fresh balances the next round would ask the same question as before the video.
        if (!co_await list.UpdateUserStoryList()) co_return std::nullopt;
    }
}

Routine<Answer> AskFor(PlayConfirmKind kind, const StoryList& list, const UserChapterStatus& chapter) {
    return AskToPlay({.Kind = kind, .Chapter = chapter, .Progress = list.Progress});
}

// --- validate ---

Outcome ValidateTicket(MainSceneData reading, Payment payment, Refusal refusal) {
    Replies replies = co_await StoryValidate::ValidateNormal(reading.TicketCode, payment.useGem,
                                                             payment.limitedTicketItemCd);
    if (replies) {
        // The list does not tell that it is paid. Should the game end before the story begins, she is offered
        // to go on, and not its price.
        reading.Progression().Save();
        // The reading is moved away here, so the progression has to be saved before this line.
        co_return AllowedReading{StorySceneId::PlayStory, std::move(reading)};
    }
    // When the refusal is Silent she stays where she is and the caller just gets nothing.
    if (refusal == Refusal::Told) {
        // What the screen shows is out of date.
        co_await Ask<MessageDialog>({.title = "STORY_ERROR_TITLE",
                                     .message = replies.Refusal().Message(),
                                     .yes = "STORY_ERROR_BUTTON"});
        OpenScene("TitleScene");
    }
    co_return std::nullopt;
}

Outcome ValidateSpecial(StorySceneId mode, MainSceneData reading) {
    // Takes no payment: a point of view has been unlocked by now, and bonus stories have no price.
    // Unlike ValidateTicket it saves no progression and shows no message of its own.
    Replies replies = co_await StoryValidate::ValidateSpeical(reading.TicketCode);
    if (!replies) co_return std::nullopt;
    co_return AllowedReading{mode, std::move(reading)};
}

}  // namespace

Outcome NextTicket(StoryList& list, UserChapterStatus chapter, Refusal refusal) {
    Option<Payment> payment = co_await AskForTicket(list, std::move(chapter), {});
    if (!payment) co_return std::nullopt;
    // Built after the question, because AskForTicket may have reloaded the list.
    MainSceneData reading = ReadingOf(list.Progress, StoryKind::Normal, list.Progress.ticket_cd);
    co_return co_await ValidateTicket(std::move(reading), *payment, refusal);
}

Outcome SelectRoute(StoryList& list, UserChapterStatus chapter) {
    Option<Payment> payment = co_await AskForTicket(list, chapter, chapter.RouteType());
    if (!payment) co_return std::nullopt;
    // The server takes the branch as a number, 0 for route A and 1 for the other.
    const int branch = RouteType::IsRouteA(chapter.RouteType()) ? 0 : 1;
    // Comes after her consent, as it hands in her choice, and before the validation, which needs
    // the ticket code from this reply. A ticket number below 1 in the reply is raised to 1.
    auto chosen = co_await CompleteMission(list.Progress.mission_cd, {{"select_route", branch}});
    if (!chosen) co_return std::nullopt;
    // The list still names the ticket before the fork, and the answer that she gave there.
    MainSceneData reading{.CharaCode = list.Progress.chara_cd,
                          .ChapterCode = chapter.ChapterCode(),
                          .TicketCode = chosen->TicketCode,
                          .TicketNoInChapter = std::max(chosen->TicketNo, 1),
                          .Route = chapter.RouteType()};
    co_return co_await ValidateTicket(std::move(reading), *payment, Refusal::Told);
}

Outcome PointOfView(StoryList& list, UserChapterStatus chapter) {
    auto price = VerifyStoryCostService::VerifyForPovStory(chapter.Master, list.Progress);
    Answer answer = co_await AskFor(PlayConfirmKindOf(price), list, chapter);
    if (!GoesOn(answer)) co_return std::nullopt;
    MainSceneData reading = ReadingOf(list.Progress, StoryKind::Pov, chapter.Master.sub.ticket_cd);
    // Play comes from ReplayPov, a story that is hers already. The other answers that pass GoesOn
    // here are PlayByKey and PlayByPoint, and both still have to buy it.
    reading.IsJustPurchased = answer != Answer::Play;
    if (reading.IsJustPurchased) {
        if (!co_await UnlockPovStory(reading.TicketCode, answer == Answer::PlayByPoint))
            co_return std::nullopt;
        // A reading that is allowed goes on without a reload, so the purchase is noted in the list
        // by hand.
        list.Progress.buy_chapter_cd_list.push_back(chapter.Master.sub.chapter_cd);
    }
    // Passed as a copy, because IsJustPurchased is still read below.
    Option<AllowedReading> allowed = co_await ValidateSpecial(StorySceneId::PovStoryPlay, reading);
    // She stays, and has paid: her next try costs nothing, and has to show what she has left.
    if (!allowed && reading.IsJustPurchased) co_await list.UpdateUserStoryList();
    co_return allowed;
}

Outcome BonusStory(StoryList& list, UserChapterStatus chapter, std::string ticketCode) {
    // Changes the question alone; the reading below is a BonusPremium for both.
    auto kind = chapter.IsSecretStoryAvailable ? PlayConfirmKind::PlaySecret : PlayConfirmKind::PlayPremium;
    if (!GoesOn(co_await AskFor(kind, list, chapter))) co_return std::nullopt;
    MainSceneData reading = ReadingOf(list.Progress, StoryKind::BonusPremium, std::move(ticketCode));
    co_return co_await ValidateSpecial(StorySceneId::PremiumStoryPlay, std::move(reading));
}

bool CanResume(const StoryList& list, const TicketProgression& suspended) {
    // A normal ticket can be resumed while she still stands at it. Once she has moved on, the
    // codes differ and the bookmark is out of date. The other kinds are not compared with her
    // place.
    if (suspended.Kind == StoryKind::Normal) return suspended.TicketCode == list.Progress.ticket_cd;
    return suspended.Kind == StoryKind::Pov || IsBonusStory(suspended.Kind);
}

Outcome Resume(StoryList& list, UserChapterStatus chapter, TicketProgression suspended) {
    const UserStoryList& user = list.Progress;
    bool isBonus = IsBonusStory(suspended.Kind);
    Answer answer =
        co_await AskFor(isBonus ? PlayConfirmKind::ResumePremium : PlayConfirmKind::Resume, list, chapter);
    if (!GoesOn(answer)) co_return std::nullopt;

    MainSceneData reading = ReadingOf(user, suspended.Kind, suspended.TicketCode);
    // After ResumeFromTop, or when no scene was remembered, SceneCode stays unset and the story
    // begins at its first scene.
    if (answer == Answer::Resume && !suspended.SceneCode.empty()) reading.SceneCode = suspended.SceneCode;
    if (suspended.Kind == StoryKind::Normal) {
        // The resume dialog asks for no price, so the means is derived: with a ticket count of 0
        // useGem is true, with 1 or more it is false.
        Payment payment = PaymentOf(user, chapter, user.AnyTicketCount() < 1);
        co_return co_await ValidateTicket(std::move(reading), std::move(payment), Refusal::Told);
    }
    if (isBonus) {
        // It stands for the ticket before its mission, whose completion is still to be shown.
        reading.ChapterCode = suspended.ChapterCode;
        // StoryPlaySceneController looks up the saved result of the earlier ticket by chapter code
        // and this number, so both have to come from the bookmark and not from her present place.
        reading.TicketNoInChapter = suspended.TicketNoInChapter;
        reading.Route.clear();
        // ReadingOf has left this empty, as the kind is not Normal.
        reading.SelectionId = user.SelectionId();
    }
    // A resumed bonus story goes to PlayStory, not to PremiumStoryPlay as in BonusStory, since it
    // has the end of a ticket still before it.
    auto mode = isBonus ? StorySceneId::PlayStory : StorySceneId::PovStoryPlay;
    co_return co_await ValidateSpecial(mode, std::move(reading));
}

}  // namespace rosarium::ReadingFlow
