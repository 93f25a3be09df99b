#pragma once

#include <functional>
#include <string>

#include "foundations/Using.h"

// Tells where players came from and how far they get. An event without a token is none.
namespace rosarium::AdUtility {

// Once for each visit of the title. Starts the videos that earn something, too.
void Initialize();
void TrackEndTutorial();
// For the tokens that partners and completed tickets bring.
void Track(const std::string& adToken);

void GetAdId(std::function<void(const std::string& id)> callback);
// 0 while the player has not been asked; -1 where nobody asks.
int GetAppTrackingAuthorizationStatus();
void RequestTrackingAuthorization(std::function<void(int status)> callback);

}  // namespace rosarium::AdUtility
