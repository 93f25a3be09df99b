#include "core/store/Setting.h"

#include "platform/Platform.h"

namespace rosarium {
namespace {

struct SavedPreferences {
    SavedPreferences() {
        Game& game = Game::Current();
        const Platform* platform = game.Find<Platform>();
        preferences = platform ? platform->preferences : std::make_shared<Preferences>();
        game.At(Game::Phase::End, [saved = preferences] { saved->Save(); });
    }
    std::shared_ptr<Preferences> preferences;
};

}  // namespace

Preferences& AppPreferences() { return *Game::Current().Keep<SavedPreferences>().preferences; }

std::vector<const SettingBase*>& SettingBase::Resetting() {
    static std::vector<const SettingBase*> settings;
    return settings;
}

void SettingBase::ResetForNewUser() {
    for (const SettingBase* setting : Resetting()) setting->Reset();
}

}  // namespace rosarium
