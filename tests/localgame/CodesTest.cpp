#include <gtest/gtest.h>
#include <zip.h>

#include <set>

#include "avatar/AvatarCategoryConfig.h"
#include "foundations/LanguageManager.h"
#include "localgame/Data.h"
#include "localgame/Player.h"
#include "records/PictureOf.h"
#include "tests/Play.h"

// Masters and players are written by hand, by many: a code with a slip in it would be an empty row or an
// empty frame on some screen.
namespace localgame {
namespace {

namespace PictureOf = rosarium::PictureOf;
using CodeSet = std::set<std::string>;

struct Codes : testing::Test {
    CodeSet Column(const char* master, const char* key) const {
        CodeSet codes;
        for (const Json& row : masters.Find(master).Elements()) codes.insert(row.GetAsString(key));
        return codes;
    }

    // The codes that may stand under a key, wherever that is.
    std::map<std::string, CodeSet> KnownByKey() const {
        CodeSet items = Column("item/mst", "item_cd"), cards = Column("card/mst", "card_cd");
        CodeSet charas = Column("chara/mst", "chara_cd"), presents, tickets;
        for (auto master : {"card/mst", "avatar/mst", "mypageframe/mst"})
            items.merge(Column(master, "item_cd"));
        for (auto& [code, row] : masters.Find("present/mst").Members()) presents.insert(code);
        for (auto& [code, ticket] : stories.All()) tickets.insert(code);
        charas.insert({"1000", "1001"});  // nobody, and all together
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

    void ExpectKnown(const std::string& key, const std::string& code) {
        auto codes = known.find(key);
        if (code.empty() || codes == known.end()) return;
        EXPECT_TRUE(codes->second.contains(code)) << key << " " << code << " has no row";
    }

    void ExpectAllKnown(const Json& value) {
        for (const Json& element : value.Elements()) ExpectAllKnown(element);
        for (auto& [key, member] : value.Members()) {
            if (auto code = member.As<std::string>()) ExpectKnown(key, *code);
            ExpectAllKnown(member);
        }
    }

    // In any part of its package.
    bool IsOffered(const rosarium::PictureFile& picture) const {
        const std::string& package = picture.package.Code();
        std::error_code none;
        for (auto& part : std::filesystem::directory_iterator(served / "not_packages" / package, none))
            if (std::filesystem::exists(part.path() / picture.path)) return true;
        for (auto& part : std::filesystem::directory_iterator(served / "packages" / package, none)) {
            std::unique_ptr<zip_t, decltype(&zip_discard)> zip(
                zip_open(part.path().c_str(), ZIP_RDONLY, nullptr), zip_discard);
            if (zip && zip_name_locate(zip.get(), picture.path.c_str(), 0) >= 0) return true;
        }
        return false;
    }

    std::filesystem::path served =
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "localgame";
    Data masters{served / "masters"};
    Data answers{served / "answers"};
    Data people{served / "players"};
    Data stories{served / "stories"};
    std::map<std::string, CodeSet> known = KnownByKey();
};

TEST_F(Codes, InMastersAnswersAndPlayersHaveTheirRows) {
    for (const Data* folder : {&masters, &answers, &people}) {
        for (auto& [name, value] : folder->All()) {
            SCOPED_TRACE(name);
            EXPECT_FALSE(value.IsNull());
            // Hints are also spoken by people whom one cannot meet.
            if (name != "loadingtips/mst") ExpectAllKnown(value);
        }
    }
}

// Whoever has it from one of them would get nothing from the other, which has promised it too.
TEST_F(Codes, OfLettersAreGivenByOneSubjectOnly) {
    std::map<std::string, CodeSet> givers;
    auto collect = [&](auto& self, const std::string& subject, const Json& value) -> void {
        for (const Json& element : value.Elements()) self(self, subject, element);
        for (auto& [key, member] : value.Members()) {
            if (key == "letter_cd") givers[member.As<std::string>().GetOrElse("")].insert(subject);
            self(self, subject, member);
        }
    };
    for (auto& [name, master] : masters.All())
        if (name != "mission/mst") collect(collect, name, master);  // these wait for a letter
    EXPECT_FALSE(givers.empty());
    for (auto& [code, subjects] : givers) EXPECT_EQ(subjects.size(), 1u) << code;
}

TEST_F(Codes, OfPossessionsHaveTheirRows) {
    constexpr std::pair<Album Player::*, const char*> albums[] = {
        {&Player::cards, "card_cd"},         {&Player::stills, "still_cd"},
        {&Player::letters, "letter_cd"},     {&Player::voices, "special_voice_cd"},
        {&Player::frames, "mypageframe_cd"}, {&Player::stories, "special_story_cd"}};
    for (auto& [name, stored] : people.All()) {
        if (!stored.IsObject()) continue;
        SCOPED_TRACE(name);
        Player player(stored);
        for (auto& [code, count] : player.items) ExpectKnown("item_cd", code);
        for (auto [album, key] : albums) {
            CodeSet once;
            for (const Gained& gained : player.*album) {
                ExpectKnown(key, gained.code);
                EXPECT_TRUE(once.insert(gained.code).second) << gained.code << " is given twice";
            }
        }
        for (const std::string& shown :
             {player.card_list.left, player.card_list.center, player.card_list.right,
              player.deck.partner_card_cd, player.deck.sub_partner_card_cd})
            EXPECT_TRUE(shown.empty() || Has(player.cards, shown)) << "she does not own " << shown;
    }
}

TEST_F(Codes, OfClothesAreNamedAsTheClosetFiltersThem) {
    Play play;
    for (const Json& row : masters.Find("avatar/mst").Elements()) {
        std::string code = row.GetAsString("item_category_cd");
        std::string_view caption = rosarium::avatar::AvatarCategoryConfig::getCsvKey(code);
        EXPECT_EQ(row.GetAsString("item_category_name"), rosarium::Localize(caption)) << code;
    }
}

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

}  // namespace
}  // namespace localgame
