/*
 * Reads gachas from the server's reply and words their periods. Gacha::Read takes the plain fields
 * itself and leaves to ReadFlags and ReadLineup those that are stored in another form than they
 * arrive in. All fields are read as optional, onto members that have defaults. The lineup ends up
 * sorted and free of duplicates, and the list of gachas is sorted too.
 */
#include "economy/gacha/Gacha.h"

#include <algorithm>
#include <set>

#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "records/AvatarMst.h"
#include "records/CardMst.h"
#include "records/CharaMst.h"
#include "records/ItemMst.h"
#include "records/PresentMst.h"

namespace rosarium::gacha {
namespace {

struct PickupItem {
    std::string present_cd;
    float probability = 0;
    void Read(Fields& fields) { fields.Optional(NAMED(present_cd, probability)); }
};

// Used only while reading; ReadLineup turns these into a map by rarity.
struct RarityProbability {
    int64_t item_rarity = 0;
    int64_t probability = 0;
    void Read(Fields& fields) { fields.Within(0, mostCounted).Optional(NAMED(item_rarity, probability)); }
};

void ReadFlags(Gacha& gacha, Fields& fields) {
    // The flags arrive as numbers, and only 1 sets one; 0, 2 or an absent field leave it false.
    // The variables bear the names of the fields, which NAMED passes on.
    int64_t event_flg = 0, revival_flg = 0, discount_flg = 0, free_flg = 0, purchased_ten_flg = 0;
    fields.Optional(NAMED(event_flg, revival_flg, discount_flg, free_flg, purchased_ten_flg));
    gacha.EventFlg = event_flg == 1;
    gacha.RevivalFlg = revival_flg == 1;
    gacha.DiscountFlg = discount_flg == 1;
    gacha.FreeFlg = free_flg == 1;
    gacha.PurchasedTenFlg = purchased_ten_flg == 1;
}

void ReadLineup(Gacha& gacha, Fields& fields) {
    std::vector<Gacha::LineupPresent> present_list;
    std::vector<PickupItem> pickup_item_list;
    std::vector<RarityProbability> rarity_probability;
    fields.Optional(NAMED(present_list, pickup_item_list, rarity_probability));

    // Sorted before duplicates are dropped, so the entry with the lowest order number survives: A
    // at 3, B at 1 and A at 2 give B, A. The sort is stable, so equal numbers keep the order of
    // the reply.
    std::ranges::stable_sort(present_list, {}, &Gacha::LineupPresent::OrderNo);
    std::set<std::string> listed;
    for (const auto& present : present_list)
        if (listed.insert(present.Code).second) gacha.Presents.push_back(present);
    // emplace leaves an existing key alone, so the first entry for a present counts; the same goes
    // for the rarities below.
    for (const auto& pickup : pickup_item_list)
        gacha.PickupItems.emplace(pickup.present_cd, pickup.probability);
    for (const auto& band : rarity_probability)
        gacha.RarityProbabilities.emplace(band.item_rarity, band.probability);
}

}  // namespace

void Gacha::GachaPrice::Read(Fields& fields) {
    fields.Within(0, mostCounted).Optional("one, ten, discount", One, Ten, Discount);
}

void Gacha::CountRarity::Read(Fields& fields) { fields.Optional("count, rarity", Count, Rarity); }

void Gacha::CharaPickup::Read(Fields& fields) {
    fields.Optional("chara_cd, started_at, ended_at", CharaCd, StartedAt, EndedAt);
}

void Gacha::LineupPresent::Read(Fields& fields) {
    fields.Optional("present_cd, order_no, new_disp_flg", Code, OrderNo, NewDispFlg);
}

void Gacha::Read(Fields& fields) {
    fields.Optional("gacha_cd, gacha_name, top_image, order_no, start, end", Code, Name, TopImage, OrderNo,
                    Start, End);
    fields.Within(0, mostCounted).Optional("limit_count, exec_count", LimitCount, ExecCount);
    fields.Optional("price, count_rarity, chara_pickup", Price, countRarity, CharaPickupInfo);
    ReadFlags(*this, fields);
    ReadLineup(*this, fields);
}

std::string Gacha::GetPickupDateFormat() const {
    // Returns before the lookup, as there is no character to find. Otherwise the CharaMst rows
    // must be loaded, which is why GachaMasters includes them.
    if (CharaPickupInfo.CharaCd.empty()) return {};
    return UnixTime::LocalizeEnd("GACHA_PICKUP_FORMAT", CharaPickupInfo.EndedAt,
                                 Masters::Row<CharaMst>(CharaPickupInfo.CharaCd).chara_name);
}

std::string Gacha::PeriodText() const { return UnixTime::LocalizeEnd("GACHA_TOP_PERIOD_END", End); }

std::vector<Gacha> RunningGachas(const Replies& replies) {
    auto gachas = replies.List<Gacha>("gacha/list", "gacha_list");
    // Gachas with the same order number stay in the order in which the server sent them.
    std::ranges::stable_sort(gachas, {}, &Gacha::OrderNo);
    return gachas;
}

MasterSet GachaMasters() { return MasterSet::Of<PresentMst, CardMst, AvatarMst, ItemMst, CharaMst>(); }

}  // namespace rosarium::gacha
