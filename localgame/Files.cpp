/*
 * Finds the files to hand out by the beginning of their path, and builds the package list that
 * tells where they are. Offer adds a partition to both the folders and the list, then renews the
 * hash, which is taken from the finished list. Contents are not loaded here: Find returns a Body
 * that reads from the open file on request.
 */
#include "localgame/Files.h"

#include <fmt/format.h>

#include <fstream>

#include "foundations/Crypt.h"
#include "localgame/Data.h"

namespace localgame {

using rosarium::Json;
using rosarium::JsonValue;

namespace {

// Files of packages that are read one by one carry a block of this size, which their reader drops.
constexpr size_t leadingBlock = 30;

// Joining a folder with an absolute path would drop the folder, and ".." would climb out of it.
// Whole path components are compared, so a name such as "a..b" passes.
bool LeadsOut(const std::filesystem::path& path) {
    return path.is_absolute() || std::ranges::find(path, "..") != path.end();
}

std::string OfferedPath(const Partition& partition) {
    // The closing slash keeps partition 1 from also matching paths of partition 10.
    return fmt::format("offered/{}/{}/", partition.package, partition.number);
}

}  // namespace

std::filesystem::path BesideTheProgram() {
    // Taken from the running program's own link, so the working directory does not matter.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "localgame";
}

Body::Body(std::string text) : size(text.size()) {
    read = [text = std::move(text)](uint64_t offset, size_t length) { return text.substr(offset, length); };
}

Body::Body(const std::filesystem::path& file, size_t leading)
    : size(std::filesystem::file_size(file) + leading) {
    // A std::function must be copyable and a stream is not, hence the shared pointer. Copies share
    // one read position, so each read seeks first.
    auto in = std::make_shared<std::ifstream>(file, std::ios::binary);
    read = [in, leading](uint64_t offset, size_t length) {
        std::string bytes(length, '\0');
        // With 30 leading bytes, a read of 50 from offset 10 keeps 20 zero bytes, then seeks to 0
        // in the file and reads 30. From offset 100 nothing is kept and the file is read from 70.
        size_t filled = offset < leading ? std::min<size_t>(leading - offset, length) : 0;
        in->seekg(static_cast<std::streamoff>(offset + filled - leading));
        in->read(bytes.data() + filled, static_cast<std::streamsize>(length - filled));
        return bytes;
    };
}

Files::Files(const std::filesystem::path& data)
    : _folders{{"packages/", {data / "packages"}}, {"not_packages/", {data / "not_packages", leadingBlock}},
               {"web/", {data / "pages"}},         {"web/fonts/", {data / "fonts"}},
               {"web/films/", {data / "films"}},   {"promotion/", {data / "promotion"}},
               {"pictures/", {data / "pictures"}}},
      _manifest(ReadJson(data / "packages/manifest.json")) {
    // Needs the folders, the manifest and the offers, which are all initialized by now.
    UpdateHash();
}

std::optional<Body> Files::Find(const std::string& path) const {
    // Several beginnings can match, so a miss goes on to the next. "web/fonts/a" is first sought
    // as "fonts/a" among the pages, then as "a" among the fonts.
    for (auto& [beginning, folder] : _folders) {
        if (!path.starts_with(beginning)) continue;
        std::filesystem::path inside = path.substr(beginning.size());
        if (LeadsOut(inside)) continue;
        auto file = folder.path / inside;
        if (std::filesystem::is_regular_file(file)) return Body(file, folder.leading);
    }
    return std::nullopt;
}

void Files::Offer(Partition partition) {
    bool isFolder = std::filesystem::is_directory(partition.content);
    // A single file is served from its parent folder without the leading block. Offering the same
    // package and number again replaces the earlier entry.
    _folders[OfferedPath(partition)] =
        isFolder ? Folder{partition.content, leadingBlock} : Folder{partition.content.parent_path()};
    _offered[{partition.package, partition.number}] = partition;
    UpdateHash();
}

JsonValue Files::Manifest() const {
    JsonValue index = JsonValue::Array();
    for (const Json& package : _manifest["index"].Elements()) {
        JsonValue entry(package);
        entry["partitions"] = Partitions(package);
        index.Add(entry);
    }
    return {{"index", index}};
}

JsonValue Files::Partitions(const Json& package) const {
    JsonValue partitions = package["partitions"];
    bool isFirst = true;
    for (auto& [place, offered] : _offered) {
        if (offered.package != package.GetAsString("code")) continue;
        // The first offer for a package discards the partitions of the manifest, and later ones
        // are added to it. A package without offers keeps its own.
        if (std::exchange(isFirst, false)) partitions = JsonValue::Array();
        bool isFolder = std::filesystem::is_directory(offered.content);
        std::string url = "{server}" + OfferedPath(offered);
        if (isFolder)
            url.pop_back();
        else
            url += offered.content.filename().string();
        // A folder has no file size to ask for, so it counts as 0 unless the offer states a size.
        int64_t size = isFolder ? 0 : static_cast<int64_t>(std::filesystem::file_size(offered.content));
        partitions.Add({{"number", offered.number},
                        {"url", url},
                        {"version", offered.version},
                        {"size", offered.size.value_or(size)},
                        {"expired_at", offered.expiredAt}});
    }
    return partitions;
}

// Hashing the whole text means that a new version, size or address changes it too.
void Files::UpdateHash() { _hash = rosarium::Hash::MakeSHA1(Manifest().Text()); }

}  // namespace localgame
