#pragma once

#include <iterator>
#include <string>
#include <vector>

#include "foundations/Option.h"

namespace rosarium {

// A line of a ticket.
struct TextIdentity {
    std::string Id;
};

struct TextLogRow {
    std::string Text;  // as written, names still to be filled in
    Option<std::string> SpeakerName;
    Option<std::string> VoiceName;
    Option<TextIdentity> Identity;
    int Index = 0;  // 1 for the oldest
};

// What has been read. A line joins the backlog when the reader leaves it.
class TextLog {
  public:
    void Add(TextLogRow row) { _staged.push_back(std::move(row)); }
    void Commit() {
        for (TextLogRow& row : _staged) {
            row.Index = static_cast<int>(_rows.size()) + 1;
            _rows.push_back(std::move(row));
        }
        _staged.clear();
    }
    const std::vector<TextLogRow>& Rows() const { return _rows; }
    void Clear() { _rows.clear(); }

  private:
    std::vector<TextLogRow> _rows;
    std::vector<TextLogRow> _staged;
};

}  // namespace rosarium
