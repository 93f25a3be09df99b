#include <gmock/gmock.h>
#include <httplib.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <future>

#include "platform/Folders.h"
#include "platform/Http.h"

namespace engine {
namespace {

using testing::HasSubstr;

// A real server on this machine, on a thread of its own.
template <class Server>
struct Loopback {
    // Binding comes before the thread starts, so the port, chosen by the system, is known as soon
    // as the object exists. Waiting until the server runs keeps the first request, or an early
    // stop, from coming before it listens.
    template <class... Args>
    explicit Loopback(Args... args) : server(args...), port(server.bind_to_any_port("127.0.0.1")) {
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~Loopback() {
        // Without the stop, listen_after_bind would not return and join would wait forever.
        server.stop();
        thread.join();
    }
    std::string Url(const std::string& path, const char* scheme = "http") const {
        return std::string(scheme) + "://127.0.0.1:" + std::to_string(port) + path;
    }
    // server must stay declared before port, because the port is obtained from it during
    // initialization.
    Server server;
    int port;
    std::thread thread;
};

struct HttpTest : testing::Test {
    HttpReply Fetch(HttpRequest request) {
        HttpExchange exchange = http->Start(std::move(request));
        DeliverAll();
        return exchange.Reply();
    }
    void DeliverAll() {
        // Waits for all exchanges of this Http, not just the latest, so none may depend on
        // something the test does only afterwards.
        while (http->IsBusy()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            http->Deliver();
        }
    }
    // Members go in reverse order: first the client, then the folder, and the server last. A
    // handler can therefore still be running when the locals of a test are gone, so whatever it
    // may touch late is static or captured by value.
    Loopback<httplib::Server> site;
    TemporaryFolder folder;
    std::unique_ptr<Http> http = MakeDesktopHttp();
};

TEST_F(HttpTest, CarriesBodyHeadersAndStatusBothWays) {
    // The length is given because the text starts with a zero byte, at which a plain literal would
    // end. The zero, the 0xff and the line break must all arrive unchanged.
    const std::string bytes("\0raw\xff\r\n", 7);
    site.server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
        response.status = 400;
        response.set_header("Mainte-Mode", request.get_header_value("X-QV-Device"));
        response.set_header("Twice", "a");
        response.headers.emplace("Twice", "b");
        response.set_content(request.body, "application/octet-stream");
    });
    HttpReply reply = Fetch(
        {.method = "POST", .url = site.Url("/echo"), .headers = {{"X-QV-Device", "Android"}}, .body = bytes});
    // A 400 is an answer like any other: status and body are kept and error stays empty. Header
    // names are matched without regard to case, and a header sent twice is joined, giving "a, b".
    EXPECT_EQ(reply.status, 400);
    EXPECT_EQ(reply.error, "");
    EXPECT_EQ(reply.body, bytes);
    EXPECT_EQ(reply.Header("mainte-mode"), "Android");
    EXPECT_EQ(reply.Header("TWICE"), "a, b");
}

TEST_F(HttpTest, NoAnswerIsAnErrorAndNotAStatus) {
    site.server.Get("/cut", [](auto&, httplib::Response& response) {
        // Announces 1000 bytes, sends 4 and breaks off. The reply must be an error with an empty
        // body, so no caller takes "half" for the whole.
        response.set_content_provider(1000, "text/plain", [](size_t, size_t, httplib::DataSink& sink) {
            sink.write("half", 4);
            return false;
        });
    });
    // Silent for 2.2 seconds, longer than the patience of one second given below.
    site.server.Get("/silent",
                    [](auto&, auto&) { std::this_thread::sleep_for(std::chrono::milliseconds(2200)); });
    site.server.Get("/to-file", [](auto&, httplib::Response& response) {
        // A server must not be able to steer the client to a file on this machine; the same
        // address asked for directly is refused as well.
        response.set_redirect("file:///etc/hostname");
    });
    for (std::string url :
         {site.Url("/cut"), site.Url("/silent"), site.Url("/to-file"), std::string("http://127.0.0.1:1/"),
          std::string("file:///etc/hostname"), std::string("no address")}) {
        HttpReply reply = Fetch({.url = url, .patience = std::chrono::seconds(1)});
        EXPECT_EQ(reply.status, 0) << url;
        EXPECT_NE(reply.error, "") << url;
        EXPECT_EQ(reply.body, "") << url;
    }
}

TEST_F(HttpTest, DownloadsToAFileWholeOrNotAtAll) {
    static const std::string content(3'000'000, 'x');  // the server may still send when the test has ended
    std::promise<void> halfSeen;
    auto seen = halfSeen.get_future().share();
    site.server.Get("/package", [&](auto&, httplib::Response& response) {
        response.set_content_provider(
            content.size(), "text/plain", [&, seen](size_t at, size_t, httplib::DataSink& sink) {
                // The first piece of a million bytes goes out at once and the second waits for the
                // promise. Once fulfilled, the future stays ready, so later requests for this path
                // run straight through.
                if (at > 0) seen.wait();
                return sink.write(content.data() + at, std::min<size_t>(content.size() - at, 1'000'000));
            });
    });
    // The packages folder does not exist yet; the download has to create it.
    auto file = folder.Path() / "packages/one";
    HttpExchange exchange = http->Start({.url = site.Url("/package"), .toFile = file});
    while (exchange.ReceivedBytes() < 1'000'000) std::this_thread::yield();
    EXPECT_EQ(exchange.AnnouncedBytes(), 3'000'000);
    // A third has arrived, yet nothing is to be seen under the final name, so whoever finds the
    // file can rely on its being whole.
    EXPECT_FALSE(std::filesystem::exists(file));
    halfSeen.set_value();
    DeliverAll();
    EXPECT_EQ(exchange.Reply().status, 200);
    EXPECT_EQ(exchange.Reply().body, "");
    EXPECT_EQ(ReadFile(file), content);

    HttpReply missing = Fetch({.url = site.Url("/missing"), .toFile = file});
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(ReadFile(file), content) << "an error page never replaces the file";
    // Neither place can take a file: the first lies below a plain file, the second is a folder.
    for (auto& inTheWay : {file / "below", file.parent_path()}) {
        EXPECT_THAT(Fetch({.url = site.Url("/package"), .toFile = inTheWay}).error,
                    HasSubstr("cannot be written"));
    }
    EXPECT_EQ(std::distance(std::filesystem::recursive_directory_iterator(folder.Path()), {}), 2)
        << "the file in its folder, and no part of another";
}

TEST_F(HttpTest, ADroppedExchangeIsCancelledAndItsFileFreeAtOnce) {
    std::promise<void> release;
    auto released = release.get_future().share();
    // Atomic, because handlers run on the server's threads. The first request gets the answer that
    // stalls, each later one a complete answer at once.
    std::atomic<int> calls = 0;
    site.server.Get("/slow", [&](auto&, httplib::Response& response) {
        if (++calls > 1) return response.set_content("second", "text/plain");
        response.set_content_provider(100, "text/plain",
                                      [&, released](size_t, size_t, httplib::DataSink& sink) {
                                          sink.write("first", 5);
                                          released.wait();
                                          return false;
                                      });
    });
    auto file = folder.Path() / "file";
    bool answered = false;
    HttpExchange exchange =
        http->Start({.url = site.Url("/slow"), .toFile = file}, [&](auto&) { answered = true; });
    while (exchange.ReceivedBytes() == 0) std::this_thread::yield();
    // The server still holds the first answer open at this moment, so the next download to the
    // same file cannot count on it having ended. Neither its bytes nor its callback may turn up
    // later.
    exchange.Drop();
    HttpReply second = Fetch({.url = site.Url("/slow"), .toFile = file});
    EXPECT_EQ(second.status, 200) << second.error;
    EXPECT_EQ(ReadFile(file), "second");
    EXPECT_FALSE(answered);
    // Has to come before the test ends, otherwise the handler would wait forever and the server
    // could not be stopped.
    release.set_value();
}

TEST_F(HttpTest, ManyRequestsWaitForTheirTurnWithoutRunningOut) {
    site.server.Get("/picture", [](auto&, httplib::Response& response) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        response.set_content("picture", "text/plain");
    });
    std::vector<HttpExchange> exchanges;
    for (int i = 0; i < 24; ++i) {
        // Patience must not run while a request waits for its turn. If six ran at a time, the last
        // of the 24 would finish after about 4 × 300 = 1200 ms, beyond the one second each is
        // given.
        exchanges.push_back(http->Start({.url = site.Url("/picture"), .patience = std::chrono::seconds(1)}));
    }
    DeliverAll();
    for (auto& exchange : exchanges) EXPECT_EQ(exchange.Reply().status, 200) << exchange.Reply().error;
}

