/*
 * Draws zombies to a taunting hero and lets them go again when the use ends. DoTaunt sets
 * startedTaunt, OnUpdate then calls DrawZombies every frame while the hero lives, and
 * CleanupAbility clears the flag and releases the zombies. Shared taunts add a list of taunting
 * heroes, kept in step by start and stop notifications, so that the latest one wins. The bursting
 * taunt is driven by its hero state, whose animation events start the taunt and set off the area
 * blow.
 */
#include "battle/abilities/Taunting.h"

#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/SkillsManager.h"

namespace {

constexpr char kTauntStart[] = "TauntActivatedAbilityStart";
constexpr char kTauntStop[] = "TauntActivatedAbilityStop";
constexpr float kBurstShoveDistance = 10;

// Whether it has arrived at a hero who draws it, whose taunt or another's would only break off its blow.
bool IsFightingTaunter(const Zombie& zombie) {
    // Being on the way to a taunter is not enough: until the zombie is in its attack state it can
    // still be redirected. The cast gives null for a hero whose ability is no taunt, or who has
    // none, and that counts as not fighting a taunter.
    if (!zombie.target || zombie.GetState() != zombie.attack.get()) return false;
    const auto* taunter = dynamic_cast<const TauntingAbility*>(zombie.target->ability.get());
    return taunter && taunter->IsTaunting();
}

class BurstingTauntState : public TauntingAbilityState<BurstingTauntAbility> {
public:
    using TauntingAbilityState::TauntingAbilityState;

    void Begin(HeroState* lastState) override {
        // Set before the base Begin, so the choice is already made when that runs.
        // OnAnimationComplete reads it too: with a light weapon the first finished animation ends
        // the state.
        _heroAnims->useNewAbilityAnimations = ability().HasHeavyWeapon();
        TauntingAbilityState::Begin(lastState);
        _hero->EquipWeaponInstant(_hero->meleeWeapon);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        TauntingAbilityState::ProcessEvent(entry, event);
        if (event.name == "ABILITY_TAUNT_DAMAGE") ability().Burst();
    }
};

}  // namespace

float TauntingAbility::GetBaseDurationTime() const {
    return NodeValue(AbilityId::HeroAbility);
}

void TauntingAbility::OnUpdate() {
    ActivatedAbility::OnUpdate();
    // Death stops the drawing at once, but startedTaunt stays set until CleanupAbility, so the
    // zombies are still released there.
    if (startedTaunt && !hero().IsDead()) DrawZombies();
}

void TauntingAbility::DrawZombies() {
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        if (!IsFightingTaunter(*zombie)) zombie->Taunt(&hero());
    }
}

void TauntingAbility::CleanupAbility() {
    // The exchange reads and clears the flag in one step, so a use that never reached DoTaunt, or
    // a second cleanup, releases nobody.
    if (!std::exchange(startedTaunt, false)) return;
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        if (zombie) zombie->UnTaunt(&hero());
    }
}

void SharedTauntAbility::OnStart() {
    TauntingAbility::OnStart();
    // Observed for the component's whole life and not just during its own taunt, so the list also
    // holds heroes who began earlier. DrawZombies needs them to take their zombies over.
    NotificationCenter::AddObserver({this, &SharedTauntAbility::TauntActivatedAbilityStart}, kTauntStart);
    NotificationCenter::AddObserver({this, &SharedTauntAbility::TauntActivatedAbilityStop}, kTauntStop);
}

void SharedTauntAbility::OnDestroy() {
    TauntingAbility::OnDestroy();
    NotificationCenter::RemoveObserver({this, &SharedTauntAbility::TauntActivatedAbilityStart}, kTauntStart, true);
    NotificationCenter::RemoveObserver({this, &SharedTauntAbility::TauntActivatedAbilityStop}, kTauntStop, true);
}

void SharedTauntAbility::DoTaunt() {
    // This hero observes the notification as well, which is how it gets into its own list. Without
    // that entry DrawZombies would return at once.
    NotificationCenter::PostNotification(kTauntStart, &hero());
    TauntingAbility::DoTaunt();
}

void SharedTauntAbility::DrawZombies() {
    // If A begins and then B, both lists read A, B. A finds B at the back and stays idle, while B
    // draws. When B stops, A is last again and resumes on its next frame.
    if (otherTaunts.empty() || otherTaunts.back() != &hero()) return;
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        if (zombie->target == &hero()) continue;
        // A zombie in mid-fight with an earlier hero from the list is taken over regardless. One
        // that fights a taunter outside the list is left to its blow.
        if (otherTaunts.Contains(zombie->target) || !IsFightingTaunter(*zombie)) zombie->Taunt(&hero());
    }
}

void SharedTauntAbility::CleanupAbility() {
    // The base goes first, as it needs startedTaunt to know whether there are zombies to release.
    // The list is emptied before the stop is posted, so this hero's own handler finds nothing left
    // to remove.
    TauntingAbility::CleanupAbility();
    otherTaunts.clear();
    NotificationCenter::PostNotification(kTauntStop, &hero());
}

void SharedTauntAbility::TauntActivatedAbilityStart(const Notification& note) {
    otherTaunts.push_back(note.sender.As<Hero>());
}

// Runs in each shared taunter that hears of a stop, whether or not it is taunting itself. Zombies
// that already target this hero are left as they are, and a dead hero only updates the list.
void SharedTauntAbility::TauntActivatedAbilityStop(const Notification& note) {
    otherTaunts.Remove(note.sender.As<Hero>());
    if (hero().IsDead()) return;
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        if (zombie && zombie->target != &hero()) zombie->UnTaunt(&hero());
    }
}

// The target may be null, as GetBurstDamage passes it for a blow that is not aimed at one victim.
GVNumber SlammingTauntAbility::GetBaseAbilityDamage(const Zombie* target) const {
    return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target);
}

List<Ref<Zombie>> SlammingTauntAbility::HitNearZombies(GVNumber damage) {
    const DamageInformation hit =
        SkillUtils::AbilityHit(hero(), damage, hero().transform().position(), {0, 1, 0}, RagdollDamageHint::Ability);
    List<Ref<Zombie>> hitZombies;
    DamageManager::instance()->DealDamageAoE(hit, knockbackImpactRadius, &hitZombies);
    return hitZombies;
}

void SlammingTauntAbility::KnockbackNearZombies() {
    DamageManager::instance()->KnockbackNearZombies(&hero(), knockbackImpactRadius, knockbackDistance);
}

bool BurstingTauntAbility::HasHeavyWeapon() const {
    // The hero must have a melee weapon, as it is read without a check.
    return hero().meleeWeapon->weaponType == "Heavy Melee";
}

void BurstingTauntAbility::Burst() {
    GVNumber damage = GetBurstDamage();
    // The secondary value is a percentage on top: with a burst damage of 200 and a value of 50, a
    // heavy weapon deals 200 * 1.5 = 300.
    if (HasHeavyWeapon()) damage = damage * (1 + NodeSecondaryValue(AbilityId::HeroAbility) / 100);
    // Damage comes first, because it yields the list of those hit. They get the short shove, and
    // then KnockbackNearZombies pushes by radius, independent of that list.
    for (Zombie* zombie : HitNearZombies(damage)) {
        if (zombie) zombie->Knockback({1, 0, 0}, &hero(), 0, kBurstShoveDistance);
    }
    KnockbackNearZombies();
}

std::unique_ptr<ActivatedAbilityHeroState> BurstingTauntAbility::CreateState() {
    return std::make_unique<BurstingTauntState>(hero());
}
