/*
 * Runs a story in place of the calling screen, from the closing curtain to the closing curtain.
 * PlayStory fetches the ticket and the effects, loads the packages, and lets StoryPlayer do the
 * reading. StoryInPlace hides the screen and its bars for that time, and its destructor brings
 * them back.
 */
#include "story/player/PlayStory.h"

#include <vector>

#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "story/player/StoryPlayer.h"
#include "story/view/StoryPackages.h"
#include "ui/Curtain.h"
#include "ui/OpenScene.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/HeaderController.h"

namespace rosarium {
namespace {

// Stands in place of a screen and its bars, and gives them back.
struct StoryInPlace {
    explicit StoryInPlace(Node& screen) : taken{screen} {
        IUIManager& ui = UIManager::Instance();
        if (ui.Header()) taken.emplace_back(ui.Header()->GetNode());
        if (ui.Footer()) taken.emplace_back(ui.Footer()->GetNode());
        // Made beside the screen, not below it, or it would be hidden along with it.
        player = Game::Current().Keep<Layouts>().Make<StoryPlayer>("StoryPlayer", *screen.Parent());
        for (auto& node : taken) node->SetActive(false);
    }
    ~StoryInPlace() {
        // The player goes before the screen returns, so the two are not active together.
        if (player) player->GetNode().Destroy();
        for (auto& node : taken)
            if (node) node->SetActive(true);
    }
    StoryInPlace(const StoryInPlace&) = delete;

    std::vector<Ref<Node>> taken;
    Ref<StoryPlayer> player;
};

}  // namespace

Routine<StoryEnd> PlayStory(Node& screen, StoryReading reading) {
    // Copied now, because reading is moved into the player before this is needed.
    const bool leavesForHome = reading.LeavesForHome;
    UIManager::Instance().InputNG();
    co_await CloseCurtain();
    StoryInPlace story(screen);

    Replies replies =
        co_await Call(Master("story/ticket", {{"ticket_cd", reading.TicketCode}}).And("story/effect"));
    auto ticket = StoryTicket::Create(replies["story/ticket"]);
    auto effects = ReadStoryEffects(replies["story/effect"]);
    // An empty first code also covers a ticket without scenes; Play would find nothing to begin
    // with.
    if (!ticket || ticket->FirstSceneCode().empty() || !effects) {
        LOG_ERROR("the story {} cannot be read", reading.TicketCode);
        if (reading.AbortByError) {
            reading.AbortByError();
            co_return StoryEnd::Left;
        }
        AppSceneManager::Instance().LoadScene("TitleScene", false);
        co_await EndRoutine();
    }
    co_await PackagesOf(*ticket).Need();

    StoryEnd end = co_await story.player->Play(ticket, *effects, std::move(reading));
    UIManager::Instance().InputNG();
    // Closed before story is destroyed, so the change back to the screen happens out of sight.
    co_await CloseCurtain();
    if (end == StoryEnd::Left && leavesForHome) {
        OpenScene("MyPageScene");
        co_await EndRoutine();
    }
    co_return end;
}

}  // namespace rosarium
