#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <string>

// The house stands as long as nobody below needs somebody above.
namespace {

constexpr std::array<std::string_view, 7> Floors = {"engine", "platform", "foundations", "core", "assets", "ui", "story"};

// Whatever is no floor of its own is a feature, and lives on the top.
size_t FloorOf(const std::string& path) {
    auto room = path.substr(0, path.find('/'));
    return std::find(Floors.begin(), Floors.end(), room) - Floors.begin();
}

TEST(Floors, IncludeOnlyWhatLiesBelow) {
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        auto path = std::filesystem::relative(entry.path(), "src").string();
        if (!entry.is_regular_file() || path.find('/') == std::string::npos) continue;
        ++files;
        std::ifstream source(entry.path());
        int number = 0;
        for (std::string line; std::getline(source, line);) {
            ++number;
            if (!line.starts_with("#include \"")) continue;
            auto included = line.substr(10, line.find('"', 10) - 10);
            EXPECT_LE(FloorOf(included), FloorOf(path))
                << "src/" << path << ":" << number << " reaches up for " << included;
        }
    }
    EXPECT_GT(files, 0) << "run the tests from the project's root";
}

}  // namespace
