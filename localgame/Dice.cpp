/*
 * Draws pseudo-random numbers from one stored integer, which each call of Fraction steps once
 * before mixing it into the result.
 */
#include "localgame/Dice.h"

#include <numeric>

namespace localgame {

// SplitMix64: its whole state is one number, which a player's file can hold.
double Dice::Fraction() {
    // Unsigned arithmetic lets the sum wrap round, where signed overflow would be undefined.
    uint64_t bits = static_cast<uint64_t>(state) + 0x9E3779B97F4A7C15u;
    state = static_cast<int64_t>(bits);
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9u;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EBu;
    // The upper 53 bits fill a double exactly, so the result stays below 1.
    return static_cast<double>((bits ^ bits >> 31) >> 11) * 0x1p-53;
}

int64_t Dice::Below(int64_t count) {
    return count > 0 ? static_cast<int64_t>(Fraction() * static_cast<double>(count)) : 0;
}

// With weights 1, 0, 3 and a fraction of 0.5, left goes 2, 1, -2 and place 2 is chosen. An empty
// list gives 0.
size_t Dice::Weighted(std::span<const double> weights) {
    double left = Fraction() * std::accumulate(weights.begin(), weights.end(), 0.0);
    size_t chosen = 0;
    for (size_t i = 0; i < weights.size() && left >= 0; ++i) {
        if (weights[i] <= 0) continue;
        chosen = i;
        left -= weights[i];
    }
    return chosen;
}

}  // namespace localgame
