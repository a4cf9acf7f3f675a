#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "heroes/wallet/CurrencyValue.h"

// What a round is paid with, be it played or rushed.
ENUM(RushType, Free, Tickets, Sugarloafs);

namespace Crux {

// What upgrades are bought with. Each tournament starts with none.
inline constexpr char kKnuckle[] = "Item_022_CruX1_Knuckle";
inline constexpr char kGoldBullet[] = "Item_023_CruX2_Gbullet";

ENUM(UpgradeType, eGameDuration = 10, eGameSpeed = 20, eHeroStartLevel = 30, eHeroScore = 50, eWeaponScore = 60,
     eKillTypeScore = 70);

// One league of the weekly tournament.
struct CruxInfo {
    int tier = 0;
    std::string missionId;
    int offsetStage = 0;
    int offsetGen = 0;
};

struct CruxUpgradeCost {
    UpgradeType upgradeType{};
    // The level that the purchase reaches.
    int tier = 0;
    List<CurrencyValue> cost;
};

}  // namespace Crux
