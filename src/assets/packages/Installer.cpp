/*
 * Downloads package files and checks them, with one routine for each destination. Install hands
 * out a shared Installation, which Fetch updates while the bytes arrive and settles at the end.
 * The store's record is withdrawn before the download and written again only when no fault was
 * found.
 */
#include "assets/packages/Installer.h"

#include "assets/packages/Archive.h"
#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {

REGISTER_COMPONENT(Installer);

namespace {

// While one begins or ends, the line is busy with the other. More would only leave more unfinished when it
// breaks.
constexpr int archivesAtOnce = 2;

}  // namespace

std::shared_ptr<Installation> Installer::Install(const CachedFile& file) {
    auto& running = _running[file.DstPath];
    if (running) return running;
    auto installation = running = std::make_shared<Installation>();
    (void)StartRoutine(Fetch(file, installation));
    // Not the map's entry, which Fetch erases when it ends.
    return installation;
}

void Installer::StopAll() {
    StopRoutines();
    // Stopped routines no longer reach their own clearing up, so the count, the map and the
    // waiting callers are settled here.
    _archives = 0;
    for (auto& [path, installation] : std::exchange(_running, {})) {
        installation->status = Installation::Status::Error;
        installation->isFailureTold = true;
    }
}

Routine<> Installer::Fetch(CachedFile file, std::shared_ptr<Installation> installation) {
    if (file.isArchive) {
        // A third archive waits here until one of two has been checked; single files pass without
        // a limit.
        co_await Until([this] { return _archives < archivesAtOnce; });
        ++_archives;
    }
    file.Forget();
    file.ClearWay();
    HttpExchange exchange = GetGame().Keep<Platform>().http->Start({.url = file.Url, .toFile = file.DstPath});
    co_await Until([&] {
        installation->receivedSize = exchange.ReceivedBytes();
        return exchange.IsDone();
    });
    std::string fault = co_await FindFault(file, exchange.Reply());
    if (fault.empty()) {
        file.Save();
        LOG_INFO("Download Done. {}", file.Url);
    } else if (file.isArchive) {
        LOG_ERROR("MediInstaller: {} {}", fault, file.Url);
    } else {
        // When the text is missing, find gives npos; capped to the length it yields an empty
        // string, where substr would otherwise throw.
        size_t site = std::min(file.Url.find("not_packages"), file.Url.size());
        LOG_ERROR("DirectoryBinder Error: {}: [url] {}", fault, file.Url.substr(site));
    }
    if (file.isArchive) --_archives;
    // Comes after Save, so whoever sees Complete also finds the file recorded. With the entry
    // erased, a later Install starts afresh.
    installation->status = fault.empty() ? Installation::Status::Complete : Installation::Status::Error;
    _running.erase(file.DstPath);
}

Routine<std::string> Installer::FindFault(const CachedFile& file, const HttpReply& reply) {
    // An empty answer means no fault; status 0 means that the error text has to tell what
    // happened.
    if (reply.status == 0) co_return reply.error;
    if (reply.status != 200) co_return std::to_string(reply.status);
    if (!file.isArchive) co_return "";
    bool opens = co_await GetGame().Keep<Platform>().workers->Run(
        [path = file.DstPath] { return Archive::Open(path) != nullptr; });
    co_return opens ? "" : "no archive";
}

}  // namespace rosarium
