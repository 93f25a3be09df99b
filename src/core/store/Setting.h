#pragma once

#include <cstdint>
#include <cstdlib>
#include <string>
#include <utility>
#include <vector>

#include "core/store/CustomPrefs.h"
#include "platform/Preferences.h"

namespace rosarium {

// The platform's preferences; without a platform they last as long as the game. What changes in a frame is
// written at its end, beside the game.
Preferences& AppPreferences();

// What becomes of a setting when another player begins on this device.
enum class NewUser { Keeps, Resets };

class SettingBase {
  public:
    // Gives all settings that are not for the next player their defaults.
    static void ResetForNewUser();
    virtual void Reset() const = 0;

  protected:
    explicit SettingBase(NewUser newUser) {
        if (newUser == NewUser::Resets) Resetting().push_back(this);
    }
    SettingBase(const SettingBase&) = delete;
    ~SettingBase() = default;

  private:
    // Settings are constants of the program: the list is full before main() begins.
    static std::vector<const SettingBase*>& Resetting();
};

// One value that outlives the process: a bool, an int, an int64_t or a text. It reads as its default until it
// is set.
//     inline const Setting<int> StoryTextSpeed{"story_text_speed", 3};
//     StoryTextSpeed.Set(5);
template <class T>
class Setting final : public SettingBase {
  public:
    explicit Setting(std::string key, T byDefault = {}, NewUser newUser = NewUser::Keeps)
        : SettingBase(newUser), _key(std::move(key)), _default(std::move(byDefault)) {}

    T Get() const { return Get(_default); }
    T Get(const T& fallback) const {
        const Preferences& preferences = AppPreferences();
        if constexpr (std::is_same_v<T, std::string>)
            return preferences.GetString(_key, fallback);
        else if constexpr (std::is_same_v<T, int64_t>)
            return std::strtoll(preferences.GetString(_key, std::to_string(fallback)).c_str(), nullptr, 10);
        else
            return static_cast<T>(preferences.GetInt(_key, fallback));
    }
    void Set(const T& value) const {
        if constexpr (std::is_same_v<T, std::string>)
            AppPreferences().SetString(_key, value);
        else if constexpr (std::is_same_v<T, int64_t>)
            AppPreferences().SetString(_key, std::to_string(value));
        else
            AppPreferences().SetInt(_key, value);
    }
    void Reset() const override { Set(_default); }
    void Delete() const { AppPreferences().Delete(_key); }

  private:
    std::string _key;
    T _default;
};

// A text that lies in the client's own store.
class CustomSetting final : public SettingBase {
  public:
    explicit CustomSetting(std::string key, NewUser newUser = NewUser::Keeps)
        : SettingBase(newUser), _key(std::move(key)) {}

    std::string Get() const { return CustomPrefs::Instance().GetString(_key); }
    void Set(std::string_view value) const {
        CustomPrefs::Instance().SetString(_key, value);
        CustomPrefs::Instance().FlushBeside();
    }
    void Reset() const override { Set(""); }

  private:
    std::string _key;
};

}  // namespace rosarium
