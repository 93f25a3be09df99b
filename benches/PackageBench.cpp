/*
 * Measures how packages are installed and read: time against curl, many parts against one, memory
 * growth, and reading from an open archive against plain files. PackageServer writes archives of
 * noise and offers them from a forked process, so that serving costs the measured process neither
 * time nor memory. Loading joins that server to a headless client, which fetches the manifest once
 * and can then load a package repeatedly. Every load first deletes what was installed, outside the
 * measured time, so that repeated measurements start alike. A step that fails throws instead of
 * giving a time.
 */
#include <fcntl.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>
#include <zip.h>

#include <csignal>
#include <fstream>

#include "assets/packages/Binder.h"
#include "assets/packages/Packages.h"
#include "assets/packages/ResourceDataManager.h"
#include "benches/Bench.h"
#include "benches/Megabytes.h"
#include "core/CoreManager.h"
#include "harness/Headless.h"

namespace rosarium::benches {
namespace {

namespace fs = std::filesystem;

constexpr size_t Megabyte = 1 << 20;

double SecondsOf(const std::function<void()>& work) {
    auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

// What cannot be packed any smaller, as pictures are.
std::string Noise(size_t size, uint32_t seed) {
    std::string noise(size, 0);
    // Fills four bytes at a time. With a size of 10 it writes at 0 and 4, and the last two bytes
    // stay zero.
    for (size_t i = 0; i + 4 <= size; i += 4) {
        // Unsigned arithmetic wraps at 2^32, so the same seed gives the same bytes in every run.
        seed = seed * 1664525 + 1013904223;
        std::memcpy(&noise[i], &seed, 4);
    }
    return noise;
}

// Written in pieces as a download arrives, since that decides how quickly it is read later.
void Write(const fs::path& file, std::string_view bytes) {
    constexpr size_t piece = 16 << 10;
    std::FILE* out = std::fopen(file.c_str(), "wb");
    // Without a buffer each fwrite goes to the file by itself. Otherwise the C library could join
    // the pieces to larger writes.
    std::setvbuf(out, nullptr, _IONBF, 0);
    // The minimum keeps the last step within the text: 40,000 bytes go out as 16,384, 16,384 and
    // 7,232.
    for (; !bytes.empty(); bytes.remove_prefix(std::min(piece, bytes.size()))) {
        std::fwrite(bytes.data(), 1, std::min(piece, bytes.size()), out);
    }
    std::fclose(out);
}

// Stores the files without compressing them. libzip reads the sources while closing the archive,
// so they have to stay unchanged until zip_close has returned.
void Pack(const fs::path& archive, const std::vector<fs::path>& files) {
    zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const fs::path& file : files) {
        // The entry gets the bare file name, without its folder; the reading bench looks its
        // pictures up by that name.
        auto place = zip_file_add(zip, file.filename().c_str(), zip_source_file(zip, file.c_str(), 0, -1), 0);
        zip_set_file_compression(zip, zip_uint64_t(place), ZIP_CM_STORE, 0);
    }
    if (zip_close(zip) != 0) throw std::runtime_error("the archive could not be written");
    // libzip has written the archive in its own way, so it is read back whole and written again in
    // pieces.
    Write(archive, engine::ReadFile(archive).value());
}

// The local game server as a process of its own, with packages of noise: one part of 200 MB, and the same in
// eleven.
class PackageServer {
  public:
    PackageServer() {
        Write(_folder.Path() / "noise", Noise(200 * Megabyte, 1));
        Pack(_folder.Path() / "whole.zip", {_folder.Path() / "noise"});
        // The same file is filled anew, which is possible because whole.zip is already closed. A
        // part holds 209,715,200 / 11 = 19,065,018 bytes, so that eleven of them are two bytes
        // short of the whole.
        Write(_folder.Path() / "noise", Noise(200 * Megabyte / (Parts), 1));
        Pack(_folder.Path() / "part.zip", {_folder.Path() / "noise"});
        int pipes[2];
        if (pipe(pipes) != 0) throw std::runtime_error("no pipe");
        _process = fork();
        // The child stays in Serve for good and so never reaches the rest of the constructor or
        // the parent's objects further up the stack.
        if (_process == 0) Serve(pipes[1]);
        char url[100] = "";
        // Waits here until the child has written its address, which it does after everything is
        // offered. One byte is left out of the read, so the zeroed buffer always ends in a zero.
        if (read(pipes[0], url, sizeof url - 1) <= 0) throw std::runtime_error("the server did not start");
        _url = url;
        close(pipes[0]);
        close(pipes[1]);
    }
    // SIGKILL ends the child without running destructors, so its copy of _folder is not cleaned up
    // there; the parent's own copy goes after this body. waitpid then keeps no dead process
    // behind.
    ~PackageServer() {
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
    }
    PackageServer(const PackageServer&) = delete;
    PackageServer& operator=(const PackageServer&) = delete;

    static constexpr int Parts = 11;
    const std::string& Url() const { return _url; }
    std::string WholeUrl() const { return _url + "offered/PackageTextureCard/1/whole.zip"; }

  private:
    // Runs in the child. The server lives on this stack frame, so the function must not return
    // while packages are wanted; pause keeps it there until the kill.
    [[noreturn]] void Serve(int out) {
        localgame::Server server;
        server.Offer({.package = "PackageTextureCard", .content = _folder.Path() / "whole.zip"});
        // Numbers run from 1 to 11, and all of them offer the same archive.
        for (int i = 1; i <= Parts; ++i) {
            server.Offer(
                {.package = "PackageTextureItem", .content = _folder.Path() / "part.zip", .number = i});
        }
        std::string url = server.Url();
        if (write(out, url.data(), url.size()) <= 0) _exit(1);
        while (true) pause();
    }

