/*
 * Starts the client, counts the manager's two failure events, and turns maps of file names and
 * contents into zip archives that the local server offers.
 */
#include "tests/assets/PackageFixture.h"

#include <zip.h>

using namespace rosarium;

PackageFixture::PackageFixture(Vector2 screen) : journey(screen) {
    journey.Idle();
    manager.onNetworkError.Subscribe(manager, [this] { ++networkErrors; });
    manager.onCanNotReadResource.Subscribe(manager, [this] { ++unreadable; });
}

std::filesystem::path PackageFixture::Pack(const Contents& files) {
    // A folder of its own for each archive, so that those offered earlier stay unchanged.
    std::filesystem::path archive = folder.Path() / std::to_string(++_archives) / "part.zip";
    std::filesystem::create_directories(archive.parent_path());
    zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE, nullptr);
    // libzip reads these buffers only in zip_close and does not copy them, so the map must live
    // until then.
    for (auto& [path, bytes] : files) {
        auto place =
            zip_file_add(zip, path.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
        zip_set_file_compression(zip, zip_uint64_t(place), ZIP_CM_STORE, 0);
    }
    EXPECT_EQ(zip_close(zip), 0);
    return archive;
}

void PackageFixture::Offer(const Package& package, const Contents& files, int number, int version) {
    server.Offer({.package = package.Code(), .content = Pack(files), .number = number, .version = version});
}
