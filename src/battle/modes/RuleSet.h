#pragma once

#include "battle/driver/WaveType.h"
#include "core/enums/ZombieDebuff.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"
#include "engine/time/TimeSpan.h"

class Hero;
class Mission;
class TopMenu;
class Weapon;
class Zombie;
struct DamageInformation;

// What a game mode does differently. The battle asks at fixed points; a story mission has no rule set, and then every
// caller does the ordinary thing. A mode derives from this, and is listed in the scene's GameModeManager.
class RuleSet : public Component {
public:
    virtual void StartMission() {}
    virtual void EndMission() {}
    virtual void StartWave() {}
    // With startingMission it also begins the attempt.
    virtual void PlaceHeroes(bool startingMission);
    virtual bool CanRevive() { return true; }
    virtual bool HasGold() { return true; }
    virtual bool HasTimer() { return false; }
    virtual bool HasScore() { return false; }
    // Asked in every frame; true ends the wave at once.
    virtual bool ForceStartWave() { return false; }
    virtual TimeSpan GetTimeLeft() { return {}; }
    // True keeps the scenery from scrolling between stages.
    virtual bool BackgroundStatic() { return false; }
    virtual bool RestartAfterDeath() { return true; }
    // In every frame of a battle under these rules.
    virtual void Update() {}
    virtual void SetUpTopMenu(TopMenu* topMenu) {}
    virtual void ResetTopMenu() {}
    virtual bool HasDrone() { return true; }
    // For the map, when a battle is left. So far it does not ask: it shows the mission that was left, and after a
    // tournament run stays where it was.
    virtual Mission* MissionToFocus() { return nullptr; }
    virtual void GiveRewardForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap);
    // Whether the battle may begin by itself. When false, the rule set opens the first wave.
    virtual bool AutoStart() { return true; }
    // True when the rule set has dealt with the tap.
    virtual bool OnZombieTap(Zombie* zombie) { return false; }
    // The health of a whole wave, and the damage of one zombie.
    virtual GVNumber GetZombiesHealth(WaveType waveType, Mission* miss);
    virtual GVNumber GetZombiesDamage(WaveType waveType, Mission* miss);
    // Before the counter moves.
    virtual void IncrementWave() {}
    virtual bool CanResetSkillPoints() { return false; }
    // False when the rule set has dealt with the press.
    virtual bool HandleMapButton() { return true; }
    virtual Routine MissionEndAnimations(RoutineHandle postScore, bool expired, bool byTimer);
    virtual void OnDealtCrit(Weapon* sourceWeapon, Zombie* targetZombie) {}
    virtual void OnDealtPierce(Weapon* sourceWeapon, Zombie* targetZombie) {}
    virtual void OnDealtKnockback(Weapon* sourceWeapon, Zombie* targetZombie) {}
    virtual void OnApplyDebuff(ZombieDebuff debuff, Hero* sourceHero, Zombie* targetZombie) {}
};
