#pragma once

#include <cstdint>
#include <string>

// Short texts for plain numbers, with the suffixes K, M and B.
namespace NumberFormatter {

// In full below 10000.
std::string FormatLong(int64_t number);
// With two decimals below 1000.
std::string FormatFloat(float number);

}  // namespace NumberFormatter
