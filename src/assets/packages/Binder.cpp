/*
 * Finds the bytes of a path in one package, whether that consists of archives or of single files.
 * Both kinds pass what they have read through Decrypt, and collect the disk files that prove
 * broken until TakeDamaged hands them over.
 */
#include "assets/packages/Binder.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace rosarium {

std::set<std::filesystem::path> BaseBinder::TakeDamaged() {
    std::lock_guard guard(_lock);
    return std::exchange(_damaged, {});
}

void BaseBinder::NoteDamaged(const std::filesystem::path& file) const {
    std::lock_guard guard(_lock);
    _damaged.insert(file);
}

Bytes BaseBinder::Decrypt(const Bytes& bytes, const std::filesystem::path& file) const {
    constexpr size_t leadingBlock = 30;
    if (_decryptType == DecryptTypes::None || bytes.Empty()) return bytes;
    // A file of 100 bytes gives its last 70, while one of 20 is noted as damaged. Empty input was
    // returned above, so a missing file is not taken for a broken one.
    if (bytes.Size() >= leadingBlock) return bytes.Without(leadingBlock);
    NoteDamaged(file);
    return {};
}

void MediBinder::Bind(int number, const std::filesystem::path& file) {
    if (auto archive = Archive::Open(file)) {
        _mounts[number] = {file, std::move(archive)};
        return;
    }
    LOG_WARNING("{} cannot be mounted", file.string());
    NoteDamaged(file);
}

Bytes MediBinder::LoadByte(const std::string& path) const {
    // Runs from the highest number down. An empty answer moves on to the next partition, but a
    // damaged entry ends the search, so no older content takes its place unnoticed.
    for (auto& [number, mount] : _mounts) {
        Option<Bytes> bytes = mount.archive->Read(path);
        if (!bytes) {
            NoteDamaged(mount.file);
            return {};
        }
        if (!bytes->Empty()) return Decrypt(*bytes, mount.file);
    }
    return {};
}

std::vector<std::string> MediBinder::Files() const {
    std::vector<std::string> files;
    for (auto& [number, mount] : _mounts) {
        auto more = mount.archive->Files();
        // A path that several partitions hold is listed once for each.
        files.insert(files.end(), more.begin(), more.end());
    }
    return files;
}

DirectoryBinder::DirectoryBinder(DecryptTypes decryptType, Partition partition, Installer& installer)
    : BaseBinder(decryptType),
      _partition(std::move(partition)),
      _folder(CachedFile::FolderOf(_partition)),
      _installer(installer) {}

std::shared_ptr<const Installation> DirectoryBinder::Fetch(const std::string& path) {
    CachedFile file = CachedFile::Single(_partition, path);
    return file.Exists() || !_installer ? nullptr : _installer->Install(file);
}

Bytes DirectoryBinder::LoadByte(const std::string& path) const {
    std::filesystem::path file = _folder / CachedFile::NameOf(path);
    return Decrypt(Bytes(ReadFile(file).value_or("")), file);
}

void DirectoryBinder::Discard(const std::string& path) const {
    std::error_code ignored;
    // Removing the file is enough: Exists wants it on the disk as well as in the store, so the
    // next Fetch downloads it.
    std::filesystem::remove(_folder / CachedFile::NameOf(path), ignored);
}

}  // namespace rosarium
