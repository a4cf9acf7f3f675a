/*
 * Follows a hero's health through blows, death, revival and upgrades. HitFor deals blows as a
 * share of maximum health, so the expected values are plain fractions that hold at any hero level.
 * The tests begin with a party stripped of talents, and Learn then fills free talent nodes one by
 * one; what was learned earlier in a test stays in force for its later blows.
 */
#include "battle/combat/heroes/HeroTest.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/tuning/GameVars.h"

namespace {

void HitFor(Hero& hero, float shareOfHealth) {
    hero.Hit(hero.GetMaxHealth() * shareOfHealth, nullptr);
}

TEST_F(HeroTest, ABlowMeetsTheMinimumThenTheShieldThenTheReduction) {
    StartQuietBattle();
    HitFor(hero(), 0);
    EXPECT_NEAR(hero().GetPercentHealth(), 1 - GameVars::GetZombieMinimumDamagePercent(), 1e-5);
    hero().InitializeHealth();

    Learn(AbilityId::DamageReduction, 0.5f);
    hero().RestoreShield(50);
    HitFor(hero(), 0.3f);
    EXPECT_EQ(hero().GetPercentHealth(), 1);
    // The shield of 0.5 took 0.3 from the last blow and has 0.2 left. Of this 0.6 it takes 0.2,
    // and the reduction halves the other 0.4, so health falls by 0.2 to 0.8.
    HitFor(hero(), 0.6f);
    EXPECT_FALSE(hero().IsShieldActive());
    EXPECT_NEAR(hero().GetPercentHealth(), 0.8, 1e-5);

    Learn(AbilityId::DamageReduction, 5);
    // A reduction this large is held to 90 percent: the blow of 2 costs 0.2, and 0.8 becomes 0.6.
    HitFor(hero(), 2);
    EXPECT_NEAR(hero().GetPercentHealth(), 0.6, 1e-5);
    RunFrame();
    EXPECT_NEAR(hero().common->HealthBar->transform().localScale().x, 59.09 * 0.6, 1e-3);
    EXPECT_EQ(hero().common->HealthBar->color, (Color{1, 0.7f, 0, 1}));

    // The chance to dodge is capped at 60 percent.
    Learn(AbilityId::HeroDodge, 100);
    int dodged = 0;
    for (int blow = 0; blow < 200; ++blow) {
        // Without the refill, a few blows of 0.2 that land would kill the hero.
        hero().InitializeHealth();
        HitFor(hero(), 2);
        if (hero().GetPercentHealth() > 0.99f) ++dodged;
    }
    // 60 percent of 200 is 120; the margin of 35 is about five standard deviations.
    EXPECT_NEAR(dodged, 120, 35);
}

TEST_F(HeroTest, TheDeadComeBackAfterTheirTime) {
    StartQuietBattle();
    HitFor(hero(), 2);
    ASSERT_TRUE(hero().IsDead());
    EXPECT_EQ(hero().GetPercentHealth(), 0);
    EXPECT_FALSE(hero().currentWeapon);
    hero().RestoreShield(30);
    EXPECT_FALSE(hero().IsShieldActive());
    EXPECT_EQ(HeroesManager::instance()->GetClosestHero(hero().transform().position()), &hero(1));

    // Turning the clock back three hours must not lengthen the wait for the revival.
    Clock::Advance(TimeSpan::FromHours(-3));
    RunFor(hero().GetReviveTime() - 0.2);
    EXPECT_TRUE(hero().IsDead());
    RunFor(0.4);
    EXPECT_EQ(hero().currentState, hero().respawnState);
    EXPECT_EQ(hero().GetPercentHealth(), 1);
    RunUntil([] { return hero().currentState == hero().rangedState; }, 4);

    Learn(AbilityId::HeroAuraReviveFaster, 50);
    EXPECT_NEAR(hero().GetReviveTime(), HeroesManager::instance()->stayDeadForXSeconds * 0.5, 1e-5);
}

TEST_F(HeroTest, ATalentThatRevivesAtDeathLeavesFullHealth) {
    StartQuietBattle();
    Learn(AbilityId::HeroRevive, 100);
    // The tree was emptied at the start, so the talent just learned sits in the first node.
    SkillTreeNode& node = hero().data->skillTree().skills[0];
    node.buffEventType = BuffEventType::on_hero_death;
    node.buffDurationType = BuffDurationType::once;
    HitFor(hero(), 2);
    RunFrame();
    EXPECT_FALSE(hero().IsDead());
    EXPECT_EQ(hero().GetPercentHealth(), 1);
}

TEST_F(HeroTest, StepsFillALevelAndAFreeStepIsNeverTheLevelStep) {
    StartQuietBattle();
    InventoryManager& wallet = *InventoryManager::instance();
    wallet.ConsumeGold(wallet.GetCurrentGold());
    hero().Upgrade();
    EXPECT_EQ(hero().data->heroLevelIncrement(), 0);

    wallet.AddGold(1e6);
    const GVNumber fullPrice = hero().GetUpgradeCost();
    Learn(AbilityId::HeroAuraUpgradeCost, 20);
    EXPECT_NEAR((hero().GetUpgradeCost() / fullPrice).ToDouble_Unsafe(), 0.8, 1e-5);

    // Whatever cap the skill list gives it.
    SkillsManager::instance()->GetSkill(AbilityId::HeroChanceFreeLevelUp)->valueCap = 100;
    Learn(AbilityId::HeroChanceFreeLevelUp, 100);
    // The first upgrade brings the count to one short of a level. The step that completes the
    // level has its price even with a free chance of 100.
    hero().data->HeroSave().heroLevelIncrement = HeroNumbers::instance()->levelUpFrequency - 2;
    hero().Upgrade();
    EXPECT_GT(hero().GetUpgradeCost(), GVNumber::Zero);

    HitFor(hero(), 0.9f);
    const GVNumber oldHealth = hero().GetMaxHealth(), oldGold = wallet.GetCurrentGold();
    hero().Upgrade();
    EXPECT_EQ(hero().data->heroLevel(), 2);
    EXPECT_EQ(hero().data->heroLevelIncrement(), 0);
    EXPECT_LT(wallet.GetCurrentGold(), oldGold);
    EXPECT_GT(hero().GetMaxHealth(), oldHealth);
    EXPECT_NEAR(hero().GetPercentHealth(), std::min(0.1 + GameVars::heroBaseHeal / 100, 1.0), 1e-4);
    EXPECT_EQ(hero().GetUpgradeCost(), GVNumber::Zero);
}

}  // namespace
