/*
 * Checks abilities that cut the zombies' health while a use runs and scale it back when the use
 * ends. The tests start a battle with one hero, let a use run for a while, end it by cancelling,
 * death or time, and read what the zombies have left. Some also follow the taunt that a cancelled
 * use may leave behind. StartWith comes first, since the talents, the wave and the uses belong to
 * the battle it sets up.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "battle/zombies/states/TauntedZombieState.h"

class HealthCutTest : public AbilityTest {
protected:
    static constexpr float kFull = 1e5;

    static float Health(const Zombie& zombie) { return zombie.currentHp.ToFloat_Unsafe(); }
    static int CountTaunted() {
        return static_cast<int>(
            std::ranges::count_if(wave(), [](Zombie* zombie) { return zombie->GetState() == zombie->taunt.get(); }));
    }
};

TEST_F(HealthCutTest, DamageToAHalvedZombieCountsDoubleAndDeathGivesTheRestBack) {
    for (const bool dies : {false, true}) {
        if (!dies) StartWith("H_084_Love");
        // With 0 the cancel of the first pass leaves no taunt behind; with 100 in the second, a
        // missing taunt can be put down to the death. Both passes share one battle, so LineUp has
        // to prepare the wave again.
        Talent(AbilityId::AbilityPowerModifier2).valueInitial = dies ? 100 : 0;
        LineUp();
        Zombie& zombie = *wave()[0];
        zombie.currentHp = 100;
        UseFor(1);
        EXPECT_NEAR(Health(zombie), 49, 0.01);
        // The hit takes 49 to 29 and the end doubles that to 58, so 20 points dealt during the cut
        // cost 40 of the 98 that would have come back.
        zombie.TakeDamage(20);
        dies ? hero().ChangeState(hero().dieState) : hero().CancelAbility();
        EXPECT_NEAR(Health(zombie), 58, 0.01);
        RunFor(1);
        EXPECT_EQ(CountTaunted(), 0) << "only a proper end throws the souvenir";
    }
}

TEST_F(HealthCutTest, ANewZombieInAHalvedBodyIsHalvedInItsTurn) {
    StartWith("H_079_Yellowstone");
    LineUp();
    UseFor(1);
    battle().ResetZombies();
    battle().SpawnWave(WaveType::Standard);
    LineUp();
    RunFor(1);
    for (const Zombie* zombie : wave()) EXPECT_NEAR(Health(*zombie), kFull / 2, 2);
    RunFor(3);
    for (const Zombie* zombie : wave()) EXPECT_NEAR(Health(*zombie), kFull, 3);
}

TEST_F(HealthCutTest, ANewSouvenirTakesOverFromTheOldAndLetsGoWhenItBursts) {
    StartWith("H_084_Love");
    for (const AbilityId id : {AbilityId::AbilityPowerModifier, AbilityId::AbilityPowerModifier2})
        Talent(id).valueInitial = 100;
    LineUp();
    for (int use = 0; use < 2; ++use) {
        UseFor(1);
        hero().CancelAbility();
        EXPECT_EQ(CountTaunted(), 0);
        RunFor(1);
        EXPECT_EQ(CountTaunted(), wave().count());
    }
    EXPECT_EQ(wave()[0]->GetStateParam(ZombieDebuff::Incapacitated), 50);
    // Since the last cancel 1 + 3.4 = 4.4 s have passed, short of 0.7 + 4 = 4.7; the 0.6 s that
    // follow reach 5.0.
    RunFor(3.4);
    EXPECT_EQ(CountTaunted(), wave().count()) << "0.7 s of flight and 4 s of taunting";
    RunFor(0.6);
    EXPECT_EQ(CountTaunted(), 0);
}

TEST_F(HealthCutTest, KingsCutStopsShortOfAllAndEndsWithHisSpree) {
    StartWith("H_081_King");
    SkillTreeNode& talent = Talent(AbilityId::AbilityPowerModifier);
    talent.chanceInitial = 100;
    talent.valueInitial = 250;
    talent.timerInitial = 60;
    LineUp();
    hero(1).attackAllowed = true;
    UseFor(0);
    EXPECT_FALSE(hero(1).attackAllowed);
    EXPECT_NEAR(Health(*wave()[0]), kFull * 0.001f - 1, 0.1);

    ability().TriggerInstant();
    EXPECT_EQ(Total(AbilityId::WeaponDamage), 300) << "a trigger during the use adds no second buff";

    hero().CancelAbility();
    // The cut leaves 100 of 100000, less 1, and the end multiplies by a thousand again: 99 * 1000
    // = 99000, which is kFull - 1000.
    EXPECT_NEAR(Health(*wave()[0]), kFull - 1000, 100);
    EXPECT_TRUE(hero(1).attackAllowed);
}
