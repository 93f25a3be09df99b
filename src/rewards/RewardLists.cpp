/*
 * Joins the four lists of a bonus into one, in a fixed order: presents, letters, stories, voices.
 * Unknown presents are not dropped.
 */
#include "rewards/RewardLists.h"

namespace rosarium {

std::vector<RewardLists::Entry> RewardLists::All(int64_t countOfUnknownPresent) const {
    // A flag of 2 is new by default, but not once isNewForOneOnly is set. Read does not fill that
    // member, so the owner sets it before calling All.
    auto isNew = [this](int32_t flag) { return isNewForOneOnly ? flag == 1 : flag != 0; };
    std::vector<Entry> all;
    for (const PresentInfo& present : present_list)
        all.push_back({present.ToReward(countOfUnknownPresent), present.new_disp_flg});
    for (const LetterEntry& letter : letter_list)
        all.push_back({{RewardKind::Letter, letter.letter_cd}, isNew(letter.new_disp_flg)});
    for (const StoryEntry& story : special_story_list)
        all.push_back({{RewardKind::SpecialStory, story.special_story_cd}, isNew(story.new_disp_flg)});
    for (const VoiceEntry& voice : special_voice_list)
        all.push_back({{RewardKind::SpecialVoice, voice.special_voice_cd}, isNew(voice.new_disp_flg)});
    return all;
}

}  // namespace rosarium
