/*
 * Turns the entries of an exchange and the player's status into models ready to show. ListOf joins
 * each entry to its status row by exchange_cd, and DescribeEntry adds name, rarity, parameter and
 * character from the master of the entry's kind. The other methods read a finished model alone:
 * MostFor caps how many can be taken at once, and the string getters word the rarity, the limit
 * and the last day.
 */
#include "economy/items/exchange/BarterstampModel.h"

#include <algorithm>
#include <map>

#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "records/AvatarMst.h"
#include "records/CardMst.h"
#include "records/ItemMst.h"
#include "records/StorySpecial.h"

namespace rosarium::exchange {
namespace {

std::string WithItemNum(const std::string& name, const ExchangeEntry& entry) {
    int64_t count = Reward::GetPresentCount(entry.present_cd);
    return count > 1 ? fmt::format("{} × {}", name, count) : name;
}

Option<BarterstampModel> DescribeEntry(const ExchangeEntry& entry) {
    switch (entry.Type()) {
        case PresentType::Card:
            // A card keeps its plain name, while avatars and items go through WithItemNum, which
            // adds the number from 2 upwards.
            return Masters::FindBy<&CardMst::item_cd>(entry.item_cd).Map([&](const CardMst& card) {
                return BarterstampModel{entry, card.name, card.rarity, card.parameter, card.chara_cd};
            });
        case PresentType::Avatar:
            return Masters::FindBy<&AvatarMst::item_cd>(entry.item_cd).Map([&](const AvatarMst& avatar) {
                return BarterstampModel{entry, WithItemNum(avatar.item_name, entry), avatar.rarity,
                                        avatar.charm_value, avatar.chara_cd};
            });
        case PresentType::Item:
            return Masters::Find<ItemMst>(entry.item_cd).Map([&](const ItemMst& item) {
                // Rarity and Parameter stay 0 and CharaCd stays empty, so an item belongs to
                // nobody when the rows are narrowed by character.
                return BarterstampModel{entry, WithItemNum(item.item_name, entry)};
            });
        case PresentType::Story:
            // An unknown type word also arrives here, since Type() takes it for a story. Without a
            // story code the entry is dropped.
            if (entry.special_story_cd.empty()) return {};
            return Masters::Find<StorySpecial>(entry.special_story_cd).Map([&](const StorySpecial& story) {
                return BarterstampModel{entry, story.title, 0, 0, story.chara_cd};
            });
    }
}

}  // namespace

std::vector<BarterstampModel> BarterstampModel::ListOf(const std::vector<ExchangeEntry>& entries,
                                                       const ExchangeStatus& status, int64_t now) {
    std::vector<BarterstampModel> models;
    for (const ExchangeEntry& entry : entries) {
        auto standing = status.list.Find(entry.exchange_cd);
        if (!standing || !InPeriod(now, entry.started_at, entry.ended_at, PeriodEnd::OutsideOrNone)) continue;
        Option<BarterstampModel> described = DescribeEntry(entry);
        if (!described) continue;
        BarterstampModel& model = models.emplace_back(std::move(*described));
        // The flag wins over the count: flag 0 with count 5 gives 0, which IsPossible() takes as
        // none left. With the flag set, a negative count passes through unchanged and means
        // without end.
        model.PossibleBarterCount = standing->is_possible_flg != 0 ? standing->possible_barter_count : 0;
        // The last second still counts as new.
        model.IsNew = standing->new_disp_ended_at >= now;
    }
    // Stable, so entries with the same order_no keep the order of the master.
    std::ranges::stable_sort(models, {}, &BarterstampModel::order_no);
    return models;
}

int64_t BarterstampModel::MostFor(int64_t owned) const {
    // With 50 owned and a price of 20 this gives 2. A price of 0 gives 0 and avoids the division.
    int64_t affordable = exchange_count > 0 ? owned / exchange_count : 0;
    if (Type() == PresentType::Card) affordable = std::min<int64_t>(affordable, 1);
    // The endless case must be sorted out before the minimum is taken, or its negative count would
    // win. An endless item with 1000 owned at price 10 gives 30, not 100.
    return std::min(affordable, IsPossibleUnlimited() ? NON_LIMIT_EXCHANGE_MAX : PossibleBarterCount);
}

std::string BarterstampModel::GetRarityString() const {
    if (Type() != PresentType::Card && Type() != PresentType::Avatar) return {};
    // Parameter holds a card's parameter or an avatar's charm, so the label has to follow the
    // type.
    std::string label = Localize(Type() == PresentType::Card ? "LABEL_PARAMETER" : "CHARM_VALUE");
    return fmt::format("{}　{}{}", Localize("RARITY_VALUE_WITH_UNIT", Rarity), label, Parameter);
}

std::string BarterstampModel::GetNumberLimitString() const {
    static const std::map<std::string, const char*> formats{
        {"normal", "BARTERSTAMP_EXCHANGE_NUMBER_LIMIT_NORMAL"},
        {"daily", "BARTERSTAMP_EXCHANGE_NUMBER_LIMIT_DAILY"},
        {"weekly", "BARTERSTAMP_EXCHANGE_NUMBER_LIMIT_WEEKLY"},
        {"monthly", "BARTERSTAMP_EXCHANGE_NUMBER_LIMIT_MONTHLY"}};
    auto format = GetOption(formats, limit_type);
    // A "daily" entry with 2 left of 5 passes 2, then 5. An unknown limit type or an endless entry
    // gives an empty text.
    return format && !IsPossibleUnlimited() ? Localize(*format, PossibleBarterCount, limit_count) : "";
}

std::string BarterstampModel::GetDurationString() const {
    return ended_at < 1 ? "" : UnixTime::LocalizeDate("BARTERSTAMP_EXCHANGE_DURATION", ended_at);
}

}  // namespace rosarium::exchange
