#include "heroes/roster/HeroSaves.h"

void HeroGameModeSave::OnBeforeSerialize() {
    _dpsBase = currentDPS.baseNumber();
    _dpsTier = currentDPS.tier();
    _hpBase = currentHealth.baseNumber();
    _hpTier = currentHealth.tier();
    _chargeStartTime = chargeStartTime.ToBinary();
    _dieTime = dieTime.ToBinary();
}

void HeroGameModeSave::OnAfterDeserialize() {
    currentDPS = GVNumber(_dpsBase, _dpsTier);
    currentHealth = GVNumber(_hpBase, _hpTier);
    chargeStartTime = DateTime::FromBinary(_chargeStartTime);
    dieTime = DateTime::FromBinary(_dieTime);
    heroMaxLevel = std::max(heroMaxLevel, heroLevel);
    equipedTrinketIds.resize(kTrinketSlots, kNoTrinket);
}
