/*
 * Gathers screens at half their size, eight to a row, and writes them as one PNG when the Sheet is
 * destroyed.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/graphics/Pixels.h"
#include "tests/KeepPicture.h"

// Many screens on one picture, to be looked at side by side.
struct Sheet {
    static constexpr int columns = 8, part = 2;

    explicit Sheet(std::string name) : name(std::move(name)) {}
    ~Sheet() {
        if (shots.empty()) return;
        // Rounds up, so 9 shots take (9 + 7) / 8 = 2 rows.
        int rows = (int(shots.size()) + columns - 1) / columns;
        engine::Pixels all(shots[0].width * columns, shots[0].height * rows);
        // Shot 9 goes to column 9 % 8 = 1 and row 9 / 8 = 1. The cells have the size of the first
        // shot, so the screens should be equally large.
        for (size_t i = 0; i < shots.size(); ++i)
            all.Paste(shots[i], int(i) % columns * shots[0].width, int(i) / columns * shots[0].height);
        KeepPicture(name, EncodePng(all));
    }
    void Add(const engine::Pixels& screen) {
        // Keeps the first pixel of each 2 by 2 block, four bytes at a time, without mixing
        // neighbours.
        engine::Pixels& shot = shots.emplace_back(screen.width / part, screen.height / part);
        for (int y = 0; y < shot.height; ++y)
            for (int x = 0; x < shot.width; ++x) std::copy_n(screen.At(x * part, y * part), 4, shot.At(x, y));
    }

    std::string name;
    std::vector<engine::Pixels> shots;
};
