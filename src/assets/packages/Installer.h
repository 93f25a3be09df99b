#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "assets/packages/CachedFile.h"
#include "engine/scene/Component.h"
#include "platform/Http.h"

namespace rosarium {

// A file on its way to this device.
struct Installation {
    enum class Status { Busy, Complete, Error };
    Status status = Status::Busy;
    int64_t receivedSize = 0;
    bool isFailureTold = false;

    bool IsBusy() const { return status == Status::Busy; }
};

// Fetches files from the content servers. Whoever wants a file that is on its way already waits for the same
// one. A file takes its place when it is whole, and counts as there only after that.
class Installer : public Component {
  public:
    std::shared_ptr<Installation> Install(const CachedFile& file);
    void StopAll();

  private:
    Routine<> Fetch(CachedFile file, std::shared_ptr<Installation> installation);
    Routine<std::string> FindFault(const CachedFile& file, const HttpReply& reply);

    std::map<std::filesystem::path, std::shared_ptr<Installation>> _running;
    int _archives = 0;  // that are being fetched
};

}  // namespace rosarium
