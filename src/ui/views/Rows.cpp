#include "ui/views/Rows.h"

namespace rosarium {

void Rows::Fill(Node& cell, int index) const {
    if (_records->Fill(cell, _from + index, index)) return;
    LOG_ERROR("\"{}\" has no component that shows a {}", cell.Name(), _records->Type());
}

}  // namespace rosarium
