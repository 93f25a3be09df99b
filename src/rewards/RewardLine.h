#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "rewards/Reward.h"

namespace rosarium {

// Where the screens differ in how they speak of a reward.
struct RewardStyle {
    std::string_view times = "×";  // between name and count
    int64_t countOfUnknownPresent = 1;
    int voiceLength = 31;                  // a voice is named by so much of its text
    bool describesVoiceByItsText = false;  // and not by how one gets it
    // Keys of texts. With the first, a letter is named after its writer and not by its title.
    std::string_view letterTitleFormat;
    std::string_view parameterFormat = "REWARD_PARAMETER_FORMAT";

    constexpr RewardStyle WithVoiceLength(int length) const {
        RewardStyle style = *this;
        style.voiceLength = length;
        return style;
    }
};

// The monthly ranking speaks like the first.
constexpr RewardStyle ScenarioEventRewards{.times = " × ", .countOfUnknownPresent = 0, .voiceLength = 25};
constexpr RewardStyle CollectEventRewards{.describesVoiceByItsText = true,
                                          .letterTitleFormat = "COLLECT_EVENT_BONUS_ITEM_LETTER_TITLE_FORMAT",
                                          .parameterFormat = "COLLECT_EVENT_BONUS_LIST_PARAM_FORMAT"};
constexpr RewardStyle ElectEventRewards{.letterTitleFormat = "ELECT_EVENT_BONUS_ITEM_LETTER_TITLE_FORMAT",
                                        .parameterFormat = "ELECT_EVENT_BONUS_LIST_PARAM_FORMAT"};

// What the loaded masters say of a reward; nothing when they lack it. It is the scenario event's
// PresentDatabase and the BonusDataLoader of the other two.
//
//     _name->SetText(RewardLine(Reward::OfPresent(code)).GetPresentNameWithQt());
class RewardLine {
  public:
    explicit RewardLine(const Reward& reward, const RewardStyle& style = {});

    std::string name;
    std::string description;
    int64_t count = 0;
    // These only cards and clothes have.
    int32_t rarity = 0;
    int32_t parameter = 0;
    std::string parameterLabel;

    // "朝露のしずく×3"; of one, only the name.
    std::string GetPresentNameWithQt() const;
    // The same, and the stars on a second line.
    std::string GetDisplayPresentName() const;
    // "魅力 +30"; empty when it has none.
    std::string GetPresentDisplayCharmValue() const;

  private:
    void DescribeLetter(const std::string& code);
    void DescribeVoice(const std::string& code);

    RewardStyle _style;
};

}  // namespace rosarium
