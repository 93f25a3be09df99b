#pragma once

#include <string>

#include "foundations/Using.h"

// Who this device is for the maker's services, and how pushed messages find it.
namespace rosarium::HalvoUtil {

// None of these is ever logged.
std::string GetOstrelCommonUserId();
std::string GetDUUID();
std::string GetBeaconInstanceIDToken();  // empty while the device has none for pushed messages

// Registers for pushed messages.
void startPush();
void SendBeaconAnariticsPushToken();

}  // namespace rosarium::HalvoUtil
