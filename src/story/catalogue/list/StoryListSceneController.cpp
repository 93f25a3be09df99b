/*
 * Lets the player read on in the present partner's story. BuildRoutine finds out what is due on
 * this visit and keeps it in _routeSelect and _tutorial; OpenedRoutine then goes through the
 * guide, a reading that was left, and the fork, in that order. A tap on a chapter ends in
 * ShowConfirmDialog, which picks the one thing that may happen next. While _routeSelect is set, it
 * changes both which chapters are playable and which flow reads them.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "engine/base/Log.h"
#include "story/catalogue/list/RouteSelectMissionController.h"
#include "story/catalogue/list/StoryListControllerBase.h"
#include "story/catalogue/reading/PlayConfirmDialog.h"
#include "story/catalogue/reading/ReadingFlow.h"

namespace rosarium {
namespace {

// The chapters of the present partner, from which the player reads on.
class StoryListSceneController : public StoryListControllerBase {
    bool IsCollectionMode() const override { return false; }

    Routine<> BuildRoutine(const Replies& replies) override {
        co_await StoryListControllerBase::BuildRoutine(replies);
        // Needs the story and the filled list from the base routine, as it disables the rows.
        co_await PrepareMission();
        _tutorial = GetTutorialType();
        if (_tutorial) co_await PrepareFirstUse(*_tutorial);
    }

    Routine<> OpenedRoutine() override {
        co_await StoryListControllerBase::OpenedRoutine();
        if (_tutorial) co_await ShowFirstUse(*_tutorial);
        // That guide gives gems to buy his story with.
        if (_tutorial == FirstUse::StoryListHisStory) co_await _story.UpdateUserStoryList();
        // A reading that was left goes before the fork: when she takes it up again, the route
        // window does not open.
        if (co_await DisplaySuspenedStoryDialog()) co_return;
        if (_routeSelect) co_await RouteSelected();
    }

    Option<FirstUse> GetTutorialType() const {
        // At most one guide a visit, and none while a reading is kept on the device. A player who
        // has seen no guide and has a letter waiting gets StoryList now; the letter's guide can
        // come on a later visit, if it is still due then.
        if (TicketProgression::Load()) return {};
        auto isDue = [this](FirstUse type, auto needsIt) {
            return !HasSeenFirstUse(type) && std::ranges::any_of(_chapterStatuses, needsIt);
        };
        if (!HasSeenFirstUse(FirstUse::StoryList)) return FirstUse::StoryList;
        if (isDue(FirstUse::StoryListHisStory,
                  [](auto& c) { return c.IsCleared && c.Pov == PovStatus::CanBuy; }))
            return FirstUse::StoryListHisStory;
        if (isDue(FirstUse::StoryListLetter,
                  [](auto& c) { return c.IsCurrent && c.Letter != LetterStatus::None; }))
            return FirstUse::StoryListLetter;
        return {};
    }

    // --- reading on ---

    Routine<> ShowConfirmDialog(UserChapterStatus chapter) override {
        if (!IsPlayable(chapter)) co_return;
        // The order decides. A suspended reading is offered whichever playable chapter was tapped,
        // then a pending mission blocks the way, and only then does a new ticket begin, by the
        // fork's flow or the usual one.
        if (LoadSuspendedData()) {
            co_await DisplaySuspenedStoryDialog();
        } else if (IsStoryBlockedByMission()) {
            co_await ConfirmMission(chapter);
        } else if (_routeSelect) {
            Controller().Read(co_await ReadingFlow::SelectRoute(_story, chapter));
        } else {
            Controller().Read(co_await ReadingFlow::NextTicket(_story, chapter, ReadingFlow::Refusal::Told));
        }
    }

    bool IsPlayable(const UserChapterStatus& chapter) const {
        // At a fork love decides instead of IsCurrent: with 300 of 300 points for A and 200 of 300
        // for B, the chapters of A pass and those of B do not.
        return _routeSelect ? _routeSelect->IsRouteSelectable(chapter.RouteType()) : chapter.IsCurrent;
    }

    bool IsStoryBlockedByMission() const {
        // A pending RouteSelect is not counted here, since _routeSelect deals with it.
        return _story.IsPending(MissionType::Avatar) || _story.IsPending(MissionType::Parameter);
    }

    Routine<> ConfirmMission(UserChapterStatus chapter) {
        const UserStoryList& user = _story.Progress;
        // The caller has made sure that one of the two kinds is pending, so what is not Avatar is
        // Parameter.
        bool isAvatar = _story.IsPending(MissionType::Avatar);
        ConfirmDialogResult answer = co_await AskToPlay(
            {.Kind = isAvatar ? PlayConfirmKind::AvatarMission : PlayConfirmKind::ParameterMission,
             .Chapter = std::move(chapter),
             .Progress = user});
        if (answer != ConfirmDialogResult::ConfirmMission) co_return;
        // The mission is described by the player's progress and not by the tapped chapter, which
        // has been moved into the dialog.
        OpenScene(MissionRoute, {.CharaCode = user.chara_cd,
                                 .ChapterCode = user.chapter_cd,
                                 .TicketCode = user.ticket_cd,
                                 .Route = user.route,
                                 .MissionCode = user.mission_cd,
                                 .TicketNo = user.ticket_no,
                                 .LovePointA = user.love_p1,
                                 .LovePointB = user.love_p2});
    }

    // --- a reading that was left ---

    Option<const UserChapterStatus&> FindChapter(const std::string& code) const {
        // The reference points into _chapterStatuses and holds only as long as that vector is left
        // alone.
        return FirstOption(_chapterStatuses, [&](auto& chapter) { return chapter.ChapterCode() == code; });
    }

    // One that cannot go on any more is forgotten.
    Option<TicketProgression> LoadSuspendedData() const {
        auto suspended = TicketProgression::Load();
        // A place that is returned has its chapter in this list and can be resumed.
        // DisplaySuspenedStoryDialog relies on this when it dereferences FindChapter. Any other
        // place is removed from the device, although the method is const.
        if (!suspended || (FindChapter(suspended->ChapterCode) && ReadingFlow::CanResume(_story, *suspended)))
            return suspended;
        TicketProgression::Remove();
        return {};
    }

    // True when she reads it.
    Routine<bool> DisplaySuspenedStoryDialog() {
        Option<TicketProgression> suspended = LoadSuspendedData();
        if (!suspended) co_return false;
        auto reading = co_await ReadingFlow::Resume(_story, *FindChapter(suspended->ChapterCode), *suspended);
        // Passed without a move, because the next line still asks whether there is a reading.
        Controller().Read(reading);
        co_return reading.NonEmpty();
    }

    // --- the fork ---

    Routine<> PrepareMission() {
        if (!_story.IsPending(MissionType::RouteSelect)) co_return;
        // PendingMission may be dereferenced only because IsPending has just found one.
        const Mission& mission = *_story.PendingMission();
        const auto* condition = std::get_if<RouteSelectCondition>(&mission.Condition);
        // Without that condition _routeSelect stays empty, the rows stay as they are, and chapters
        // are played by IsCurrent.
        if (!condition)
            co_return LOG_WARNING("the mission {} does not say what its routes need", mission.Code);
        _routeSelect =
            RouteChoice{mission.Code, *condition, _story.Progress.love_p1, _story.Progress.love_p2};
        // No row can be chosen until RouteSelected enables the first chapter of a branch.
        _listView->SetEnableAll(false);
        // The route window shows its pictures from this package, so it is loaded before the screen
        // opens.
        co_await PackageSet{PackageTextureMission}.Need();
    }

    Routine<> RouteSelected() {
        Option<std::string> route = co_await AskForRoute(*_routeSelect);
        if (!route) co_return OpenScene("MyPageScene");
        // The window also returns a route that she cannot take yet; that answer leads to the shop,
        // with the story scene set as history beforehand.
        if (!_routeSelect->IsRouteSelectable(*route)) {
            AppSceneManager::Instance().SetSceneHistory(StorySceneName);
            co_return OpenScene("ItemShopScene");
        }
        auto chapter = FirstOption(_chapterStatuses, [&](auto& each) { return each.RouteType() == *route; });
        if (!chapter) co_return LOG_WARNING("the route {} has no chapter", *route);
        _listView->SetEnableChapter(*chapter);
        // Takes the same way as a tap: the chapter gets the prompt and is centred, then
        // ShowConfirmDialog finds _routeSelect set and reads it through ReadingFlow::SelectRoute.
        OnChapterSelected(*chapter);
    }

    // Set by PrepareMission alone, and only at a fork. Its love points are those from when the
    // screen was built.
    Option<RouteChoice> _routeSelect;
    Option<FirstUse> _tutorial;  // chosen once a visit, before the server tells whether she knows it
};
REGISTER_COMPONENT(StoryListSceneController);

}  // namespace
}  // namespace rosarium
