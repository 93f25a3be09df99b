#pragma once

#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

#include "foundations/Option.h"

// The lists of an event are short, and are searched as they stand.
namespace rosarium {

// The first row whose member has that value.
template <class Row, class Member, class Value>
Option<const Row&> FirstWith(const std::vector<Row>& rows, Member member, const Value& value) {
    return FirstOption(rows, [&](const Row& row) { return row.*member == value; });
}

// All such rows, in their order.
template <class Row, class Member, class Value>
std::vector<Row> AllWith(const std::vector<Row>& rows, Member member, const Value& value) {
    std::vector<Row> found;
    for (const Row& row : rows) {
        if (row.*member == value) found.push_back(row);
    }
    return found;
}

// For what the server sends as a word.
template <class Enum>
Enum ByWord(std::string_view word, std::initializer_list<std::pair<std::string_view, Enum>> words,
            Enum otherwise = {}) {
    for (const auto& [known, value] : words) {
        if (known == word) return value;
    }
    return otherwise;
}

}  // namespace rosarium
