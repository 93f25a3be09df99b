/*
 * Answers the game's requests and serves its files over HTTP on the loopback address, and can
 * spoil answers on demand for tests. Handlers run on the library's pool threads: they take the one
 * lock, note the request, look for a trouble that waits for it, sit out its delay, and then ask
 * Api or Files. The body itself is sent after the handler has returned, without the lock. Server's
 * methods change the same state under the same lock, so a change counts from the next request that
 * gets it. The end has its own order: wake the delayed, stop listening, join the thread.
 */
#include "localgame/Server.h"

#include <httplib.h>

#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"
#include "localgame/Api.h"
#include "localgame/Files.h"

namespace localgame {
namespace {

constexpr std::string_view playerKey = "m7Kx2pQ9vLw4Rz8T";
constexpr std::string_view jsonType = "application/json";
constexpr size_t largestRequest = 8 << 20;  // the picture of a dressed room travels in one

// Works byte by byte, so a Japanese sign becomes three escapes, and "a b" becomes "a%20b". The
// bytes must be unsigned: isalnum is undefined for negative values.
std::string EscapeForHeader(std::string_view text) {
    std::string escaped;
    for (unsigned char c : text)
        escaped += std::isalnum(c) ? std::string(1, char(c)) : fmt::format("%{:02X}", c);
    return escaped;
}

std::string Write(const Refusal& refusal) {
    return JsonValue{
        {"header",
         {{"status", refusal.status}, {"error_name", refusal.name}, {"error_msg", refusal.message}}}}
        .Text();
}

// Endings are compared with their case. The type also decides in AnswerFile whether a page gets
// the server's address filled in.
std::string_view TypeOf(std::string_view path) {
    constexpr std::pair<std::string_view, std::string_view> types[] = {{".html", "text/html; charset=utf-8"},
                                                                       {".css", "text/css"},
                                                                       {".js", "text/javascript"},
                                                                       {".json", "application/json"},
                                                                       {".png", "image/png"},
                                                                       {".svg", "image/svg+xml"},
                                                                       {".jpg", "image/jpeg"},
                                                                       {".mkv", "video/x-matroska"}};
    for (auto& [ending, type] : types)
        if (path.ends_with(ending)) return type;
    return "application/octet-stream";
}

// Texts that the server hands out name its own address so.
std::string WithAddress(std::string text, const std::string& address) {
    constexpr std::string_view sign = "{server}";
    // Goes on behind the inserted address, so that the inserted text is not searched again.
    for (size_t at = 0; (at = text.find(sign, at)) != text.npos; at += address.size())
        text.replace(at, sign.size(), address);
    return text;
}

// Flips the middle third, counted from the start of the whole body, so the result doesn't depend
// on how the body is cut into pieces. Of 9 bytes, those at 3, 4 and 5 change.
void Damage(std::string& part, uint64_t offset, uint64_t whole) {
    for (size_t i = 0; i < part.size(); ++i)
        if (offset + i >= whole / 3 && offset + i < whole * 2 / 3) part[i] = static_cast<char>(~part[i]);
}

// Announces the full size even if the answer is to be cut, so that the client can tell that bytes
// are missing.
void Send(httplib::Response& response, Body body, std::string_view type, const Trouble& trouble) {
    constexpr size_t piece = 1 << 20;
    uint64_t size = body.size, end = std::min(size, trouble.cutAfter.value_or(size));
    response.set_content_provider(
        size, std::string(type),
        [=, damaged = trouble.damaged](size_t offset, size_t length, httplib::DataSink& sink) {
            // With 300 bytes cut after 100, the first call sends 100 and the second, at offset
            // 100, ends here.
            if (offset >= end) return false;  // breaks the line
            std::string part =
                body.read(offset, std::min({length, piece, static_cast<size_t>(end - offset)}));
            if (damaged) Damage(part, offset, size);
            return sink.write(part.data(), part.size());
        });
}

// Any page in a browser on this machine can send requests here, also by a name that it lets point here. It
// cannot hide its own address, which programs like the client don't send.
bool IsForeign(const httplib::Request& request, int port) {
    std::string host = request.get_header_value("Host");
    bool isHere = host == fmt::format("127.0.0.1:{}", port) || host == fmt::format("localhost:{}", port);
    // A request without Host is foreign. One without Origin passes, and one that has it must name
    // the very host it asks: a page of localhost may not ask 127.0.0.1.
    return !isHere ||
           (request.has_header("Origin") && request.get_header_value("Origin") != "http://" + host);
}

int Bind(httplib::Server& http, int port) {
    constexpr auto loopback = "127.0.0.1";
    if (port == 0) return http.bind_to_any_port(loopback);
    if (!http.bind_to_port(loopback, port)) throw std::runtime_error(fmt::format("port {} is taken", port));
    return port;
}

}  // namespace

// The state behind Server. Its methods don't take the lock themselves, except the destructor and
// the three that answer requests; the others that touch guarded members count on the caller to
// hold it. The api is built with files, so files must stay declared before it.
struct Server::Parts {
    explicit Parts(const Options& options);
    Parts(const Options& options, const std::filesystem::path& data);
    ~Parts();

