/*
 * Checks how single abilities change with a lucky wave, a learnt talent or a second hero in the
 * squad. A test starts a battle, sets the chance or value it is about, places the zombies where
 * that matters, and reads health, buffs or states after a stretch of battle time. Chances are set
 * to 100 so that the outcome does not depend on a roll.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/zombies/states/TauntedZombieState.h"

// What luck, talents and the squad change about the abilities of heroes 69 to 84.
using SpecialistsTest = AbilityTest;

TEST_F(SpecialistsTest, TheTonicFreezesInALuckyWaveAndInAnyOtherSlowsTheSquadOnceUntilItEnds) {
    StartWith("H_069_Tucson");
    Talent(AbilityId::AbilityPowerModifier);
    LineUp();
    battle().luckyWave = true;
    UseFor(1.5f);
    EXPECT_EQ(CountWith(ZombieDebuff::Frozen), wave().count());
    EXPECT_EQ(Total(AbilityId::WeaponAttackSpeed, 1), 0);
    EXPECT_EQ(battle().enrageMultiplier, GVNumber(1));

    battle().luckyWave = false;
    UseFor(1.5f);
    // The second use starts on top of the first one's slowdown; the total has to stay at -50 and
    // not reach -100.
    UseFor(1.5f);
    EXPECT_EQ(CountWith(ZombieDebuff::Frozen), 0);
    EXPECT_EQ(Total(AbilityId::WeaponAttackSpeed, 1), -50);
    EXPECT_GT(battle().enrageMultiplier, GVNumber(1));
    ClearWave();
    RunFor(0.1);
    EXPECT_EQ(Total(AbilityId::WeaponAttackSpeed, 1), 0);
}

TEST_F(SpecialistsTest, TeaGoesToTheWeakestAlsoDuringAUseAndWithTheTalentToAll) {
    StartWith("H_070_Sedona");
    const auto health = [](int slot) {
        return (hero(slot).currentHealth / hero(slot).GetMaxHealth()).ToFloat_Unsafe();
    };
    hero(0).currentHealth = hero(0).GetMaxHealth() * 0.2f;
    hero(1).currentHealth = hero(1).GetMaxHealth() * 0.1f;
    UseFor(0.1f);
    EXPECT_NEAR(health(0), 0.2, 1e-3);
    // One serving is worth 0.4 of full health. The use gave it to slot 1, the weakest with 0.1,
    // which makes 0.5; now slot 0 is the weakest with 0.2 and goes to 0.6.
    ability().TriggerInstant();
    EXPECT_NEAR(health(0), 0.6, 1e-3);
    EXPECT_NEAR(health(1), 0.5, 1e-3);
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    // With the talent both are served: 0.6 + 0.4 = 1 and 0.5 + 0.4 = 0.9.
    ability().TriggerInstant();
    EXPECT_NEAR(health(0) + health(1), 1 + 0.9, 1e-3);
}

TEST_F(SpecialistsTest, RichmondRechargesTheOthers) {
    StartWith("H_072_Richmond");
    abilityNode().chanceInitial = 100;
    // With 20 s to go, the companion cannot become ready within the 0.1 s of the use by waiting
    // alone.
    hero(1).ability->StartFixedCooldown(20);
    UseFor(0.1f);
    EXPECT_EQ(hero(1).ability->status, AbilityStatus::READY);
}

TEST_F(SpecialistsTest, LondonHitsHarderBesideAFriendAndForEachSoldier) {
    StartBattle({"H_073_London", "H_071_Regina"});
    HoldFire();
    Talent(AbilityId::AbilityPowerModifier2);
    const Zombie& zombie = Hold(*wave()[0], hero().transform().position() + Vec3(20, 0, 0));
    // Read before the use as the unit for the loss below, which should come to 2 * 4.5 * 1.2 =
    // 10.8 of it.
    const float shot = ability().GetBaseAbilityDamage(nullptr).ToFloat_Unsafe();
    UseFor(2);
    EXPECT_NEAR((zombie.hp - zombie.currentHp).ToFloat_Unsafe() / shot, 2 * 4.5 * (1 + 2 * 0.1), 0.1);
}

TEST_F(SpecialistsTest, MadridDrawsAZombieOffHerCompanionAndLendsThemTwoEffects) {
    StartWith("H_074_Madrid");
    Talent(AbilityId::AbilityPowerModifier);
    Talent(AbilityId::AbilityPowerModifier2);
    const auto chances = [] {
        List<float> percents;
        const Skill& skill = *SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
        for (const WeaponEffect& effect : skill.GetWeaponEffectSkillValue(hero(1).rangedWeapon.get()))
            percents.push_back(effect.chanceToTriggerCurrent);
        return percents;
    };
    Zombie& zombie = Hold(*wave()[0], {15, 0, 0});
    Root(zombie);
    // The zombie starts out after the companion, so finding it after Madrid later shows that she
    // drew it away.
    zombie.SetTarget(&hero(1));
    UseFor(4.7f);
    EXPECT_EQ(zombie.GetState(), zombie.taunt.get());
    EXPECT_EQ(zombie.target, &hero());
    // The comparison includes the order of the effects. They and the taunt are still there at 4.7
    // s and gone at 5.2 s.
    EXPECT_EQ(chances(), (List<float>{15, 6}));
    RunFor(0.5);
    EXPECT_NE(zombie.GetState(), zombie.taunt.get());
    EXPECT_TRUE(chances().empty());
}

TEST_F(SpecialistsTest, MedfordGainsForEachKillOfASweepUntilTheUseEnds) {
    StartWith("H_083_Medford");
    // With 1 health left a single hit kills, so the sweep makes two kills and the buff reads 2 *
    // 25 = 50.
    for (int i = 0; i < 2; ++i) Hold(*wave()[i], hero().transform().position() + Vec3(8, 0, 0)).currentHp = 1;
    UseFor(3);
    EXPECT_EQ(Total(AbilityId::WeaponDamage), 2 * 25);
    RunFor(8);
    EXPECT_EQ(Total(AbilityId::WeaponDamage), 0);
}

TEST_F(SpecialistsTest, MiamiLeavesHerGunAtOnceWhenNoZombieIsLeft) {
    StartWith("H_082_Miami");
    UseFor(1);
    ASSERT_TRUE(hero().forcedState);
    battle().ResetZombies();
    // A single frame has to be enough, as the gun must go at once and not when the use runs out.
    RunFrame();
    EXPECT_FALSE(hero().forcedState);
}

TEST_F(SpecialistsTest, KingsTalentFiresHisAbilityAsItRechargesAndSpendsTheCharge) {
    StartWith("H_081_King");
    Talent(AbilityId::Ability).chanceInitial = 100;
    ability().StartFixedCooldown(1);
    RunFor(1.5);
    EXPECT_TRUE(hero().IsAbilityActive());
    RunFor(5);
    // The cooldown set above was 1 s, so more than 30 s left means that the use started by the
    // talent has begun a full one of its own.
    EXPECT_GT(ability().GetCooldownLeft(), 30);
}
