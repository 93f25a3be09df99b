/*
 * Lists the stories beside the routes in two tabs, plays one on request and comes back to the same
 * lists. Build gathers the published stories, sorts them, offers their characters and fills both
 * shelves with copies, while `_stories` stays whole for the counters. A tap on a cell's read
 * button runs OnReadSaveStoryButton on the screen: it plays the story, reports it as read, waits
 * for the completion screen and restores the music. The lists are hidden during that last screen,
 * not rebuilt.
 */
#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "assets/sound/SonarSoundSubSystem.h"
#include "collection/album/AlbumScreen.h"
#include "collection/stories/SavedStoryComplete.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "engine/input/Button.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "records/UserStatus.h"
#include "story/player/PlayStory.h"
#include "ui/Curtain.h"
#include "ui/SceneArguments.h"
#include "ui/views/Tabs.h"

namespace rosarium::collection {
namespace {

struct KeptStory : SavedStory {
    // A story is new when it is owned but unread. The base is constructed first, so both flags are
    // set by the time the mark reads them.
    KeptStory(const StorySpecial& master, const std::vector<OwnedStory>& owned)
        : SavedStory(master, owned), mark(GetFlag && !ReadFlag) {}
    NewMark mark;
};

// The stories beside the routes, to read again. A ScreenPlace may name the tab, and whose.
class CollectionSavedStorySceneController : public AlbumScreen {
  public:
    CollectionSavedStorySceneController() : AlbumScreen({.takesSeasons = true}) {}

    static void Describe(Description& d) {
        AlbumScreen::Describe(d);
        d.Has(MEMBERS(CollectionSavedStorySceneController, _lists, _tabView, _main, _others));
    }

    // The lists stay as they are meanwhile, with their filters and their pages.
    Routine<> OnReadSaveStoryButton(KeptStory story) {
        // `story` is a copy, but its mark is shared with the shelves, so the cell's stamp goes as
        // well.
        story.mark.Clear();
        SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
        // Noted before the story plays, since the story may change the music.
        const std::string music = sound.Music();

        co_await PlayStory(GetNode(), {.TicketCode = story.ticket_cd});
        co_await GoToFinishReading(story.ticket_cd);

        sound.Stop(SoundChannelKind::Voice);
        if (!music.empty())
            sound.Play(SoundChannelKind::Bgm, music, true, SoundFadeSetting{SoundFadeKind::FadeInOut});
        co_await ComeBack();
    }

  private:
    ScreenPlan Plan() override {
        return AlbumPlan("TITLE_COLLECTION_SAVED_STORY").Masters<StorySpecial>().User("story/listspecial");
    }

    void Build(const Replies& replies) override {
        const UserStatus status(replies);
        const auto owned = replies.List<OwnedStory>("story/listspecial", "story_list");
        std::vector<std::string> charaCodes;
        for (const StorySpecial& master : Masters::All<StorySpecial>()) {
            if (master.type == "nml" || !IsPublished(status.Timestamp, master.started_at, master.ended_at))
                continue;
            // Added before ownership is looked at, so a character is offered even if his one story
            // is a side story that she lacks. His counters then read 0 / 0 and 0.
            charaCodes.push_back(master.chara_cd);
            KeptStory story(master, owned);
            // Main stories are kept even when she lacks them, the others only when she owns them.
            if (story.MainFlag || story.GetFlag) _stories.push_back(std::move(story));
        }
        // Sorted before the tabs are filled, as each takes its copy in this order: by character,
        // then type, then ticket.
        std::ranges::stable_sort(_stories, {}, [](const KeptStory& story) {
            return std::tie(story.chara_cd, story.TypeIndex, story.ticket_cd);
        });

        const ScreenPlace& place = Given<ScreenPlace>();
        OfferCharas(std::move(charaCodes), status.chara_cd, place.code);
        FillTab(*_main, true);
        FillTab(*_others, false);
        UpdateCounts();
        // Any tab number but 1 opens tab 0.
        _tabView->SwitchTab(place.tab == 1 ? 1 : 0);
    }

