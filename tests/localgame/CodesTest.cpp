/*
 * Checks the game's hand-written data against itself and against the client's code. The fixture
 * Codes loads masters, answers, players and stories and gathers which codes exist for each key;
 * its tests then look up the codes in use, the pictures and the names of categories. Sources
 * builds on it: it plays a newcomer through the opening story, notes every reward it finds in her
 * possessions and in the masters, and from that list judges the texts on where things come from,
 * the use of items and the prices. A last test loads the masters as of other days and compares
 * them with today's.
 */
#include <gtest/gtest.h>
#include <zip.h>

#include <algorithm>
#include <ranges>
#include <set>

#include "avatar/AvatarCategoryConfig.h"
#include "economy/items/status/UserItem.h"
#include "events/state/EventManager.h"
#include "foundations/LanguageManager.h"
#include "localgame/Data.h"
#include "localgame/Files.h"
#include "localgame/Player.h"
#include "records/PictureOf.h"
#include "tests/Play.h"
#include "tests/localgame/Caller.h"

// Masters and players are written by hand, by many: a code with a slip in it would be an empty row or an
// empty frame on some screen.
namespace localgame {
namespace {

namespace PictureOf = rosarium::PictureOf;
using rosarium::CollectEvent;
using rosarium::Fever;
using rosarium::ItemMst;
using rosarium::Masters;
using rosarium::ScenarioEvent;
using CodeSet = std::set<std::string>;

// GoogleTest builds this anew for each test, so no test sees what another has changed in it.
struct Codes : testing::Test {
    // The distinct values of one field over all rows of a master. A code that stands in several
    // rows comes out once, so the tests that go through a column look at it once.
    CodeSet Column(const char* master, const char* key) const {
        CodeSet codes;
        for (const Json& row : masters.Find(master).Elements()) codes.insert(row.GetAsString(key));
        return codes;
    }

    // The codes that may stand under a key, wherever that is.
    std::map<std::string, CodeSet> KnownByKey() const {
        // An item_cd may also belong to a card, to clothes or to a frame, which have their rows in
        // masters of their own. Without the merge below, such codes would be reported as unknown.
        CodeSet items = Column("item/mst", "item_cd"), cards = Column("card/mst", "card_cd");
        CodeSet charas = Column("chara/mst", "chara_cd"), presents, tickets;
        for (auto master : {"card/mst", "avatar/mst", "mypageframe/mst"})
            items.merge(Column(master, "item_cd"));
        // This master is an object and not a list: the code is the name of the member, so Column
        // would not find it.
        for (auto& [code, row] : masters.Find("present/mst").Members()) presents.insert(code);
        // A ticket exists when there is a story under its name; no master lists them.
        for (auto& [code, ticket] : stories.All()) tickets.insert(code);
        charas.insert("1000");  // nobody
        // Several keys share one set because they name the same kind of thing in different roles:
        // present_item_cd is looked up among the presents and not the items, and a prologue ticket
        // among all tickets. A new key that holds a code has to be added here, or it is passed
        // over.
        return {{"item_cd", items},
                {"ticket_item_cd", items},
                {"card_cd", cards},
                {"partner_card_cd", cards},
                {"sub_partner_card_cd", cards},
                {"present_cd", presents},
                {"present_item_cd", presents},
                {"ticket_cd", tickets},
                {"prologue_ticket_cd", tickets},
                {"digest_ticket_cd", tickets},
                {"chara_cd", charas},
                {"avatar_item_cd", Column("avatar/mst", "avatar_item_cd")},
                {"still_cd", Column("still/mst", "still_cd")},
                {"letter_cd", Column("letter/mst", "cd")},
                {"special_story_cd", Column("story/special", "special_story_cd")},
                {"special_voice_cd", Column("specialvoice/mst", "special_voice_cd")},
                {"mypageframe_cd", Column("mypageframe/mst", "mypageframe_cd")}};
    }

    // Passes an empty code, which stands for nothing chosen or given, and any key that the table
    // does not have, since most members of a row are no codes. EXPECT lets the run go on, so one
    // run lists all the slips.
    void ExpectKnown(const std::string& key, const std::string& code) {
        auto codes = known.find(key);
        if (code.empty() || codes == known.end()) return;
        EXPECT_TRUE(codes->second.contains(code)) << key << " " << code << " has no row";
    }

