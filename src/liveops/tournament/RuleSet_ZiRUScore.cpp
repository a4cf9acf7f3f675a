// What the kills and hits of a tournament run are worth.

#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/RuleSet_ZiRU.h"
#include "liveops/tournament/screens/battle/CruXGameplayUI.h"
#include "rewards/grant/RewardsManager.h"
#include "state/tuning/GameVars.h"

namespace {

constexpr int kBossPoints = 10;
constexpr int kSpecialZombiePoints = 5;

// The number is cut, not rounded: 18.9 floats as 18.
void FloatPoints(double points, const Zombie& zombie) {
    constexpr Vec3 kOffset{0, 3, -3};
    constexpr float kScale = 2;
    DamageManager::instance()->ShowNumberText(Math::TruncateToLong(points), zombie.GetDamageTextPosition() + kOffset,
                                              kScale);
}

// Returns the amount, which is below `max` unless the two are equal.
int DropItem(const char* itemId, int min, int max, GameObject* pickup, const Zombie& boss) {
    constexpr int kPickups = 5;
    constexpr float kScatterSeconds = 0.75f;
    const int amount = Random::Range(min, max);
    // The whole amount is credited here. The number of pickups on the ground is fixed and says
    // nothing about it.
    InventoryManager::instance()->AddInventoryItem(itemId, amount);
    RewardsManager::instance()->DropObjectsOnTheGround(pickup, kPickups, boss.transform().position(), kScatterSeconds);
    return amount;
}

}  // namespace

// The kind of zombie sets the points and the current level multiplies them. At level 12 a boss is
// worth 120, an explosive or frozen zombie 60 and any other 12. The boss test comes first, so a
// boss of a special type still counts as a boss.
int RuleSet_ZiRU::GetBaseScore(const Zombie& zombie) {
    const bool isSpecial = zombie.Type == ZombieTypes::Zb_S_Explosive || zombie.Type == ZombieTypes::Zb_S_Frozen;
    const int points = zombie.isBoss ? kBossPoints : isSpecial ? kSpecialZombiePoints : 1;
    return points * LevelManager::instance()->GetCurrentLevel();
}

// Adds up one flat point per kill, the hero points, and the weapon and ability points where the
// week's rule matches. With a hero multiplier of 1.5 and a base of 12, the hero part is 18 and the
// number shown 19; a matching weapon at 0.5 adds 6 and makes it 25.
void RuleSet_ZiRU::GiveRewardForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool) {
    if (cruxState != CruxPlayState::Gameplay) return;
    ++(zombie->isBoss ? run.bossKills : run.zombieKills);
    ++run.totalZombieKillScore;

    const int base = GetBaseScore(*zombie);
    const double heroPoints = totalHeroScoreMultiplier * base;
    run.heroKillScore += heroPoints;
    double shown = 1 + heroPoints;
    if (dmgInfo && dmgInfo->sourceWeapon && dmgInfo->sourceWeapon->tags.Contains(currentTournamentRules.weapon_tag)) {
        const float weaponPoints = weaponScoreMultiplier * static_cast<float>(base);
        run.weaponKillScore += weaponPoints;
        shown += weaponPoints;
    }
    const bool byAbility = dmgInfo && dmgInfo->sourceType == DamageSourceType::Ability;
    // Ability kills are scored here, while the other kill types come in through ScoreHit.
    if (byAbility && currentTournamentRules.kill_type == "Ability Kill") shown += ScoreKillType(*zombie);

    // Points from ScoreHit are not passed on when they are earned. They reach the manager and the
    // counter here, with the next kill, or at the end of the run.
    CruxManager::instance()->SetSessionScore(CalculateTotalScore());
    menu->ShowScore(CalculateTotalScore());
    // The flat point alone is not worth a number on the screen.
    if (shown > 1) FloatPoints(shown, *zombie);
    if (zombie->isBoss) DropEventItems(*zombie);
}

float RuleSet_ZiRU::ScoreKillType(const Zombie& zombie) {
    const float points = killTypeScoreMultiplier * static_cast<float>(GetBaseScore(zombie));
    run.specialTypeKillScore += points;
    return points;
}

// Scores each reported hit that matches the rule, whether or not the zombie dies of it.
void RuleSet_ZiRU::ScoreHit(std::string_view killType, const Zombie& zombie) {
    if (currentTournamentRules.kill_type == killType) FloatPoints(ScoreKillType(zombie), zombie);
}

void RuleSet_ZiRU::OnApplyDebuff(ZombieDebuff debuff, Hero*, Zombie* targetZombie) {
    // A debuff name that does not parse equals no debuff. ScoreHit then also checks the kill type,
    // so both parts of the rule must match.
    if (TryParseEnum<ZombieDebuff>(currentTournamentRules.debuff_type) == debuff)
        ScoreHit("Debuff Kill", *targetZombie);
}

void RuleSet_ZiRU::DropEventItems(const Zombie& boss) {
    using namespace GameVars;
    const RewardsManager& rewards = *RewardsManager::instance();
    run.crux1count +=
        DropItem(Crux::kKnuckle, Crux_knucle_drop_min(), Crux_knucle_drop_max(), rewards.crux1Bonus, boss);
    run.crux2count +=
        DropItem(Crux::kGoldBullet, Crux_gbulet_drop_min(), Crux_gbulet_drop_max(), rewards.crux2Bonus, boss);
}
