/*
 * Builds rewards from what the server names and says which masters and packages they need. There
 * are two ways in: OfPresent starts from a present's code and finds the thing in its own master,
 * while PresentInfo::ToReward takes the codes as the server sent them and asks the master only for
 * the count. Either way, what is not an item keeps its item_cd in expiresAs, by which a thumbnail
 * finds the end date.
 */
#include "rewards/Reward.h"

#include "assets/packages/Packages.h"
#include "records/AvatarMst.h"
#include "records/CardMst.h"
#include "records/CharaMst.h"
#include "records/ItemMst.h"
#include "records/LetterMst.h"
#include "records/PresentMst.h"
#include "records/SpecialvoiceMst.h"
#include "records/StillMst.h"
#include "records/StorySpecial.h"

namespace rosarium {
namespace {

// A present names cards and clothes by their row in the item master, so their own code is searched
// through the item_cd column. For an item the lookup only confirms that it exists.
Option<std::string> OwnCodeOf(RewardKind kind, std::string_view itemCd) {
    switch (kind) {
        case RewardKind::Item: return Masters::Find<ItemMst>(itemCd).Map(&ItemMst::item_cd);
        case RewardKind::Card: return Masters::FindBy<&CardMst::item_cd>(itemCd).Map(&CardMst::card_cd);
        case RewardKind::Avatar:
            return Masters::FindBy<&AvatarMst::item_cd>(itemCd).Map(&AvatarMst::avatar_item_cd);
        default: return {};
    }
}

MasterSet MastersOf(RewardKind kind) {
    switch (kind) {
        // PresentInfo::ToReward gives an Unknown reward an item_cd too, which Thumbnail looks up
        // among the items.
        case RewardKind::Unknown:
        case RewardKind::Item: return MasterSet::Of<ItemMst>();
        case RewardKind::Card: return MasterSet::Of<CardMst>();
        case RewardKind::Avatar: return MasterSet::Of<AvatarMst>();
        // The writer's name comes from CharaMst when a style names letters after their writers.
        case RewardKind::Letter: return MasterSet::Of<LetterMst, CharaMst>();
        case RewardKind::SpecialStory: return MasterSet::Of<StorySpecial>();
        case RewardKind::SpecialVoice: return MasterSet::Of<SpecialvoiceMst>();
        case RewardKind::Still: return MasterSet::Of<StillMst>();
    }
    return {};
}

}  // namespace

RewardKind PresentKindOf(std::string_view type) {
    if (type == "item") return RewardKind::Item;
    if (type == "card") return RewardKind::Card;
    return type == "avatar" ? RewardKind::Avatar : RewardKind::Unknown;
}

Reward Reward::OfPresent(std::string_view presentCd) {
    const PresentMst& present = Masters::Row<PresentMst>(presentCd);
    RewardKind kind = PresentKindOf(present.type);
    auto code = OwnCodeOf(kind, present.item_cd);
    // Covers a type that is none of the three as well as a code without a row: both end as an
    // Unknown reward, which tests false.
    if (!code) return {};
    return {kind, *code, present.item_count, kind == RewardKind::Item ? "" : present.item_cd};
}

int64_t Reward::GetPresentCount(std::string_view presentCd, int64_t unknown) {
    // A present whose row says 0 gives 0; `unknown` is only for a missing row.
    return Masters::Find<PresentMst>(presentCd).Map(&PresentMst::item_count).GetOrElse(unknown);
}

MasterSet Reward::Masters() {
    using enum RewardKind;
    return MasterSet::Of<PresentMst>().Add(
        Masters({Item, Avatar, Card, Letter, SpecialStory, SpecialVoice, Still}));
}

// PresentMst is not among these. Whoever picks the kinds and still wants OfPresent or the counts
// has to add it, as the overload for all kinds does.
MasterSet Reward::Masters(const std::vector<RewardKind>& kinds) {
    MasterSet masters;
    for (RewardKind kind : kinds) masters.Add(MastersOf(kind));
    return masters;
}

PackageSet Reward::Packages() {
    return {PackageTextureItem, PackageTextureAvatar, PackageTextureCard, PackageTextureChara,
            PackageTextureStill};
}

Reward PresentInfo::ToReward(int64_t countOfUnknownPresent) const {
    // The code is not checked against its master, so unlike with OfPresent the kind stays even
    // when the row is missing. An Unknown type takes item_cd as its code.
    RewardKind kind = PresentKindOf(type);
    const std::string& code = kind == RewardKind::Card     ? card_cd
                              : kind == RewardKind::Avatar ? avatar_item_cd
                                                           : item_cd;
    const std::string expiresAs = kind == RewardKind::Item ? "" : item_cd;
    return {kind, code, Reward::GetPresentCount(present_cd, countOfUnknownPresent), expiresAs};
}

}  // namespace rosarium
