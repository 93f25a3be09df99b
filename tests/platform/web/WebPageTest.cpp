/*
 * Drives a real browser page against an HTTP server inside the test and checks pictures, messages,
 * input and failures. Each frame collects the page's events and its newest picture, and the
 * helpers repeat frames until something is reached or 20 seconds are over. Pages answer through
 * CallFromJS, which arrives as a Message event. Events are used up in order by Next, while Hears
 * only looks through those still kept.
 */
#include <gmock/gmock.h>
#include <httplib.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "engine/base/Files.h"
#include "platform/web/WebPage.h"
#include "tests/KeepPicture.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using testing::Contains;
using testing::Field;
using testing::Not;
using Kind = WebEvent::Kind;

// What Next returns in place of a text when its time runs out, so that a failed comparison says
// so.
const std::string NothingCame = "(nothing came)";

// Of this process, also those that have ended but are not buried.
int BrowserProcesses() {
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator("/proc")) {
        // Entries that are no process have no such file and leave the line empty, so the name
        // check drops them before the parent is looked for.
        std::string line;
        std::getline(std::ifstream(entry.path() / "stat"), line);  // 123 (name) S parent …
        // The parent's number starts four characters behind the bracket, after a space, the state
        // and a space. The last bracket is taken because a name may contain some itself.
        if (line.find(" (WPE") != std::string::npos && std::atoi(&line[line.rfind(')') + 4]) == getpid())
            ++count;
    }
    return count;
}

// A real page from a server on this machine.
struct WebPageTest : testing::Test {
    // The order counts: the port is bound before the thread listens, and the address is made from
    // the port. A page can therefore be opened as soon as the fixture stands.
    httplib::Server server;
    int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread{[this] { server.listen_after_bind(); }};
    std::string site = "http://127.0.0.1:" + std::to_string(port);
    std::unique_ptr<WebPage> page;
    Pixels shown;
    std::vector<WebEvent> events;

    ~WebPageTest() override {
        // The page goes first, while its server still answers. Stopping ends the listening,
        // without which join would wait forever; a thread that is not joined would end the whole
        // program.
        page.reset();
        server.stop();
        thread.join();
    }
    void Open(const WebPageSettings& settings) {
        page = MakeDesktopWebBrowser({.content = "content"})->Open(settings);
    }
    void Serve(const std::string& path, const std::string& html) {
        // The lambda keeps its own copy of the page, as requests come long after this call, on the
        // server's threads.
        server.Get(path, [=](auto&, httplib::Response& response) {
            response.set_content("<!doctype html><meta charset=utf-8>" + html, "text/html");
        });
    }

    void Frame() {
        std::this_thread::sleep_for(5ms);
        for (WebEvent& event : page->TakeEvents()) events.push_back(std::move(event));
        if (const Pixels* picture = page->NewPicture()) shown = *picture;
    }
    bool Until(const std::function<bool()>& reached) {
        // Looks before it plays a frame, so what has already been reached costs no wait. Running
        // out of time gives only false, which the caller has to check.
        for (auto end = std::chrono::steady_clock::now() + 20s; !reached(); Frame())
            if (std::chrono::steady_clock::now() > end) return false;
        return true;
    }
    bool Hears(const std::string& message) const {
        return std::any_of(events.begin(), events.end(), [&](auto& event) { return event.text == message; });
    }
    // The next event of that kind; what came before it is forgotten.
    WebEvent Next(Kind kind) {
        WebEvent found{kind, NothingCame};
        Until([&] {
            auto event =
                std::find_if(events.begin(), events.end(), [=](auto& event) { return event.kind == kind; });
            if (event == events.end()) return false;
            found = *event;
            // Takes out the event and all before it. Of a message, a load and a second message,
            // asking for the load leaves just the second message. Tests must therefore ask in the
            // order in which events come.
            events.erase(events.begin(), event + 1);
            return true;
        });
        return found;
    }
    bool Shows(int x, int y, std::array<int, 4> color) {
        return Until([&] {
            // Before the first picture, or while it is too small, the pixel does not exist; that
            // counts as not yet shown.
            if (x >= shown.width || y >= shown.height) return false;
            return std::equal(color.begin(), color.end(), shown.At(x, y));
        });
    }
};

