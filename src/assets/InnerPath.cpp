/*
 * Rebuilds a name part by part, dropping empty parts and single dots, so "/a//./b" becomes "a/b",
 * while a ".." or a zero byte refuses the whole name.
 */
#include "assets/InnerPath.h"

namespace rosarium {

Option<std::string> InnerPath(std::string_view name) {
    if (name.find('\0') != name.npos) return {};
    std::string path;
    while (!name.empty()) {
        std::string_view part = name.substr(0, name.find('/'));
        name.remove_prefix(std::min(name.size(), part.size() + 1));
        if (part == "..") return {};
        if (part.empty() || part == ".") continue;
        if (!path.empty()) path += '/';
        path += part;
    }
    if (path.empty()) return {};
    return path;
}

}  // namespace rosarium