    // Goes through a value of any depth. A list has only elements and an object only members, so
    // one of the two loops stays idle, and at a plain value both do, which ends the recursion. The
    // key is known only while standing in the object, so the lookup happens there, before going
    // down into the member.
    void ExpectAllKnown(const Json& value) {
        for (const Json& element : value.Elements()) ExpectAllKnown(element);
        for (auto& [key, member] : value.Members()) {
            if (auto code = member.As<std::string>()) ExpectKnown(key, *code);
            ExpectAllKnown(member);
        }
    }

    // In any part of its package.
    bool IsOffered(const rosarium::PictureFile& picture) const {
        // The package's code is the name of a folder, whether its parts are served as loose files
        // or as archives. The loose ones are tried first.
        const std::string& package = picture.package.Code();
        // With an error code the iterators do not throw for a folder that is not there but come
        // out empty. A package usually has just one of the two folders, and one with neither ends
        // in false.
        std::error_code none;
        for (auto& part : std::filesystem::directory_iterator(served / "not_packages" / package, none))
            if (std::filesystem::exists(part.path() / picture.path)) return true;
        for (auto& part : std::filesystem::directory_iterator(served / "packages" / package, none)) {
            // zip_discard closes the archive without writing anything, which suits a mere look
            // inside. For a file that is no archive zip_open gives null; the check below then
            // skips it, and unique_ptr does not call the deleter.
            std::unique_ptr<zip_t, decltype(&zip_discard)> zip(
                zip_open(part.path().c_str(), ZIP_RDONLY, nullptr), zip_discard);
            // The result is an index, and 0 is the first entry, so only a negative one means
            // absent. Without flags the whole path has to match, upper and lower case included.
            if (zip && zip_name_locate(zip.get(), picture.path.c_str(), 0) >= 0) return true;
        }
        return false;
    }

