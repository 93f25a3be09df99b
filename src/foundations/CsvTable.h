#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundations/Using.h"

namespace rosarium {

// A table that ships as text: the first line names the columns, every further line is a row. A line with
// another number of fields is left out and logged, one with a single field is left out in silence.
struct CsvTable {
    explicit CsvTable(std::string_view text);

    std::vector<std::string> columns;
    std::vector<std::vector<std::string>> rows;
};

// A field with a comma in it stands in double quotes; a double quote inside these is written twice, and stays
// so. A comma at the end of the line begins no further field.
std::vector<std::string> SplitCsvLine(std::string_view line);

}  // namespace rosarium
