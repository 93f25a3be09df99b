#include "core/store/Setting.h"

#include "foundations/AppFolders.h"

namespace rosarium {

Preferences& AppPreferences() {
    Game& game = Game::Current();
    if (auto* made = game.Find<Preferences>()) return *made;
    const auto& folder = AppFolders().persistent;
    auto& made = game.Keep(std::make_shared<Preferences>(folder.empty() ? folder : folder / "preferences"));
    game.At(Game::Phase::End, [&made] { made.Save(); });
    return made;
}

std::vector<const SettingBase*>& SettingBase::Resetting() {
    static std::vector<const SettingBase*> settings;
    return settings;
}

void SettingBase::ResetForNewUser() {
    for (const SettingBase* setting : Resetting()) setting->Reset();
}

}  // namespace rosarium