TEST_F(HttpTest, AReplyThatStaysInMemoryHasItsLimit) {
    static const std::string piece(1 << 20, 'x');
    site.server.Get("/endless", [](auto&, httplib::Response& response) {
        // Announces 65 MiB, sent in 65 pieces of one MiB. Held in memory this is over the limit,
        // while the same answer is accepted when it goes to a file.
        response.set_content_provider(
            size_t(65) << 20, "text/plain",
            [](size_t, size_t, httplib::DataSink& sink) { return sink.write(piece.data(), piece.size()); });
    });
    HttpReply reply = Fetch({.url = site.Url("/endless")});
    EXPECT_EQ(reply.status, 0);
    EXPECT_THAT(reply.error, HasSubstr("too large"));
    EXPECT_EQ(Fetch({.url = site.Url("/endless"), .toFile = folder.Path() / "file"}).status, 200);
}

struct SecureHttpTest : HttpTest {
    SecureHttpTest() {
        X509_set_version(certificate.get(), X509_VERSION_3);
        // Valid from a minute ago, so that a small difference between clocks does not matter, and
        // for an hour from now.
        X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
        X509_set_pubkey(certificate.get(), key.get());
        X509_NAME* signer = X509_get_subject_name(certificate.get());
        X509_NAME_add_entry_by_txt(signer, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("tea"), -1,
                                   -1, 0);
        // Issuer and subject are the same name, so the certificate vouches for itself and no known
        // authority stands behind it.
        X509_set_issuer_name(certificate.get(), signer);
        // Has to name the address that Url builds, or the client would refuse the certificate even
        // after its signer is accepted.
        X509_EXTENSION* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        // The certificate takes a copy, so the extension still has to be freed here.
        X509_add_ext(certificate.get(), address, -1);
        X509_EXTENSION_free(address);
        // Signing comes last because the signature covers all the fields set above; a later change
        // would make it invalid.
        X509_sign(certificate.get(), key.get(), EVP_sha256());
        secure.emplace(certificate.get(), key.get());
    }
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    std::unique_ptr<X509, decltype(&X509_free)> certificate{X509_new(), X509_free};
    // Optional because the server can start only after the certificate is signed. Declared last,
    // it is also destroyed before the key and the certificate.
    std::optional<Loopback<httplib::SSLServer>> secure;
};

