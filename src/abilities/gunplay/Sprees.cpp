/*
 * Holds what the abilities that fire at top speed have in common. MagazineAbility measures its
 * duration by the size of the magazine, and its state draws the gun and leaves at once, so that
 * the hero shoots from the default state. SprayTheWave is the other way: a routine that refills
 * the gun and changes the target frame by frame, handing out a debuff as it goes.
 */
#include "abilities/gunplay/Sprees.h"

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"

namespace {

constexpr float kSpareSeconds = 0.5f;

class MagazineAbilityState : public ActivatedAbilityHeroState {
public:
    using ActivatedAbilityHeroState::ActivatedAbilityHeroState;

    void Begin(HeroState* lastState) override {
        ActivatedAbilityHeroState::Begin(lastState);
        // The state is left before any animation could send an event.
        ProcessSoundEvent("BEGIN");
        _hero->EquipWeaponInstant(_hero->rangedWeapon.get());
        _hero->ChangeToDefaultState();
    }
};

// Once all have been aimed at, the target stays.
void AimAtNext(const ActivatedAbility& ability, ZombieDebuff debuff, ZombieTurns& turns) {
    // The debuff goes to the wave in list order, up to and including the new target. With A, B and
    // C in the wave and B next, A and B get it if they lack it, and C has to wait. When no next
    // zombie is found, the loop runs through the whole wave.
    const List<Ref<Zombie>>& wave = LevelManager::instance()->activeZombies;
    Zombie* next = turns.TakeNext(wave);
    if (next) ability.hero().currentTarget = next;
    if (debuff == ZombieDebuff::None) return;
    for (Zombie* zombie : wave) {
        if (!zombie->HasEffect(debuff) && SkillUtils::IsAliveInPlay(zombie))
            zombie->ApplyDebuffStates(debuff, ability.GetActiveTimeLeft(), &ability.hero(), 0);
        if (zombie == next) return;
    }
}

}  // namespace

float MagazineAbility::GetBaseDurationTime() const {
    // A magazine of 30 at 0.2 seconds a shot takes 6 seconds, and the spare half second makes it
    // 6.5.
    return static_cast<float>(hero().rangedWeapon->GetAmmoCapacity()) * kSecondsPerShot + kSpareSeconds;
}

int MagazineAbility::roundsLeft() const {
    return hero().rangedWeapon->GetCurrentAmmo();
}

std::unique_ptr<ActivatedAbilityHeroState> MagazineAbility::CreateState() {
    return std::make_unique<MagazineAbilityState>(hero());
}

Routine SprayTheWave(ActivatedAbility& ability, ZombieDebuff debuff) {
    Hero& hero = ability.hero();
    const float abilityTime = ability.GetActiveDurationTime();
    ZombieTurns turns;
    for (float elapsedTime = 0; elapsedTime < abilityTime;) {
        elapsedTime += Time::delta();
        // Refilling in every frame keeps the gun from running dry, so no reload interrupts the
        // spray.
        hero.rangedWeapon->ammoCurrent = hero.rangedWeapon->GetAmmoCapacity();
        if (LevelManager::instance()->activeZombies.empty()) break;
        AimAtNext(ability, debuff, turns);
        turns.ForgetDead();
        co_await NextFrame();
    }
    // The hold is released before the change of state, so that the hero is no longer tied to the
    // gun when it happens.
    hero.forcedState = nullptr;
    hero.ChangeToDefaultState();
}
