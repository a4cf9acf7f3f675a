/*
 * Runs one hero's ability at a time under changed conditions (a granted talent, another weapon
 * type, an empty weapon, an early cancel) and reads the outcome from zombie health, ammunition,
 * states and debuffs. A test starts its battle, holds one zombie 20 units away, forces the ability
 * ready and lets the game run for a set time. Those times matter, since several checks fall
 * between two moments of the same ability.
 */
#include "battle/combat/abilities/AbilityTest.h"
#include "battle/combat/abilities/SkillUtils.h"

// What talents and weapons change about an ability; HeroAbilitiesTest has the plain use of each.
class AbilityVariantsTest : public AbilityTest {
protected:
    static void UseFor(float seconds) {
        // Forces the ability ready whatever the last use left behind, so one test can use it twice
        // in a row.
        ability().status = AbilityStatus::READY;
        ability().Use();
        RunFor(seconds);
    }

    static void Grant(AbilityId mechanic, float percent) {
        // The buff alone may leave cached values as they were; the notification has them computed
        // afresh before the next use.
        SkillUtils::AddBuff(hero(), hero(), mechanic, percent, BuffDurationType::timer, 100);
        NotificationCenter::PostNotification("InvalidateCache");
    }

    // Leaves one zombie on the field.
    static Zombie& Dummy() { return Hold(*wave()[0], hero().transform().position() + Vec3(20, 0, 0)); }
    static float HealthLost(const Zombie& zombie) { return (zombie.hp - zombie.currentHp).ToFloat_Unsafe(); }
};

TEST_F(AbilityVariantsTest, ADoubleFireThrowsTwoGrenadesAndTheirTalentSlows) {
    StartWith(kHouston);
    Zombie& zombie = Dummy();
    UseFor(3.5f);
    const float single = HealthLost(zombie);
    ASSERT_GT(single, 0);

    Grant(AbilityId::HeroAbilityDoubleFire, 100);
    Grant(AbilityId::AbilityPowerModifier, 5);
    // Placed again before the second use; the loss expected below is that of two grenades alone, 2
    // * single, not three times single.
    EXPECT_FALSE(Dummy().HasEffect(ZombieDebuff::Slowed));
    UseFor(2);
    EXPECT_NEAR(HealthLost(zombie), 2 * single, single / 10);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Slowed));
}

TEST_F(AbilityVariantsTest, TheSpareRoundFiresFromAnEmptyWeaponAndCostsNoCharge) {
    StartWith("H_001_Spokane");
    const Zombie& zombie = Dummy();
    Weapon& special = *hero().specialWeapon;
    special.ammoCurrent = 0;
    special.reloadCounter = 5;
    UseFor(2);
    EXPECT_GT(HealthLost(zombie), 0);
    EXPECT_EQ(special.ammoCurrent, 0);
    // The reload that was running goes on undisturbed: 5 less the 2 seconds run leaves 3.
    EXPECT_NEAR(special.reloadCounter, 3, 0.2f);
}

TEST_F(AbilityVariantsTest, OnlyARifleSnipesAndPerfectAimFiresThrice) {
    StartWith("H_003_Topeka");
    const Zombie& zombie = Dummy();
    RangedWeapon& gun = *hero().rangedWeapon;
    gun.weaponType = "SMG";
    UseFor(1.2f);
    EXPECT_GE(Total(AbilityId::WeaponDamage), 2000);
    EXPECT_NE(hero().currentState, hero().activatedState);
    EXPECT_EQ(HealthLost(zombie), 0);
    RunFor(2);

    gun.weaponType = "Rifles";
    gun.ammoCurrent = 10;
    Grant(AbilityId::WeaponAim, 100);
    UseFor(1.3f);
    // Three shots out of ten rounds leave 7.
    EXPECT_EQ(gun.ammoCurrent, 7);
}

TEST_F(AbilityVariantsTest, ALightWeaponSwatsSoonerAndTheTauntLetsZombiesStrike) {
    StartWith("H_002_Shreveport");
    Zombie& zombie = Dummy();
    hero().meleeWeapon->weaponType = "Club";
    UseFor(1.3f);
    EXPECT_GT(HealthLost(zombie), 0);
    EXPECT_NE(hero().currentState, hero().activatedState);

    // On the very edge of the hero, hero().radius away, it is near enough to strike while the
    // ability still runs.
    zombie.transform().SetPosition(hero().transform().position() + Vec3(hero().radius, 0, 0));
    const GVNumber health = hero().currentHealth;
    RunFor(4);
    ASSERT_TRUE(hero().IsAbilityActive());
    EXPECT_LT(hero().currentHealth, health);
}

TEST_F(AbilityVariantsTest, TargetPracticeEmptiesOneMagazineWhateverTriggersItMeanwhile) {
    StartWith("H_013_Fargo");
    const Zombie& zombie = Dummy();
    hero().attackAllowed = true;
    RangedWeapon& gun = *hero().rangedWeapon;
    UseFor(0.7f);
    const int rounds = gun.ammoCurrent;
    const float bonus = Total(AbilityId::WeaponDamage);
    ASSERT_LT(rounds, gun.GetAmmoCapacity());

    // A trigger in mid-ability must neither use up rounds nor add the bonus a second time.
    ability().TriggerInstant();
    EXPECT_EQ(gun.ammoCurrent, rounds);
    EXPECT_EQ(Total(AbilityId::WeaponDamage), bonus);

    // Stops 0.05 seconds short of the end, so the hero's release is not owed to the time running
    // out.
    RunFor(ability().GetActiveTimeLeft() - 0.05f);
    EXPECT_GT(HealthLost(zombie), 0);
    EXPECT_EQ(hero().forcedState, nullptr);
    EXPECT_LT(hero().rangedState->forcedTimeBetweenShots(), 0);
}

TEST_F(AbilityVariantsTest, ABeatThatHasNotLandedWhenTheSetEndsIsDropped) {
    StartWith("H_009_Detroit");
    LineUp();
    UseFor(0.05f);
    hero().CancelAbility();
    const int caught = CountWith(ZombieDebuff::Headbanging);
    // Someone must still be waiting for the beat, or the unchanged count below would prove
    // nothing.
    ASSERT_LT(caught, wave().count());
    RunFor(1);
    EXPECT_EQ(CountWith(ZombieDebuff::Headbanging), caught);
}

TEST_F(AbilityVariantsTest, AChallengeDrawsZombiesOffACompanionUntilItEnds) {
    StartWith("H_005_Barry");
    Zombie& zombie = Dummy();
    zombie.SetTarget(&hero(1));
    UseFor(1);
    EXPECT_EQ(zombie.GetState(), zombie.taunt.get());
    EXPECT_EQ(zombie.target, &hero());

    RunFor(ability().GetActiveTimeLeft() + 0.2f);
    EXPECT_NE(zombie.GetState(), zombie.taunt.get());
    EXPECT_EQ(battle().globalZombieSpeedModifier, 0);
}