TEST_F(SecureHttpTest, ACertificateThatNobodySignedIsRefused) {
    HttpReply reply = Fetch({.url = secure->Url("/", "https")});
    EXPECT_EQ(reply.status, 0);
    EXPECT_THAT(reply.error, HasSubstr("certificate"));
}

TEST_F(SecureHttpTest, WhatIsSecretStaysSo) {
    auto signers = folder.Path() / "signers";
    std::unique_ptr<FILE, decltype(&fclose)> file(fopen(signers.c_str(), "w"), fclose);
    PEM_write_X509(file.get(), certificate.get());
    // Closes the file so that its contents are written out before the client reads them.
    file.reset();
    // The client was made before this point, so the variable has to be read when a request is made
    // and not when the client is created.
    setenv("SSL_CERT_FILE", signers.c_str(), 1);
    site.server.Get("/open",
                    [](auto&, httplib::Response& response) { response.set_content("open", "text/plain"); });
    secure->server.Get(
        "/", [](auto&, httplib::Response& response) { response.set_content("secret", "text/plain"); });
    secure->server.Get("/to-open",
                       [&](auto&, httplib::Response& response) { response.set_redirect(site.Url("/open")); });
    EXPECT_EQ(Fetch({.url = secure->Url("/", "https")}).body, "secret");
    // The redirect leads from https to plain http. It must not be followed, so the body is empty
    // and not "open".
    EXPECT_EQ(Fetch({.url = secure->Url("/to-open", "https")}).body, "");
    // The environment belongs to the whole process; left set, it would make later tests accept
    // this signer too.
    unsetenv("SSL_CERT_FILE");
}

TEST(ScriptedHttpTest, AnswersWhenAskedAndKeepsTheRestWaiting) {
    ScriptedHttp http;
    http.answer = [](const HttpRequest& request) {
        // A reply with neither status nor error means "not yet": the exchange stays open and is
        // asked about again at the next Deliver.
        return request.url == "later" ? HttpReply{} : HttpReply{.status = 200, .body = "for " + request.url};
    };
    std::string got;
    HttpExchange now = http.Start({.url = "now"}, [&](const HttpReply& reply) { got = reply.body; });
    HttpExchange later = http.Start({.url = "later"});
    EXPECT_EQ(got, "");
    http.Deliver();
    EXPECT_EQ(got, "for now");
    EXPECT_FALSE(later.IsDone());
    http.answer = [](auto&) { return HttpReply{.error = "no network"}; };
    http.Deliver();
    EXPECT_EQ(later.Reply().error, "no network");
    // Asking again about a waiting request does not record it a second time.
    EXPECT_EQ(http.requests.size(), 2u);
}

}  // namespace
}  // namespace engine