    // Members are initialised in the order they stand in: the folder first, then the data read
    // from it, and `known` last, because KnownByKey reads masters and stories. Moving `known` up
    // would have it read them before they exist.
    std::filesystem::path served = BesideTheProgram();
    Data masters{served / "masters"};
    Data answers{served / "answers"};
    Data people{served / "players"};
    Data stories{served / "stories"};
    std::map<std::string, CodeSet> known = KnownByKey();
};

// Covers each place where a code stands under a key of its own name. The stories are not gone
// through; they only supply the tickets.
TEST_F(Codes, InMastersAnswersAndPlayersHaveTheirRows) {
    for (const Data* folder : {&masters, &answers, &people}) {
        for (auto& [name, value] : folder->All()) {
            SCOPED_TRACE(name);
            // A null has neither elements nor members and would pass the search below without a
            // word, so it is reported here.
            EXPECT_FALSE(value.IsNull());
            // Hints are also spoken by people whom one cannot meet.
            if (name != "loadingtips/mst") ExpectAllKnown(value);
        }
    }
}

// Whoever has it from one of them would get nothing from the other, which has promised it too.
TEST_F(Codes, OfLettersAreGivenByOneSubjectOnly) {
    // From each letter to the names of the masters that give it. As this is a set, two rows of
    // event/mst with the same letter count as one subject, while one in event/mst and one in
    // story/list make two and fail.
    std::map<std::string, CodeSet> givers;
    // A lambda cannot call itself by name, so it is handed itself as `self`. The subject stays the
    // same all the way down, however deep the letter lies.
    auto collect = [&](auto& self, const std::string& subject, const Json& value) -> void {
        for (const Json& element : value.Elements()) self(self, subject, element);
        for (auto& [key, member] : value.Members()) {
            if (key == "letter_cd") givers[member.As<std::string>().GetOrElse("")].insert(subject);
            self(self, subject, member);
        }
    };
    for (auto& [name, master] : masters.All())
        if (name != "mission/mst") collect(collect, name, master);  // these wait for a letter
    // Were the key renamed, nothing would be collected and the loop below would pass without
    // having checked anything.
    EXPECT_FALSE(givers.empty());
    for (auto& [code, subjects] : givers) EXPECT_EQ(subjects.size(), 1u) << code;
}

// Reads the stored players as the server does, into a Player, and so reaches codes that do not
// stand under a telling key.
TEST_F(Codes, OfPossessionsHaveTheirRows) {
    // Something gained carries a plain `code`, whatever its kind. Each album is therefore paired
    // with the key under which ExpectKnown has to look.
    constexpr std::pair<Album Player::*, const char*> albums[] = {
        {&Player::cards, "card_cd"},         {&Player::stills, "still_cd"},
        {&Player::letters, "letter_cd"},     {&Player::voices, "special_voice_cd"},
        {&Player::frames, "mypageframe_cd"}, {&Player::stories, "special_story_cd"}};
    for (auto& [name, stored] : people.All()) {
        // What is no object is no player, and is left out.
        if (!stored.IsObject()) continue;
        SCOPED_TRACE(name);
        Player player(stored);
        for (auto& [code, count] : player.items) ExpectKnown("item_cd", code);
        for (auto [album, key] : albums) {
            // One set for each album: insert reports false for a code that is in it already, so a
            // second copy in the same album is caught.
            CodeSet once;
            for (const Gained& gained : player.*album) {
                ExpectKnown(key, gained.code);
                EXPECT_TRUE(once.insert(gained.code).second) << gained.code << " is given twice";
            }
        }
        // Cards on display must be in her album, which is more than having a row; the album itself
        // was checked just before. An empty place is allowed.
        for (const std::string& shown :
             {player.card_list.left, player.card_list.center, player.card_list.right,
              player.deck.partner_card_cd, player.deck.sub_partner_card_cd})
            EXPECT_TRUE(shown.empty() || Has(player.cards, shown)) << "she does not own " << shown;
    }
    // The other players have no album to compare with, so their two cards need only exist. An
    // empty code is not let through here as it is above.
    for (const Profile& other : Crowd())
        for (const std::string& card : {other.partner_card_cd, other.sub_partner_card_cd})
            EXPECT_TRUE(known["card_cd"].contains(card)) << other.nickname << ": " << card;
}

// The expected name is not written down here. It goes from the category's code to the client's
// caption key and from there to the localised text, so changing a caption on one side alone makes
// this fail.
TEST_F(Codes, OfClothesAreNamedAsTheClosetFiltersThem) {
    Play play;
    for (const Json& row : masters.Find("avatar/mst").Elements()) {
        std::string code = row.GetAsString("item_category_cd");
        std::string_view caption = rosarium::avatar::AvatarCategoryConfig::getCsvKey(code);
        EXPECT_EQ(row.GetAsString("item_category_name"), rosarium::Localize(caption)) << code;
    }
}

// Asks the client's own functions for package and path, so that the test looks for the very file
// the client would load. A master stands here once for each sort of picture it needs: a card has
// three. The second field is the column whose value the function takes, which for full-size stills
// is the image and not the still's code.
TEST_F(Codes, HaveTheirPictures) {
    struct {
        const char* master;
        const char* key;
        rosarium::PictureFile (*pictureOf)(const std::string&);
    } kinds[] = {{"item/mst", "item_cd", PictureOf::Item},
                 {"mypageframe/mst", "item_cd", PictureOf::Item},
                 {"avatar/mst", "avatar_item_cd", PictureOf::Avatar},
                 {"card/mst", "card_cd", PictureOf::CardThumbnail},
                 {"card/mst", "card_cd", PictureOf::LongCard},
                 {"card/mst", "card_cd", PictureOf::FullSizeCard},
                 {"still/mst", "still_cd", PictureOf::StillThumbnail},
                 {"still/mst", "still_image_1", PictureOf::FullSizeStill},
                 {"chara/mst", "chara_cd", PictureOf::CharaFace},
                 {"story/special", "chara_cd", PictureOf::CharaStory}};
    for (auto [master, key, pictureOf] : kinds) {
        for (const std::string& code : Column(master, key)) {
            rosarium::PictureFile picture = pictureOf(code);
            EXPECT_TRUE(IsOffered(picture)) << picture.package.Code() << " lacks " << picture.path;
        }
    }
}

// --- where things come from, and what they cost ---

// How something comes to a new player, the surest way first.
enum class Way { Start, Choice, Story, Mission, Shop, Exchange, Event, Draw };

// Looks for words anywhere in the text, so one text may name several ways, and several words the
// same one: "ショップで購入" gives only Shop, "イベント、ガチャ" gives Event and Draw. A text with none of the
// words gives an empty set, which the test below does not accept. A new wording in the masters
// needs its word here.
std::set<Way> WaysNamedIn(std::string_view text) {
    constexpr std::pair<std::string_view, Way> words[] = {
        {"はじめ", Way::Start},  {"選ぶ", Way::Choice},    {"本編", Way::Story},    {"話", Way::Story},
        {"結末", Way::Story},    {"パネル", Way::Mission}, {"ショップ", Way::Shop}, {"購入", Way::Shop},
        {"交換", Way::Exchange}, {"イベント", Way::Event}, {"投票", Way::Event},    {"夜会", Way::Event},
        {"序章", Way::Start},    {"お茶会", Way::Event},   {"総選挙", Way::Event},  {"ガチャ", Way::Draw}};
    std::set<Way> named;
    for (auto [word, way] : words)
        if (text.find(word) != text.npos) named.insert(way);
    return named;
}

// Adds to the codes a list of everything that can be had, with the way it comes by. The base is
// built first, so masters are loaded when the constructor starts.
struct Sources : Codes {
    struct Source {
        Way way;
        Reward reward;
        int timesAMonth;  // that it comes for nothing
    };

