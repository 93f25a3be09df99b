/*
 * Checks how master data becomes typed rows, first in MasterTable alone and then through Masters
 * with a server and a device folder. A row type names its request in action, gives its key in
 * Code() and reads its fields in Read; two optional constants tell of replies with another shape.
 * The loading tests plant invented masters on the server of a Journey, wait for a load with Await
 * and count the requests for "rose/mst" to see whether the device was enough.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/net/Masters.h"
#include "core/net/ResponseCacheManager.h"
#include "records/CharaMst.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;
using testing::ElementsAre;

namespace {

struct RoseRow {
    static constexpr auto action = "rose/mst";

    std::string rose_cd;
    std::string name;

    const std::string& Code() const { return rose_cd; }
    // Both fields are optional, so a row without a name or code is still read and has an empty
    // string there.
    void Read(Fields& fields) { fields.Optional(NAMED(rose_cd, name)); }
};
struct ListedRoseRow : RoseRow {
    // Names the member of the reply that holds the rows, for a reply such as {"roses": [...]}.
    static constexpr auto list = "roses";
};
struct GardenRow : RoseRow {
    static constexpr auto action = "garden/mst";
    // The reply is a single object and not a list of rows; it is read with Masters::Whole.
    static constexpr bool isWhole = true;
};

template <class Row>
std::vector<std::string> RoseNames(const std::vector<Row>& rows) {
    std::vector<std::string> names;
    for (const Row& row : rows) names.push_back(row.name);
    return names;
}

TEST(MasterTable, KeepsTheFirstRowOfACodeInEveryShape) {
    std::string rows = R"([{"rose_cd": "b", "name": "1"}, null, 7, {"rose_cd": "a", "name": "2"},
                           {"rose_cd": "b", "name": "3"}, {"rose_cd": "b", "name": "4"}])";
    MasterTable<RoseRow> list(Json::Parse(rows));
    // null and 7 are no objects and are passed over. Of the three rows with code "b" only "1" is
    // listed, though FindLast still reaches "4".
    EXPECT_THAT(RoseNames(list.Rows()), ElementsAre("1", "2"));
    EXPECT_EQ(list.Find("b")->name, "1");
    EXPECT_EQ(list.FindLast("b")->name, "4");
    EXPECT_EQ(list.FindBy<&RoseRow::name>("2")->rose_cd, "a");
    EXPECT_EQ(list.FindBy<&RoseRow::rose_cd>("a")->name, "2") << "each key has an index of its own";
    EXPECT_FALSE(list.Find("c"));

    MasterTable<ListedRoseRow> below(Json::Parse(R"({"roses": )" + rows + "}"));
    EXPECT_THAT(RoseNames(below.Rows()), ElementsAre("1", "2"));

    // Here the keys of the object serve as codes. The rows have no rose_cd, so going by Code()
    // both would be "" and the second would be lost as a duplicate.
    MasterTable<RoseRow> byKey(Json::Parse(R"({"x": {"name": "5"}, "y": 0, "z": {"name": "6"}})"));
    EXPECT_THAT(RoseNames(byKey.Rows()), ElementsAre("5", "6"));
    EXPECT_EQ(byKey.Find("z")->name, "6");
}

class LoadingMasters : public testing::Test {
  protected:
    static void Plant(localgame::Server& server, const std::string& roses) {
        server.SetData(localgame::Endpoint::Master, "rose/mst", roses);
        server.SetData(localgame::Endpoint::Master, "garden/mst", R"({"name": "garden"})");
    }
    void Start(const std::string& roses = R"([{"rose_cd": "r", "name": "red"}, {"rose_cd": "w"}])") {
        // The former journey ends before the next one opens the same folder, so a second Start
        // finds what the first has stored.
        journey.reset();
        journey.emplace(
            JourneySetup{.folder = folder.Path(), .prepare = [&](auto& server) { Plant(server, roses); }});
    }
    Replies Await(Routine<Replies> loading) {
        Replies replies;
        // The loading routine is moved into the frame of this one, while result refers to a local
        // of Await, which stays until the handle no longer runs.
        auto wait = [](Routine<Replies> inner, Replies& result) -> Routine<> {
            result = co_await std::move(inner);
        };
        RoutineHandle running =
            journey->game.AllRoutines().Start(journey->game.LastingRoot(), wait(std::move(loading), replies));
        journey->Until([&] { return !running.IsRunning(); });
        return replies;
    }
    // Counts on the server of the current journey, so after another Start it begins at 0.
    int Asked() { return journey->Server().Count("rose/mst"); }

    TemporaryFolder folder;
    std::optional<Journey> journey;
};

TEST_F(LoadingMasters, ReadsOnceAndAgainWhenAReplyTellsOfAChange) {
    Start();
    EXPECT_EQ(Masters::Row<RoseRow>("r").name, "") << "not loaded yet";
    ASSERT_TRUE(Await(Masters::Load<RoseRow, GardenRow>()));
    // Held as a reference through all that follows, to show by its address when the table is the
    // same and by its content that a replaced one can still be read.
    const RoseRow& red = Masters::Row<RoseRow>("r");
    EXPECT_EQ(Masters::Whole<GardenRow>().name, "garden");
    Await(Masters::Load<RoseRow>());
    EXPECT_EQ(&Masters::Row<RoseRow>("r"), &red);
    EXPECT_EQ(Asked(), 1);
    // Clears what is stored but not the rows in use: the address stays the same until the next
    // Load, which then has to ask the server.
    ResponseCacheManager::DeleteCacheAll();
    EXPECT_EQ(&Masters::Row<RoseRow>("r"), &red);
    Await(Masters::Load<RoseRow>());
    EXPECT_EQ(Asked(), 2) << "she wants all data anew";

    Plant(journey->Server(), R"([{"rose_cd": "r", "name": "crimson"}])");
    // No rose is asked for because of a known change; it is the reply to user/statusmin that tells
    // of it, and the new rows must be there before the caller goes on.
    Replies replies = Await(Masters::LoadBeside(MasterSet::Of<RoseRow>(), User("user/statusmin")));
    EXPECT_TRUE(replies["user/statusmin"].IsObject());
    EXPECT_EQ(Masters::Row<RoseRow>("r").name, "crimson") << "already for the screen that heard of it";
    journey->Frame(2);
    EXPECT_EQ(red.name, "red") << "whoever holds a former row can still read it";
}

TEST_F(LoadingMasters, ALargeOneStaysOnTheDeviceBesideARequestWithParameters) {
    std::string roses = "[";
    for (int i = 0; i < 8000; ++i) roses += fmt::format(R"({{"rose_cd": "{}", "name": "rose {}"}},)", i, i);
    // Closes the list without a comma, after the 8000 rows above that each end in one, which makes
    // 8001.
    roses += R"({"rose_cd": "last"}])";
    Start(roses);
    // The request with parameters travels beside the large master and must not keep it from being
    // stored.
    Await(Masters::LoadBeside(MasterSet::Of<RoseRow>(), {}, Master("chara/mst", {{"chara_cd", "1"}})));
    EXPECT_EQ(Masters::All<RoseRow>().size(), 8001u);

    Start(roses);
    Await(Masters::Load<RoseRow>());
    EXPECT_EQ(Masters::Row<RoseRow>("7999").name, "rose 7999");
    // The second journey has the same folder, so every row came from the device.
    EXPECT_EQ(Asked(), 0);
}

TEST_F(LoadingMasters, APartOfAMasterIsNotTakenForTheWhole) {
    Start();
    Replies replies =
        Await(Masters::LoadBeside(MasterSet::Of<CharaMst>(), {}, Master("chara/mst", {{"chara_cd", "2"}})));
    // The caller gets the one row it asked for, while the table also has "1" and "3", so the part
    // was not stored as the whole master.
    EXPECT_EQ(replies["chara/mst"].Size(), 1u);
    EXPECT_TRUE(Masters::Find<CharaMst>("1") && Masters::Find<CharaMst>("3"));
}

TEST_F(LoadingMasters, ARefusalIsToldAndLeavesNothingBehind) {
    Start();
    // Only the next request is refused, so the second Load below shows whether the refusal has
    // left an empty table or a stored answer.
    journey->Server().Disturb("rose/mst", {.status = "3101", .times = 1});
    Replies refused = Await(Masters::Load<RoseRow>(Expect("3101").handlers));
    EXPECT_FALSE(refused);
    EXPECT_EQ(refused.Refusal().Status(), "3101");
    EXPECT_TRUE(Await(Masters::Load<RoseRow>()));
    EXPECT_EQ(Masters::All<RoseRow>().size(), 2u);
}

}  // namespace
