#pragma once

#include "core/tables/CSVScriptableObject.h"

struct VariableEntry {
    std::string Key;
    float Value = 0;

    FIELDS(Key, Value)
};

// The named numbers behind GameVars. A repeated key fails the load.
struct GameVariablesData : CSVScriptableObject<GameVariablesData, "GameVariablesData"> {
    List<VariableEntry> list;
    OrderedMap<std::string, float> dict;

    void Read(const TableReader& sheet);
    // Throws for a missing key.
    float At(std::string_view key) const;
};
