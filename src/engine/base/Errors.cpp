#include "engine/base/Errors.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include <fmt/format.h>

namespace {

// A fault in a frame hook repeats sixty times a second, and nobody takes the reports of a running game.
constexpr size_t kMostReportsKept = 100;

std::vector<std::string> keptReports;

}  // namespace

DataError::DataError(std::string_view file, int line, std::string_view problem)
    : GameError(fmt::format("{}:{}: {}", file, line, problem)) {}

void PrintError(const std::string& line) {
    std::fputs((line + "\n").c_str(), stderr);
}

void Errors::Report(std::string_view where, std::string_view problem) {
    const std::string report = fmt::format("{}: {}", where, problem);
    if (std::ranges::find(keptReports, report) != keptReports.end()) return;
    if (keptReports.size() == kMostReportsKept) keptReports.erase(keptReports.begin());
    keptReports.push_back(report);
    PrintError("error: " + report);
}

std::vector<std::string> Errors::Take() {
    return std::exchange(keptReports, {});
}

bool Errors::Any() {
    return !keptReports.empty();
}