    void Answer(const httplib::Request& request, httplib::Response& response, bool master);
    void AnswerFile(const httplib::Request& request, httplib::Response& response);
    void AnswerToken(const httplib::Request& request, httplib::Response& response);
    void SetHeaders(httplib::Response& response) const;
    void Remember(const httplib::Request& request, std::string what, std::string data, std::string uuid);
    std::optional<Trouble> Meet(std::string_view what);
    void Wait(std::unique_lock<std::mutex>& held, std::chrono::milliseconds time);
    std::string Url(std::string_view path) const { return fmt::format("http://127.0.0.1:{}/{}", port, path); }
    // A set time stands still and moves only by what has passed: 1000 with 60 passed is 1060. At 0
    // the real clock runs, shifted by the same amount.
    int64_t Now() const { return (time ? time : std::time(nullptr)) + passed; }

    std::mutex lock;  // guards all below but http, thread and port
    std::condition_variable closing;
    bool isClosing = false;
    Files files;
    Api api;
    std::map<std::string, Trouble, std::less<>> troubles;
    bool remembers;
    std::vector<Request> requests;
    // Sent with the game's answers, but not with refusals or files. Values beyond plain ASCII have
    // to be escaped first.
    std::map<std::string, std::string> headers{
        {"Mainte-Mode", "false"},
        {"Mainte-Title", EscapeForHeader("メンテナンス中")},
        {"Mainte-Message", EscapeForHeader("もうしばらくお待ちください。")},
        {"Binary-Version", "1.0.0"},
        {"Minimum-Os-Version", "8.0"}};
    int64_t time = 0;
    int64_t passed = 0;

