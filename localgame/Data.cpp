#include "localgame/Data.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundations/Crypt.h"

namespace localgame {

using rosarium::Json;

Json ReadJson(const std::filesystem::path& file) {
    Json value = Json::Parse(engine::ReadFile(file).value_or(""));
    if (value.IsNull()) LOG_ERROR("{} cannot be used", file.string());
    return value;
}

Data::Data(const std::filesystem::path& folder) {
    if (!std::filesystem::exists(folder)) return;
    for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        Set(file.path().lexically_relative(folder).replace_extension().generic_string(),
            ReadJson(file.path()));
    }
}

Json Data::Find(std::string_view name) const {
    auto found = _files.find(name);
    return found != _files.end() ? found->second : Json();
}

void Data::Set(std::string_view name, Json value) {
    _files.insert_or_assign(std::string(name), std::move(value));
}

std::string Data::Hash() const {
    std::string all;
    for (auto& [name, value] : _files) all += name + value.Text();
    return rosarium::Hash::MakeSHA1(all);
}

}  // namespace localgame
