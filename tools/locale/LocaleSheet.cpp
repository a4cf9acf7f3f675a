/*
 * Parses CSV sheets into one sorted table and writes that as compact bytes. The helpers share a
 * view of the text and take what they have read off its front, so each goes on where the last one
 * stopped. Add() catches what they and the row checks throw and notes it with its place, so one
 * run can report many problems. ToResource() writes the entries that were accepted, whatever the
 * errors, so errors() should be looked at first.
 */
#include "LocaleSheet.h"

#include <algorithm>
#include <cstdint>
#include <set>
#include <stdexcept>

namespace {

bool Skip(std::string_view& text, std::string_view prefix) {
    if (!text.starts_with(prefix)) return false;
    text.remove_prefix(prefix.size());
    return true;
}

// A quoted cell ends at its closing quote, which is taken; a plain one ends before a comma or line
// break, which is left for TakeRow.
std::string TakeCell(std::string_view& csv) {
    const bool quoted = Skip(csv, "\"");
    std::string cell;
    while (!csv.empty()) {
        if (Skip(csv, "\\n")) {
            cell += '\n';
        } else if (quoted && Skip(csv, "\"\"")) {
            // The pair is tried before the single quote, which would otherwise end the cell here.
            cell += '"';
        } else if (quoted ? Skip(csv, "\"") : csv[0] == ',' || csv[0] == '\n') {
            return cell;
        } else {
            // Carriage returns are dropped, so both kinds of line ending give the same text.
            if (csv[0] != '\r') cell += csv[0];
            csv.remove_prefix(1);
        }
    }
    if (quoted) throw std::runtime_error("a quote is never closed");
    return cell;
}

std::vector<std::string> TakeRow(std::string_view& csv) {
    std::vector<std::string> cells;
    do {
        // A comma always calls for another cell: "a," gives two, the second empty, and a blank
        // line gives one empty cell.
        cells.push_back(TakeCell(csv));
    } while (Skip(csv, ","));
    // The "\r\n" is met after a quoted cell, since a plain one has already swallowed its "\r".
    if (csv.empty() || Skip(csv, "\n") || Skip(csv, "\r\n")) return cells;
    // Moves to the end of the line, so that Add() can go on with the next row. Without a line
    // break, min() takes all that is left.
    csv.remove_prefix(std::min(csv.find('\n'), csv.size()));
    throw std::runtime_error("a cell goes on after its closing quote");
}

// The numbers of a text's {0} and {1:N0}.
std::set<std::string_view> PlaceholdersOf(std::string_view text) {
    std::set<std::string_view> numbers;
    while (!text.empty()) {
        // An escaped brace opens no placeholder, so "{{0}}" adds nothing.
        if (Skip(text, "{{")) continue;
        if (Skip(text, "{")) {
            // The format is cut off, so {0} and {0:N0} are equal. The set holds views into the
            // text and must not outlive it.
            numbers.insert(text.substr(0, text.find_first_of(",:}")));
        } else {
            text.remove_prefix(1);
        }
    }
    return numbers;
}

// Two bytes, the low one first: 300 becomes 0x2C 0x01. AddEntry keeps the number of entries within
// this range.
void AppendCount(std::string& bytes, size_t count) {
    bytes += static_cast<char>(count & 0xff);
    bytes += static_cast<char>(count >> 8);
}

// The length in bytes comes first, seven bits at a time from the lowest, with the top bit set
// while more follow: 300 becomes 0xAC 0x02.
void AppendString(std::string& bytes, std::string_view text) {
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
    bytes += static_cast<char>(length);
    bytes += text;
}

}  // namespace

void LocaleSheet::Add(const std::string& fileName, std::string_view csv) {
    // A UTF-8 byte order mark would otherwise become part of the first cell, which then would not
    // equal "key".
    Skip(csv, "\xEF\xBB\xBF");
    for (std::ptrdiff_t line = 1; !csv.empty();) {
        const std::string place = fileName + ":" + std::to_string(line);
        const char* const rowStart = csv.data();
        try {
            const Cells cells = TakeRow(csv);
            if (line == 1) {
                AddHeader(cells);
            } else if (cells != Cells{""}) {
                AddEntry(cells, place);
            }
        } catch (const std::runtime_error& problem) {
            errors_.push_back(place + ": " + problem.what());
            // Without a good header the columns mean nothing, so the rest of the sheet is left. A
            // later problem costs only its own row.
            if (line == 1) return;
        }
        // Quoted cells may hold line breaks, so a row with two inside moves the number on by
        // three.
        line += std::count(rowStart, csv.data(), '\n');
    }
}

void LocaleSheet::AddHeader(const Cells& cells) {
    if (cells.size() < 2 || cells[0] != "key") throw std::runtime_error("expected \"key\" and the language codes");
    const Cells codes(cells.begin() + 1, cells.end());
    // The first sheet sets the languages, and later ones must list the same codes in the same
    // order.
    if (languages.empty()) languages = codes;
    if (codes != languages) throw std::runtime_error("the languages differ from those of the other sheets");
}

void LocaleSheet::AddEntry(const Cells& cells, const std::string& place) {
    const std::string& key = cells[0];
    const Cells texts(cells.begin() + 1, cells.end());
    if (key.empty()) throw std::runtime_error("the key is missing");
    if (texts.size() > languages.size())
        throw std::runtime_error(key + " has too many cells: quote a text with commas");
    for (size_t column = 0; column < languages.size(); ++column) {
        if (column >= texts.size() || texts[column].empty())
            throw std::runtime_error(key + " has no " + languages[column] + " text");
        // Compared as sets, so a translation may reorder or repeat its placeholders.
        if (PlaceholdersOf(texts[column]) != PlaceholdersOf(texts[0]))
            throw std::runtime_error(key + " has other placeholders in " + languages[column] + " than in " +
                                     languages[0]);
    }
    if (entries.size() == INT16_MAX) throw std::runtime_error("the resource can hold no more keys");
    // An existing key keeps its first entry, whose place goes into the message.
    const auto [entry, isNew] = entries.insert({key, {place, texts}});
    if (!isNew) throw std::runtime_error(key + " is already at " + entry->second.place);
}

// Needs no count of texts for each key, as AddEntry accepts only rows with one text per language.
std::string LocaleSheet::ToResource() const {
    std::string bytes;
    AppendCount(bytes, 0);
    AppendCount(bytes, languages.size());
    AppendCount(bytes, entries.size());
    for (const std::string& code : languages) AppendString(bytes, code);
    for (const auto& [key, entry] : entries) {
        AppendString(bytes, key);
        for (const std::string& text : entry.texts) AppendString(bytes, text);
    }
    return bytes;
}
