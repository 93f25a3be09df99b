#pragma once

#include <string>
#include <string_view>

#include "foundations/Option.h"

namespace rosarium {

// A name that somebody else chose (the server, a ticket) as a path inside the folder that it is meant for. A
// leading slash stands for that folder. Nothing when the name would lead out, or to the folder itself.
Option<std::string> InnerPath(std::string_view name);

}  // namespace rosarium
