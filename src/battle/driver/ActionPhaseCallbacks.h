#pragma once

#include "battle/driver/WaveType.h"
#include "core/events/CallbackGenerics.h"

class GVNumber;
class Hero;
class Zombie;
struct DamageInformation;

// The events of a battle that missions, tasks and live events count.
namespace ActionPhaseCallbacks {

inline GenericVoidDelegate<Hero*> OnHeroGritUp;
inline GenericVoidDelegate<Hero*> OnHeroAbilityUsed;
inline GenericVoidDelegate<const List<Ref<Hero>>&> OnPartyKilled;
inline GenericVoidDelegate<Zombie*, const DamageInformation&> OnZombieKilled;
inline GenericVoidDelegate<WaveType> OnWaveDefeated;
inline GenericVoidDelegate<const GVNumber&> OnOfflineGoldCollected;
inline EmptyVoidDelegate OnPidgeonDroneKilled;

}  // namespace ActionPhaseCallbacks
