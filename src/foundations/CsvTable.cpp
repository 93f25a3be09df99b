/*
 * Cuts a text into lines and these into fields, keeping the rows that fit the columns. Lines are
 * cut before quotes are looked at, so a quoted field cannot hold a line break.
 */
#include "foundations/CsvTable.h"

#include "engine/base/Log.h"

namespace rosarium {
namespace {

// Where the quoted field at the front of the line closes; npos when what stands there is no such field.
size_t ClosingQuote(std::string_view line) {
    for (size_t at = 1; line[0] == '"' && at < line.size(); ++at) {
        if (line[at] != '"') continue;
        if (at + 1 < line.size() && line[at + 1] == '"')
            ++at;
        else
            return at > 1 ? at : line.npos;
    }
    return line.npos;
}

}  // namespace

std::vector<std::string> SplitCsvLine(std::string_view line) {
    std::vector<std::string> fields;
    while (!line.empty()) {
        size_t quote = ClosingQuote(line);
        bool quoted = quote != line.npos;
        // In "a,b",c the closing quote is at 4: the field is the 3 signs after the first quote,
        // and 5 are removed. A bare "" is not taken as quoted and keeps both its signs.
        size_t end = quoted ? quote + 1 : std::min(line.find(','), line.size());
        fields.emplace_back(quoted ? line.substr(1, quote - 1) : line.substr(0, end));
        line.remove_prefix(end);
        if (line.starts_with(',')) line.remove_prefix(1);
    }
    return fields;
}

CsvTable::CsvTable(std::string_view text) {
    for (bool first = true; !text.empty(); first = false) {
        size_t end = std::min(text.find_first_of("\r\n"), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(end);
        // The pair \r\n is one break; taken as two, it would leave an empty line after each row,
        // which has no fields and would be logged.
        text.remove_prefix(text.starts_with("\r\n") ? 2 : text.empty() ? 0 : 1);

        auto fields = SplitCsvLine(line);
        if (first)
            columns = std::move(fields);
        else if (fields.size() == columns.size() && fields.size() != 1)
            rows.push_back(std::move(fields));
        else if (fields.size() != 1)
            LOG_WARNING("can't load: {}", line);
    }
}

}  // namespace rosarium
