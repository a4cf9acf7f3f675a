#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

// Writes a plain sheet: its headers, FinishLine, then its rows. Nothing is quoted.
class CSVWriter {
public:
    explicit CSVWriter(std::filesystem::path path) : path(std::move(path)) {}

    // Adds a header, unless it is there already.
    void WriteField(const std::string& field);
    // A header without a value leaves its cell empty.
    void WriteLineWithDictionary(const OrderedMap<std::string, std::string>& dict);
    void FinishLine() { buffer += "\r\n"; }
    // Replaces the file with all that was written.
    void Flush() const;

private:
    std::filesystem::path path;
    OrderedSet<std::string> headers;
    std::string buffer;
};