    engine::TemporaryFolder _folder;
    pid_t _process = 0;
    std::string _url;
};

// A client that has asked what there is, and loads packages as often as one likes.
class Loading {
  public:
    Loading() {
        if (!_client.Result(Packages().UpdateManifestData())) throw std::runtime_error("no manifest");
    }
    const PackageServer& Server() const { return _server; }
    const fs::path& Folder() const { return _device.Path(); }

    // Gives the seconds of the loading alone. eachFrame is handed on to the client's waiting,
    // which lets a caller take samples meanwhile.
    double Load(const Package& package, const std::function<void()>& eachFrame = [] {}) {
        // Wraps the handle of the deletion in a routine with a result, so that the client can wait
        // for it as for a load.
        auto empty = [](RoutineHandle deleting) -> Routine<bool> {
            co_await deleting;
            co_return true;
        };
        _client.Result(empty(Packages().DeleteAllResource()));
        bool isLoaded = false;
        double seconds = SecondsOf([&] { isLoaded = _client.Result(PackageSet{package}.Load(), eachFrame); });
        if (!isLoaded) throw std::runtime_error("the package could not be loaded");
        return seconds;
    }

  private:
    static ResourceDataManager& Packages() { return CoreManager::Instance().ResourceDataManager(); }

    // The order matters: the client is built from the folder and the server's address, and as the
    // last member it is destroyed first.
    PackageServer _server;
    engine::TemporaryFolder _device;
    Headless _client{_device.Path(), _server.Url()};
};

BENCH("installing a package of 200 MB, against curl storing it", 1.5) {
    Loading loading;
    // With -f curl ends with an error code on an HTTP error, which the check of std::system turns
    // into an exception. The time includes starting the shell and curl.
    std::string curl = fmt::format("curl -sf -o '{}' '{}'", (loading.Folder() / "rival").string(),
                                   loading.Server().WholeUrl());
    bench.Figure(
        "s", [&] { return loading.Load(PackageTextureCard); },
        [&] {
            return SecondsOf([&] {
                if (std::system(curl.c_str()) != 0) throw std::runtime_error("curl failed");
            });
        });
}

BENCH("installing 200 MB in 11 parts, against one part and 20 frames", 1.0) {
    Loading loading;
    // Two frames are allowed for every part after the first: (11 - 1) * 2 = 20.
    constexpr double twoFrames = 2 * std::chrono::duration<double>(Headless::frame).count();
    bench.Figure(
        "s", [&] { return loading.Load(PackageTextureItem); },
        [&] { return loading.Load(PackageTextureCard) + (PackageServer::Parts - 1) * twoFrames; });
}

BENCH("memory while 200 MB are installed, above the idle client, against 32 MB", 1.0) {
    Loading loading;
    // Taken once, after the manifest is there, so that the client's own memory is not counted as
    // part of the installing.
    const double idle = ResidentMegabytes();
    bench.Figure(
        "MB",
        [&] {
            // Starting from the idle value keeps the result from falling below zero. The peak is
            // the largest sample taken between frames, not a continuous one.
            double most = idle;
            loading.Load(PackageTextureCard, [&] { most = std::max(most, ResidentMegabytes()); });
            return most - idle;
        },
        [] { return 32.0; });
}

std::string ReadPlainly(const fs::path& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status{};
    fstat(file, &status);
    std::string bytes(size_t(status.st_size), 0);
    size_t filled = 0;
    // A read may give less than was asked for, so it goes on behind what is filled. Once the text
    // is full, zero bytes are asked for, and the 0 that comes back ends the loop.
    for (ssize_t got; (got = read(file, bytes.data() + filled, bytes.size() - filled)) > 0;)
        filled += size_t(got);
    close(file);
    return bytes;
}

BENCH("reading 2,000 pictures out of an open package, against plain files", 1.1) {
    engine::TemporaryFolder folder;
    std::vector<fs::path> files;
    for (uint32_t i = 0; i < 2000; ++i) {
        files.push_back(folder.Path() / fmt::format("{}.png", i));
        // The remainder is taken of the whole product, so sizes lie between 20,000 and 179,999
        // bytes: picture 1 has 27,919, picture 21 has 26,299.
        Write(files.back(), Noise(20'000 + i * 7919 % 160'000, i));
    }
    fs::path archive = folder.Path() / "pictures.zip";
    Pack(archive, files);
    auto read = [&](auto readOne) {
        return SecondsOf([&] {
            // 797 and 2,000 have no common divisor, so every file is read exactly once, in a
            // scattered order: 0, 797, 1594, 391 and so on.
            for (size_t i = 0; i < files.size(); ++i) readOne(files[i * 797 % files.size()]);
        });
    };
    bench.Figure(
        "s",
        [&] {
            // Opening and binding happen before the clock starts in read, so the figure holds the
            // lookups and the reading alone.
            MediBinder binder(PackageDataRequest::DecryptTypes::None);
            binder.Bind(1, archive);
            return read([&](const fs::path& file) { Keep(binder.LoadByte(file.filename()).View().data()); });
        },
        [&] { return read([](const fs::path& file) { Keep(ReadPlainly(file).data()); }); });
}

}  // namespace
}  // namespace rosarium::benches
