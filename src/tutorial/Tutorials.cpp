/*
 * Holds the table of first-use tutorials and the device's memory of which are recorded. Of gives a
 * reference into one static table, and the texts are found by putting name and page into a key.
 * The memory is a single comma-separated string in UserConfig: IsExistPrefs looks for the
 * tutorial's key in it, and SaveKeyName appends the key once. The takeover tutorial is left out of
 * this memory and never counts as recorded here.
 */
#include "tutorial/Tutorials.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <sstream>

#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"

namespace rosarium {
namespace {

// Empty pieces are dropped, so an unset string gives no keys, and "friendFlg,,gachaListFlg" gives
// two.
std::vector<std::string> LoadKeyName() {
    std::vector<std::string> keys;
    std::istringstream list(UserConfig::TutorialFlags.Get());
    for (std::string key; std::getline(list, key, ',');) {
        if (!key.empty()) keys.push_back(key);
    }
    return keys;
}

// Only the server knows whether the player has been told of it.
bool IsNeverSaved(const Tutorial& tutorial) { return &tutorial == &Tutorial::Of(FirstUse::MypageTakeover); }

}  // namespace

const Tutorial& Tutorial::Of(FirstUse type) {
    // Names of layouts for the entries that need more than a text and a drawing; the others keep
    // the default of the struct.
    constexpr const char* withPresent = "TutorialPresentController";
    constexpr const char* chooser = "TutorialAvatarPrinceController";
    constexpr const char* withLink = "TutorialMypageTakeoverController";
    // In the order of FirstUse.
    static const Tutorial all[] = {
        {"storyListFlg", "STORY_LIST", {"home_story", "ZOR_common_icon_ticket"}},
        {"mypageCardFlg", "HOME_CARD", {"home_partner", "home_deck"}},
        {"storyChoicesFlg", "CHOICES", {"heart_crimson"}},
        {"completeTicketParameterFlg", "LOVE", {"heart_moon", "heart_crimson"}},
        {"completeTicketChapterFlg", "CHAPTER", {"home_present"}},
        {"avatarMissionFlg", "AVATAR_MISSION", {"home_closet", "home_story"}, withPresent},
        {"parameterMissionFlg", "PARAMETER_MISSION", {"home_mission", "home_lesson"}},
        {"storyListHisStoryFlg", "HIS_STORY", {"home_story", "ZOR_common_icon_key"}, withPresent},
        {"storyListLetterFlg", "LETTER", {"ZOR_common_icon_letter"}},
        {"minigameFlg", "LESSON", {"home_lesson", "home_deck", "heart_crimson"}},
        {"minigameBonusFlg", "SECRET_DATE", {"heart_moon"}},
        {"avatarTopFlg", "AVATAR", {"home_closet", "camera"}},
        {"avatarPrinceFlg", "PARTNER_AVATAR", {"home_partner", "heart_crimson", ""}, chooser},
        {"avatarRoomFlg_2", "ROOM", {"ZOR_common_icon_chest", "home_profile"}},
        {"avatarClosetFlg", "CLOSET", {"home_closet", "favourite_on"}},
        {"avatarSellFlg", "SELL", {"ZOR_common_icon_gold"}},
        {"friendFlg", "FRIEND", {"home_friends", "greeting"}},
        {"gachaListFlg", "GACHA", {"ZOR_common_icon_gem", "home_present"}},
        {"itemboxCardFlg", "CARD", {"home_deck"}},
        {"presentboxFlg", "PRESENT", {"home_present"}},
        {"mypageTakeoverFlg", "TAKEOVER", {"ZOR_common_icon_key"}, withLink},
    };
    // The table is indexed by the enum's value. This catches a missing or surplus row as long as
    // MypageTakeover stays last, but not two rows that have changed places.
    static_assert(std::size(all) == size_t(FirstUse::MypageTakeover) + 1);
    return all[size_t(type)];
}

std::string Tutorial::Title() const { return Localize(fmt::format("TUTORIAL_{}_TITLE", name)); }
// Pages count from 0 and the keys from 1: page 0 of STORY_LIST is TUTORIAL_STORY_LIST_1.
std::string Tutorial::Text(int page) const { return Localize(fmt::format("TUTORIAL_{}_{}", name, page + 1)); }

bool Tutorial::IsExistPrefs() const {
    return !IsNeverSaved(*this) && std::ranges::count(LoadKeyName(), key) > 0;
}

// Reads the whole list, adds the key and writes it back, so "friendFlg" becomes
// "friendFlg,gachaListFlg". A key must not contain a comma, or it would be read back as two.
void Tutorial::SaveKeyName() const {
    if (IsNeverSaved(*this) || IsExistPrefs()) return;
    std::vector<std::string> keys = LoadKeyName();
    keys.push_back(key);
    UserConfig::TutorialFlags.Set(fmt::format("{}", fmt::join(keys, ",")));
}

}  // namespace rosarium
