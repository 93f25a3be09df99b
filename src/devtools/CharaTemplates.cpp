#include "devtools/CharaTemplates.h"

#include <algorithm>
#include <cstdlib>
#include <regex>

namespace rosarium::devtools {
namespace {

long NumberIn(const std::string& text) { return std::strtol(text.c_str(), nullptr, 10); }

}  // namespace

CharaTemplates::CharaTemplates(const std::vector<std::string>& names) {
    static const std::regex form("([0-9]+)_[^_]+_([^_]+)_.+");
    for (const std::string& name : names) {
        std::smatch parts;
        if (std::regex_match(name, parts, form)) _entries.push_back({NumberIn(parts[1]), parts[2], name});
    }
    std::ranges::stable_sort(_entries, {}, &Entry::order);
}

std::vector<std::string> CharaTemplates::Categories() const {
    std::vector<std::string> categories;
    for (const Entry& entry : _entries) {
        if (std::ranges::count(categories, entry.category) == 0) categories.push_back(entry.category);
    }
    std::ranges::stable_sort(categories, {}, NumberIn);
    return categories;
}

std::vector<std::string> CharaTemplates::Of(const std::string& category) const {
    std::vector<std::string> names;
    for (const Entry& entry : _entries) {
        if (entry.category == category) names.push_back(entry.name);
    }
    return names;
}

}  // namespace rosarium::devtools
