/*
 * Moves a player's balances and possessions: Holds tells what she has, Spend takes a price, Grant
 * gives a reward and SendToBox leaves a present for later. Grant unwraps the reward and branches
 * on its type; an item may lead back into Grant as a balance, as the single pieces of a bundle or
 * as a frame. Medals lie both in the wallet and in the item box, so Holds adds up the two and
 * Spend unpacks boxed ones before it pays. Listeners are told after the change, and a price or
 * reward of zero reaches none of them.
 */
#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Visit.h"

namespace localgame {
namespace {

// Null for what is no balance. Gems that are given are free ones.
int64_t* FindBalance(Player& player, std::string_view name) {
    // Built anew at each call, since the pointers lead into this one player. The "gem" entry is
    // the free part alone, which is why Holds and Spend treat that code before they look here.
    const std::pair<std::string_view, int64_t*> balances[] = {
        {"gold", &player.wallet.gold},
        {"gem", &player.wallet.point_free},
        {"purchased_gem", &player.wallet.point_purchased},
        {"stamina_p", &player.stamina.value},
        {"ticket", &player.tickets.value},
        {"minigame_p", &player.wallet.minigame_point},
        {"avatar_p", &player.wallet.avatar_point},
        {"gacha_point", &player.wallet.gacha_point},
        {"over4_medal", &player.wallet.over4_medal},
        {"over5_medal", &player.wallet.over5_medal},
        {"love_p_a", &player.love.a},
        {"love_p_b", &player.love.b},
        {"room_avatar_max", &player.room_avatar_max},
        {"room_coordinate_max", &player.room_coordinate_max}};
    for (auto& [known, balance] : balances)
        if (known == name) return balance;
    return nullptr;
}

Refusal LackOf(const std::string& code) {
    if (code == "gold") return {"1405", "NotGoldOrPointError", "ゴールドが足りません。"};
    // Matches "purchased_gem" as well as "gem".
    if (code.ends_with("gem")) return {"1412", "NotGemQuantityError", "ジェムが足りません。"};
    if (code == "stamina_p") return {"1101", "NotEnoughStaminaError", "スタミナが足りません。"};
    if (code == "ticket" || code.starts_with("nml_001") || code.starts_with("nml_013"))
        return {"0108", "NotHaveStoryTicketError", "物語チケットが足りません。"};
    return {"1203", "UserItemCountError", "アイテムが足りません。"};
}

// A balance that is not the ledger's, such as an event's points, is raised by whoever listens to grants.
void RaiseBalance(Player& player, const std::string& name, int64_t count) {
    // Both halves get the full count, and each is checked against the limit by itself.
    if (name == "love_p") {
        for (const char* love : {"love_p_a", "love_p_b"}) RaiseBalance(player, love, count);
    } else if (int64_t* balance = FindBalance(player, name)) {
        // She is told beforehand what a gift brings, so that the last one counts whole.
        bool isFull = name.starts_with("love_") && *balance >= Love::most;
        // From 95 a gift of 10 leads to 105; the next one adds nothing, though the listeners of
        // Grant still hear of it.
        if (!isFull) *balance += count;
    }
}

Json ItemRow(const Visit& visit, const std::string& code) {
    Json row = visit.masters.Row("item/mst", "item_cd", code);
    if (row.IsNull()) throw Refusal{"1201", "ItemMstDataError", "There is no item " + code};
    return row;
}

// Gold, gems and medals are items only so that they have a name and a picture: their category is a word, not
// one with a number such as nml_002.
bool StandsForBalance(const Json& item) {
    return item.GetAsString("category_cd").find("_0") == std::string::npos &&
           !item.GetAsString("item_target").empty();
}

// Medals lie in the item box, and pay from there: these are her items that count towards such a balance.
// Those for one gacha alone do not.
std::vector<Json> BoxedMedals(const Visit& visit, const std::string& balance) {
    if (balance != "gacha_point" && !balance.ends_with("_medal")) return {};
    std::vector<Json> rows = visit.masters.Find("item/mst").Elements();
    // Works on a copy of the rows, so UnpackMedals can use up items while it walks through the
    // result.
    std::erase_if(rows, [&](const Json& row) {
        return row.GetAsString("item_target") != balance || !row.GetAsString("gacha_cd").empty() ||
               !visit.player.items.contains(row.GetAsString("item_cd"));
    });
    return rows;
}

// The caller has checked that she holds enough. An entry that reaches zero is erased, because the
// items hold none that is used up.
void TakeItem(Player& player, const std::string& code, int64_t count) {
    if ((player.items[code] -= count) == 0) player.items.erase(code);
}

// What is left of a capsule stays in the balance.
void UnpackMedals(Visit& visit, const Price& price, int64_t& balance) {
    for (const Json& row : BoxedMedals(visit, price.code)) {
        std::string item = row.GetAsString("item_cd");
        // Opens one at a time until the price is covered: with a price of 10, a balance of 3 and
        // capsules worth 5, two are opened, the balance rises to 13, and 3 remain once Spend has
        // paid.
        for (; balance < price.count && visit.Holds(item) > 0; balance += row.GetAsLong("item_effect", 0))
            TakeItem(visit.player, item, 1);
    }
}

// True when she held none of the item before. Where this hands on to Apply or Grant, the listeners
// hear twice: first of what was really given, then, from the outer Grant, of the item itself.
bool GrantItem(Visit& visit, const Reward& item) {
    Json row = ItemRow(visit, item.code);
    if (StandsForBalance(row)) {
        visit.Apply(item.code, item.count);
        return false;
    }
    // Nothing takes a bundle as payment, so it comes untied.
    if (std::string single = row.GetAsString("bundle_of"); !single.empty())
        return visit.Grant(Reward::Item(single, item.count * row.GetAsLong("item_effect", 1)));
    if (Json frame = visit.masters.Row("mypageframe/mst", "item_cd", item.code); !frame.IsNull())
        return visit.Grant(Reward{"frame", frame.GetAsString("mypageframe_cd")});
    // The sum equals what was added just when she had none before; Grant has already turned away a
    // count of zero.
    return (visit.player.items[item.code] += item.count) == item.count;
}

bool GrantAvatar(Visit& visit, const Reward& avatar) {
    Json row = visit.masters.Row("avatar/mst", "avatar_item_cd", avatar.code);
    if (row.IsNull()) throw Refusal{"1009", "AvatarItemMstDataError", "There is no avatar " + avatar.code};
    auto& owned = visit.player.avatars;
    // Asked before the loop adds any. Every copy gets a row and an id of its own, so owning a
    // piece already does not stop another.
    bool isNew = std::ranges::find(owned, avatar.code, &OwnedAvatar::avatar_item_cd) == owned.end();
    for (int64_t i = 0; i < avatar.count; ++i) {
        owned.push_back({.user_item_id = visit.player.NewId(),
                         .avatar_item_cd = avatar.code,
                         .animation_flg = row.GetAsInt("animation_flg", 0) == 1,
                         .created_at = visit.now});
    }
    return isNew;
}

// What comes in place of a card that she has.
std::string StampsFor(const Visit& visit, const std::string& cardCode) {
    return "gacha_stamps_" +
           std::to_string(visit.masters.Row("card/mst", "card_cd", cardCode).GetAsInt("rarity", 1));
}

// Finds the album by the reward's type and adds the code once, however high the count. A type
// missing from the table, or a code that its master does not know, is refused before anything
// changes.
bool GrantToAlbum(Visit& visit, const Reward& reward) {
    static const struct {
        const char *type, *master, *key;
        Album Player::* album;
    } albums[] = {{"card", "card/mst", "card_cd", &Player::cards},
                  {"still", "still/mst", "still_cd", &Player::stills},
                  {"letter", "letter/mst", "cd", &Player::letters},
                  {"voice", "specialvoice/mst", "special_voice_cd", &Player::voices},
                  {"frame", "mypageframe/mst", "mypageframe_cd", &Player::frames},
                  {"story", "story/special", "special_story_cd", &Player::stories}};
    auto kind = std::ranges::find_if(albums, [&](auto& known) { return known.type == reward.type; });
    if (kind == std::end(albums) || visit.masters.Row(kind->master, kind->key, reward.code).IsNull())
        throw Refusal{"0101", "ParametersError", "There is no " + reward.type + " " + reward.code};

    Album& album = visit.player.*kind->album;
    bool isNew = !Has(album, reward.code);
    if (isNew) album.push_back({reward.code, visit.now});
    // Three of a new card make one album entry and two presents of stamps; three of a card she has
    // make three presents. For other types the repeats bring nothing.
    int64_t doubles = reward.type == "card" ? reward.count - isNew : 0;
    for (; doubles > 0; --doubles) visit.SendToBox(StampsFor(visit, reward.code));
    return isNew;
}

// The sum over the master's rows of all clothes and furniture that she owns.
int64_t SumOfAvatars(const Visit& visit, int64_t (*valueOf)(const Json& row)) {
    std::map<std::string, int64_t> values;
    // The first row of a code counts if there are several. A piece she owns that has no row adds
    // 0, and one owned twice is added twice.
    for (const Json& row : visit.masters.Find("avatar/mst").Elements())
        values.try_emplace(row.GetAsString("avatar_item_cd"), valueOf(row));
    int64_t sum = 0;
    for (const OwnedAvatar& avatar : visit.player.avatars) sum += values[avatar.avatar_item_cd];
    return sum;
}

}  // namespace

int64_t Visit::Holds(const std::string& code) const {
    // All gems, free and purchased; FindBalance would give the free ones alone.
    if (code == "gem") return player.wallet.Gems();
    if (const int64_t* balance = FindBalance(player, code)) {
        int64_t held = *balance;
        // Boxed medals count by their worth: a balance of 3 and two capsules with an effect of 5
        // make 13.
        for (const Json& row : BoxedMedals(*this, code))
            held += Holds(row.GetAsString("item_cd")) * row.GetAsLong("item_effect", 0);
        return held;
    }
    auto item = player.items.find(code);
    return item == player.items.end() ? 0 : item->second;
}

void Visit::Spend(const Price& price) {
    // A negative price would raise the balance instead of lowering it.
    if (price.count < 0) throw Refusal{"0101", "ParametersError", "Nothing costs less than nothing."};
    if (price.count == 0) return;
    // Checked before anything is taken, so a refused price leaves the player as she was. The steps
    // below rely on it to stay at zero or above.
    if (Holds(price.code) < price.count) throw LackOf(price.code);
    if (price.code == "gem") {
        // Free gems go first: a price of 30 against 20 free and 50 purchased leaves 0 free and 40
        // purchased.
        int64_t free = std::min(price.count, player.wallet.point_free);
        player.wallet.point_free -= free;
        player.wallet.point_purchased -= price.count - free;
    } else if (int64_t* balance = FindBalance(player, price.code)) {
        UnpackMedals(*this, price, *balance);
        *balance -= price.count;
    } else {
        TakeItem(player, price.code, price.count);
    }
    Count("spend:" + price.code, price.count);
}

bool Visit::Grant(const Reward& given) {
    // The checks and branches below, and the listeners, see what is inside a present rather than
    // the present.
    Reward reward = Unwrapped(given, masters);
    if (reward.count < 0) throw Refusal{"0101", "ParametersError", "Nobody is given less than nothing."};
    if (reward.count == 0) return false;
    bool isNew = false;
    if (reward.type == "balance")
        RaiseBalance(player, reward.code, reward.count);
    else if (reward.type == "item")
        isNew = GrantItem(*this, reward);
    else if (reward.type == "avatar")
        isNew = GrantAvatar(*this, reward);
    else
        isNew = GrantToAlbum(*this, reward);
    // Runs even when nothing was new, so listeners can credit balances that this file does not
    // keep.
    for (auto& listen : Registry::Get().grantListeners) listen(*this, reward);
    return isNew;
}

void Visit::Grant(const std::vector<Reward>& rewards) {
    for (const Reward& reward : rewards) Grant(reward);
}

// Returns the code that was really put in the box: for a card that she has or that already waits
// there, it is the stamps for its rarity. Without a positive number of days the limit is 0, and
// the present waits for ever.
std::string Visit::SendToBox(const std::string& presentCode, int days) {
    Reward content =
        Unwrapped(Reward::Present(presentCode), masters);  // refuses one that could never be opened
    bool isDouble = content.type == "card" && HasOrAwaits(content);
    std::string sent = isDouble ? StampsFor(*this, content.code) : presentCode;
    player.presents.push_back({player.NewId(), sent, now, days > 0 ? now + days * secondsADay : 0});
    return sent;
}

bool Visit::HasOrAwaits(const Reward& thing) const {
    if (Has(player.cards, thing.code) ||
        std::ranges::count(player.avatars, thing.code, &OwnedAvatar::avatar_item_cd) > 0)
        return true;
    // The box holds present codes, so the comparison goes through the item_cd that the present's
    // row and the thing's own row have in common. Presents whose limit has passed are not counted.
    Json row = thing.type == "card" ? masters.Row("card/mst", "card_cd", thing.code)
                                    : masters.Row("avatar/mst", "avatar_item_cd", thing.code);
    Json contents = masters.Find("present/mst");
    return std::ranges::any_of(player.presents, [&, item = row.GetAsString("item_cd")](auto& present) {
        return IsWithin(now, 0, present.accept_limit) &&
               contents[present.present_item_cd].GetAsString("item_cd") == item;
    });
}

void Visit::Apply(const std::string& itemCode, int64_t count) {
    Json item = ItemRow(*this, itemCode);
    std::string target = item.GetAsString("item_target");
    if (target == "point") target = "gem";  // as the client calls them
    // Three of an item with an effect of 50 raise its target by 150. An item without an effect
    // comes to zero, which Grant ignores.
    Grant(Reward::Balance(target, item.GetAsLong("item_effect", 0) * count));
}

void Visit::Count(const std::string& deed, int64_t times) {
    // Added first, so that listeners find the new sum in the counts.
    player.counts[deed] += times;
    for (auto& listen : Registry::Get().countListeners) listen(*this, deed, times);
}

// Counts ticket items by the piece, whatever their effect, and adds the free tickets, which are
// all that Holds("ticket") tells.
int64_t Visit::StoryTickets() const {
    int64_t tickets = player.tickets.value;
    for (const Json& item : masters.Find("item/mst").Elements())
        if (item.GetAsString("item_target") == "ticket") tickets += Holds(item.GetAsString("item_cd"));
    return tickets;
}

int64_t Visit::Charm() const {
    return player.wallet.avatar_point +
           SumOfAvatars(*this, [](const Json& row) { return row.GetAsLong("charm_value", 0); });
}

int64_t Visit::ClosetCount() const {
    return SumOfAvatars(*this,
                        [](const Json& row) -> int64_t { return row.GetAsInt("notcount_flg", 0) != 1; });
}

}  // namespace localgame
