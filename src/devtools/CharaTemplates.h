#pragma once

#include <string>
#include <vector>

namespace rosarium::devtools {

// The characters' templates, sorted by what their names say: "<order>_<who>_<category>_<rest>".
class CharaTemplates {
  public:
    // A name of another form is left out.
    explicit CharaTemplates(const std::vector<std::string>& names);

    std::vector<std::string> Categories() const;
    std::vector<std::string> Of(const std::string& category) const;

  private:
    struct Entry {
        long order;
        std::string category;
        std::string name;
    };
    std::vector<Entry> _entries;
};

}  // namespace rosarium::devtools
