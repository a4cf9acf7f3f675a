#pragma once

#include "engine/base/Enum.h"

// Bosses and Special open their groups and Count ends the list; none of the three is a zombie.
ENUM(ZombieTypes, Zb_01, Zb_02, Zb_03, Zb_04, Zb_05, Zb_06, Bosses, Zb_Boss_01, Zb_Boss_02, Zb_Boss_03, Special,
     Zb_S_Frozen, Zb_S_Explosive, Zb_S_Football, Zb_S_Shield, Zb_S_Pinata, Count);