    // AddStart has to come first: it begins the newcomer's game, and the choices below are made by
    // that same player.
    Sources() {
        AddStart();
        // She chooses each partner in turn, and the reply to each choice is searched for gifts, so
        // what any of them brings counts as coming by choice.
        for (const Json& partner : newcomer.User("story/status")["chara_list"].Elements())
            AddAllIn(newcomer.User("chara/save", {{"chara_cd", partner["chara_cd"]}}), Way::Choice, 1);
        // The number matters only for items, when a month's income is added up: a daily mission
        // pays 30 times, most gifts once. Shops, exchanges and draws have 0, as they cost
        // something: they count as a way to a thing but bring nothing in.
        constexpr struct {
            const char* master;
            Way way;
            int timesAMonth;
        } givers[] = {{"story/list", Way::Story, 1},
                      {"route_tickets", Way::Story, 1},
                      {"panelmission/mst", Way::Mission, 1},
                      {"dailymission/mst", Way::Mission, 30},
                      {"login_stamps", Way::Mission, 4},
                      {"event/mst", Way::Event, 1},
                      {"collect/mst", Way::Event, 1},
                      {"shop/item", Way::Shop, 0},
                      {"shop/combinedsale", Way::Shop, 0},
                      {"barterstamp/mst", Way::Exchange, 0},
                      {"ticketexchange/mst", Way::Exchange, 0},
                      {"gacha/mst", Way::Draw, 0}};
        for (auto [master, way, timesAMonth] : givers) AddAllIn(masters.Find(master), way, timesAMonth);
        AddGoods();
    }

    // Plays the opening story to its end and notes what she then has. The player is read again
    // after each ticket, as GetPlayer gives the state of that moment; each completed ticket has to
    // move next_ticket_cd on, or the loop would not end.
    void AddStart() {
        newcomer.User("user/gamestart");
        Player player = newcomer.server.GetPlayer();
        for (; !player.next_ticket_cd.empty(); player = newcomer.server.GetPlayer())
            newcomer.User("story/completeticket", {{"ticket_cd", player.next_ticket_cd}});
        // What she holds is noted with 0 times a month: it is already in her account, and granting
        // it again for the sum of a month would count it twice.
        for (auto& [code, count] : player.items) Add(Way::Start, Reward::Item(code));
        for (const Gained& card : player.cards) Add(Way::Start, {"card", card.code});
        for (const Gained& frame : player.frames) Add(Way::Start, {"frame", frame.code});
        for (const Gained& story : player.stories) Add(Way::Start, {"story", story.code});
        for (const OwnedAvatar& avatar : player.avatars) Add(Way::Start, {"avatar", avatar.avatar_item_cd});
        // A present still in the box has not been added to her possessions, so it does count once.
        for (const BoxedPresent& boxed : player.presents)
            Add(Way::Start, Reward::Present(boxed.present_item_cd), 1);
    }

    // What its own master puts on sale.
    void AddGoods() {
        // A missing flag is read as 0, so a card or a piece of clothing is on sale only when its
        // row says so.
        for (const Json& card : masters.Find("card/mst").Elements())
            if (card["shopinfo"].GetAsInt("visible", 0))
                Add(Way::Shop, {"card", card.GetAsString("card_cd")});
        for (const Json& avatar : masters.Find("avatar/mst").Elements())
            if (avatar.GetAsInt("show_flg", 0))
                Add(Way::Shop, {"avatar", avatar.GetAsString("avatar_item_cd")});
        // Goods used at the moment of buying never come into her possession and so are no source.
        // The rest are added here because AddAllIn does not read item_cd.
        for (const Json& item : masters.Find("shop/item").Elements())
            if (!item.GetAsInt("immediate_use_flg", 0))
                Add(Way::Shop, Reward::Item(item.GetAsString("item_cd")));
    }

