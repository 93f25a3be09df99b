#pragma once

#include <string>
#include <string_view>

#include "core/store/Setting.h"

// What the client remembers between two runs, a row a setting: UserConfig::PlayerName.Get().
namespace rosarium::UserConfig {

using Text = Setting<std::string>;
using Flag = Setting<bool>;
using Number = Setting<int>;
using Time = Setting<int64_t>;  // Unix seconds
constexpr auto Resets = NewUser::Resets;

// clang-format off

inline const Text AgreeTeamOfService{"agree_team_of_service"};  // the terms that were accepted
inline const Text PlayerName{"player_name", "", Resets};
inline const CustomSetting FriendSearchCode{"friend_search_code", Resets};
inline const CustomSetting MasterAPIHash{"master_api_hash"};
inline const CustomSetting ResourceHash{"resource_hash"};
inline const Flag OpeningMoviePlayedFlg{"movie_play_flg"};
inline const Text TutorialFlags{"key_name_list", "", Resets};

// The story ticket that was left in the middle.
inline const Number LastStoryKind{"last_story_kind"};
inline const Text LastStoryChapterCode{"last_story_chapter_cd", "", Resets};
inline const Text LastStoryTicketCode{"last_story_ticket_cd", "", Resets};
inline const Text LastStorySceneCode{"last_story_scene_cd", "", Resets};
inline const Number LastStoryTicketNoInChapter{"last_story_ticket_no_in_chapter"};
inline const Number StoryTextSpeed{"story_text_speed", 3};

inline const Text Friendlist{"_friendlist", "{}", Resets};
inline const Time LastFriendmessage{"_lastFriendmessageTimestamp", -1, Resets};

inline const Text ScenarioEventCompleteTicketResultSignature{"scenario_event_story_comp_signature", "", Resets};
inline const Text ScenarioEventCompleteTicketResult{"scenario_event_story_comp_data", "", Resets};
inline const Time ScenarioEventFeverModalLastShowTimestamp{"scenario_event_fever_modal_last_show_timestamp", -1, Resets};
inline const Time ScenarioEventFeverModalLastShowTimestamp02{"scenario_event_fever_modal_last_show_timestamp_02", -1, Resets};
inline const Time ScenarioEventFeverModalLastShowTimestamp03{"scenario_event_fever_modal_last_show_timestamp_03", -1, Resets};
inline const Text ScenarioEventFeverModalLastShowFeverCode{"scenario_event_fever_modal_last_fever_code", "", Resets};
inline const Text ScenarioEventFeverModalLastShowFeverCode02{"scenario_event_fever_modal_last_fever_code_02", "", Resets};
inline const Text ScenarioEventFeverModalLastShowFeverCode03{"scenario_event_fever_modal_last_fever_code_03", "", Resets};
inline const Text ScenarioEventGuideStatus{"scenario_event_guide_status", "", Resets};
inline const Text ScenarioEventFriendlist{"_senarioeventfriendlist", "{}", Resets};
inline const Text ScenarioEventMinigameFriendSelectEventCode{"scenario_event_minigame_friend_select_event_code", "", Resets};

inline const Time CollectEventFeverModalLastShowTimestamp{"collect_event_fever_modal_last_show_timestamp", -1, Resets};
inline const Time CollectEventFeverModalLastShowTimestamp02{"collect_event_fever_modal_last_show_timestamp_02", -1, Resets};
inline const Text CollectEventFeverModalLastShowFeverCode{"collect_event_fever_modal_last_fever_code", "", Resets};
inline const Text CollectEventFeverModalLastShowFeverCode02{"collect_event_fever_modal_last_fever_code_02", "", Resets};

inline const Number LastMypageRoundModalValue{"last_mypage_round_modal_value", -1, Resets};  // a day, as 20180308
inline const Number LastMypageCardIndex{"last_mypage_card_index", 1, Resets};
inline const Flag StaminaPushNotificationFlg{"stamina_push_notification_flg", true, Resets};  // at night too
inline const Flag MinigameEffectFlg{"minigame_effect_flg", true, Resets};
inline const Flag FixedPhraseMessageDispFlg{"fixed_pharse_message_disp_flg", true, Resets};
inline const Flag MyPageAvatarDispFlg{"mypage_avatar_disp_flg", true};
inline const Text MyPageFrameCode{"mypage_frame_code"};
// clang-format on

// A character's name, as the home screen last read it from the masters.
std::string GetCharaMstCharaName(std::string_view charaCode);
void SetCharaMstCharaName(std::string_view charaCode, const std::string& name);

// The last completed ticket, under the one key that it was stored with.
std::string GetCompleteTicketResult(std::string_view key);
void SetCompleteTicketResult(const std::string& key, const std::string& rawResult);

// By the character's place in the event's list; -1 stands for one that is not in it.
bool GetScenarioEventSecretEndIsOpen(int character);
void SetScenarioEventSecretEndIsOpen(int character);
void DeleteScenarioEventSecretEndIsOpen();

// Another player begins on this device.
inline void ClearByInitUser() { SettingBase::ResetForNewUser(); }

}  // namespace rosarium::UserConfig
