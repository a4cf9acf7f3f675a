/*
 * Builds a trinket design from its table row. The abilities stay empty here, and TrinketsManager
 * adds them afterwards.
 */
#include "heroes/gear/TrinketModel.h"

#include "core/locale/Locale.h"
#include "core/tables/GearTables.h"
#include "engine/base/Strings.h"

TrinketModel::TrinketModel(const TrinketDataEntry& row)
    : id(row.trinketID),
      NO(row.NR),
      trinketType(row.type),
      tags{row.trinketID, row.type, row.rarity},
      rarity(row.rarity),
      baseValue(row.BaseValue),
      ribbon(row.Ribbon),
      bestWith(row.BestWith),
      canDrop(row.CanDrop) {
    for (const std::string& perk : Strings::Split(row.Trinket_Filtering, "|")) {
        // Empty pieces are skipped, so "A||B" adds just A and B.
        if (!perk.empty()) tags.Add(perk);
    }
}

std::string TrinketModel::GetTrinketTypeString() const {
    return Locale::GetString("String_" + trinketType);
}
