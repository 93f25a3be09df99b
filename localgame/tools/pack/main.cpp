#include <fmt/format.h>
#include <fmt/ranges.h>
#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "localgame/tools/Lists.h"

// Packs what the lists in localgame/packages/ name, when the program is built: archives, folders of single
// files, and the manifest that names them all. What has not changed is left alone.
namespace fs = std::filesystem;

namespace {

struct Part {
    std::string package;
    int number = 1;
    bool isFolder = false;                    // read file by file, so not packed
    std::map<std::string, fs::path> files{};  // by path in the package
};

struct Packer {
    fs::path out;
    std::vector<fs::path> roots;  // where sources are looked for, in this order
    std::vector<fs::path> sources;
    std::vector<Part> parts;

    fs::path FindSource(const std::string& name) {
        for (auto& root : roots)
            if (fs::exists(root / name)) return root / name;
        throw std::runtime_error(
            fmt::format("'{}' is in none of the folders {}", name, fmt::join(Names(), ", ")));
    }

    std::vector<std::string> Names() const { return {roots.begin(), roots.end()}; }

    void AddFile(Part& part, const std::string& path, const fs::path& source) {
        part.files[path] = source;
        sources.push_back(source);
    }

    fs::path MakeArchive(const std::string& name, const std::string& folder);

    // One file, a folder that becomes an archive of its own ("figures/sorei/"), or all files that fit a
    // source with a star: "sound/voice_b_*.ogg" as "yorin_*.ogg".
    void AddFiles(Part& part, const std::string& path, const std::string& source) {
        if (source.ends_with('/')) return AddFile(part, path, MakeArchive(path, source));
        size_t star = source.find('*');
        if (star == source.npos) return AddFile(part, path, FindSource(source));
        std::string before = source.substr(0, star), after = source.substr(star + 1);
        std::string folder = before.substr(0, before.rfind('/') + 1);
        bool fitted = false;
        for (auto& root : roots) {
            if (!fs::is_directory(root / folder)) continue;
            sources.push_back(root / folder);  // changes when a file comes or goes
            for (auto& file : fs::recursive_directory_iterator(root / folder)) {
                std::string name = file.path().lexically_relative(root).generic_string();
                if (!file.is_regular_file() || !name.starts_with(before) || !name.ends_with(after)) continue;
                std::string target = path;
                target.replace(target.find('*'), 1, name, before.size(),
                               name.size() - before.size() - after.size());
                AddFile(part, target, file.path());
                fitted = true;
            }
        }
        if (!fitted) throw std::runtime_error(fmt::format("nothing fits '{}'", source));
    }

    // Several lists may add to one part. The parts of a package stay together.
    Part& FindPart(const std::string& package, int number, bool isFolder) {
        auto part = std::ranges::find(parts, package, &Part::package);
        for (; part != parts.end() && part->package == package; ++part) {
            if (part->number == number) return *part;
            isFolder = part->isFolder;
        }
        return *parts.insert(part, {package, number, isFolder});
    }

