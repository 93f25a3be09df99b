/*
 * Logs a refused record's type and the first required field that failed.
 */
#include "foundations/Record.h"

#include "engine/base/Log.h"

namespace rosarium {

void LogRefusedRecord(std::string_view type, std::string_view missingField) {
    LOG_WARNING("{} without \"{}\"", type, missingField);
}

}  // namespace rosarium
