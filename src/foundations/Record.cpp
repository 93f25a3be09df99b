#include "foundations/Record.h"

#include "engine/base/Log.h"

namespace rosarium {

void LogRefusedRecord(std::string_view type, std::string_view missing) {
    // The compiler's name of the reader ends in "[T = rosarium::Card]".
    size_t start = type.rfind("= ") + 2;
    LOG_WARNING("{} without \"{}\"", type.substr(start, type.size() - 1 - start), missing);
}

}  // namespace rosarium