TEST_F(WebPageTest, IsDrawnAndTalksWithTheGame) {
    server.Get("/", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content("<body style='background: #ff8040'><h1>宵月</h1><script>CallFromJS(\"" +
                                 request.get_header_value("Cookie") + " " +
                                 request.get_header_value("User-Agent") + " \" + innerWidth)</script>",
                             "text/html; charset=utf-8");
    });
    Open({.width = 400,
          .height = 300,
          .density = 2,
          .userAgent = "Tea/1",
          .cookies = {{.name = "cup", .value = "full", .domain = "127.0.0.1"}}});
    page->Load(site + "/");
    // The script runs while the page is still being read, so its message comes before the load.
    // Asked for the other way round, the message would be forgotten. Its last part is the width as
    // the page sees it, 400 / 2 = 200.
    WebEvent message = Next(Kind::Message);
    EXPECT_EQ(message.text, "cup=full Tea/1 200");
    EXPECT_EQ(message.origin, site);
    EXPECT_EQ(Next(Kind::Loaded).text, site + "/");
    EXPECT_EQ(page->Url(), site + "/");
    // The last pixel in the corner shows that the picture fills its whole size. The colour #ff8040
    // is 255, 128, 64.
    EXPECT_TRUE(Shows(399, 299, {255, 128, 64, 255}));
    KeepPicture("web-page", EncodePng(shown));

    page->RunScript("document.body.style.background = " + ScriptText("#0000ff") + "; CallFromJS('done')");
    EXPECT_EQ(Next(Kind::Message).text, "done");
    EXPECT_TRUE(Shows(399, 299, {0, 0, 255, 255}));
    page->RunScript("NoSuchFunction()");
    EXPECT_THAT(Next(Kind::ScriptFailed).text, testing::HasSubstr("NoSuchFunction"));
}

TEST_F(WebPageTest, OpensOnScreensOfAnyDensity) {
    Serve("/", "<script>CallFromJS('here')</script>");
    // By the division that makes 200 of 400 above, 40 pixels would be 4000 units wide at the first
    // density and about 7 at the second.
    for (float density : {0.01f, 5.76f}) {
        Open({.width = 40, .height = 30, .density = density});
        page->Load(site + "/");
        EXPECT_EQ(Next(Kind::Message).text, "here") << density;
    }
}

TEST_F(WebPageTest, TakesFingersAndKeys) {
    // The bar takes the heights from 0 to 100 and the field those from 100 to 150, which the taps
    // at 40 and 120 rely on. The tall block below gives the page something to scroll.
    Serve("/", R"(<body style='margin: 0'>
        <div id=bar style='height: 100px'></div><input id=field style='display: block; height: 50px'>
        <div style='height: 30000px'></div>
        <script>
            bar.onclick = e => CallFromJS(`tap ${e.clientX} ${e.clientY}`);
            onscroll = () => CallFromJS(scrollY > 5000 ? 'far' : 'near');
            field.oninput = () => CallFromJS(field.value);
        </script>)");
    Open({.width = 200, .height = 300});
    page->Load(site + "/");
    Next(Kind::Loaded);

    page->PointerDown({30, 40});
    page->PointerUp({30, 40});
    EXPECT_EQ(Next(Kind::Message).text, "tap 30 40");

    page->PointerDown({30, 120});
    page->PointerUp({30, 120});
    EXPECT_EQ(Next(Kind::Keyboard).value, 1);
    // Composed text is provisional: the typed text must replace it, not follow it.
    page->ComposeText("よい");
    EXPECT_EQ(Next(Kind::Message).text, "よい");
    page->TypeText("宵月");
    // Other values may be reported on the way, so messages are taken until the final one comes.
    EXPECT_TRUE(Until([&] { return Next(Kind::Message).text == "宵月"; }));
    // One press removes a whole character, not one of its three bytes in UTF-8.
    page->PressKey(Key::Backspace);
    EXPECT_EQ(Next(Kind::Message).text, "宵");

    // A player, too, goes on until the page has moved: a busy browser misses a gesture.
    EXPECT_TRUE(Until([&] {
        page->PointerDown({100, 280});
        // Ten moves go from 280 to 190 and the finger lifts at 180. Frames between them let the
        // page see a movement and not a jump.
        for (float y = 280; y > 180; y -= 10) {
            page->PointerMove({100, y});
            Frame();
        }
        page->PointerUp({100, 180});
        return Hears("near");
    }));
    // A scroll of 300 has to be repeated about 17 times to pass 5000, with a frame between one and
    // the next.
    EXPECT_TRUE(Until([&] {
        page->Scroll({100, 100}, {0, 300});
        return Hears("far");
    }));
}

TEST_F(WebPageTest, LetsThePlayerChoose) {
    Serve("/", R"(<select style='width: 100px; height: 40px' onchange='CallFromJS(value)'>
        <option>月<option>薔薇<option>星</select>)");
    Open({.width = 200, .height = 300});
    page->Load(site + "/");
    Next(Kind::Loaded);
    auto tap = [&](Vector2 place) {
        page->PointerDown(place);
        page->PointerUp(place);
    };
    tap({30, 25});
    // The list of choices is white at the bottom, and the page behind it is darkened to 60
    // percent: 255 * 0.6 = 153.
    EXPECT_TRUE(Shows(100, 290, {255, 255, 255, 255}) && Shows(100, 100, {153, 153, 153, 255}));
    // Counted from the lower edge: 45 for the last choice and 20 more into the one above it, the
    // second of three.
    tap({100, 300 - 45 - 20});
    EXPECT_EQ(Next(Kind::Message).text, "薔薇");
    EXPECT_TRUE(Shows(100, 100, {255, 255, 255, 255}));
}

