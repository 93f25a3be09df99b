/*
 * Makes smaller selections that share the records instead of copying them, and fills cells from
 * them.
 */
#include "ui/views/Rows.h"

#include <algorithm>

namespace rosarium {

Rows Rows::Part(int from, int count) const {
    Rows part = *this;
    part._from += std::min(from, _count);
    // Of 10 rows, Part(8, 5) holds 2 and Part(12, 5) none.
    part._count = std::clamp(count, 0, std::max(0, _count - from));
    return part;
}

Rows Rows::Picked(const std::vector<int>& indices) const {
    std::vector<int> records;
    // Stored as places in the shared records, so picking from a part or an earlier pick works too.
    for (int index : indices) records.push_back(RecordAt(index));
    Rows picked;
    picked._count = int(records.size());
    picked._picked = std::make_shared<const std::vector<int>>(std::move(records));
    picked._records = _records;
    return picked;
}

void Rows::Fill(Node& cell, int index) const {
    if (_records->Fill(cell, RecordAt(index), index)) return;
    LOG_ERROR("\"{}\" has no component that shows a {}", cell.Name(), _records->Type());
}

}  // namespace rosarium
