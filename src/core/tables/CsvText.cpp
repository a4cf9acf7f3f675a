/*
 * Cuts CSV text into lines and cells in a single pass, tracking whether it is inside quotes.
 */
#include "core/tables/CsvText.h"

#include "engine/base/Strings.h"

List<CsvText::Line> CsvText::Split(std::string_view text) {
    List<Line> lines(1);
    int number = 1;
    bool quoted = false;
    size_t cellStart = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        // A doubled quote flips this twice and so changes nothing.
        quoted ^= c == '"';
        // Breaks inside quotes count too: after a first line whose cell spans two, the next is
        // number 3.
        number += c == '\n';
        if (quoted || (c != ',' && c != '\n')) continue;
        lines.back().cells.emplace_back(text.substr(cellStart, i - cellStart));
        cellStart = i + 1;
        if (c == '\n') lines.push_back({.number = number});
    }
    // The rest after the last separator, which may be empty, so no line lacks a cell.
    lines.back().cells.emplace_back(text.substr(cellStart));
    lines.back().complete = !quoted;
    return lines;
}

List<CsvText::Line> CsvText::SplitWithoutReturns(std::string_view text) {
    return Split(Strings::Replace(text, "\r", ""));
}

std::string_view CsvText::TrimQuotes(std::string_view cell) {
    while (cell.starts_with('"')) cell.remove_prefix(1);
    while (cell.ends_with('"')) cell.remove_suffix(1);
    return cell;
}
