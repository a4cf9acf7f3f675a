#pragma once

#include <string>
#include <string_view>

#include "engine/base/List.h"

// Splits CSV text. Commas and line breaks between double quotes stay in their cell.
namespace CsvText {

struct Line {
    // Where it begins in the text, from 1.
    int number = 1;
    // Never empty. They keep their quotes.
    List<std::string> cells;
    // False for a last line that ends inside quotes.
    bool complete = true;
};

List<Line> Split(std::string_view text);
// The same, with every carriage return removed first.
List<Line> SplitWithoutReturns(std::string_view text);
// Removes all quotes at both ends; doubled ones inside stay doubled.
std::string_view TrimQuotes(std::string_view cell);

}  // namespace CsvText
