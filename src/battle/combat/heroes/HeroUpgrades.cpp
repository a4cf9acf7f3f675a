/*
 * Sells upgrades to a hero and tells whether its gear could be improved. Upgrade takes the gold,
 * then buys either a minor step, which raises a counter, or a full level, which resets that
 * counter and heals the living hero. Both kinds send notifications and move tutorial tasks on. The
 * remaining methods only answer questions about talents, weapons and trinkets, or estimate the
 * damage rate for time spent offline.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"

namespace {

constexpr float kMaxUpgradeDiscount = 0.95f;
// A special weapon fires seldom, so it counts for this part of its rate.
constexpr int kSpecialRateDivisor = 100;

bool IsNextStepMinor(const HeroData& hero) {
    // With a frequency of 5, counters 0 to 3 lead to minor steps and counter 4 to a full level.
    return hero.heroLevelIncrement() + 1 < HeroNumbers::instance()->levelUpFrequency;
}

bool CanImprove(const Weapon* weapon) {
    if (!weapon) return false;
    const WeaponsManager& weapons = *WeaponsManager::instance();
    return weapons.CanEvolveeWeapon(weapon->wpData.get()) || weapons.CanUpgradeWeapon(weapon->wpData.get());
}

GVNumber DamageRateOf(Weapon* weapon) {
    return weapon ? weapon->GetDamagePerSecond() : GVNumber::Zero;
}

}  // namespace

GVNumber Hero::GetUpgradeCost() const {
    // A free step is kept while a full level is due, since it pays only for minor ones.
    if (nextLevelUpFree && IsNextStepMinor(*data)) return GVNumber::Zero;
    const GVNumber base = HeroNumbers::instance()->GetHeroUpgradeCost(*this);
    // A base of 200 with a discount of 30 costs 140. The cap keeps the price at 10 or more.
    return base - base * std::min(Total(AbilityId::HeroAuraUpgradeCost) / 100, kMaxUpgradeDiscount);
}

bool Hero::CanUpgrade() const {
    return InventoryManager::instance()->GetCurrentGold() >= GetUpgradeCost();
}

void Hero::Upgrade() {
    if (!CanUpgrade()) return;
    // Paid before the step is taken, because the step changes the counter and the free flag on
    // which the price depends.
    InventoryManager::instance()->ConsumeGold(GetUpgradeCost());
    FTUEManager::instance()->HeroUpgraded();
    SkillsManager::instance()->CheckExpireBuffsForDuration(BuffDurationType::until_upgrade, this);
    if (IsNextStepMinor(*data)) {
        BuyMinorStep();
    } else {
        BuyLevel();
    }
    NotificationCenter::PostNotification("InvalidateCache");
    AdvanceTask("upgrade_H_hero_X_times");
}

void Hero::BuyMinorStep() {
    // A free step clears the flag without a new roll, so two free steps never follow each other
    // here.
    nextLevelUpFree = !nextLevelUpFree && Random::Value() < Total(AbilityId::HeroChanceFreeLevelUp) / 100;
    ++data->HeroSave().heroLevelIncrement;
    NotificationCenter::PostNotification("HeroLevelIncreaseMinor", this);
}

void Hero::BuyLevel() {
    // The sum is a percentage of maximum health. A dead hero is skipped, since healing would give
    // it health without reviving it.
    if (!IsDead()) Heal(GameVars::heroBaseHeal + Total(AbilityId::HeroIncreaseHealAtLevelUp), true);
    // Counter and level change before the notifications below, so that listeners see the new
    // level.
    data->HeroSave().heroLevelIncrement = 0;
    data->SetHeroLevel(data->heroLevel() + 1);
    SkillsManager::instance()->CheckExpireBuffsForDuration(BuffDurationType::until_levelup, this);
    FTUEManager::instance()->HeroLevelIncreased();
    NotificationCenter::PostNotification("HeroLevelIncrease", this);
    ActionPhaseCallbacks::OnHeroGritUp.NotifyAction(this);
    AdvanceTask("grit_up_H");
}

// The task names its hero by the last word of the id in tag1, and its goal in tag2.
void Hero::AdvanceTask(std::string_view taskType) const {
    FtueTask* task = TasksManager::instance()->GetTask(taskType);
    if (!task || task->IsDone()) return;
    // The id must have at least three parts: "A_B_C" matches a tag1 of "C".
    if (Strings::Split(data->id(), "_")[2] == task->tag1) task->IncreaseProgress();
}

void Hero::HeroLevelIncrease(const Notification& note) {
    // The notice can come from another hero, so the sender is compared before talents are
    // assigned.
    if (note.sender.As<Hero>() == this) data->AutoAssignTalents();
}

bool Hero::CanUpgradeAnything() const {
    const auto canImproveTrinket = [](const std::shared_ptr<TrinketInstance>& trinket) {
        return TrinketsManager::CanEvolveeTrinket(trinket.get()) || TrinketsManager::CanUpgradeTrinket(trinket.get());
    };
    return data->CanEvolve() || CanImprove(meleeWeapon.get()) || CanImprove(rangedWeapon.get()) ||
           CanImprove(specialWeapon) || std::ranges::any_of(trinkets, canImproveTrinket);
}

bool Hero::CanEquipSomethingBetter() const {
    const WeaponsManager& weapons = *WeaponsManager::instance();
    const auto isOutclassed = [&](const Weapon& weapon) {
        return weapons.IsBetterWeaponAvailable(weapon.wpData.get(), *data);
    };
    // Melee and ranged weapons must both exist here; only the special weapon may be missing.
    if (isOutclassed(*meleeWeapon) || isOutclassed(*rangedWeapon)) return true;
    if (specialWeapon ? isOutclassed(*specialWeapon) : weapons.AnyUnequipedWeapon(*data, "Special")) return true;
    // The slot's index doubles as its TrinketType, so the order of trinkets must match the enum.
    // Filled slots are not compared with better trinkets.
    for (size_t slot = 0; slot < trinkets.size(); ++slot) {
        if (!trinkets[slot] && TrinketsManager::AnyUnequipedTrinket(static_cast<TrinketType>(slot))) return true;
    }
    return false;
}

GVNumber Hero::GetDamagePerSecondForOffline() {
    // The best single weapon counts, not the sum: a special rate of 5000 enters as 50 and loses to
    // a ranged rate of 80.
    return std::max({DamageRateOf(rangedWeapon.get()), DamageRateOf(meleeWeapon.get()),
                     DamageRateOf(specialWeapon) / kSpecialRateDivisor});
}