    // All that rows give, however deep it lies in them. No event ends here, so none pays for a rank.
    void AddAllIn(const Json& value, Way way, int timesAMonth) {
        // The member's key tells the kind of reward. A row of {"still_cd": "a", "list": [{"type":
        // "card", "code": "b"}]} gives the still a, and one level down the card b. Keys that a row
        // lacks give an empty code, which Add drops.
        constexpr std::pair<const char*, const char*> kinds[] = {
            {"present_cd", "present"},     {"present_item_cd", "present"}, {"complete_present_cd", "present"},
            {"special_story_cd", "story"}, {"chapter_cd", "story"},        {"special_voice_cd", "voice"},
            {"letter_cd", "letter"},       {"still_cd", "still"}};
        // Leaves the whole branch, with all the rewards nested in it, and not just this row.
        if (!value["to"].IsNull()) return;
        for (auto [key, type] : kinds) Add(way, {type, value.GetAsString(key)}, timesAMonth);
        // A row with both fields is a reward in itself and is read whole, so its count is kept for
        // the sum of a month.
        if (!value["type"].IsNull() && !value["code"].IsNull())
            Add(way, FromJson<Reward>(value), timesAMonth);
        for (const Json& element : value.Elements()) AddAllIn(element, way, timesAMonth);
        for (auto& [key, member] : value.Members()) AddAllIn(member, way, timesAMonth);
    }

    // Brings every reward into the form that WaysTo and the tests compare: the thing itself and
    // not the present around it.
    void Add(Way way, const Reward& reward, int timesAMonth = 0) {
        if (reward.code.empty()) return;
        Reward thing = Unwrapped(reward, masters);
        // A frame can be given as an item, by its item_cd, while its own master and the test know
        // it by mypageframe_cd. Without this step such a frame would seem to come from nowhere.
        if (Json frame = masters.Row("mypageframe/mst", "item_cd", thing.code); !frame.IsNull())
            thing = {"frame", frame.GetAsString("mypageframe_cd")};
        // The same thing may be entered many times, and should be: two rows that give an item pay
        // twice in a month. WaysTo folds them where only the way matters.
        sources.push_back({way, thing, timesAMonth});
    }

    // The set is sorted in the order of Way, so its first element is the surest way. Empty when
    // nothing gives the thing.
    std::set<Way> WaysTo(const std::string& type, const std::string& code) const {
        std::set<Way> ways;
        for (const Source& source : sources)
            if (source.reward.type == type && source.reward.code == code) ways.insert(source.way);
        return ways;
    }

    // Everything that is asked for anywhere, as a currency or item and its amount. Fields that are
    // missing give a price of 0, which anyone can pay, so they need no filter.
    std::vector<Price> Prices() const {
        std::vector<Price> prices;
        auto collect = [&](auto& self, const Json& value) -> void {
            // The flag is read from the same row as the price. It decides whether gems of any kind
            // will do or only purchased ones.
            bool isForPurchased = value.GetAsInt("purchased_only_flg", 0) == 1;
            prices.push_back({isForPurchased ? "purchased_gem" : "gem", value.GetAsLong("point_price", 0)});
            prices.push_back({"gold", value.GetAsLong("gold_price", 0)});
            for (const Json& element : value.Elements()) self(self, element);
            for (auto& [key, member] : value.Members()) self(self, member);
        };
        for (auto& [name, master] : masters.All()) collect(collect, master);
        // A draw keeps its prices in an object of its own with other names, so the walk above does
        // not see them. A single draw is priced in gems, the discount in purchased ones, and ten
        // at once in either, by the flag.
        for (const Json& gacha : masters.Find("gacha/mst").Elements()) {
            bool isForPurchased = gacha.GetAsInt("purchased_ten_flg", 0) == 1;
            prices.push_back({"gem", gacha["price"].GetAsLong("one", 0)});
            prices.push_back({isForPurchased ? "purchased_gem" : "gem", gacha["price"].GetAsLong("ten", 0)});
            prices.push_back({"purchased_gem", gacha["price"].GetAsLong("discount", 0)});
        }
        // Here the row names only an amount; what is paid with is the stamp. In the ticket
        // exchange below it is the ticket of the exchange around the row.
        for (const Json& entry : masters.Find("barterstamp/mst")["present_info"].Elements())
            prices.push_back({stamp, entry.GetAsLong("exchange_count", 0)});
        for (const Json& exchange : masters.Find("ticketexchange/mst").Elements())
            for (const Json& entry : exchange["item_list"].Elements())
                prices.push_back(
                    {exchange.GetAsString("ticket_item_cd"), entry.GetAsLong("exchange_count", 0)});
        return prices;
    }

