#include "core/store/StoreKeys.h"

#include "engine/base/Files.h"

namespace rosarium {

StoreKeys::StoreKeys() : device(ReadFile("/etc/machine-id").value_or("0000")) { device.resize(4, '0'); }

}  // namespace rosarium
