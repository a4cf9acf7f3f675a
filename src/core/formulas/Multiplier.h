#pragma once

#include <string_view>

#include "core/numbers/GVNumber.h"

// A stepwise factor of a curve: it applies at one level, and again at regular intervals after it.
struct Multiplier {
    // How a part of an interval counts.
    enum class Rounding { Down, Nearest };
    // The precision in which a table's factors are read.
    enum class Precision { Single, Double };

    // From three '|'-separated cells, position by position. Throws unless they hold equally many numbers and every
    // frequency is at least 1.
    static List<Multiplier> ParseList(std::string_view factors, std::string_view firstOccurrences,
                                      std::string_view frequencies, Precision precision);
    static GVNumber Apply(const List<Multiplier>& multipliers, GVNumber value, int level, Rounding rounding);

    GVNumber multiplier;
    int firstOccurence = 0;
    int frequency = 1;
};