    static constexpr const char* stamp = "nml_009_001";
    Caller newcomer;
    std::vector<Source> sources;
};

// Two checks on each text. With the ways Story and Shop, a text that names Shop alone passes the
// first, since that is true, and fails the second, since Story is surer. A text that names Event
// as well fails the first.
TEST_F(Sources, AreNamedTheSurestOfThemAlways) {
    constexpr struct {
        const char *type, *master, *key;
    } kinds[] = {{"card", "card/mst", "card_cd"},
                 {"avatar", "avatar/mst", "avatar_item_cd"},
                 {"still", "still/mst", "still_cd"},
                 {"letter", "letter/mst", "cd"},
                 {"voice", "specialvoice/mst", "special_voice_cd"},
                 {"story", "story/special", "special_story_cd"},
                 {"frame", "mypageframe/mst", "mypageframe_cd"}};
    for (auto [type, master, key] : kinds) {
        for (const Json& row : masters.Find(master).Elements()) {
            std::string code = row.GetAsString(key), text = row.GetAsString("get_situation");
            std::set<Way> ways = WaysTo(type, code), named = WaysNamedIn(text);
            // std::includes wants both ranges sorted, which sets are. An empty `named` passes here
            // and is caught by the next check.
            EXPECT_TRUE(std::ranges::includes(ways, named))
                << type << " " << code << " does not come so: " << text;
            // The test for empty comes first because there is no first element to read in an empty
            // set; a thing that nothing gives fails here too.
            EXPECT_TRUE(!ways.empty() && named.contains(*ways.begin()))
                << type << " " << code << " has a surer way than: " << text;
        }
    }
}

// Gives her each item that any source brings and asks the client, hour by hour, whether she could
// do something with it.
TEST_F(Sources, BringItemsThatCanBeUsedAtSomeHour) {
    newcomer.server.Change([&](Visit& she) {
        for (const Source& source : sources)
            if (source.reward.type == "item") she.Grant(source.reward);
    });
    engine::Game game;
    // Fills the client's tables from the same masters. This has to come before the event lists and
    // item rows further down, which are read from these tables.
    Masters::Set<ItemMst>(masters.Find("item/mst"));
    Masters::Set<ScenarioEvent>(masters.Find("event/mst"));
    Masters::Set<CollectEvent>(masters.Find("collect/mst"));
    // A player with a story in progress, the highest limit of love and a part in each event of
    // today, so that an item is not turned down merely because she has not got that far.
    rosarium::UserStatus status;
    status.story_status = status.StoryStatusInProgress;
    status.love_p_max = Love::most;
    int64_t today = Midnight(std::time(nullptr));
    for (auto& event : rosarium::ScenarioEventManager::EventList())
        if (event.isActive(today)) status.scenarioStatus.push_back({.event_cd = event.event_cd});
    for (auto& event : rosarium::CollectEventManager::EventList())
        if (event.isActive(today)) status.collectStatus.push_back({.event_cd = event.event_cd});

    // The hour is written into the status before the item is built from it. An item that leads to
    // another scene is judged by whether it has one to lead to, all others by whether they are
    // disabled.
    auto isOfUseAt = [&](const std::string& code, int hour) {
        status.Timestamp = today + hour * secondsAnHour;
        rosarium::items::UserItem item(Masters::Row<ItemMst>(code), 1, status);
        if (item.IsTransition()) return item.TransitionScene() != rosarium::items::ItemTransitionScene::None;
        return !item.IsDisabled;
    };
    auto hours = std::views::iota(0, 24);
    // One hour out of 24 is enough, so an item meant for the evening only does not fail, nor does
    // the result depend on when the test runs.
    for (auto& [code, count] : newcomer.server.GetPlayer().items)
        EXPECT_TRUE(std::ranges::any_of(hours, [&](int hour) { return isOfUseAt(code, hour); })) << code;
}

// Adds up what comes for nothing in a month and compares it with each price alone. Nothing is
// paid, so the prices are not summed: she must be able to afford any one of them, not all
// together.
TEST_F(Sources, PayEveryPriceWithinAMonth) {
    constexpr int stampsADraw = 4, freeDraws = 30;
    newcomer.server.Change([&](Visit& she) {
        // An item that comes 5 at a time from a daily mission gives 5 * 30 = 150, one from a shop
        // 5 * 0 = 0.
        for (const auto& [way, reward, timesAMonth] : sources)
            if (reward.type == "item") she.Grant(Reward::Item(reward.code, reward.count * timesAMonth));
        // Has to follow the grants above, since the draws she can make depend on the gacha_point
        // she has by then. With 10 of them it is 4 * (30 + 10) = 160 stamps.
        she.Grant(Reward::Item(stamp, stampsADraw * (freeDraws + she.Holds("gacha_point"))));
        // Tickets are bought with stamps, so the stamps must be there first. With 160 stamps and a
        // ticket at 30, the division gives 5; a limit of 3 leaves 3. The stamps are not taken away
        // again, in keeping with prices being looked at one by one. A ticket without a limit_count
        // gets none.
        for (const Json& exchange : masters.Find("ticketexchange/mst").Elements()) {
            std::string ticket = exchange.GetAsString("ticket_item_cd");
            Json offer = FindRow(masters.Find("barterstamp/mst")["present_info"], "item_cd", ticket);
            int64_t affordable = she.Holds(stamp) / offer.GetAsLong("exchange_count", 1);
            she.Grant(Reward::Item(ticket, std::min(affordable, offer.GetAsLong("limit_count", 0))));
        }
        for (const Price& price : Prices()) EXPECT_GE(she.Holds(price.code), price.count) << price.code;
    });
}

// --- another day ---

std::vector<Fever> FeversForAll(const Data& masters) {
    // Takes the masters as an argument and builds tables of its own instead of filling the
    // client's shared ones, so that the fevers of several days can be compared. They are copied
    // out, as the tables last only for one call of `add`.
    std::vector<Fever> fevers;
    auto add = [&](const auto& table) {
        for (const rosarium::EventRecord& event : table.Rows())
            std::ranges::copy_if(event.fever_list, std::back_inserter(fevers), &Fever::IsForAll);
    };
    add(rosarium::MasterTable<ScenarioEvent>(masters.Find("event/mst")));
    add(rosarium::MasterTable<CollectEvent>(masters.Find("collect/mst")));
    return fevers;
}

// The dates move along with each day, and must not run away from what it has announced.
TEST_F(Codes, KeepTheirWordOnAnotherDay) {
    // The same files, read as they are at another time.
    auto mastersAt = [&](int64_t time) { return Data(served / "masters", time); };
    // For each fever announced today, loads the masters as of its start and looks for one with the
    // same code that is running at that moment. Dates reckoned anew from each day would push it
    // further off, and it would not be found.
    for (const Fever& announced : FeversForAll(masters)) {
        auto runs = [&](const Fever& fever) {
            return fever.fever_cd == announced.fever_cd && fever.isActive(announced.started_at);
        };
        EXPECT_TRUE(std::ranges::any_of(FeversForAll(mastersAt(announced.started_at)), runs))
            << announced.fever_cd;
    }
    // Goes on from midnight to midnight until the month changes, so it ends at the first midnight
    // of the next: from 30 January by way of the 31st to 1 February. This needs no knowledge of
    // how long a month is.
    int64_t today = std::time(nullptr), nextMonth = today;
    while (MonthNumber(nextMonth) == MonthNumber(today)) nextMonth = Midnight(nextMonth, 1);
    // Looks for the month of `today` whichever day the masters are read for, so both calls below
    // speak of the same month. The whole row is compared as text, so any change in its prizes
    // shows.
    auto prizesOfThisMonth = [&](int64_t seenAt) {
        for (const Json& month : mastersAt(seenAt).Find("monthlyranking/mst")["rank_list"].Elements())
            if (month.GetAsLong("report_month", 0) == MonthNumber(today)) return month.Text();
        return std::string();
    };
    EXPECT_EQ(prizesOfThisMonth(today), prizesOfThisMonth(nextMonth));
}

}  // namespace
}  // namespace localgame
