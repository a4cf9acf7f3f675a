#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

// One row of a sheet: the text of each cell under its column's header.
class CSVData {
public:
    // Empty when the column is missing.
    std::string operator[](std::string_view key) const { return data.ValueOr(key); }
    std::optional<std::string> GetData(std::string_view key) const {
        return ContainsKey(key) ? std::optional(data.At(key)) : std::nullopt;
    }
    bool ContainsKey(std::string_view key) const { return data.Contains(key); }
    void Set(std::string_view key, std::string_view value) { data[key] = value; }
    List<std::string> GetKeys() const { return data.Keys(); }

    bool operator==(const CSVData&) const = default;

private:
    OrderedMap<std::string, std::string> data;
};

using CSVSheet = List<CSVData>;