    httplib::Server http;
    int port;
    std::thread thread;
};

// Settles the folder once, so that files and api are built from the same one.
Server::Parts::Parts(const Options& options)
    : Parts(options, options.data.empty() ? BesideTheProgram() : options.data) {}

Server::Parts::Parts(const Options& options, const std::filesystem::path& data)
    : files(data), api(data, options, files, std::time(nullptr)), remembers(options.remembers) {
    // Runs before the routes are looked up, so it covers all of them. What is refused here is not
    // remembered and uses up no trouble.
    http.set_pre_routing_handler([this](auto& request, auto& response) {
        if (!IsForeign(request, port)) return httplib::Server::HandlerResponse::Unhandled;
        LOG_INFO("refused: a page or a name of another server");
        response.status = 403;
        return httplib::Server::HandlerResponse::Handled;
    });
    // The library itself answers a larger body with 413, and no handler runs.
    http.set_payload_max_length(largestRequest);
    http.Post("/user/api/", [this](auto& request, auto& response) { Answer(request, response, false); });
    http.Post("/master/api/", [this](auto& request, auto& response) { Answer(request, response, true); });
    http.Post("/push/token", [this](auto& request, auto& response) { AnswerToken(request, response); });
    http.Get(".*", [this](auto& request, auto& response) { AnswerFile(request, response); });
    // One exchange a connection: an idle one would keep its thread, and hold up the end of the server.
    http.set_keep_alive_max_count(1);
    http.set_tcp_nodelay(true);
    // A delayed answer keeps its thread for the whole delay, so 16 of them at once hold up
    // everybody else. The library deletes the pool.
    http.new_task_queue = [] { return new httplib::ThreadPool(16); };
    // Not the library's own choice, which lets two servers share a port.
    http.set_socket_options([](socket_t socket) {
        int yes = 1;
        // Lets a new server take the port soon after an old one has ended, while the old
        // connections still linger. It has to be set before Bind, which makes the socket.
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    // Bound before the thread starts: a port that is taken throws while there is nothing to join,
    // and Url needs the number from here on.
    port = Bind(http, options.port);
    headers["Binary-Url"] = Url("web/store/");
    // The constructor then waits until the server runs. Otherwise an early stop() would find
    // nothing to stop, and the join in the destructor would not end.
    thread = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

Server::Parts::~Parts() {
    {
        // Set under the lock, so that a thread just about to wait cannot miss it.
        std::lock_guard guard(lock);
        isClosing = true;
    }
    // Must come before the join, since the listening thread ends only after the handlers have, and
    // a delayed one would sleep out its time.
    closing.notify_all();
    http.stop();
    // After this no handler runs any more, and the members that they use can go.
    thread.join();
}

void Server::Parts::Answer(const httplib::Request& request, httplib::Response& response, bool master) {
    std::unique_lock held(lock);
    // Outside the try block, so that a refusal can be cut or damaged as well.
    Trouble trouble;
    try {
        Envelope envelope = ReadEnvelope(request.body, playerKey);
        if (std::string id = request.get_header_value("X-Request-Id"); IsVisibleAscii(id)) envelope.id = id;
        // An envelope may hold several actions. Each uses up its own trouble, but only the last
        // one met takes effect.
        for (auto& [action, data] : envelope.actions) {
            Remember(request, action, data.Text(), envelope.uuid);
            if (auto met = Meet(action)) trouble = *met;
        }
        Wait(held, trouble.delay);
        // Ends without a body and before the actions are carried out.
        if (trouble.httpStatus) {
            response.status = trouble.httpStatus;
            return;
        }
        // Takes the same way as a refusal by the game, also before any action is done.
        if (!trouble.status.empty()) throw Refusal{trouble.status, "", ""};
        api.BeginDay(std::time(nullptr));  // not Now(): a test that lets time pass lets events end
        std::string body;
        // During maintenance no action is carried out: the body stays empty, and the headers tell
        // the client.
        if (headers["Mainte-Mode"] == "false")
            body = master ? api.AnswerMaster(envelope, Now()) : api.AnswerUser(envelope, Now());
        SetHeaders(response);
        Send(response, Body(WithAddress(std::move(body), Url(""))), jsonType, trouble);
    } catch (const Refusal& refusal) {
        LOG_INFO("refused: {} {} {}", refusal.status, refusal.name, refusal.message);
        // Refusals travel as JSON with the game's status in it, whereas a broken action below gets
        // a bare 500.
        response.status = 400;
        Send(response, Body(Write(refusal)), jsonType, trouble);
    } catch (const std::exception& error) {
        LOG_ERROR("an action broke: {}", error.what());
        response.status = 500;
    }
}

void Server::Parts::AnswerFile(const httplib::Request& request, httplib::Response& response) {
    // Paths are kept without their first slash, as troubles and Requests() name them: "/web/"
    // becomes "web/index.html".
    std::string path = request.path.substr(1);
    if (path.ends_with('/')) path += "index.html";
    std::unique_lock held(lock);
    // Noted before the file is looked for, so that missing ones are remembered too.
    Remember(request, path, "", "");
    Trouble trouble = Meet(path).value_or(Trouble{});
    Wait(held, trouble.delay);
    auto body = path.starts_with("userdata/") ? api.PlayerPicture(path) : files.Find(path);
    // The status of a trouble goes before what was found. Anything but 200 is sent without a body.
    response.status = trouble.httpStatus ? trouble.httpStatus : body ? 200 : 404;
    if (response.status != 200) return;
    auto type = TypeOf(path);
    // Filling in the address changes the length, so such a page is read whole first. Files of
    // other folders, and pictures, go out byte for byte.
    if (path.starts_with("web/") || path.starts_with("promotion/"))
        if (type.starts_with("text/") || type == jsonType)
            body = Body(WithAddress(body->read(0, body->size), Url("")));
    Send(response, std::move(*body), type, trouble);
}

// The service that would send messages to the phone: it takes the phone's token and never writes.
void Server::Parts::AnswerToken(const httplib::Request& request, httplib::Response& response) {
    std::lock_guard guard(lock);
    Remember(request, "push/token", request.body, "");
    response.set_content("{}", std::string(jsonType));
}

void Server::Parts::SetHeaders(httplib::Response& response) const {
    for (auto& [name, value] : headers) response.set_header(name, value);
}

// The list grows with each request until ForgetRequests. When nothing is to be remembered,
// Requests() stays empty and Count gives 0.
void Server::Parts::Remember(const httplib::Request& request, std::string what, std::string data,
                             std::string uuid) {
    if (remembers) requests.push_back({what, data, request.get_header_value("X-Engine-Scene-Name"), uuid});
}

// The trouble that waits for this action or file.
std::optional<Trouble> Server::Parts::Meet(std::string_view what) {
    // The first match in the map's order wins. A folder sorts before what lies in it, so "web/" is
    // met before "web/a.css" if both are set.
    auto found = std::ranges::find_if(troubles, [&](auto& trouble) {
        return what == trouble.first || (trouble.first.ends_with('/') && what.starts_with(trouble.first));
    });
    if (found == troubles.end()) return std::nullopt;
    // A copy, as the entry may be erased next. With times at 2 the first request lowers it to 1
    // and the second removes it; 0 is left alone.
    Trouble trouble = found->second;
    if (trouble.times == 1)
        troubles.erase(found);
    else if (trouble.times > 1)
        --found->second.times;
    return trouble;
}

// Gives up the lock while it waits, so other requests go on and the state may have changed
// afterwards. At the end of the server it returns early, and the answer is still made.
void Server::Parts::Wait(std::unique_lock<std::mutex>& held, std::chrono::milliseconds time) {
    closing.wait_for(held, time, [this] { return isClosing; });
}

Server::Server(Options options) : _parts(std::make_unique<Parts>(options)) {}
// Defined here because the pointer can delete Parts only where Parts is complete.
Server::~Server() = default;

std::string Server::Url(std::string_view path) const { return _parts->Url(path); }

std::string_view Server::Key() { return playerKey; }

void Server::Disturb(std::string_view what, Trouble trouble) {
    std::lock_guard guard(_parts->lock);
    _parts->troubles.insert_or_assign(std::string(what), std::move(trouble));
}

// Requests that already wait have their own copy of the trouble and sit it out.
void Server::Calm() {
    std::lock_guard guard(_parts->lock);
    _parts->troubles.clear();
}

// An empty title or message keeps the one set before, also when maintenance is switched off.
void Server::SetMaintenance(bool on, std::string title, std::string message) {
    std::lock_guard guard(_parts->lock);
    _parts->headers["Mainte-Mode"] = on ? "true" : "false";
    if (!title.empty()) _parts->headers["Mainte-Title"] = EscapeForHeader(title);
    if (!message.empty()) _parts->headers["Mainte-Message"] = EscapeForHeader(message);
}

void Server::SetStoreVersion(std::string version) {
    std::lock_guard guard(_parts->lock);
    _parts->headers["Binary-Version"] = std::move(version);
}

// Drops what PassTime has added, so that the clock shows exactly this time.
void Server::SetTime(int64_t now) {
    std::lock_guard guard(_parts->lock);
    _parts->time = now;
    _parts->passed = 0;
}

// Adds up over several calls: twice 60 seconds put the clock 120 ahead.
void Server::PassTime(std::chrono::seconds time) {
    std::lock_guard guard(_parts->lock);
    _parts->passed += time.count();
}

int64_t Server::Now() const {
    std::lock_guard guard(_parts->lock);
    return _parts->Now();
}

void Server::Offer(Partition partition) {
    std::lock_guard guard(_parts->lock);
    _parts->files.Offer(std::move(partition));
}

void Server::SetData(Endpoint endpoint, std::string_view action, std::string_view json) {
    std::lock_guard guard(_parts->lock);
    _parts->api.Set(endpoint, action, std::string(json));
}

// The copy is made under the lock, inside Change, and stays as it is when the player goes on.
Player Server::GetPlayer() {
    std::optional<Player> player;
    Change([&](Visit& visit) { player = visit.player; });
    return std::move(*player);
}

// The function runs with the lock held, and the mutex can't be taken twice: calling Now(),
// Disturb() or another method that locks from inside it would hang.
void Server::Change(const std::function<void(Visit&)>& change) {
    std::lock_guard guard(_parts->lock);
    _parts->api.Change(_parts->Now(), change);
}

// A copy, so that the caller can go through it while new requests come in.
std::vector<Request> Server::Requests() const {
    std::lock_guard guard(_parts->lock);
    return _parts->requests;
}

// Takes no lock, as Requests() does. Names must match whole, unlike in Disturb: "web/" doesn't
// count "web/index.html".
int Server::Count(std::string_view what) const {
    auto requests = Requests();
    return static_cast<int>(
        std::ranges::count_if(requests, [&](auto& request) { return request.what == what; }));
}

void Server::ForgetRequests() {
    std::lock_guard guard(_parts->lock);
    _parts->requests.clear();
}

}  // namespace localgame
