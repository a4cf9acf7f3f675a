#pragma once

#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

// Numbers text ids by their position in a list.
class IdentifierDictionary {
public:
    explicit IdentifierDictionary(const List<std::string>& ids = {}) : identifiers(ids) {
        for (int i = 0; i < ids.count(); ++i) toInt[ids[i]] = i;
    }

    // Both throw for what is not listed.
    int FromString(std::string_view stringID) const { return toInt.At(stringID); }
    const std::string& FromID(int id) const { return identifiers[id]; }

    void Register(std::string_view stringID) {
        if (toInt.Add(stringID, identifiers.count())) identifiers.emplace_back(stringID);
    }

private:
    List<std::string> identifiers;
    OrderedMap<std::string, int> toInt;
};
