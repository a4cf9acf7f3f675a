/*
 * Fills a list and a lookup by key from the same rows of the sheet.
 */
#include "core/tables/GameVariablesData.h"

#include <fmt/format.h>

#include "engine/base/Errors.h"

void GameVariablesData::Read(const TableReader& sheet) {
    VariableEntry row;
    sheet.ReadRows({FieldOf(row)}, [&] {
        if (!dict.Add(row.Key, row.Value)) throw GameError(fmt::format("the key \"{}\" is repeated", row.Key));
        // The reader fills this same row again, so it goes back to its defaults after each record.
        list.push_back(std::exchange(row, {}));
    });
}

float GameVariablesData::At(std::string_view key) const {
    if (const float* value = dict.Find(key)) return *value;
    throw GameError(fmt::format("assets/tables/GameVariablesData.csv lacks the key \"{}\"", key));
}