    // "Code" or "Code dir" begins a package; below it stand "path source" lines and "part 2" for its next
    // part.
    void Read(const fs::path& contents) {
        Part* part = nullptr;
        std::ifstream in(contents);
        std::string line;
        for (int number = 1; std::getline(in, line); ++number) {
            std::istringstream words(line.substr(0, line.find('#')));
            std::string first, second;
            if (!(words >> first)) continue;
            words >> second;
            bool isHead = !std::isspace(static_cast<unsigned char>(line[0]));
            try {
                if (isHead)
                    part = &FindPart(first, 1, second == "dir");
                else if (!part || second.empty())
                    throw std::runtime_error("a package, or a path and its source, should stand here");
                else if (first == "part")
                    part = &FindPart(std::string(part->package), std::stoi(second), part->isFolder);
                else
                    AddFiles(*part, first, second);
            } catch (const std::exception& error) {
                throw std::runtime_error(fmt::format("{}:{}: {}", contents.string(), number, error.what()));
            }
        }
    }
};

std::string ReadWhole(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// A positive number that changes with any name or content.
int VersionOf(const Part& part) {
    uint64_t hash = 1469598103934665603u;
    auto add = [&](const std::string& text) {
        for (unsigned char c : text) hash = (hash ^ c) * 1099511628211u;
    };
    for (auto& [path, source] : part.files) {
        add(path);
        add(ReadWhole(source));
    }
    return static_cast<int>((hash ^ hash >> 32) & 0x3fffffff) + 1;
}

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

bool IsPacked(const fs::path& archive, const std::string& version) {
    Archive zip(zip_open(archive.c_str(), ZIP_RDONLY, nullptr), zip_discard);
    if (!zip) return false;
    int length = 0;
    const char* comment = zip_get_archive_comment(zip.get(), &length, 0);
    return comment && std::string(comment, static_cast<size_t>(length)) == version;
}

void Pack(const Part& part, const fs::path& archive, int version) {
    std::string mark = std::to_string(version);
    if (IsPacked(archive, mark)) return;
    fs::create_directories(archive.parent_path());
    Archive zip(zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr), zip_discard);
    if (!zip) throw std::runtime_error(archive.string() + " cannot be written");
    for (auto& [path, source] : part.files) {
        zip_source_t* content = zip_source_file(zip.get(), source.c_str(), 0, -1);
        auto place = zip_file_add(zip.get(), path.c_str(), content, ZIP_FL_ENC_UTF_8);
        if (place < 0) throw std::runtime_error(archive.string() + ": " + zip_strerror(zip.get()));
        zip_set_file_compression(zip.get(), static_cast<zip_uint64_t>(place), ZIP_CM_STORE, 0);
        // The same files give the same archive, also on another day.
        zip_file_set_mtime(zip.get(), static_cast<zip_uint64_t>(place), 0, 0);
    }
    zip_set_archive_comment(zip.get(), mark.data(), static_cast<zip_uint16_t>(mark.size()));
    if (zip_close(zip.get()) != 0)
        throw std::runtime_error(archive.string() + ": " + zip_strerror(zip.get()));
    (void)zip.release();  // closed
}

fs::path Packer::MakeArchive(const std::string& name, const std::string& folder) {
    Part inner;
    AddFiles(inner, "*", folder + "*");
    fs::path archive = out / "archives" / name;
    Pack(inner, archive, VersionOf(inner));
    return archive;
}

void LayOut(const Part& part, const fs::path& folder) {
    fs::remove_all(folder);
    fs::create_directories(folder);
    for (auto& [path, source] : part.files) {
        fs::create_directories((folder / path).parent_path());
        fs::copy_file(source, folder / path);
    }
}

// The manifest's entry for one part; the address of the server is put in when it is sent.
std::string Put(const Part& part, const fs::path& out) {
    int version = VersionOf(part);
    std::string url =
        fmt::format("{}/{}/{}", part.isFolder ? "not_packages" : "packages", part.package, part.number);
    uintmax_t size = 0;
    if (part.isFolder) {
        LayOut(part, out / url);
    } else {
        url += ".zip";
        Pack(part, out / url, version);
        size = fs::file_size(out / url);
    }
    return fmt::format(R"({{"number":{},"url":"{{server}}{}","version":{},"size":{},"expired_at":0}})",
                       part.number, url, version, size);
}

void PackAll(Packer& packer, const fs::path& contents) {
    // The main list gives the packages their order; those of single subjects lie beside it.
    packer.Read(contents);
    for (const fs::path& list : localgame::ListsIn(contents.parent_path()))
        if (list != contents) packer.Read(list);
    const std::vector<Part>& parts = packer.parts;
    std::vector<std::string> index;
    for (auto part = parts.begin(); part != parts.end();) {
        std::vector<std::string> partitions;
        auto next = part;
        for (; next != parts.end() && next->package == part->package; ++next)
            if (!next->files.empty()) partitions.push_back(Put(*next, packer.out));
        index.push_back(fmt::format(R"({{"code":"{}","filesystem":"{}","partitions":[{}]}})", part->package,
                                    part->isFolder ? "dir" : "medi", fmt::join(partitions, ",")));
        part = next;
    }
    fs::path manifest = packer.out / "packages/manifest.json";
    fs::create_directories(manifest.parent_path());
    std::ofstream(manifest) << fmt::format("{{\"index\":[\n{}\n]}}\n", fmt::join(index, ",\n"));

    // For the build: what to watch. Named from its folder on, since those above may have a space or an
    // apostrophe.
    const fs::path build = packer.out.parent_path();
    std::ofstream watched(packer.out / "packages/sources.d");
    watched << manifest.lexically_relative(build).string() << ":";
    for (auto& source : packer.sources) watched << " \\\n  " << source.lexically_relative(build).string();
    watched << "\n";
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 4) {
        std::cerr << "usage: pack CONTENTS.txt OUT SOURCES…\n";
        return 1;
    }
    try {
        Packer packer{argv[2], {argv + 3, argv + argc}, {}};
        PackAll(packer, argv[1]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