    void Opened() override {
        // Shelve has subscribed the pages on their own; this one keeps the counters in step. Build
        // has already counted for the character chosen at the start.
        _chara->onChoose.Subscribe(*this, [this](const std::string&) { UpdateCounts(); });
    }

    void FillTab(AlbumShelf& shelf, bool isMain) {
        // A copy for each tab, because erasing from `_stories` would spoil the other tab and the
        // counts.
        std::vector<KeptStory> stories = _stories;
        std::erase_if(stories, [isMain](const KeptStory& story) { return story.MainFlag != isMain; });
        shelf.RefineBy<KeptStory>({{"FILTER_ALL"}, {"FILTER_ONLY_GET", &KeptStory::GetFlag}});
        Shelve(shelf, std::move(stories));
    }

    // They count for the chosen character, however the lists are refined.
    void UpdateCounts() {
        // With three main stories, two of them owned, and one other, the counters read 2 / 3 and
        // 1. The second needs no total, since stories of that kind that she lacks were never kept.
        int mainOwned = 0, main = 0, others = 0;
        for (const KeptStory& story : _stories) {
            if (!KeepsChara(story.chara_cd)) continue;
            ++(story.MainFlag ? main : others);
            if (story.MainFlag && story.GetFlag) ++mainOwned;
        }
        _main->Counter().SetText(fmt::format("{} / {}", mainOwned, main));
        _others->Counter().SetText(std::to_string(others));
    }

    // Begins and ends behind the curtain.
    Routine<> GoToFinishReading(std::string ticketCode) {
        co_await Send(User("story/readspecial", {{"ticket_cd", ticketCode}}));
        UIManager::Instance().InputNG();
        _lists->SetActive(false);
        Ref<Node> completion = GetGame().Keep<Layouts>().Make("SavedStoryCompleteController", GetNode());
        Ref<SavedStoryCompleteController> screen = completion->Get<SavedStoryCompleteController>();
        screen->TicketCode = ticketCode;
        // The routine rests here until the player has left the completion screen, which must not
        // be destroyed before that.
        co_await Until([screen] { return screen->IsLeft(); });

        UIManager::Instance().InputNG();
        // Closed first, so that the change from the completion screen back to the lists is not
        // seen.
        co_await CloseCurtain();
        completion->Destroy();
        _lists->SetActive(true);
    }

    std::vector<KeptStory> _stories;
    Ref<Node> _lists;
    Ref<Tabs> _tabView;
    Ref<AlbumShelf> _main;
    Ref<AlbumShelf> _others;
};
REGISTER_COMPONENT(CollectionSavedStorySceneController);

class SavedStoryListViewinPagingViewCell : public ListViewCell<KeptStory> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(SavedStoryListViewinPagingViewCell, _book, _titleText, _infoText, _newImage,
                      _notGetImage, _readButton, OnReadButton));
    }

    void UpdateContent(const KeptStory& story) override {
        _book->SetAlpha(story.GetFlag ? 1 : 0.35f);
        _titleText->SetText(story.title);
        _infoText->SetText(story.get_situation);
        _notGetImage->SetActive(!story.GetFlag);
        // The button is off for a story that she lacks, so it cannot start one that is listed
        // merely as missing.
        _readButton->SetInteractable(story.GetFlag);
        story.mark.ShowOn(*_newImage);
    }

  private:
    void OnReadButton() {
        auto* screen = GetNode().GetAbove<CollectionSavedStorySceneController>();
        // The story is passed by value, so the routine keeps it even if this cell goes on to show
        // another.
        screen->RunAlone(screen->OnReadSaveStoryButton(Item()));
    }

    Ref<Image> _book;
    Ref<Label> _titleText;
    Ref<Label> _infoText;
    Ref<Node> _newImage;
    Ref<Node> _notGetImage;
    Ref<Button> _readButton;
};
REGISTER_COMPONENT(SavedStoryListViewinPagingViewCell);

}  // namespace
}  // namespace rosarium::collection
