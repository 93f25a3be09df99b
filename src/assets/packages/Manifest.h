#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundations/Record.h"

namespace rosarium {

namespace FileSystem {
// Medi: each partition is an archive, downloaded whole. AssetPack: the same, but its size is never announced.
// Directory: a folder on the content server, whose files are fetched when they are first read.
enum class TYPE { Medi, Directory, AssetPack };
}  // namespace FileSystem

// A numbered part of a package.
struct Partition {
    static constexpr int64_t UnlimitedExpiredAt = 0;

    std::string Code;  // of the package
    int32_t Number = 0;
    std::string Url;
    std::string Version = "0";
    int64_t Size = 0;  // as announced; only progress goes by it
    int64_t ExpiredAt = UnlimitedExpiredAt;
    bool isExpired = false;

    void Read(Fields& fields);
};

// What the content servers offer for one package.
struct Manifest {
    std::string Code;
    FileSystem::TYPE Filesystem = FileSystem::TYPE::Medi;
    std::vector<Partition> Partitions;

    void Read(Fields& fields);
    // Decides what has expired at that time of the server.
    void SetTime(int64_t timestamp);
};

}  // namespace rosarium
