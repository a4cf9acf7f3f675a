#pragma once

#include "engine/base/Enum.h"

// What a reward pays. The server writes these names.
ENUM(RewardType, Invalid, BluePrint, Gold, Hero, Nugget, Scrap, Token, Sugarlof, Weapon, SimCard, Chest, TinFoil, Candy,
     Key, Trinket, RuleSlotUnlock, Powerup, DogTag, CruX, Currency, BuildingMat, VipPoints, MeleeScrap, PrimaryScrap,
     PowerScrap);

ENUM(ItemRarity, None = 0, Common = 5, Rare = 10, Epic = 15);
