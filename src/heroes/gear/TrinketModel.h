#pragma once

#include <string>

#include "engine/base/List.h"
#include "engine/base/OrderedMap.h"
#include "heroes/stats/TrinketAbility.h"

struct TrinketDataEntry;

// One trinket design.
struct TrinketModel {
    TrinketModel() = default;
    explicit TrinketModel(const TrinketDataEntry& row);

    // The name of its type in the player's language.
    std::string GetTrinketTypeString() const;
    bool HasBestWith() const { return !bestWith.empty(); }

    std::string id;
    int NO = 0;
    // The name of a TrinketType.
    std::string trinketType;
    List<TrinketAbility> abilities;
    // Its id, type, rarity and perks, for rewards and filters.
    OrderedSet<std::string> tags;
    std::string rarity;
    // The health it gives before upgrades.
    float baseValue = 1;
    std::string ribbon;
    std::string bestWith;
    bool canDrop = true;
};
