/*
 * Reads stepwise factors from table cells and applies them to a value for a given level. Parsing
 * rejects what Apply could not work with, and Apply then multiplies the factors in, one list entry
 * after another.
 */
#include "core/formulas/Multiplier.h"

#include "engine/base/Math.h"
#include "engine/base/Strings.h"

List<Multiplier> Multiplier::ParseList(std::string_view factors, std::string_view firstOccurrences,
                                       std::string_view frequencies, Precision precision) {
    const List<std::string> factorTexts = Strings::Split(factors, "|");
    const List<std::string> firstTexts = Strings::Split(firstOccurrences, "|");
    const List<std::string> frequencyTexts = Strings::Split(frequencies, "|");
    if (firstTexts.size() != factorTexts.size() || frequencyTexts.size() != factorTexts.size()) {
        throw GameError("every multiplier needs one first occurrence and one frequency");
    }

    List<Multiplier> multipliers;
    for (int i = 0; i < factorTexts.count(); ++i) {
        // Single precision keeps the float's rounding when widened: "0.1" becomes about
        // 0.1000000015, not the nearest double.
        const double factor = precision == Precision::Single ? Strings::Parse<float>(factorTexts[i])
                                                             : Strings::Parse<double>(factorTexts[i]);
        const int frequency = Strings::Parse<int>(frequencyTexts[i]);
        // Apply divides by the frequency.
        if (frequency < 1) throw GameError("the frequency of a multiplier must be at least 1");
        multipliers.push_back({factor, Strings::Parse<int>(firstTexts[i]), frequency});
    }
    return multipliers;
}

GVNumber Multiplier::Apply(const List<Multiplier>& multipliers, GVNumber value, int level, Rounding rounding) {
    for (const Multiplier& step : multipliers) {
        if (level < step.firstOccurence) continue;
        // For a first occurrence of 10 and a frequency of 5, level 18 gives 1.6 intervals: one
        // repeat when rounded down, two when rounded to nearest.
        const float intervals = static_cast<float>(level - step.firstOccurence) / static_cast<float>(step.frequency);
        const int repeats = rounding == Rounding::Down ? Math::FloorToInt(intervals) : Math::RoundToInt(intervals);
        // The first occurrence counts by itself, before any repeats, so level 10 in that example
        // already gets the factor once.
        value *= step.multiplier;
        for (int i = 0; i < repeats; ++i) value *= step.multiplier;
    }
    return value;
}
