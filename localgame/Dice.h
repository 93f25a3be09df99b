#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "localgame/FieldList.h"

namespace localgame {

// The only chance in the game. Each player has dice of her own, kept with her: the same seed and the same
// requests give the same game, and a refused request has thrown none.
struct Dice {
    int64_t state = 0;

    // From 0 to count - 1; 0 when there is nothing to choose from.
    int64_t Below(int64_t count);
    // Both ends count.
    int64_t Between(int64_t least, int64_t most) { return least + Below(most - least + 1); }
    bool Chance(double percent) { return Fraction() * 100 < percent; }
    // The place of one of the weights, each as likely as it is large.
    size_t Weighted(std::span<const double> weights);

    template <class T>
    std::vector<T> Shuffled(std::vector<T> list) {
        for (size_t left = list.size(); left > 1; --left) std::swap(list[left - 1], list[Below(left)]);
        return list;
    }

    void List(FieldList& fields) { fields(NAMED(state)); }

  private:
    double Fraction();
};

}  // namespace localgame
