#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace localgame {

// The lines of a list in avatars/, each as its words.
std::vector<std::vector<std::string>> ReadWordLines(const std::filesystem::path& file);

// The ready-made outfits and rooms of avatars/outfits.txt and layouts.txt.
struct Looks {
    struct Outfit {
        std::string name;
        std::vector<std::string> items;

        bool IsHers() const { return items.front().starts_with("m_"); }
    };
    struct Placed {
        std::string thing;  // an item, "her" or "him"
        int x = 0;
        int y = 0;
    };
    struct Room {
        std::string background;
        std::vector<Placed> things;  // from back to front
    };

    explicit Looks(const std::filesystem::path& folder);
    // Throws when there is none.
    const Outfit& OutfitNamed(std::string_view name) const;

    std::vector<Outfit> outfits;
    std::vector<Room> rooms;
};

}  // namespace localgame
