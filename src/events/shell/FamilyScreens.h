#pragma once

#include "events/shell/EventScreen.h"
#include "events/state/CollectEvent.h"
#include "events/state/ElectSceneDatabase.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"

// What the screens of each family derive from.
namespace rosarium {

class ScenarioEventScene : public EventScreen {
  public:
    ScenarioEventScene() : EventScreen(EventFamily::Scenario) {}

    const ScenarioEvent& Event() const { return static_cast<const ScenarioEvent&>(Record()); }
    // Known from Build on.
    bool IsEntried() const;
    // Asks anew whether friends are waiting.
    void UpdateMenuBadge() { StartRoutine(LoadMenuBadge()); }
    // For a screen that has asked itself.
    void SetMenuBadge(const scenario::UserBadge& badge);

  protected:
    Routine<> LoadFamilyState() override;
    void HeaderMade() override { UpdateMenuBadge(); }
    std::vector<EventMenuEntry> MenuEntries() override;
    void OnMenuChosen(EventMenuItem item) override;
    const RewardLists* RewardsOfBonus(const std::string& bonusCode) const override;

  private:
    Routine<> LoadMenuBadge();
};

class CollectEventScene : public EventScreen {
  public:
    CollectEventScene() : EventScreen(EventFamily::Collect) {}

    const CollectEvent& Event() const { return static_cast<const CollectEvent&>(Record()); }

  protected:
    std::vector<EventMenuEntry> MenuEntries() override;
    const RewardLists* RewardsOfBonus(const std::string& bonusCode) const override;
};

// Its screens all have the player's status and the characters' master from Build on.
class ElectEventScene : public EventScreen {
  public:
    ElectEventScene() : EventScreen(EventFamily::Elect) {}

    const ElectEvent& Event() const { return static_cast<const ElectEvent&>(Record()); }
    const elect::UserStatus& GetElectEventUserStatus() const {
        return _sceneDatabase.GetElectEventUserStatus();
    }
    // After a vote.
    Routine<> RefreshUserStatus();

  protected:
    Routine<> LoadFamilyState() override;
    std::vector<EventMenuEntry> MenuEntries() override;
    void OnMenuChosen(EventMenuItem item) override;
    const RewardLists* RewardsOfBonus(const std::string& bonusCode) const override;

  private:
    Routine<Json> FetchUserStatus();

    VariableElectSceneDatabase _sceneDatabase;
};

}  // namespace rosarium
