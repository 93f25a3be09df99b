#include "core/store/Setting.h"

#include "platform/Platform.h"

namespace rosarium {
namespace {

struct SavedPreferences {
    SavedPreferences() {
        Game& game = Game::Current();
        const Platform* platform = game.Find<Platform>();
        if (!platform) return;
        preferences = platform->preferences;
        game.At(Game::Phase::End,
                [saved = preferences, workers = platform->workers] { saved->SaveBeside(*workers); });
    }
    std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>();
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
