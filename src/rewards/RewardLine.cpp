/*
 * Gathers the texts and values of a reward from the master of its kind, once, in the constructor.
 * The getters then only join these fields in the manner of the style, and use 0 or an empty string
 * as the sign that a kind lacks something. The masters therefore have to be loaded before a
 * RewardLine is made; later changes to them do not reach it.
 */
#include "rewards/RewardLine.h"

#include "foundations/LanguageManager.h"
#include "foundations/ShortMessage.h"
#include "records/AvatarMst.h"
#include "records/CardMst.h"
#include "records/CharaMst.h"
#include "records/ItemMst.h"
#include "records/LetterMst.h"
#include "records/SpecialvoiceMst.h"
#include "records/StillMst.h"
#include "records/StorySpecial.h"

namespace rosarium {

// The style is copied, but its texts are string_views, so what they point to must outlive this
// object; literals do. It is set before the body because DescribeLetter and DescribeVoice read it.
RewardLine::RewardLine(const Reward& reward, const RewardStyle& style) : count(reward.count), _style(style) {
    switch (reward.kind) {
        case RewardKind::Item: {
            const ItemMst& item = Masters::Row<ItemMst>(reward.code);
            name = item.item_name;
            description = item.description;
            break;
        }
        case RewardKind::Card: {
            const CardMst& card = Masters::Row<CardMst>(reward.code);
            name = card.name;
            rarity = card.rarity;
            parameter = card.parameter;
            parameterLabel = Localize("CARD_VALUE_NAME");
            break;
        }
        case RewardKind::Avatar: {
            const AvatarMst& dress = Masters::Row<AvatarMst>(reward.code);
            name = dress.item_name;
            description = dress.description;
            rarity = dress.rarity;
            parameter = dress.charm_value;
            parameterLabel = Localize("CHARM_VALUE_NAME");
            break;
        }
        case RewardKind::SpecialStory: {
            const StorySpecial& story = Masters::Row<StorySpecial>(reward.code);
            name = story.title;
            description = story.get_situation;
            break;
        }
        case RewardKind::Still: name = Masters::Row<StillMst>(reward.code).still_name; break;
        case RewardKind::Letter: DescribeLetter(reward.code); break;
        case RewardKind::SpecialVoice: DescribeVoice(reward.code); break;
        // Name and description stay empty, but the count is kept.
        case RewardKind::Unknown: break;
    }
}

void RewardLine::DescribeLetter(const std::string& code) {
    const LetterMst& letter = Masters::Row<LetterMst>(code);
    if (_style.letterTitleFormat.empty())
        name = letter.title;
    else
        name = Localize(_style.letterTitleFormat, Masters::Row<CharaMst>(letter.chara_cd).chara_name);
}

void RewardLine::DescribeVoice(const std::string& code) {
    const SpecialvoiceMst& voice = Masters::Row<SpecialvoiceMst>(code);
    // The style's length applies to the name alone. The description, where it is the text, uses
    // the default of 31: CollectEventRewards.WithVoiceLength(10) gives a name by 10 and a
    // description by 31.
    name = Utilities::CreateShortMessage(voice.message_text, _style.voiceLength);
    description = _style.describesVoiceByItsText
                      ? Utilities::CreateShortMessage(voice.message_text, RewardStyle().voiceLength)
                      : voice.get_situation;
}

std::string RewardLine::GetPresentNameWithQt() const {
    // A count of 0, as ScenarioEventRewards sets for an unknown present, shows the bare name just
    // like 1. With that style a count of 3 adds " × 3".
    return count < 2 ? name : fmt::format("{}{}{}", name, _style.times, count);
}

std::string RewardLine::GetDisplayPresentName() const {
    // A count of 2 and a rarity of 4 give the name with "×2", then "★4" on the next line.
    return rarity < 1 ? GetPresentNameWithQt() : fmt::format("{}\n★{}", GetPresentNameWithQt(), rarity);
}

std::string RewardLine::GetPresentDisplayCharmValue() const {
    return parameter < 1 ? "" : Localize(_style.parameterFormat, parameterLabel, parameter);
}

}  // namespace rosarium
