/*
 * Starts a Server and talks to it over HTTP, as the game does, to check its envelopes, refusals,
 * saved players, downloads and staged faults. Post wraps actions in the header with the encrypted
 * uuid, Ask sends one action and parses the whole reply, and User goes straight to that action's
 * data. Tests about a refusal therefore read the header through Ask or send a body of their own.
 * What a reply cannot show is read from the server object, such as the count of requests or the
 * stored nickname.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <thread>

#include "foundations/Json.h"
#include "localgame/ClientOptions.h"
#include "localgame/Player.h"

namespace localgame {
namespace {

using rosarium::Json;
using rosarium::JsonValue;
using namespace std::chrono_literals;

// A device identifier, encrypted with the server's key and the vector "0123456789abcdef".
constexpr auto encryptedUuid = "2kAMEwJQbAg5A6HtYwhwQSX6fFnfyjeKMiCoFjWSLSdP1JS+mA7B+fTpxgegmVm/";
// Goes along in the header as "iv", since the uuid can only be decrypted with the vector it was
// encrypted with.
constexpr auto vectorInBase64 = "MDEyMzQ1Njc4OWFiY2RlZg==";

// Makes a new client for each call, so a connection broken by one request does not carry over to
// the next.
httplib::Client Connect(const Server& server) {
    std::string url = server.Url();
    url.pop_back();  // this client wants a host without a path
    return httplib::Client(url);
}

// The result is empty when the connection breaks before a full answer has come, so it has to be
// tested before its body or status is read. The scene header is what CausesTroubleAsOftenAsAsked
// finds again in the list of requests.
httplib::Result Post(const Server& server, const char* endpoint, JsonValue::Array actions) {
    JsonValue body{
        {"header",
         {{"uuid", encryptedUuid}, {"request_encrypt_type", 2}, {"iv", vectorInBase64}, {"dri", 1}}},
        {"requests", std::move(actions)}};
    return Connect(server).Post(endpoint, {{"X-Engine-Scene-Name", "TitleScene"}}, body.Text(),
                                "application/json");
}

// Gives an array with a single action, ready to be sent. For a request with several, the element
// [0] of another such array is appended.
JsonValue::Array Action(const char* name, JsonValue data = JsonValue::Object()) {
    return {JsonValue{{"action", name}, {"data", std::move(data)}}};
}

// gtest builds the fixture anew for each test, so each one gets its own server, and changed
// masters or staged faults do not reach the next.
struct GameServer : testing::Test {
    // Returns a null Json when no answer came at all, and otherwise the whole envelope with header
    // and response.
    Json Ask(const char* endpoint, const char* action, JsonValue data = JsonValue::Object()) {
        auto result = Post(server, endpoint, Action(action, std::move(data)));
        return result ? Json::Parse(result->body) : Json();
    }
    // Takes the data of the first response and drops the header, so a refusal is not visible in
    // what it returns.
    Json User(const char* action, JsonValue data = JsonValue::Object()) {
        return Ask("/user/api/", action, std::move(data))["response"][0]["data"];
    }

    Server server;
};

TEST_F(GameServer, AnswersSeveralActionsInOneEnvelope) {
    // Stops the clock at a known second, so that the timestamp in the header can be compared
    // exactly.
    server.SetTime(1'700'000'000);
    auto actions = Action("user/compensate");
    actions.push_back(Action("user/badge")[0]);
    auto result = Post(server, "/user/api/", actions);
    ASSERT_TRUE(result);
    EXPECT_EQ(result->status, 200);
    for (auto name : {"Mainte-Title", "Mainte-Message", "Binary-Url", "Minimum-Os-Version"})
        EXPECT_TRUE(result->has_header(name)) << name;
    EXPECT_EQ(result->get_header_value("Mainte-Mode"), "false");
    EXPECT_EQ(result->get_header_value("Binary-Version"), "1.0.0");
    Json reply = Json::Parse(result->body);
    EXPECT_EQ(reply["header"].GetAsString("status"), "200");
    EXPECT_EQ(reply["header"].GetAsLong("timestamp", 0), 1'700'000'000);
    // The fallbacks here and below differ from the expected values, so a field that is missing
    // fails the test.
    EXPECT_EQ(reply["header"].GetAsInt("in_tutorial", 0), 1);
    // Answers stand in the order of the actions: user/badge was sent second and is found at index
    // 1.
    EXPECT_EQ(reply["response"][1].GetAsString("action"), "user/badge");
    EXPECT_EQ(reply["response"][1]["data"].GetAsInt("friend", -1), 0);
}

TEST_F(GameServer, RefusesWhatItDoesNotKnow) {
    struct {
        const char* what;
        std::string body;
        const char* status;
    } cases[] = {
        {"no JSON", "hello", "0101"},
        {"unknown action", R"({"header":{"uuid":"A"},"requests":[{"action":"no/such","data":{}}]})", "0101"},
        {"identifier under another key",
         R"({"header":{"uuid":"AAAAAAAAAAAAAAAAAAAAAA==","request_encrypt_type":2,"iv":"MDEyMzQ1Njc4OWFiY2RlZg=="},
             "requests":[]})",
         "0002"},
    };
    for (auto& [what, body, status] : cases) {
        auto result = Connect(server).Post("/user/api/", body, "application/json");
        ASSERT_TRUE(result) << what;
        // A refusal shows twice, as HTTP status 400 and as the game's own four-digit status in the
        // header of the body.
        EXPECT_EQ(result->status, 400) << what;
        EXPECT_EQ(Json::Parse(result->body)["header"].GetAsString("status"), status) << what;
    }
}

TEST_F(GameServer, KnowsAPlayerAgainAfterARestart) {
    auto folder = std::filesystem::path(testing::TempDir()) / "localgame-players";
    // Players left by an earlier run would make the first start find her already, and
    // init_user_flg would be 0 instead of 1.
    std::filesystem::remove_all(folder);
    std::string code;
    // Each round has its own server on the same folder. The first is gone at the end of its round,
    // so the second can know her only from the files.
    for (int isNew : {1, 0}) {
        Server kept({.folder = folder});
        Json start =
            Json::Parse(Post(kept, "/user/api/", Action("user/gamestart"))->body)["response"][0]["data"];
        EXPECT_EQ(start.GetAsInt("init_user_flg", -1), isNew);
        // Only the first round keeps the code. The second must then give the same one, which shows
        // that she was loaded and not made anew.
        if (isNew) code = start.GetAsString("friend_search_code");
        EXPECT_EQ(code.size(), 9u);
        EXPECT_EQ(start.GetAsString("friend_search_code"), code);
    }
}

TEST_F(GameServer, SavesANameOnlyWhenOthersMayReadIt) {
    // An empty name and one of blanks share a status, while a mail address, a phone number, emoji,
    // reserved words and too much length have their own. Text symbols such as ♡ pass where the
    // emoji heart does not. Length counts characters and not bytes: the five of the last name are
    // accepted, the eight of ながすぎるなまえ are too many.
    std::pair<const char*, const char*> cases[] = {
        {"", "0207"},           {"\u3000 ", "0207"},  {"a@b.jp", "0201"}, {"090-1234-5678", "0202"},
        {"\U0001F339", "0203"}, {"運営です", "0204"}, {"www.x", "0204"},  {"ながすぎるなまえ", "0208"},
        {"❤️", "0203"},          {"はる☀", "0203"},    {"⭐✨", "0203"},   {"♡☆♪髙﨑", "200"},
    };
    for (auto [name, status] : cases)
        EXPECT_EQ(Ask("/user/api/", "user/savename", {{"name", name}})["header"].GetAsString("status"),
                  status)
            << name;
    // The last name of the list was accepted, yet it does not show while the tutorial is running.
    EXPECT_EQ(User("user/statusmin").GetAsString("nickname"), "");
    User("user/savename", {{"name", "つきのせ"}});
    EXPECT_EQ(User("user/statusmin").GetAsString("nickname"), "") << "she may still take it back";
    // Ending the tutorial settles the name, and from then on user/statusmin shows it.
    User("tutorial/save", {{"tutorial_id", 1100}});
    EXPECT_EQ(User("user/statusmin").GetAsString("nickname"), "つきのせ");
}

TEST_F(GameServer, ChangesTheMasterHashWithAMaster) {
    auto hash = [&](const char* endpoint, const char* action) {
        return Ask(endpoint, action)["header"].GetAsString("master_hash");
    };
    // The hash comes in the header of both endpoints, so a client notices a changed master with
    // whatever it asks next.
    std::string before = hash("/master/api/", "loadingtips/mst");
    EXPECT_EQ(hash("/user/api/", "user/badge"), before);
    server.SetData("loadingtips/mst", R"([{"loading_tips_cd":"9"}])");
    EXPECT_NE(hash("/user/api/", "user/badge"), before);
    // The new rows replace the old ones and are not added to them, which leaves one.
    EXPECT_EQ(Ask("/master/api/", "loadingtips/mst")["response"][0]["data"].Size(), 1u);
}

TEST_F(GameServer, CausesTroubleAsOftenAsAsked) {
    // Trouble with times = 1 is used up by one request. Without times it goes on until Calm, so
    // user/statusmin fails twice below while user/badge recovers.
    server.Disturb("user/badge", {.status = "1412", .times = 1});
    server.Disturb("user/statusmin", {.httpStatus = 500});
    server.Disturb("user/savename", {.cutAfter = 10, .times = 1});
    // Sends a name with every action, which user/savename needs, and gives 0 for a broken
    // connection.
    auto status = [&](const char* action) {
        auto result = Post(server, "/user/api/", Action(action, {{"name", "あ"}}));
        return result ? result->status : 0;
    };
    EXPECT_EQ(status("user/badge"), 400);
    EXPECT_EQ(status("user/badge"), 200);
    EXPECT_EQ(status("user/statusmin"), 500);
    EXPECT_EQ(status("user/statusmin"), 500);
    EXPECT_EQ(status("user/savename"), 0) << "the line breaks";
    server.Calm();
    // The cut strikes the answer and not the action, so a client that saw the line break may not
    // assume that nothing was saved.
    EXPECT_EQ(server.GetPlayer().nickname, "あ") << "but the action was done";
    // Requests that were answered with trouble are counted too.
    EXPECT_EQ(server.Count("user/statusmin"), 2);
    EXPECT_EQ(server.Requests().back().scene, "TitleScene");

    server.SetMaintenance(true);
    // In maintenance the answer has no body, so the tenth byte never comes and the connection is
    // not cut.
    server.Disturb("user/badge", {.cutAfter = 10});
    EXPECT_EQ(status("user/badge"), 200) << "an empty answer ends before that";
}

TEST_F(GameServer, LeadsANewPlayerThroughThePrologue) {
    std::string ticket = User("user/gamestart").GetAsString("next_ticket_cd");
    int read = 0;
    // Follows the chain of tickets until a reply names no next one, and counts those read.
    for (; !ticket.empty(); ++read) {
        Json reply = Ask("/master/api/", "story/ticket", {{"ticket_cd", ticket}})["response"][0]["data"];
        EXPECT_EQ(reply.GetAsString("ticket_cd"), ticket);
        EXPECT_GT(reply["scenes"].Size(), 10u);
        // The fallback "none" tells a missing field from an empty one, which means that the
        // prologue is over.
        std::string next =
            User("story/completeticket", {{"ticket_cd", ticket}}).GetAsString("next_ticket_cd", "none");
        // An answer that got lost on the way is asked for again.
        EXPECT_EQ(User("story/completeticket", {{"ticket_cd", ticket}}).GetAsString("next_ticket_cd", "none"),
                  next);
        // The first ticket leaves tutorial_id at 1000, the second at 1001.
        EXPECT_EQ(User("user/statusmin").GetAsInt("tutorial_id", 0), 1000 + read);
        ticket = next;
    }
    EXPECT_EQ(read, 2);
    EXPECT_EQ(User("user/gamestart").GetAsString("next_ticket_cd", "none"), "");
    User("tutorial/save", {{"tutorial_id", 1100}});
    EXPECT_EQ(User("user/statusmin").GetAsInt("tutorial_id", 0), 1100);
}

TEST_F(GameServer, OffersThePackagesOfTheBuild) {
    Json index = Ask("/master/api/", "manifest/resource")["response"][0]["data"]["index"];
    EXPECT_GE(index.Size(), 29u);
    for (const Json& package : index.Elements()) {
        std::string code = package.GetAsString("code");
        // Packages whose code begins with "Not" are folders of single files, so the loop below
        // checks only where their address points and does not download it.
        EXPECT_EQ(package.GetAsString("filesystem"), code.starts_with("Not") ? "dir" : "medi") << code;
        for (const Json& part : package["partitions"].Elements()) {
            std::string url = part.GetAsString("url");
            // Has to hold before the address is shortened, because substr cuts off as many
            // characters as the server's own address has.
            ASSERT_TRUE(url.starts_with(server.Url())) << url;
            if (code.starts_with("Not")) continue;
            // The server's address ends with a slash that is cut off with it, so one is put back
            // in front.
            auto file = Connect(server).Get("/" + url.substr(server.Url().size()));
            ASSERT_TRUE(file && file->status == 200) << url;
            EXPECT_EQ(static_cast<int64_t>(file->body.size()), part.GetAsLong("size", -1)) << url;
        }
    }
    auto single = Connect(server).Get("/not_packages/NotPackageTextureDownload/1/url.json");
    ASSERT_TRUE(single && single->status == 200);
    EXPECT_EQ(single->body.substr(30, 1), "{") << "30 bytes stand before the file";
}

TEST_F(GameServer, BreaksAndDamagesADownload) {
    auto file = std::filesystem::path(testing::TempDir()) / "localgame-part.zip";
    // The stream is a temporary and closes at the end of this line, so the file is complete on
    // disk before it is offered.
    std::ofstream(file) << std::string(3'000'000, 'a');
    // The size of 5 is not that of the file, to show that the manifest passes on what was stated
    // here.
    server.Offer({.package = "PackageTextureCard", .content = file, .version = 7, .size = 5});
    auto part = Ask("/master/api/", "manifest/resource")["response"][0]["data"]["index"][2]["partitions"][0];
    EXPECT_EQ(part.GetAsInt("version", 0), 7);
    EXPECT_EQ(part.GetAsInt("size", 0), 5);
    std::string path = part.GetAsString("url").substr(server.Url().size());

    // Names only the folder of the package, while the damage below is staged for the full path.
    // Both have to hit the same download.
    server.Disturb("offered/PackageTextureCard/", {.cutAfter = 2'500'000, .times = 1});
    size_t received = 0;
    // The receiver adds up the bytes and returns true to go on, so what arrived before the break
    // is still counted.
    auto cut =
        Connect(server).Get("/" + path, [&](const char*, size_t length) { return received += length, true; });
    EXPECT_FALSE(cut);
    EXPECT_EQ(received, 2'500'000u);

    server.Disturb(path, {.damaged = true, .times = 1});
    auto damaged = Connect(server).Get("/" + path);
    ASSERT_TRUE(damaged);
    EXPECT_EQ(damaged->body.size(), 3'000'000u);
    // A damaged file keeps its length, and a third of its three million bytes no longer reads 'a'.
    // The next download is whole again, since the damage was for one time.
    EXPECT_EQ(std::ranges::count(damaged->body, 'a'), 2'000'000);
    EXPECT_EQ(std::ranges::count(Connect(server).Get("/" + path)->body, 'a'), 3'000'000);
}

TEST_F(GameServer, KeepsTheRestOfTheMachineToItself) {
    // Two paths climb out with "..", one of them with its dots percent-encoded. The other leaves
    // an absolute path behind "/web/", which would replace the served folder if the two were
    // simply joined.
    for (auto path :
         {"/packages/../players/newcomer.json", "/web//etc/passwd", "/web/%2e%2e/players/newcomer.json"})
        EXPECT_EQ(Connect(server).Get(path)->status, 404) << path;
}

TEST_F(GameServer, ServesNoPageOfAnotherSite) {
    std::string here = server.Url().substr(0, server.Url().size() - 1), host = here.substr(7);
    // A request without Origin comes from a program and is served, as is the server's own. Another
    // port already makes another site. The last case keeps the right port, so that only the name
    // of the host is wrong.
    struct {
        httplib::Headers headers;
        int isServed;
    } cases[] = {
        {{}, 1},
        {{{"Origin", here}}, 1},
        {{{"Origin", "http://127.0.0.1:1"}}, 0},
        {{{"Origin", "null"}}, 0},
        {{{"Host", "evil.example" + host.substr(host.find(':'))}}, 0},
    };
    for (auto& [headers, isServed] : cases) {
        // Clears the count, so that each case is judged by its own request and gives 0 or 1.
        server.ForgetRequests();
        // Sent as text/plain because a browser lets a foreign page post that type without asking
        // the server first.
        Connect(server).Post("/user/api/", headers,
                             R"({"header":{"uuid":"A"},"requests":[{"action":"user/badge"}]})", "text/plain");
        EXPECT_EQ(server.Count("user/badge"), isServed) << (headers.empty() ? "" : headers.begin()->second);
    }
}

TEST_F(GameServer, TellsAnotherCopyOfTheProgramAllThatItNeeds) {
    // The settings are written as text by one side and read by the other, so this also checks that
    // both agree on the names of the fields.
    auto options = Json::Parse(SettingsFor(server)).As<rosarium::ClientOptions>();
    ASSERT_TRUE(options);
    EXPECT_EQ(options->secret, Server::Key());
    for (const std::string& page : {options->webSiteUrl + "team_of_service/", options->webSiteUrl + "help/",
                                    options->webSiteUrl + "news/", options->services.ContactusMinorityURL,
                                    options->userDataUrl + "avatar/750/thumbnail/0/654EH3XNW.png"}) {
        // Starts at the last character of the server's address, its slash, which becomes the
        // beginning of the path.
        auto found = Connect(server).Get(page.substr(server.Url().size() - 1));
        EXPECT_TRUE(found && found->status == 200) << page;
    }
    EXPECT_FALSE(Json::Parse("{}").As<rosarium::ClientOptions>()) << "there is no game without a server";
}

TEST_F(GameServer, SurvivesMuchText) {
    std::string name(200'000, 'a');
    // A very long name gets the usual answer for one that is too long, so the request itself went
    // through.
    EXPECT_EQ(Ask("/user/api/", "user/savename", {{"name", name}})["header"].GetAsString("status"), "0208");
    // 9 << 20 is 9,437,184 bytes, more than the server takes in one body.
    auto refused = Connect(server).Post("/push/token", std::string(9 << 20, 'a'), "text/plain");
    ASSERT_TRUE(refused);
    EXPECT_EQ(refused->status, 413);
}

TEST_F(GameServer, EndsAtOnceWhileAnAnswerIsHeldBack) {
    // Held by a pointer, so that the test can destroy the server while a request is still waiting
    // in it.
    auto slow = std::make_unique<Server>();
    slow->Disturb("user/badge", {.delay = 1h});
    // The request runs in its own thread because it blocks until the answer comes or the server
    // ends. The loop below waits until the server has counted it, or the server might be gone
    // before the request arrives.
    std::thread client([&] { Post(*slow, "/user/api/", Action("user/badge")); });
    while (!slow->Count("user/badge")) std::this_thread::sleep_for(1ms);
    auto start = std::chrono::steady_clock::now();
    // Destroying the server has to end the hour's delay. Only then can the client return and join
    // come back, and both are inside the measured time.
    slow.reset();
    client.join();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
}

}  // namespace
}  // namespace localgame
