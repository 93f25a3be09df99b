#pragma once

#include <string>

#include "foundations/Using.h"

namespace rosarium {

// What protects the files of an installation against curious eyes. `main` may give the Game others, but never
// changes them between two versions: a player's identity would be unreadable.
struct StoreKeys {
    std::string customPrefs = "r7Qk";  // four characters; the device adds as many

    std::string uuidEntry = "q3Zt8LwKx1Vn5RyB0mHc7DsPe2FuJ9aG";
    std::string uuidKey = "mB6xTq0ZsW4nRk8e";
    std::string uuidIv = "V1hJc9PyL3uGd7Fa";
};

}  // namespace rosarium
