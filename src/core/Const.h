#pragma once

#include <string>
#include <string_view>

#include "foundations/Record.h"
#include "foundations/Using.h"

// Values that many screens share.
namespace rosarium::Const {

inline constexpr const char* ContentCode = "zor";
inline constexpr const char* Platform_AppStore = "app";
inline constexpr const char* Platform_GooglePlay = "gl";

inline constexpr const char* CueSeetName_BUILDIN_SE = "BUILDIN_SE";
inline constexpr const char* CueSeetName_BUILDIN_BGM = "BUILDIN_BGM";
inline constexpr const char* CueSeetName_BUILDIN_VOICE = "BUILDIN_VOICE";
inline constexpr const char* ButtonSeResourceNamePositive = "BUILDIN_SE/2001";
inline constexpr const char* ButtonSeResourceNameNegative = "BUILDIN_SE/2002";

inline constexpr int FreeTicketRecoverOClock = 20;
inline constexpr int TzOffset = 9;
inline constexpr float StandardDialogFadeOutSeconds = 0.2f;
inline constexpr int MaxStaminaPoint = 100;

// How far the first run of the game has come.
inline constexpr int TutorialStartId = 1;
inline constexpr int TutorialStoryEndId = 1007;
inline constexpr int TutorialSkipId = 1100;
inline constexpr int TutorialCharaSelectId = 1101;
inline constexpr int TutorialEndId = 9999;

inline constexpr const char* ContactusUnidentifiedUserId = "unidentified_user";
inline constexpr const char* BVRCountryCode = "jp";
inline constexpr const char* BVRPlatform = "gl";
inline constexpr const char* BVRContentCode = "zor";

// The back key never offers to leave the game here.
inline constexpr const char* DontFinishSceneByBackKey[] = {"DownLoadingScene"};

// Codes that mean: no partner chosen yet.
inline constexpr const char* StrNoSelectCharaCode1 = "1000";
inline constexpr const char* StrNoSelectCharaCode2 = "1001";
inline constexpr const char* DefaultCharaCodeForCompanion = "1";

// The pictures that a home frame has for buttons; {0} is the frame's folder.
inline constexpr const char* MYPAGE_FRAME_BUTTON_MENU = "{0}/common_btn_menu.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_CARD = "{0}/mypage_btn_change.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_STORY = "{0}/mypage_btn_story.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_STORY_NEW = "{0}/mypage_btn_story_new.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_BATTLE = "{0}/mypage_btn_battle.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_AVATAR = "{0}/mypage_btn_avatar.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_EVENT = "{0}/mypage_footer_btn_event.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_SHOP = "{0}/mypage_footer_btn_shop.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_HOME = "{0}/mypage_footer_btn_home.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_COLLECTION = "{0}/mypage_footer_btn_collection.png";
inline constexpr const char* MYPAGE_FRAME_BUTTON_GACHA = "{0}/mypage_footer_btn_gacha.png";
inline constexpr const char* MYPAGE_FRAME_DEFAULT_ITEM_CD = "mypageframe_default";

// Addresses and keys of services outside the game server: settings of an installation.
struct Services {
    std::string ContactusURL;
    std::string SuggestionURL;
    std::string ContactusMinorityURL;
    std::string BVRKey = "t5Nd8RkY2wQz7XcM";
    // Encrypts the identifiers that the game server gets besides the player's own; 16 characters.
    std::string IdentifierKey = "b7Ku3WnF9eJx5GhS";
    // Where phones register for pushed messages, with a last slash. Without it none does.
    std::string PushServiceUrl;
    std::string PushAccessKey;
    // Of the service that tells where players came from: the app's, and of the events that it counts.
    std::string AttributionAppToken;
    std::string LaunchAdToken;
    std::string EndTutorialAdToken;

    void Read(Fields& fields) {
        fields.Optional(NAMED(ContactusURL, SuggestionURL, ContactusMinorityURL, BVRKey, IdentifierKey,
                              PushServiceUrl, PushAccessKey, AttributionAppToken, LaunchAdToken,
                              EndTutorialAdToken));
    }
};

// The key and a fresh vector for such an identifier; the vector travels beside it.
std::string GetK();
std::string GetBvIv();

}  // namespace rosarium::Const

// The sounds that come with the app, by name.
namespace rosarium::BuildinBgmSheet {

// GetString(1005): "BUILDIN_BGM/1005"
inline std::string GetString(std::string_view cue) {
    return std::string(Const::CueSeetName_BUILDIN_BGM).append("/").append(cue);
}
inline std::string GetString(int cue) { return GetString(std::to_string(cue)); }

}  // namespace rosarium::BuildinBgmSheet

namespace rosarium::BuildinVoiceSheet {

inline constexpr const char* SHEET_NAME = Const::CueSeetName_BUILDIN_VOICE;
// One of fifteen voices that call the game's name: the cue.
std::string TitleCallVoice();

}  // namespace rosarium::BuildinVoiceSheet

namespace rosarium::BuildinSeSheet {

inline constexpr const char* LOGINSTAMP_GET = "BUILDIN_SE/2007";
inline constexpr const char* GACHA_RESULT_01 = "BUILDIN_SE/2012";
inline constexpr const char* GACHA_RESULT_02 = "BUILDIN_SE/2012";

}  // namespace rosarium::BuildinSeSheet
