#pragma once

#include <memory>

#include "platform/Platform.h"

namespace engine {

std::shared_ptr<Device> MakeDesktopDevice(const PlatformOptions& options, const Folders& folders);

// What the phone's plug-ins would do, done by the desktop or told to the log. `info` gives the answers about
// the device.
void ProvideDesktopPlugins(NativeBridge& native, const DeviceInfo& info);

}  // namespace engine
