/*
 * Pays gold, and sometimes tokens, for a killed zombie, and drops pickups to show it. A kill goes
 * first to the rule set of the battle, if there is one, and otherwise to PayForZombie. The amount
 * is the zombie's share of the wave's gold, raised by skills and the active powerup. The inventory
 * is credited directly, so the number of coins dropped has no bearing on the sum.
 */
#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/powerups/PowerupsManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/GoldNumbers.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "tutorial/FTUEManager.h"

namespace {

constexpr int kTapsToAKill = 10;
constexpr float kBossTokensPerStage = 0.02f;

GVNumber GoldForKill(const Zombie& zombie, const Hero* killer, GameMode mode) {
    // At least 1, so that the division holds before a wave has counted its zombies. A wave worth
    // 500 gold with 10 zombies gives 50 each.
    const GVNumber waveSize = std::max(LevelManager::instance()->zombiesBeginningWave, GVNumber(1));
    GVNumber gold = GoldNumbers::instance()->GetGoldForWave() / waveSize;
    // Works on the running amount, so the party's raise builds on the killer's.
    const auto raiseFor = [&](const StatTarget& earner) {
        gold = SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(gold, earner, AbilityId::HeroAuraExtraGold,
                                                                       &zombie, mode);
    };
    // The killer's own perks, and then those of the whole party, which a kill by a tap or a prop gets only once too.
    if (killer) raiseFor(killer);
    raiseFor({});
    return gold * PowerupsManager::GetActiveFactor(PowerupType::Gold);
}

}  // namespace

void RewardsManager::GiveRewardForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap) {
    if (const auto rules = LevelManager::instance()->currentGameRules) {
        // The rule set replaces the ordinary payment altogether. If it wants that too, it has to
        // call PayForZombie, since calling this method would lead straight back to it.
        rules->GiveRewardForZombie(zombie, dmgInfo, fromTap);
    } else {
        PayForZombie(zombie, dmgInfo, fromTap);
    }
}

void RewardsManager::PayForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;

    const GVNumber gold = GoldForKill(*zombie, dmgInfo ? dmgInfo->sourceHero.get() : nullptr, mission->gameMode());
    const Vec3 position = zombie->transform().position();
    if (fromTap) {
        // A tap ends here, with one coin and no roll for boss tokens.
        InventoryManager::instance()->AddGold(gold / kTapsToAKill);
        DropObjectsOnTheGround(goldCoin, 1, position);
        return;
    }
    // While the tutorial blocks it no gold is added, though the coins still drop and a boss still
    // rolls for tokens.
    if (!FTUEManager::instance()->blocked) {
        InventoryManager::instance()->AddGold(gold);
        FTUEManager::instance()->AddedGold();
    }
    DropObjectsOnTheGround(goldCoin, zombie->isBoss ? Random::Range(10, 20) : Random::Range(3, 8), position);
    if (zombie->isBoss) RollForBossTokens(position);
}

void RewardsManager::RollForBossTokens(Vec3 position) {
    // A skill total of 15 is a chance of 0.15.
    const float chance = SkillsManager::GetTotalSkillValue(AbilityId::BossChanceDropsTokens).ToFloat_Unsafe() / 100;
    const int64_t tokens = Random::Value() < chance ? GetTokensDropValueFromBoss() : 0;
    if (tokens < 1) return;
    InventoryManager::instance()->AddInventoryItem(ItemIds::kToken, tokens);
    DropObjectsOnTheGround(tokenBonus, 1, position);
}

int64_t RewardsManager::GetTokensDropValueFromBoss() const {
    if (!MissionManager::CurrentMission()) return 0;
    // The fraction is cut off: stage 120 gives 2.4 and so 2 tokens, while stage 40 gives 0.8 and
    // so none, which RollForBossTokens then skips.
    return Math::TruncateToLong(static_cast<float>(LevelManager::instance()->GetCurrentLevel()) * kBossTokensPerStage);
}
