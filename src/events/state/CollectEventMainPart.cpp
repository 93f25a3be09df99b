/*
 * Shows on screens outside an event what that event has to offer: a bubble with a message, and
 * ribbons for running fevers. The bubble's Show overloads meet in the one that takes a text, where
 * an empty text hides it. The ribbon component sets up the event managers, finds the event running
 * at the time of the status, and then lights the ribbons of each kind whose fever is active.
 * Everything starts from hidden, so a ribbon is visible only after a fever was found for it.
 */
#include "events/state/CollectEventMainPart.h"

#include "events/state/EventManager.h"
#include "events/state/FeverUtility.h"

namespace rosarium {
namespace {

void ShowRibbons(const std::vector<Ref<Node>>& ribbons, const Fever& fever, FeverType type, int64_t now) {
    // Worked out once from the time passed in, so all ribbons of a kind show the same hours and
    // minutes.
    auto [hours, minutes] = FeverUtility::CalcRemainingTime(fever.ended_at, now);
    for (const Ref<Node>& ribbon : ribbons) {
        ribbon->SetActive(true);
        // A ribbon is any node; the texts are looked for below it, and there may be several or
        // none.
        for (auto* view : ribbon->GetAllBelow<FeverRemainingTimeView>(true)) {
            view->SetText(fever.is_user_fever, fever.Coefficient(type), hours, minutes);
        }
    }
}

}  // namespace

REGISTER_COMPONENT(CollectEventCollectItemAppielPopup);
REGISTER_COMPONENT(CollectEventMainPartSceneComponent);

void CollectEventCollectItemAppielPopup::Describe(Description& d) {
    d.Has(MEMBERS(CollectEventCollectItemAppielPopup, _message, Close))
        .Event("close", &CollectEventCollectItemAppielPopup::onClose);
}

std::string CollectEventCollectItemAppielPopup::MakeMessage(MessageType type,
                                                            const UserStatus::Collect& event) {
    switch (type) {
        case MessageType::MissionParameter:
        case MessageType::MissionAvatar: return event.mission.message_text;
        case MessageType::CompleteTicket: return event.story.message_text;
        case MessageType::MinigameTop:
            // Falls back to the minigame entry when the gain entry has no text.
            return (event.minigame_gain.message_text.empty() ? event.minigame : event.minigame_gain)
                .message_text;
    }
    return "";
}

void CollectEventCollectItemAppielPopup::Show(MessageType type, const UserStatus& status) {
    // A status without a collect event gives an empty text, which hides the bubble instead of
    // leaving an old message.
    Show(status.collectStatus.empty() ? "" : MakeMessage(type, status.collectStatus.front()));
}

void CollectEventCollectItemAppielPopup::Show(const std::string& message) {
    _message->SetText(message);
    GetNode().SetActive(!message.empty());
}

void CollectEventCollectItemAppielPopup::Close() {
    // Hidden before the signal, so a listener may call Show again at once; the other way round,
    // the new message would be hidden.
    GetNode().SetActive(false);
    onClose();
}

void CollectEventMainPartSceneComponent::Describe(Description& d) {
    // A kind that the layout does not name leaves its list empty, and the loops over it do
    // nothing.
    d.Field("story", &CollectEventMainPartSceneComponent::_storyFeverAppeilObjects)
        .Field("minigame", &CollectEventMainPartSceneComponent::_minigameFeverAppeilObjects);
}

// The status is a copy because it is still read after the setup has suspended the routine.
Routine<> CollectEventMainPartSceneComponent::Show(UserStatus status, bool isRibonActive) {
    if (!co_await EventManager::SetupCollectEventManagerAndElectEventManager()) co_await EndRoutine();
    // Needed even though LoadMasterData hides too: when no event is running, that call is skipped,
    // and ribbons of an earlier Show would stay.
    HideAll();
    auto running = CollectEventManager::DuringTheEvent(status.Timestamp);
    if (running) LoadMasterData(*running, status, isRibonActive);
}

void CollectEventMainPartSceneComponent::LoadMasterData(const CollectEvent& event, const UserStatus& status,
                                                        bool isRibonActive) {
    using enum FeverType;
    // Clears the ribbons of an earlier call, as this method can also be called directly.
    HideAll();
    // With election_flg 0 the story ribbons are allowed either way; otherwise isRibonActive
    // decides.
    bool showsStory = isRibonActive || event.election_flg == 0;
    if (auto fever = FeverUtility::FindActiveFever(Story, event, status); fever && showsStory) {
        ShowRibbons(_storyFeverAppeilObjects, *fever, Story, status.Timestamp);
    }
    // Not bound to showsStory, so an election still shows its minigame fever.
    if (auto fever = FeverUtility::FindActiveFever(Minigame, event, status)) {
        ShowRibbons(_minigameFeverAppeilObjects, *fever, Minigame, status.Timestamp);
    }
}

void CollectEventMainPartSceneComponent::HideAll() {
    for (const Ref<Node>& ribbon : _storyFeverAppeilObjects) ribbon->SetActive(false);
    for (const Ref<Node>& ribbon : _minigameFeverAppeilObjects) ribbon->SetActive(false);
}

}  // namespace rosarium
