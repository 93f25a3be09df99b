#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "assets/packages/Archive.h"
#include "assets/packages/Installer.h"
#include "assets/packages/PackageDataRequest.h"

namespace rosarium {

// Reads the files of one package. It works for as long as anybody holds it, whatever becomes of the package
// meanwhile.
class BaseBinder {
  public:
    using DecryptTypes = PackageDataRequest::DecryptTypes;

    explicit BaseBinder(DecryptTypes decryptType) : _decryptType(decryptType) {}
    virtual ~BaseBinder() = default;

    // Brings the file to this device; none when there is nothing to wait for. On the game's thread.
    virtual std::shared_ptr<const Installation> Fetch(const std::string& path) { return nullptr; }
    // Empty when there is no such file. On any thread, after Fetch. The path has gone through InnerPath.
    virtual Bytes LoadByte(const std::string& path) const = 0;
    // Makes sure that a file of which nothing can be made is fetched anew when somebody asks for it again.
    virtual void Discard(const std::string& path) const {}
    // As far as they are known.
    virtual std::vector<std::string> Files() const { return {}; }

    // The files on the disk that have turned out broken since the last call.
    std::set<std::filesystem::path> TakeDamaged();

  protected:
    void NoteDamaged(const std::filesystem::path& file) const;
    // What comes out of a file on the disk, without the block that stands before it in some packages.
    Bytes Decrypt(const Bytes& bytes, const std::filesystem::path& file) const;

  private:
    DecryptTypes _decryptType;
    mutable std::mutex _lock;
    mutable std::set<std::filesystem::path> _damaged;
};

// A package of archives. Of several that hold the same path, the partition with the highest number counts.
class MediBinder : public BaseBinder {
  public:
    using BaseBinder::BaseBinder;

    // On any thread, before the binder is shared.
    void Bind(int number, const std::filesystem::path& file);
    Bytes LoadByte(const std::string& path) const override;
    std::vector<std::string> Files() const override;

  private:
    struct Mount {
        std::filesystem::path file;
        std::shared_ptr<const Archive> archive;
    };

    std::map<int, Mount, std::greater<>> _mounts;
};

// A package of single files: the last of its partitions.
class DirectoryBinder : public BaseBinder {
  public:
    DirectoryBinder(DecryptTypes decryptType, Partition partition, Installer& installer);

    std::shared_ptr<const Installation> Fetch(const std::string& path) override;
    Bytes LoadByte(const std::string& path) const override;
    void Discard(const std::string& path) const override;

  private:
    Partition _partition;
    std::filesystem::path _folder;
    Ref<Installer> _installer;
};

}  // namespace rosarium