TEST_F(WebPageTest, GoesOnWhileHidden) {
    Serve("/", "<body style='background: #ff0000'>");
    Open({.width = 100, .height = 100});
    // Hidden before it loads, so loading and scripts cannot depend on ever having been drawn.
    page->SetVisible(false);
    page->Load(site + "/");
    EXPECT_EQ(Next(Kind::Loaded).text, site + "/");
    page->RunScript("document.body.style.background = '#0000ff'; CallFromJS('blue')");
    EXPECT_EQ(Next(Kind::Message).text, "blue");
    page->SetVisible(true);
    // The page was red when it loaded; what appears must be its present state.
    EXPECT_TRUE(Shows(50, 50, {0, 0, 255, 255}));
}

TEST_F(WebPageTest, TellsWhatDoesNotLoad) {
    Serve("/", "");
    Open({.width = 100, .height = 100});
    // The server listens on one loopback address only, so the same port on another one refuses the
    // connection.
    const std::string closed = "http://127.0.0.2:" + std::to_string(port);
    for (const std::string& url : {site + "/missing", closed, std::string("http://127.0.0.1:1/"),
                                   std::string("tea"), std::string("file:///etc/passwd")}) {
        page->Load(url);
        EXPECT_NE(Next(Kind::Failed).text, NothingCame) << url;
    }
    page->Load(site + "/");
    // The last address is a good one. A failure still in the list would be a second report about
    // an earlier address or a false one about this page.
    Until([&] { return !events.empty() && events.back().kind == Kind::Loaded; });
    EXPECT_THAT(events, Not(Contains(Field(&WebEvent::kind, Kind::Failed))));
}

TEST_F(WebPageTest, FollowsOnlyLinksToPages) {
    Serve("/", R"(<style>a { display: block; height: 100px }</style><body style='margin: 0'>
        <a href=mailto:tea@example.com>letter</a><a href=/b target=_blank>another window</a>)");
    Serve("/b", "");
    Open({.width = 100, .height = 200});
    page->Load(site + "/");
    Next(Kind::Loaded);
    // The links are blocks 100 high, so 50 hits the letter and 150 the other window.
    for (float y : {50, 150}) {
        page->PointerDown({50, y});
        page->PointerUp({50, y});
        for (int i = 0; i < 60; ++i) Frame();  // a complaint would come by then
    }
    // The second link asks for a new window but is loaded in the same page. Hears would also
    // accept a failure with that text, which the next check rules out.
    EXPECT_TRUE(Until([&] { return Hears(site + "/b"); }));
    EXPECT_THAT(events, Not(Contains(Field(&WebEvent::kind, Kind::Failed))));
}

// An advertisement in a page must not give orders to the game.
TEST_F(WebPageTest, FramesOfOtherSitesAreNotHeard) {
    // The frame tries its own function, its parent's and the message handler with a made-up
    // origin. Each try stands alone, so that one that throws does not stop the next.
    Serve("/frame", R"(<script>
        for (const call of [() => CallFromJS('a'), () => parent.CallFromJS('b'),
                            () => webkit.messageHandlers.game.postMessage({text: 'c', origin: 'd'})])
            try { call() } catch {}
        parent.postMessage('tried', '*')
    </script>)");
    Open({.width = 100, .height = 100});
    // The frame names the host differently from the page, which makes it another site although the
    // same server answers.
    Serve("/", "<script>onmessage = e => CallFromJS(e.data)</script><iframe src='http://localhost:" +
                   std::to_string(port) + "/frame'></iframe>");
    page->Load(site + "/");
    // The frame reports only after its three tries. Had one of them been heard, its message would
    // have come first and be returned here.
    EXPECT_EQ(Next(Kind::Message).text, "tried");
}

TEST_F(WebPageTest, LeavesNoProcessBehind) {
    Serve("/", "");
    Open({.width = 100, .height = 100});
    page->Load(site + "/");
    Next(Kind::Loaded);
    // Shows that the count finds the browser at all; otherwise the zero below would prove nothing.
    EXPECT_GE(BrowserProcesses(), 1);
    page.reset();
    // Processes need a moment to end and be collected by their parent, so this waits up to five
    // seconds.
    for (int i = 0; i < 500 && BrowserProcesses() > 0; ++i) std::this_thread::sleep_for(10ms);
    EXPECT_EQ(BrowserProcesses(), 0);
}

}  // namespace
}  // namespace engine
