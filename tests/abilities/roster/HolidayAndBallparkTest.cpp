#include "battle/abilities/AbilityTest.h"
#include "battle/zombies/states/TauntedZombieState.h"

// What the rows of these heroes cannot show: talents, uses that overlap, and bodies that come back from the pool.
class HolidayAndBallparkTest : public AbilityTest {
protected:
    void StartWith(const std::string& heroId, const std::string& companion = kHouston) {
        StartBattle({heroId, companion});
        HoldFire();
        for (Zombie* zombie : wave()) Root(*zombie);
        LineUp();
    }

    static float HealthShare() { return (wave()[0]->currentHp / wave()[0]->hp).ToFloat_Unsafe(); }
};

TEST_F(HolidayAndBallparkTest, TheAirlinerLeavesLatecomersAloneAndMayDrawTheWave) {
    StartWith("H_118_OHare");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    UseFor(0.2f);
    Respawn();
    LineUp();
    for (Zombie* zombie : wave()) zombie->SetTarget(&hero(1));
    RunFor(3);
    EXPECT_EQ(CountHurt(), 0);
    for (const Zombie* zombie : wave()) EXPECT_EQ(zombie->target, &hero());
}

TEST_F(HolidayAndBallparkTest, TheSatelliteCutsByEachSoldierAndOnlyOnceWhenUsesOverlap) {
    StartWith("H_119_Roswell", "H_130_TomTurkey");
    Talent(AbilityId::AbilityPowerModifier2).valueInitial = 20;
    UseFor(1.5f);
    EXPECT_NEAR(HealthShare(), 0.6f, 0.01f);
    hero().CancelAbility();
    UseFor(1.5f);
    EXPECT_NEAR(HealthShare(), 0.6f, 0.01f);
    RunFor(8);
    // Less the blows of two uses.
    EXPECT_NEAR(HealthShare(), 1, 0.03f);
}

TEST_F(HolidayAndBallparkTest, ASecondCookAddsToTheCoalAndToItsSauce) {
    StartWith("H_123_BKS_Spokane", "H_112_BKS_Shreve");
    Talent(AbilityId::AbilityPowerModifier2);
    UseFor(2);
    EXPECT_NEAR(Blows(*wave()[0]), 2 * 3 * 1.2f, 0.1f);
}

TEST_F(HolidayAndBallparkTest, ThePitcherThrowsTwiceByHisTalent) {
    StartWith("H_121_Louisville");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    UseFor(2);
    EXPECT_NEAR(Blows(*wave()[0], AbilityDamageType::MeleeDamage), 2 * 6.5f, 0.1f);
}

TEST_F(HolidayAndBallparkTest, IcingTakesEachZombieOnceAndAReusedBodyAnew) {
    StartWith("H_125_MrsClaus");
    UseFor(4.5f);
    EXPECT_EQ(CountWith(ZombieDebuff::Frozen), 0);
    Respawn();
    LineUp();
    EXPECT_GT(CountWith(ZombieDebuff::Frozen), 0);
}

TEST_F(HolidayAndBallparkTest, TheSwitchDrawsZombiesOffTheCompanionForItsSeconds) {
    StartWith("H_126_Krampus");
    Zombie& zombie = *wave()[0];
    zombie.SetTarget(&hero(1));
    UseFor(5.8f);
    EXPECT_EQ(zombie.GetState(), zombie.taunt.get());
    EXPECT_EQ(zombie.target, &hero());
    RunFor(0.4);
    EXPECT_NE(zombie.GetState(), zombie.taunt.get());
}

TEST_F(HolidayAndBallparkTest, TheSniperPlaysTheRiflesVolleyWithAGripThatHasNone) {
    StartWith("H_127_SnowTrooper");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    hero().rangedWeapon->grip = WeaponGripTypeRanged::smg;
    UseFor(0);
    EXPECT_NEAR(ability().GetActiveTimeLeft(), 1.45f, 0.05f);
}

TEST_F(HolidayAndBallparkTest, ASleighThatNeverTookOffLeavesTheHeroInPlace) {
    StartWith("H_128_SantaClaus");
    const Vec3 home = hero().transform().position();
    UseFor(0.2f);
    hero().CancelAbility();
    EXPECT_LT(glm::distance(hero().transform().position(), home), 0.01f);
}

TEST_F(HolidayAndBallparkTest, TheCleanUpOfOneParadeSparesTheNext) {
    StartWith("H_129_NorthPole");
    for (Zombie* zombie : wave()) Hold(*zombie, {200, 0, 0});
    UseFor(0.1f);
    hero().CancelAbility();
    RunFor(4.9f);

    // A lone soldier, who has to march in the middle to find them.
    abilityNode().valueInitial = abilityNode().valueIncrement = 1;
    for (Zombie* zombie : wave()) Hold(*zombie, {15, 0, HeroesManager::instance()->GetZAxisCenter()});
    UseFor(3);
    EXPECT_NEAR(Blows(*wave()[0]), 2.6f, 0.05f);

    hero().CancelAbility();
    abilityNode().valueIncrement = 0.5f;
    EXPECT_EQ(ability().GetBaseDurationTime(), 5);
}

TEST_F(HolidayAndBallparkTest, TheGobbleBlastsTwiceAsHardInHolidayCompany) {
    StartWith("H_130_TomTurkey", "H_126_Krampus");
    Talent(AbilityId::AbilityPowerModifier);
    UseFor(1);
    EXPECT_NEAR(Blows(*wave()[0]), 2 * 2, 0.05f);
}

TEST_F(HolidayAndBallparkTest, CarvingOutlastsTheUseAndCutsAReusedBodyAnew) {
    StartWith("H_131_PilgrimShreve", "H_126_Krampus");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    UseFor(5.5f);
    Respawn();
    LineUp();
    RunFor(0.6);
    EXPECT_NEAR(HealthShare(), 0.9f, 0.01f);
    RunFor(3);
    EXPECT_NEAR(HealthShare(), 1, 0.01f);
}

TEST_F(HolidayAndBallparkTest, ABumperCropIsThreeBales) {
    StartWith("H_132_PilgrimTopeka");
    Talent(AbilityId::AbilityPowerModifier2).chanceInitial = 100;
    UseFor(4);
    EXPECT_NEAR(Blows(*wave()[0], AbilityDamageType::MeleeDamage), 3 * 5, 0.1f);
}
