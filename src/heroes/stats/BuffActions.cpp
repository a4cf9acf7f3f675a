/*
 * Carries out the mechanics that act at one moment instead of changing a stat. RunBuffAction finds
 * the hero's weapons that match the tags and applies reload and ammunition effects to them one by
 * one. If at least one matched, ActOnHero then acts once on the hero, going through ActOnAbility
 * first when he has an ability. A mechanic without a branch here does nothing.
 */
#include "heroes/stats/BuffActions.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "heroes/party/Party.h"
#include "heroes/stats/SkillsManager.h"

namespace {

// At least one party member must be alive for this to work. A hero who is not dead has his health
// initialized again instead of being revived.
void ReviveByBuff(Hero& hero) {
    if (std::ranges::all_of(Party(), [](const Ref<Hero>& member) { return member->IsDead(); })) return;
    if (!hero.IsDead()) return hero.InitializeHealth();
    hero.Revive();
    hero.dieTime = DateTime();
    hero.ChangeState(hero.respawnState);
}

// Moves the time of death into the past: 25 percent with 40 seconds remaining dates it 10 seconds
// earlier.
void HastenRevival(Hero& hero, float percent) {
    hero.dieTime = hero.dieTime.AddSeconds(percent / -100 * hero.GetDieTimeRemaining());
}

// Filters a copy, so the level's own list stays whole and taunting can go on while the result is
// walked.
List<Ref<Zombie>> ZombiesNotAfter(const Hero& hero) {
    List<Ref<Zombie>> zombies = LevelManager::instance()->activeZombies;
    zombies.RemoveIf([&](const Ref<Zombie>& zombie) { return zombie->target == &hero; });
    return zombies;
}

// The last attacker is kept once for all heroes, so it may have struck someone other than this
// hero.
void TauntLastAttacker(Hero& hero) {
    if (!hero.IsDead() && Hero::lastZombieToAttackHeroes) Hero::lastZombieToAttackHeroes->Taunt(&hero);
}

void TauntRandomZombie(Hero& hero) {
    const auto zombies = ZombiesNotAfter(hero);
    if (!hero.IsDead() && !zombies.empty()) Random::Pick(zombies)->Taunt(&hero);
}

void TauntEveryZombie(Hero& hero) {
    if (hero.IsDead()) return;
    for (Zombie* zombie : ZombiesNotAfter(hero)) zombie->Taunt(&hero);
}

// Reaches the whole party, not just the buff's hero. Abilities that are active or already cooling
// down are left alone.
void ExhaustReadyAbilities() {
    for (Hero* member : Party()) {
        if (!member->ability || member->ability->status != AbilityStatus::READY) continue;
        member->ability->status = AbilityStatus::COOLDOWN;
        member->ability->StartCooldownTimer();
        member->ChangeToDefaultState();
    }
}

// Cuts the counter by the percentage: 25 turns 8 into 6. At exactly 100 nothing would remain, so
// the weapon's own instant reload takes over.
void HastenReload(Weapon& weapon, float percent) {
    const float remaining = 1 - percent / 100;
    if (remaining == 0) return weapon.InstantReload();
    weapon.reloadCounter *= remaining;
}

// A share of the full capacity, not of the rounds left, rounded down: 25 percent of 30 adds 7.
void AddAmmunition(Weapon& weapon, float percent) {
    weapon.ammoCurrent += Math::FloorToInt(percent / 100 * static_cast<float>(weapon.GetAmmoCapacity()));
}

// The caller must have checked that the hero has an ability. Only triggering it requires him to be
// alive.
void ActOnAbility(AbilityId mechanic, Hero& hero, float percent) {
    switch (mechanic.index()) {
        case AbilityId::Ability.index():
            if (!hero.IsDead()) hero.ability->TriggerInstant();
            return;
        case AbilityId::AbilityRemainingModifier.index(): return hero.ability->DecreaseCooldown(percent);
        case AbilityId::AbilityDuration.index(): return hero.ability->IncreaseDuration(percent);
        case AbilityId::ResetAbilityCooldown.index(): return hero.ability->ResetCooldown();
    }
}

// No mechanic appears in both switches, so at most one action runs. The case labels compile
// because the header defines the named ids as constants.
void ActOnHero(AbilityId mechanic, Hero& hero, float percent) {
    if (hero.ability) ActOnAbility(mechanic, hero, percent);
    switch (mechanic.index()) {
        case AbilityId::ResetPowerWeapon.index():
            if (hero.specialWeapon) hero.specialWeapon->InstantReload();
            return;
        case AbilityId::HeroHeal.index(): return hero.Heal(percent, true);
        case AbilityId::HeroHealProtection.index(): return hero.RestoreShield(percent);
        case AbilityId::HeroSpecialWeapon.index(): return hero.FireSpecialAndReduceCooldown(percent);
        case AbilityId::HeroRevive.index(): return ReviveByBuff(hero);
        case AbilityId::HeroAuraReviveFaster.index(): return HastenRevival(hero, percent);
        case AbilityId::TauntSingle.index(): return TauntLastAttacker(hero);
        case AbilityId::TauntRandomZombie.index(): return TauntRandomZombie(hero);
        case AbilityId::TauntAll.index(): return TauntEveryZombie(hero);
        case AbilityId::TucsonExhaustAllAbilities.index(): return ExhaustReadyAbilities();
    }
}

}  // namespace

// Null weaponTags means no filter. A hero with no matching weapon gets nothing, not even a heal,
// while one with two matching weapons is still healed only once.
void RunBuffAction(AbilityId mechanic, Hero& hero, float percent, const TagList* weaponTags) {
    bool anyWeaponApplies = false;
    for (Weapon* weapon : std::initializer_list<Weapon*>{hero.meleeWeapon, hero.rangedWeapon, hero.specialWeapon}) {
        if (!weapon || (weaponTags && !SkillsManager::CheckIfTagsApplyOnWeapon(*weaponTags, weapon))) continue;
        anyWeaponApplies = true;
        if (mechanic == AbilityId::WeaponReload) HastenReload(*weapon, percent);
        if (mechanic == AbilityId::WeaponCapacity) AddAmmunition(*weapon, percent);
    }
    if (anyWeaponApplies) ActOnHero(mechanic, hero, percent);
}
