#pragma once

#include "core/tables/ClientMarketData.h"
#include "core/tables/GameVariablesData.h"
#include "core/tables/GearTables.h"
#include "core/tables/GuideData.h"
#include "core/tables/HeroTables.h"
#include "core/tables/LiveOpsTables.h"
#include "core/tables/MissionTables.h"
#include "core/tables/RewardTables.h"
#include "core/tables/SkillTables.h"
#include "core/tables/SoundsData.h"
#include "core/tables/TutorialTables.h"
#include "core/tables/ZombieTables.h"

namespace Tables {

// Reads every table now, so that a faulty sheet stops the start-up and not some later screen.
void LoadAll();

}  // namespace Tables
