/*
 * Reads what the servers offer for a package and marks the partitions whose time is over. Read has
 * to come before SetTime, which judges the partitions that Read has filled in.
 */
#include "assets/packages/Manifest.h"

namespace rosarium {

void Partition::Read(Fields& fields) {
    int64_t version = 0;
    fields.Optional("number, url, version, expired_at", Number, Url, version, ExpiredAt);
    fields.Within(0, int64_t{1} << 40).Optional("size", Size);
    Version = std::to_string(version);
}

void Manifest::Read(Fields& fields) {
    std::string filesystem;
    fields.Optional("code, filesystem, partitions", Code, filesystem, Partitions);
    if (filesystem == "dir") Filesystem = FileSystem::TYPE::Directory;
    if (filesystem == "ab") Filesystem = FileSystem::TYPE::AssetPack;
    for (Partition& partition : Partitions) partition.Code = Code;
}

void Manifest::SetTime(int64_t timestamp) {
    for (Partition& partition : Partitions) {
        // With a limit of 100 a partition is still good at 100 and expired at 101.
        partition.isExpired =
            Partition::UnlimitedExpiredAt < partition.ExpiredAt && partition.ExpiredAt < timestamp;
    }
}

}  // namespace rosarium
